using HoaDang.Desktop;
using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.Portal.Tests.Lobby;
using HoaDang.Protocol;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Input;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using Xunit;

namespace HoaDang.Portal.Tests.Popups;

public sealed class PopupTests : IAsyncLifetime
{
    private readonly ClientApp app = ClientApp.Headless();
    private readonly StageDriver player;

    public PopupTests()
    {
        player = new(app.Stage);
        player.WaitUntil(() => app.Portal.Screens.CurrentScreen == SCREEN_TYPE.LOGIN, "the login screen is open");
    }

    private MiniGameManager Popups => app.Portal.MiniGames;

    public ValueTask InitializeAsync() => ValueTask.CompletedTask;

    public ValueTask DisposeAsync() => app.DisposeAsync();

    [Fact]
    public void AMessageThatLeadsToTheLobbyDoesSoOnce()
    {
        var opened = 0;
        app.Stage.Scenes.Opened += _ => opened++;
        Popups.ShowTogetherConfirmMessenge("Phòng đã đóng", ConfirmAction.NONE);

        player.Click("CommandPopup/btnClose"); // Every change of screen closes all messages, which runs their actions.
        player.Run(1.Seconds());

        Assert.Equal(1, opened);
    }

    [Fact]
    public void AMessageThatIsTooLongForItsPlaceCanBeScrolled()
    {
        Popups.ShowCommandPopup(string.Join(' ', Enumerable.Repeat("Bảo trì", 4_000)));
        player.WaitUntilShown("CommandPopup/long/page");
        Assert.False(player.Find("CommandPopup/content")!.Shown);
        player.Scroll("CommandPopup/long/page", -3);
        Assert.True(player.Find("CommandPopup/long/page")!.Get<ScrollView>().Offset.Y > 0);

        Popups.ShowCommandPopup(string.Join(' ', Enumerable.Repeat("Sự kiện", 4_000)));
        player.Click("CommandPopup/btnClose");
        Assert.Equal(0, player.Find("CommandPopup/long/page")!.Get<ScrollView>().Offset.Y); // Each begins at its beginning.

        Popups.ShowCommandPopup("Bảo trì xong.");
        player.Click("CommandPopup/btnClose");
        player.WaitUntilShown("CommandPopup/content");
        player.WaitUntilHidden("CommandPopup/long");
    }

    [Fact]
    public void WhatComesWhileSomethingIsReadWaitsAndKeepsItsAction()
    {
        var done = "";
        Popups.ShowCommandPopup("Mã OTP của bạn: 123456", () => done += "1");
        Popups.ShowCommandPopup("Chuyển xu thành công!", () => done += "2");
        Popups.ShowCommandPopup("Mất mạng");
        Popups.ShowCommandPopup("Chuyển xu thành công!", () => done += "3"); // Said twice, read once.
        Popups.WithdrawCommandPopup("Mất mạng");
        Assert.Equal("Mã OTP của bạn: 123456", player.TextOf("CommandPopup/content"));

        player.Click("CommandPopup/btnClose");
        Assert.Equal(("1", "Chuyển xu thành công!"), (done, player.TextOf("CommandPopup/content")));
        app.Portal.Screens.LoadScreenLobby(); // What messages lead to happens with the change of screens; they can be read after it.
        player.Run(1.Seconds());
        Assert.Equal("13", done);
        player.Click("CommandPopup/btnClose");
        player.WaitUntilHidden("CommandPopup");
        Assert.Equal("13", done);
    }

    [Fact]
    public void TheBackKeyClosesTheUppermostMessage()
    {
        Popups.ShowConfirmPopup("Đổi thẻ?", () => Assert.Fail("Nobody agreed."));
        Popups.ShowCommandPopup("Mất mạng");
        player.Run(1.Seconds());
        player.Press(KeyCode.Escape);
        player.WaitUntilHidden("CommandPopup");
        Assert.True(player.Find("ConfirmPopup")!.Shown);
    }

    [Fact]
    public void AnAnswerMayAskTheNextQuestion()
    {
        var answers = "";
        Popups.ShowConfirmPopup("Một?", () => Popups.ShowConfirmPopup("Hai?", () => answers += "yes ", () => answers += "no "), words: new("UI_CLOSE", "UI_TOP_UP"));
        Assert.Equal("Nạp thêm", player.TextOf("ConfirmPopup/btnCancel"));
        player.Click("ConfirmPopup/btnAccept");

        Assert.Equal("Hai?", player.TextOf("ConfirmPopup/content"));
        Assert.Equal(("Đồng ý", "Hủy"), (player.TextOf("ConfirmPopup/btnAccept"), player.TextOf("ConfirmPopup/btnCancel")));
        player.Click("ConfirmPopup/btnCancel");
        player.WaitUntilHidden("ConfirmPopup");
        Assert.Equal("no ", answers);
    }

