using System.Text.RegularExpressions;
using HoaDang.Portal.Core;
using HoaDang.Stages.Text;
using Xunit;

namespace HoaDang.Portal.Tests.Core;

public sealed partial class TextLookupTests
{
    private const int LongestWord = 15;

    private readonly TextLookup texts = new();

    [Theory]
    [InlineData(LANGUAGE_TYPE.Vni, LANGUAGE_TYPE.Eng)]
    [InlineData(LANGUAGE_TYPE.Eng, LANGUAGE_TYPE.Cam)]
    [InlineData(LANGUAGE_TYPE.Cam, LANGUAGE_TYPE.Eng)]
    public void EveryTextOfALanguageIsThereInTheOtherWithTheSamePlaces(LANGUAGE_TYPE language, LANGUAGE_TYPE other)
    {
        texts.SetupLanguage(language);
        var first = texts.Keys.ToDictionary(key => key, texts.Get);
        texts.SetupLanguage(other);

        var keys = texts.Keys.ToHashSet();
        Assert.Equal([], first.Keys.Where(key => !keys.Contains(key)));
        Assert.Equal([], first.Where(text => !Places(text.Value).SequenceEqual(Places(texts.Get(text.Key)))).Select(text => text.Key));
    }

    /// <summary>A sign in the wrong order gets a dotted circle, and a line can't end where no word ends.</summary>
    [Fact]
    public void KhmerIsWrittenAsItIsRead()
    {
        texts.SetupLanguage(LANGUAGE_TYPE.Cam);

        foreach (var text in texts.Keys.Select(texts.Get))
        {
            Assert.True(TextLayout.OfMarkup(text, TextStyle.Default, default).IsReadable, $"A sign has no letter: {text}");
            Assert.True(Words(text).All(word => word.Length <= LongestWord), $"Mark the ends of words with U+200B: {text}");
        }
    }

    [Fact]
    public void AnUnknownKeyIsShownAsItIs() => Assert.Equal("Thông báo", texts.Get("Thông báo"));

    [Fact]
    public void PlacesAreFilledOnceWithWhateverAPlayerIsCalled() =>
        Assert.Equal("Bạn có muốn nạp thẻ {1} mệnh giá 10.000 không?", texts.Get("NOTIFY_CASHIN_TELCO", "{1}", "10.000"));

    [Fact]
    public void NoLanguageKeepsTheTextsOfTheLast()
    {
        texts.SetupLanguage(LANGUAGE_TYPE.Eng);
        texts.SetupLanguage(LANGUAGE_TYPE.None);

        Assert.Equal("None", texts.DefaultLanguage);
        Assert.Equal("Log in", texts.Get("UI_LOGIN"));
    }

    private static IEnumerable<string> Words(string text) => KhmerWord().Matches(text).Select(word => word.Value);

    /// <summary>What is filled in, and the tags around it.</summary>
    private static IEnumerable<string> Places(string text) => Place().Matches(text).Select(place => place.Value).Order();

    [GeneratedRegex("[\\u1780-\\u17ff]+")]
    private static partial Regex KhmerWord();

    [GeneratedRegex(@"\{\d(:N)?\}|<[^>]+>")]
    private static partial Regex Place();
}
