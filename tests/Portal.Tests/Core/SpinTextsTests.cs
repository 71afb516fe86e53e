using HoaDang.Portal.Core;
using Xunit;

namespace HoaDang.Portal.Tests.Core;

public sealed class SpinTextsTests
{
    [Fact]
    public void PrizesAndCellsBelongTogetherByTheirOrder()
    {
        var lines = SpinTexts.ConvertPrizeLines("5,2,1000;9,1,5000000000", "0,1,2;3,4,5");

        Assert.Equal([(5, 2, 1_000L), (9, 1, 5_000_000_000L)], lines.Select(line => (line.LineID, line.PrizeID, line.PrizeValue)));
        Assert.Equal([3, 4, 5], lines[1].Items);
        Assert.Empty(SpinTexts.ConvertPrizeLines("5,2,1000", ""));
        Assert.Equal([3, 4, 5], SpinTexts.ConvertPrizeLines(";9,1,500;", "0,1,2;3,4,5;").Single().Items);
    }

    [Theory]
    [InlineData("5,2", "0,1")]
    [InlineData("5,2,1000;9,1,500", "0,1,2")]
    [InlineData("5,2,1000", "0,x")]
    public void ABrokenPrizeTextIsRefusedWhole(string prizes, string positions) =>
        Assert.Throws<FormatException>(() => SpinTexts.ConvertPrizeLines(prizes, positions));

    [Fact]
    public void LineNumbersMayBeSeparatedByCommasAndBlanks() =>
        Assert.Equal("1,2,3", SpinTexts.ConvertToString(SpinTexts.ConvertLines("1, 2,,3")));
}
