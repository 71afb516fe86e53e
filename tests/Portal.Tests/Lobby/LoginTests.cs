using HoaDang.Portal.Core;
using HoaDang.Portal.Lobby;
using HoaDang.Portal.Popups;
using HoaDang.PracticeServers.Login;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Stages.Input;
using HoaDang.Stages.Timing;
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
    public async Task WhatTheServerTellsBeforeItsAnswerToTheLoginCounts()
    {
        await using var visit = new LobbyVisit();
        visit.Player.Click("UILogin/btnFastLogin");
        visit.Player.Type("SetNamePopup/InputField", "HoaSen");
        visit.Player.Click("SetNamePopup/btnBack");
        visit.WaitForLobby();
        visit.LogOut();

        Hear(HubServerCode.MSG_SERVER_NICK_NAME_REQUIRED, []); // It belongs to a login that has failed, not to the next one.
        visit.Player.Click("UILogin/btnFastLogin");
        visit.Player.WaitUntilShown("UILobby");
        Assert.False(visit.Portal.Popups.IsShown<SetNamePopup>());
        visit.WaitForLobby();
        visit.LogOut();
        visit.Player.Run(1.Seconds());

        visit.Server.Hub.Mishaps.Lose(HubServerCode.MST_SERVER_VONG_QUAY_GET_ITEM_COLLECTION);
        visit.Server.Hub.Mishaps.Delay(HubServerCode.MST_SERVER_LOGIN, 1.Seconds());
        visit.Player.Click("UILogin/btnFastLogin");
        Hear(HubServerCode.MST_SERVER_VONG_QUAY_GET_ITEM_COLLECTION, new WheelPrizes([new() { GoldAmount = 1_000 }]).Write());
        Hear(HubServerCode.MSG_SERVER_NICK_NAME_REQUIRED, []);

        visit.Player.WaitUntilShown("UILobby");
        visit.Player.WaitUntilShown("SetNamePopup");
        Assert.Equal(1_000, visit.Portal.Session.WheelItems?.Single().GoldAmount);

        void Hear(HubServerCode code, ParameterTable reply)
        {
            reply[ProtocolTags.RESPONSE_TAG] = (int)code;
            visit.Portal.Hub.Replies.Handle(reply);
        }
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
        visit.CloseMessage();

        // It is still there for its own name.
        visit.LogIn("lan_anh", password: null);
        visit.WaitForLobby();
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
    public async Task NothingOfAnAccountOutlivesItsLogout()
    {
        await using var visit = new LobbyVisit();
        visit.LogInQuickly();
        var account = visit.Server.Hub.Players[0].Account;
        visit.Server.Hub.Run(() =>
        {
            account.ConfirmPhoneNumber("0984512345");
            account.Book(visit.Server.Hub.Clock.GetUtcNow(), default, default, 1_234_567);
            account.MoveToSafe(visit.Server.Hub.Clock.GetUtcNow(), 2_345_678);
        });
        visit.LogOut();
        visit.LogInQuickly();
        OpenSecurity();
        string[] own = [account.NickName, $"{account.Id}", "098451", Money.Format(account.Gold), Money.Format(account.Stock)];
        Assert.All(own, text => Assert.Contains(AllTexts(), seen => seen.Contains(text)));
        visit.Player.Click("RegisOTPPopup/btnClose");

        visit.Portal.Web.Cookies = "his session";
        visit.Server.Hub.Players[0].Send(new ServerMessage("Hẹn gặp lại!", ConfirmAction.OUT_GAME));
        visit.CloseMessage();
        visit.Player.WaitUntilShown("UILogin/btnLogin");
        Assert.Empty(visit.Portal.Web.Cookies);
        OpenSecurity();
        Assert.All(own, text => Assert.DoesNotContain(AllTexts(), seen => seen.Contains(text)));

        void OpenSecurity()
        {
            visit.Player.Click("RimBot/ButtonVip");
            visit.Player.Click("RegisOTPPopup/listButton/btnTabCashBox");
        }

        // Hidden ones, too: somebody may show them.
        IEnumerable<string> AllTexts() => visit.App.Stage.Root.AllBelow<Label>().Select(static label => label.Text);
    }

    [Fact]
    public async Task SomebodyElseWhoIsLetInWithoutALoginScreenFindsNothingEither()
    {
        await using var visit = new LobbyVisit();
        visit.LogInQuickly();
        var (last, name) = (visit.Portal.Session, visit.Portal.Session.NickName);
        visit.Server.Hub.Players[0].Send(new LoggedIn(last.Account.Value with { AccountId = 99, NickName = "khach_la" }, IsNew: false));
        visit.Player.WaitUntil(() => visit.Portal.Screens.CurrentScreen == SCREEN_TYPE.LOBBY && visit.Portal.Session != last, "the lobby is built anew");

        visit.Player.WaitForText("UILobby/Avatar/imgBoxName/textName", "khach_la");
        Assert.DoesNotContain(visit.App.Stage.Root.AllBelow<Label>(), label => label.Text == name);
    }

    [Fact]
    public async Task ThePracticeServerSpeaksThePlayersLanguage()
    {
        await using var visit = new LobbyVisit();
        var known = visit.Portal.Config.Known.Value;
        visit.Portal.ChooseLanguage(LANGUAGE_TYPE.Eng);
        visit.Player.WaitUntil(() => visit.Portal.Config.EventSpecial?.EventName == "Festival of lanterns", "the events are told anew");
        Assert.NotSame(known, visit.Portal.Config.Known.Value); // Neither do banners keep their words.

        visit.LogIn("lan_anh", "matkhau1");

        Assert.Equal("The user name or the password is wrong!", visit.Message);
    }

    [Fact]
    public async Task AfterWrongPasswordsTheFormWantsACaptcha()
    {
        await using var visit = new LobbyVisit();
        visit.Register("lan_anh", "matkhau1", "KMPT", "KMPT");
        visit.WaitForLobby();
        visit.LogOut();
        visit.Server.Hub.Outcomes.Add(new CaptchaLetters("AEHK"));
        for (var i = 0; i < 3; i++)
        {
            visit.LogIn("lan_anh", "saimatkhau");
            visit.CloseMessage();
        }

        visit.Player.Type($"{Form}/passIF", "matkhau1");
        visit.Player.Type($"{Form}/UICaptcha/CaptchaIF", "aehk");
        visit.Player.Click($"{Form}/UICaptcha/btnLogin");
        visit.WaitForLobby();
    }

    [Fact]
    public async Task ACaptchaThatIsWantedIsThere()
    {
        await using var visit = new LobbyVisit();
        visit.Server.Hub.Accounts.Open("lan_anh", Md5.Hex("matkhau1"));
        for (var i = 0; i < 3; i++)
        {
            visit.LogIn("lan_anh", "saimatkhau");
            visit.CloseMessage();
        }

        visit.Portal.Screens.ShowScreen(SCREEN_TYPE.LOGIN); // Over another connection, nobody knows yet whose login it will be.
        visit.Server.Hub.Outcomes.Add(new CaptchaLetters("AEHK"));
        visit.LogIn("lan_anh", "matkhau1");
        visit.CloseMessage();
        visit.Player.Type($"{Form}/UICaptcha/CaptchaIF", "aehk");
        visit.Player.Click($"{Form}/UICaptcha/btnLogin");
        visit.WaitForLobby();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task WhoseRegistrationIsntAnsweredGetsInTheNextTime(bool isCut)
    {
        await using var visit = new LobbyVisit();
        visit.Server.Hub.Mishaps.Lose(HubServerCode.MST_SERVER_LOGIN);
        visit.Register("lan_anh", "matkhau1", "KMPT", "KMPT");
        if (isCut)
            visit.Server.Hub.Mishaps.CutLinks();
        visit.Player.Run(16.Seconds());
        visit.CloseMessage();

        visit.Register("lan_anh", "matkhau1", "KMPT", "KMPT");
        visit.Player.WaitUntilShown("SetNamePopup");
        visit.WaitForLobby();
        Assert.Equal("lan_anh", visit.Portal.Session.UserName);
    }

    [Fact]
    public async Task ALoginThatIsAnsweredLateLeavesNoMessageBehind()
    {
        await using var visit = new LobbyVisit();
        visit.Server.Hub.Mishaps.Delay(HubServerCode.MST_SERVER_LOGIN, 17.Seconds());
        visit.Player.Click("UILogin/btnFastLogin");
        visit.Player.Run(20.Seconds());
        Assert.Equal((SCREEN_TYPE.LOGIN, visit.Portal.Texts.Get("LOGIN_FAIL")), (visit.Portal.Screens.CurrentScreen, visit.Message));
        visit.CloseMessage();

        visit.LogInQuickly();
        Assert.False(visit.Portal.MiniGames.CheckShowPopup());
    }

    [Theory]
    [InlineData("saimatkhau", "lan_anh")]
    [InlineData("matkhau1", "")]
    public async Task OnlyAChangedPasswordIsForgotten(string old, string remembered)
    {
        const string Password = "ProfileLobby/ChangePass";
        await using var visit = new LobbyVisit();
        visit.Register("lan_anh", "matkhau1", "KMPT", "KMPT");
        visit.WaitForLobby();
        visit.Portal.Popups.ShowProfile(ProfileTab.CHANGE_PASS);
        visit.Server.Hub.Outcomes.Add(new OneTimeCode("270427"));
        visit.Player.Click($"{Password}/ReSend");
        visit.CloseMessage();
        visit.Player.Run(15.Seconds());
        Assert.InRange(visit.Player.Find($"{Password}/ReSend/BG")!.Get<Image>().Amount, 0.6f, 0.8f); // The cover goes with the wait.
        visit.Player.Type($"{Password}/OldPassInputField", old);
        visit.Player.Type($"{Password}/PassInputField", "matkhau2");
        visit.Player.Type($"{Password}/PassAgainInputField", "matkhau2");
        visit.Player.Type($"{Password}/OTPIF", "270427");
        visit.Player.Click($"{Password}/btnAccept");
        visit.CloseMessage();

        Assert.Equal(remembered, visit.Portal.Lobby.Login.Remembered.Name);
    }

    [Fact]
    public async Task ACodeForThePhoneBringsANewPassword()
    {
        const string Tab = "UIForgotPasswork";
        await using var visit = new LobbyVisit();
        visit.Register("lan_anh", "matkhau1", "KMPT", "KMPT");
        visit.WaitForLobby();
        visit.Server.Hub.Accounts.ByUsername("lan_anh")!.ConfirmPhoneNumber("0900000001");
        visit.LogOut();

        visit.Player.Click("UILogin/btnLogin");
        visit.Player.Click($"{Form}/ListButton/btnForgotPass");
        visit.Player.Type($"{Tab}/Tab1/UserNameIF", "lan_anh");
        visit.Player.Type($"{Tab}/Tab1/mobileIF", "0900000001");
        visit.Server.Hub.Outcomes.Add(new OneTimeCode("270427"));
        visit.Player.Click($"{Tab}/Tab1/btnAccept");
        Assert.Contains("270427", visit.Message, StringComparison.Ordinal);
        visit.CloseMessage();
        Assert.Equal("lan_anh", visit.Player.TextOf($"{Tab}/Tab2/UserNameIF/Text"));

        // The second code takes the place of the first, and there is a pause before a third.
        visit.Server.Hub.Outcomes.Add(new OneTimeCode("131313"));
        visit.Player.Click($"{Tab}/Tab2/ReSend");
        visit.CloseMessage();
        visit.Player.Click($"{Tab}/Tab2/ReSend");
        Assert.Equal(visit.Portal.Texts.Get("NOT_TIME_SEND"), visit.Message);
        visit.CloseMessage();

        visit.Player.Type($"{Tab}/Tab2/PassInputField", "matkhau2");
        visit.Player.Type($"{Tab}/Tab2/PassAgainInputField", "matkhau2");
        visit.Player.Type($"{Tab}/Tab2/OTPIF", "270427");
        visit.Player.Click($"{Tab}/Tab2/btnAccept");
        visit.CloseMessage();
        visit.Player.Type($"{Tab}/Tab2/OTPIF", "131313");
        visit.Player.Click($"{Tab}/Tab2/btnAccept");
        Assert.Equal(visit.Portal.Texts.Get("CHANGE_PASS_UNAUTHENT_SUCCESS"), visit.Message);
        visit.CloseMessage();

        visit.LogIn("lan_anh", "matkhau2");
        visit.WaitForLobby();
    }

    [Fact]
    public async Task EnterLeadsThroughTheFieldsOfARegistration()
    {
        await using var visit = new LobbyVisit();
        visit.Player.Click("UILogin/btnRegis");
        visit.Player.Type("UIRegis/PassInputField", "matkhau1");
        visit.Player.Click("UIRegis/BGRimTop/BtnLobby");
        visit.Player.Click("UILogin/btnRegis");
        Assert.Equal("", visit.Player.TextOf("UIRegis/PassInputField"));
        foreach (var field in new[] { "UserNameInputField", "PassInputField", "PassAgainInputField", "CaptchaIF" })
        {
            Assert.Equal(field, visit.App.Stage.Focus.Current?.Node.Name);
            visit.Player.Press(KeyCode.Enter);
        }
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

    [Fact]
    public async Task TheSocialLoginsProgramOpensAnAccount()
    {
        var program = new LoginProgram();
        await using var visit = new LobbyVisit(platform => platform with { SocialLogin = program });
        var (last, social) = (visit.Player.Find("UILogin/btnFastLogin")!, visit.Player.Find("UILogin/btnFb")!);
        var end = social.Position.X + (social.Width / 2);
        var window = visit.Player.Find($"{Form}/window")!;
        var height = window.Height;
        Assert.False(social.Shown);
        Assert.Equal(end, last.Position.X + (last.Width / 2), 0.1f); // The others share its room.
        visit.Portal.Config.Change(known => known with { Features = known.Features with { LoginFBFeature = FEATURE_STATUS.Open } });
        Assert.Equal((226, 279), (last.Width, last.Position.X));
        Assert.True(window.Height > height);

        visit.Player.Click("UILogin/btnFb");
        Assert.Equal($"{visit.Portal.Texts.Get("Vui lòng cài đặt lại ứng dụng!")}{program.Path}", visit.Message);
        visit.CloseMessage();

        program.IsThere = true;
        foreach (var useless in new[] { "0", "no JSON" })
        {
            program.Result = useless;
            visit.Player.Click("UILogin/btnFb");
            visit.Player.Run(2.Seconds());
            Assert.Equal(visit.Portal.Texts.Get("LOGIN_FACEBOOK_FAIL"), visit.Message);
            visit.CloseMessage();
        }

        program.Result = "";
        visit.Player.Click("UILogin/btnFb");
        visit.Player.Run(5.Seconds());
        Assert.True(visit.Portal.MiniGames.IsLoading);
        program.Result = """{"AccessToken":"sen-hong","UserId":"7"}""";
        visit.WaitForLobby();
        Assert.Equal(("", "sen-hong"), (program.Result, visit.Portal.Session.LoginName));

        visit.LogOut();
        Assert.Empty(visit.Portal.Session.LoginName);
    }

    private sealed class LoginProgram : ISocialLoginProgram
    {
        public bool IsThere { get; set; }

        public string Path => "FbSdk/LoginFb.exe";

        public bool HasExited => true;

        public string Result { get; set; } = "";

        public bool TryStart() => IsThere;
    }
}
