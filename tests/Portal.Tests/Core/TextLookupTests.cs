using System.Text.RegularExpressions;
using HoaDang.Portal.Core;
using Xunit;

namespace HoaDang.Portal.Tests.Core;

public sealed partial class TextLookupTests
{
    private readonly TextLookup texts = new();

    [Fact]
    public void EveryTextIsThereInBothLanguagesWithTheSamePlaces()
    {
        var vietnamese = texts.Keys.ToDictionary(key => key, texts.Get);
        texts.SetupLanguage(LANGUAGE_TYPE.Eng);

        var english = texts.Keys.ToHashSet();
        Assert.Equal([], vietnamese.Keys.Where(key => !english.Contains(key)));
        Assert.Equal([], vietnamese.Where(text => !Places(text.Value).SequenceEqual(Places(texts.Get(text.Key)))).Select(text => text.Key));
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

    private static IEnumerable<string> Places(string text) => Place().Matches(text).Select(place => place.Value).Order();

    [GeneratedRegex(@"\{\d\}")]
    private static partial Regex Place();
}