    [Fact]
    public void EnterAnswersADialogButNotTheOneThatItHasBroughtUp()
    {
        var answers = 0;
        Popups.ShowConfirmPopup("Đổi thẻ?", () => answers++);
        player.Press(KeyCode.Enter);
        player.Press(KeyCode.Enter);
        Assert.Equal(0, answers);

        player.Run(1.Seconds());
        Popups.ShowCommandPopup("Mất mạng");
        player.Run(1.Seconds());
        player.Press(KeyCode.Enter);
        player.WaitUntilHidden("CommandPopup");
        player.Press(KeyCode.Enter);
        Assert.Equal(0, answers); // It lay below.

        player.Run(1.Seconds());
        player.Press(KeyCode.KeypadEnter);
        player.WaitUntilHidden("ConfirmPopup");
        Assert.Equal(1, answers);
    }

    [Theory]
    [InlineData("UILobby/HeaderContainer/MainInfo/BtnBuyCoin", "ShopPopup/TabCard/btnSelectNSP", "ShopPopup/TabCard/listBtnSelectNSP", "ShopPopup")]
    [InlineData("ButtonEvent", "NotifyEventPopup/BoxRank/TitleRankTx2/btnCalendar", "CalendarBG", "NotifyEventPopup")]
    [InlineData("UILobby/btnVip", "PopupVip/TabMain/BoxInfo/TabInfo/btnTakeGift", "PopupVip/TabVip", "PopupVip")]
    [InlineData("UILobby/btnMail", "ProfileLobby/tabMail/Box/Scroller/Content/HistoryMailRow/btnShow", "ProfileLobby/tabMail/ContentMail", "ProfileLobby")]
    public async Task TheBackKeyClosesWhatIsOpenWithinAWindowFirst(string way, string button, string inner, string window)
    {
        await using var visit = new LobbyVisit();
        visit.LogInQuickly();
        visit.Player.Click(way);
        visit.Player.Click(button);
        visit.Player.WaitUntilShown(inner);

        visit.Player.Press(KeyCode.Escape);
        visit.Player.WaitUntilHidden(inner);
        visit.Player.Run(1.Seconds());
        Assert.True(visit.Player.Find(window)!.Shown);
        visit.Player.Press(KeyCode.Escape);
        visit.Player.WaitUntilHidden(window);
    }

    [Fact]
    public async Task TheServerSaysWhoGetsTheGiftOfTheMonth()
    {
        await using var visit = new LobbyVisit();
        visit.LogInQuickly();
        foreach (var button in (string[])["UILobby/btnVip", "TabInfo/btnTakeGift", "TabVip/btnTake", "TabComand/BtnAccept"])
            visit.Player.Click(button);
        Assert.Equal("Tháng này bạn chưa có quà VIP hoặc đã nhận rồi.", visit.Message);
    }

    [Fact]
    public void WhoDoesNotSayThatHeIsThereIsTakenAsGone()
    {
        var gone = 0;
        Popups.ShowConfirmPopup(app.Portal.Texts.Get("ONLINE_CONFIRM"), () => Assert.Fail("Nobody is there."), () => gone++);
        player.Run(9.9.Seconds());
        Assert.Equal(0, gone);
        player.Run(30.Seconds());
        Assert.Equal(1, gone);
    }

    [Fact]
    public void AJackpotStaysInSightWhenTheLastOneIsJustLeaving()
    {
        var banner = Popups.NotifyWinJackpot;
        banner.Show(new() { Nickname = "lan_anh", Value = 1_000_000, GameType = GAME_CODE.COW_BOY });
        player.Run(6.05.Seconds());
        banner.Show(new() { Nickname = "bao88", Value = 2_000_000, GameType = GAME_CODE.COW_BOY });
        player.Run(5.9.Seconds());
        Assert.True(banner.Node.Active);
        Assert.Contains("bao88", banner.Node.Get<Label>("Title").Text, StringComparison.Ordinal);
        player.Run(0.3.Seconds());
        Assert.False(banner.Node.Active);
    }

