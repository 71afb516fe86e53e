using HoaDang.Portal.Core;
using Xunit;

namespace HoaDang.Portal.Tests.Core;

public sealed class TextFormatTests
{
    [Theory]
    [InlineData(0, "0")]
    [InlineData(999, "999")]
    [InlineData(-1_234, "-1.234")]
    [InlineData(1_234_567, "1.234.567")]
    [InlineData(long.MinValue, "-9.223.372.036.854.775.808")]
    public void AmountsAreGroupedByPoints(long amount, string expected) => Assert.Equal(expected, Money.Format(amount));

    [Theory]
    [InlineData(1_000, true, "<color=#ffff1a>+1.000</color>")]
    [InlineData(0, true, "<color=#ffff1a>+0</color>")]
    [InlineData(-1_000, true, "<color=#ffff1a>-1.000</color>")]
    [InlineData(1_000, false, "<color=#ffff1a>1.000</color>")]
    public void ColouredAmountsCarryTheirSign(long amount, bool plus, string expected) =>
        Assert.Equal(expected, Money.Coloured(amount, plus));

    [Theory]
    [InlineData(-5, "0", "-5")]
    [InlineData(999, "999", "999")]
    [InlineData(1_999, "1K", "1K")]
    [InlineData(999_999, "999K", "999K")]
    [InlineData(2_500_000, "2M", "2M")]
    public void ShortAmountsAreCutNotRounded(long amount, string compact, string signed) =>
        Assert.Equal((compact, signed), (Money.Compact(amount), Money.CompactSigned(amount)));

    [Theory]
    [InlineData("1,234.5", 12_345L)]
    [InlineData(" 10.000.000 ", 10_000_000L)]
    [InlineData("1 000", null)]
    [InlineData("", null)]
    [InlineData("99999999999999999999", null)]
    public void TypedAmountsMayHaveSeparators(string text, long? expected) =>
        Assert.Equal(expected, Money.TryParse(text, out var amount) ? amount : null);

    [Theory]
    [InlineData(0, "00:00")]
    [InlineData(59, "00:59")]
    [InlineData(3_600, "01:00:00")]
    [InlineData(86_400, "1d 00:00")]
    [InlineData(90_061, "1d 01:01:01")]
    public void CountdownsLeaveOutWhatIsZeroInFront(long seconds, string expected) =>
        Assert.Equal(expected, TextFormat.SecondToDateTime(seconds));

    [Theory]
    [InlineData(0, "2♠")]
    [InlineData(8, "10♠")]
    [InlineData(12, "A♠")]
    [InlineData(13, "2♣")]
    [InlineData(38, "A♦")]
    [InlineData(51, "A♥")]
    [InlineData(52, "")]
    public void CardsAreNumberedBySuit(int card, string expected) => Assert.Equal(expected, TextFormat.CardName(card));

    [Fact]
    public void LongNamesAreCutToTwelveCharacters()
    {
        Assert.Equal("nguoichoi888", TextFormat.FormatUsername("nguoichoi888"));
        Assert.Equal("nguoichoi888...", TextFormat.FormatUsername("nguoichoi8888"));
        Assert.Equal("Quà...", TextFormat.FormatHeaderMail("Quà", 3));
    }
}
