using HoaDang.Portal.Core;
using HoaDang.Protocol;
using Xunit;

namespace HoaDang.Portal.Tests.Core;

public sealed class PlayerChecksTests : ICommandPopup
{
    private readonly TextLookup texts = new();
    private readonly PlayerChecks checks;
    private string? message;

    public PlayerChecksTests() => checks = new(texts, this);

    void ICommandPopup.ShowCommandPopup(string text, Action? action) => message = text;

    [Theory]
    [InlineData("lan_anh", null)]
    [InlineData("_abcde", null)]
    [InlineData("Ngọc_Lan", null)]
    [InlineData("lan1995_hoadang_vn", null)]
    [InlineData("", "NAME_KHOANG_TRANG")]
    [InlineData("ab cd", "NAME_KHOANG_TRANG")]
    [InlineData("lan-anh", "NAME_KY_TU_DAC_BIET")]
    [InlineData("ab", "NAME_DO_DAI")]
    [InlineData("abcdefghijklmnopqrst", "NAME_DO_DAI")]
    [InlineData("9abcde", "NAME_BAT_DAU_CHU_SO")]
    [InlineData("fb_abcde", "NAME_RESERVED")]
    [InlineData("FB_abcde", "NAME_RESERVED")]
    public void ARefusedNameSaysWhy(string name, string? key)
    {
        Assert.Equal(key is null, checks.ValidateName(name));
        Assert.Equal(key is null ? null : texts.Get(key), message);
    }

    [Fact]
    public void NicknamesAreShorterThanNames()
    {
        Assert.True(checks.ValidateNickName("abcdefghijklmnopq"));
        Assert.False(checks.ValidateNickName("abcdefghijklmnopqr"));
        Assert.Equal(texts.Get("NICKNAME_DO_DAI"), message);
    }

    [Theory]
    [InlineData("12345", "PASSWORD_DO_DAI")]
    [InlineData("123456", null)]
    [InlineData("123456789012345678", "PASSWORD_DO_DAI")]
    [InlineData("123 456", "PASSWORD_KHOANG_TRANG")]
    public void ARefusedPasswordSaysWhy(string password, string? key)
    {
        Assert.Equal(key is null, checks.CheckPassword(password));
        Assert.Equal(key is null ? null : texts.Get(key), message);
    }

    [Theory]
    [InlineData(FEATURE_STATUS.Open, true, null)]
    [InlineData(FEATURE_STATUS.None, false, "LOCK_FUNTION")]
    [InlineData(FEATURE_STATUS.Close, false, "LOCK_FUNTION")]
    [InlineData(FEATURE_STATUS.CommingSoon, false, "COMMING_SOON")]
    [InlineData((FEATURE_STATUS)4, false, null)]
    public void OnlyAnOpenFeatureOpens(FEATURE_STATUS status, bool opens, string? key)
    {
        Assert.Equal(opens, checks.CheckFunction(status));
        Assert.Equal(key is null ? null : texts.Get(key), message);
    }
}
