using HoaDang.PracticeServers.Login;
using HoaDang.Stages.Widgets;
using Xunit;

namespace HoaDang.Portal.Tests.Lobby;

public sealed class LoginTests
{
    private const string Form = "UILogin/UILoginPopup";

    [Fact]
    public async Task ANewAccountNeedsTheRightCaptchaAndIsRememberedAfterwards()
    {
        await using var visit = new LobbyVisit();
        visit.Register("Lan_Anh", "matkhau1", answer: "XXXX", letters: "KMPT");
        Assert.Contains("Mã xác nhận", visit.Message, StringComparison.Ordinal);
        visit.CloseMessage();

        visit.Register("Lan_Anh", "matkhau1", answer: "kmpt", letters: "KMPT");
        visit.WaitForLobby();
        var account = visit.Portal.Session.AccountId;

        // The name stands there in small letters, and the hidden password serves as it is.
        visit.LogOut();
        visit.Player.Click("UILogin/btnLogin");
        Assert.Equal("lan_anh", visit.Player.TextOf($"{Form}/usernameIF"));
        Assert.Equal("", visit.Player.TextOf($"{Form}/passIF"));
        visit.LogIn(name: null, password: null);
        visit.WaitForLobby();
        Assert.Equal(account, visit.Portal.Session.AccountId);
    }

    [Fact]
    public async Task TheRememberedPasswordGivesWayToATypedOneAndToAnotherName()
    {
        await using var visit = new LobbyVisit();
        visit.Register("lan_anh", "matkhau1", "KMPT", "KMPT");
        visit.WaitForLobby();
        visit.LogOut();

        visit.LogIn(name: null, password: "saimatkhau");
        Assert.Equal("Tên đăng nhập hoặc mật khẩu không đúng!", visit.Message);
        visit.CloseMessage();

        visit.LogIn("minh_tu", password: "");
        Assert.Equal(visit.Portal.Texts.Get("PASSWORD_KHOANG_TRANG"), visit.Message);
    }

    [Fact]
    public async Task QuickPlayLeavesTheRememberedAccountAndAnUntickedBoxForgetsIt()
    {
        await using var visit = new LobbyVisit();
        var remembered = visit.Portal.Lobby.Login.Remembered;
        visit.Register("lan_anh", "matkhau1", "KMPT", "KMPT");
        visit.WaitForLobby();
        visit.LogOut();
        visit.LogInQuickly();
        Assert.Equal("lan_anh", remembered.Name);

        visit.LogOut();
        visit.Player.Click("UILogin/btnLogin");
        visit.Player.Click($"{Form}/ListButton/Toggle");
        visit.LogIn("lan_anh", "matkhau1");
        visit.WaitForLobby();
        Assert.Equal(("", ""), (remembered.Name, remembered.PasswordHash));
        visit.LogOut();
        Assert.False(visit.Portal.UI.LobbyView.Node.Get<Toggle>($"{Form}/ListButton/Toggle").IsOn);
    }

    [Fact]
    public async Task AfterWrongPasswordsTheFormWantsACaptcha()
    {
        await using var visit = new LobbyVisit();
        visit.Register("lan_anh", "matkhau1", "KMPT", "KMPT");
        visit.WaitForLobby();
        visit.LogOut();
        for (var i = 0; i < 3; i++)
        {
            visit.LogIn("lan_anh", "saimatkhau");
            visit.CloseMessage();
        }

        visit.Server.Hub.Outcomes.Add(new CaptchaLetters("AEHK"));
        visit.LogIn("lan_anh", "matkhau1");
        visit.Player.Type($"{Form}/UICaptcha/CaptchaIF", "aehk");
        visit.Player.Click($"{Form}/UICaptcha/btnLogin");
        visit.WaitForLobby();
    }

    [Theory]
    [InlineData("lan", "matkhau1", "NAME_DO_DAI")]
    [InlineData("lan anh", "matkhau1", "NAME_KHOANG_TRANG")]
    [InlineData("lan_anh", "12345", "PASSWORD_DO_DAI")]
    public async Task WhatCantBeRightIsntSent(string name, string password, string key)
    {
        await using var visit = new LobbyVisit();
        visit.LogIn(name, password);
        Assert.Equal(visit.Portal.Texts.Get(key), visit.Message);
        Assert.False(visit.Portal.MiniGames.IsLoading);
    }
}