    [Fact]
    public void ACoverEndsByItselfAndMayBeShownAgainByItsAction()
    {
        Popups.ShowLoading();
        player.Run(10.Seconds());
        Popups.ShowLoading(() => Popups.ShowLoading()); // Counts anew.
        player.Run(14.9.Seconds());
        Assert.True(Popups.IsLoading);
        player.Run(0.2.Seconds());
        Assert.True(Popups.IsLoading);
        player.Run(15.1.Seconds());
        Assert.False(Popups.IsLoading);
    }

    [Fact]
    public void APopupThatIsReopenedWhileItClosesStaysOpen()
    {
        app.Portal.Popups.ShowSettingPopup();
        player.Run(0.5.Seconds());
        app.Portal.Popups.Hide<SettingPopup>();
        player.Run(0.05.Seconds());
        app.Portal.Popups.ShowSettingPopup();
        player.Run(1.Seconds());

        var popup = app.Portal.Popups.Get<SettingPopup>().Node;
        Assert.True(popup.Shown);
        Assert.Equal(1, popup.Scale.X);
    }

    [Fact]
    public void TheBackdropStaysForAPopupThatFollowsAtOnce()
    {
        Popups.ShowCommandPopup("Một");
        player.Click("CommandPopup/btnClose");
        player.WaitUntilHidden("CommandPopup");
        Popups.ShowCommandPopup("Hai");
        player.Run(1.Seconds());

        var backdrop = player.Find("backgroundMark");
        Assert.True(backdrop is { Shown: true, Opacity: 1 });
    }

    [Fact]
    public void TheBackdropLiesBehindTheUppermostPopup()
    {
        app.Portal.Popups.ShowSettingPopup();
        Popups.ShowCommandPopup("Một tin");
        app.Portal.Popups.ShowSettingPopup(); // It stays below the message.
        player.Run(0.5.Seconds());
        Assert.Throws<DrivingException>(() => player.Click("SettingPopup/btnClose"));

        player.Click("CommandPopup/btnClose");
        player.Click("SettingPopup/btnClose");
        player.WaitUntilHidden("backgroundMark");
    }

    [Fact]
    public void APopupOpensAboveTheOneThatLedToIt()
    {
        app.Portal.Popups.ShowSetNamePopup();
        app.Portal.Popups.Hide<SetNamePopup>();
        app.Portal.Popups.ShowSettingPopup();
        app.Portal.Popups.ShowSetNamePopup();

        player.Click("SetNamePopup/InputField");
    }

    [Fact]
    public void TheBackKeyClosesTheUppermostWindow()
    {
        app.Portal.Popups.ShowSettingPopup();
        Popups.Windows.Popup("HiLo/HelpHiLoPopup", static (node, backdrop) => new Page(node, backdrop)).BaseShow();
        app.Portal.Popups.ShowSetNamePopup(); // As a message leads from a game's list to the mails.
        player.Run(1.Seconds());
        foreach (var uppermost in (string[])["SetNamePopup", "HelpHiLoPopup", "SettingPopup"])
        {
            player.Press(KeyCode.Escape);
            player.WaitUntilHidden(uppermost);
        }
    }

    [Fact]
    public void SliderAndSwitchOfAVolumeAgree()
    {
        var audio = app.Portal.Audio;
        audio.ChangeValueSound(0.5f);
        app.Portal.Popups.ShowSettingPopup();
        Assert.Equal("Bật", player.TextOf("Sound/value"));

        player.Click("ToggleSound");
        Assert.Equal((0, "Tắt"), (audio.Sound, player.TextOf("Sound/value")));
        player.Click("ToggleSound");
        Assert.Equal((1, 1), (audio.Sound, audio.Music));
        player.Drag("Sound/Scrollbar", new(-500, 0));
        Assert.Equal((0, "Tắt"), (audio.Sound, player.TextOf("Sound/value")));
        Assert.Equal("Bật", player.TextOf("Music/value"));
    }

    [Fact]
    public void ANameIsCheckedAndSentInSmallLetters()
    {
        player.Click("UILogin/btnFastLogin");
        player.Type("SetNamePopup/InputField", "Lan Anh");
        player.Click("SetNamePopup/btnBack");
        Assert.Equal(app.Portal.Texts.Get("NAME_KHOANG_TRANG"), player.TextOf("CommandPopup/content"));
        player.Click("CommandPopup/btnClose");

        player.Type("SetNamePopup/InputField", "Lan_Anh88");
        player.Click("SetNamePopup/btnBack");
        player.WaitUntilHidden("SetNamePopup");
        Assert.Equal("lan_anh88", app.Portal.Session.NickName);
    }

    private sealed class Page(Node root, Backdrop backdrop) : Popup(root, backdrop);
}
