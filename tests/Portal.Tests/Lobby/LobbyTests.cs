using HoaDang.Portal.Core;
using HoaDang.Portal.Lobby;
using HoaDang.Portal.Popups;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Text;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using Xunit;

namespace HoaDang.Portal.Tests.Lobby;

public sealed class LobbyTests
{
    [Fact]
    public async Task TheLobbyShowsThePlayerAndWhatIsNew()
    {
        await using var visit = new LobbyVisit();
        visit.LogInQuickly();

        var session = visit.Portal.Session;
        Assert.Equal($"ID: {session.AccountId}", visit.Player.TextOf("UILobby/Avatar/imgBoxName/textId"));
        Assert.Equal("5.000.000", visit.Player.TextOf("UILobby/Avatar/imgBoxMoney/textMoney"));
        Assert.Equal("VIP 0:", visit.Player.TextOf("UILobby/Avatar/imgBoxName/textVip"));
        Assert.Equal("1", visit.Player.TextOf("UILobby/btnMail/background"));
        Assert.NotEmpty(visit.Player.TextOf("UILobby/boxNotifi/bg/Content/description"));

        visit.Portal.Wallet.UpdateWallet(4_000_000);
        visit.Player.Run(1.Seconds());
        Assert.Equal("4.000.000", visit.Player.TextOf("UILobby/Avatar/imgBoxMoney/textMoney"));
    }

    [Fact]
    public async Task GamesWaitForALogin()
    {
        await using var visit = new LobbyVisit();
        visit.Player.Click("btnPlayRoom3");
        Assert.Equal(visit.Portal.Texts.Get("NEED_LOGIN"), visit.Message);
    }

    [Fact]
    public async Task EveryGameOpensOrSaysThatItIsComing()
    {
        await using var visit = new LobbyVisit();
        visit.LogInQuickly();
        foreach (var game in visit.Portal.Games.Select(game => game.Row).Where(game => game.Switch(visit.Portal.Config.GameSwitches) != FEATURE_STATUS.Open))
        {
            visit.Player.Click(game.Button);
            Assert.Equal(visit.Portal.Texts.Get("COMMING_SOON"), visit.Message);
            visit.CloseMessage();
        }

        visit.Player.Click("btnPlayRoom3");
        visit.Player.WaitUntil(() => visit.Portal.Screens.CurrentScreen == SCREEN_TYPE.INGAME_SLOT, "the game is open");
    }

    [Fact]
    public async Task NewsDoesNotPileUpWhileThePlayerIsInAGame()
    {
        await using var visit = new LobbyVisit();
        visit.LogInQuickly();
        visit.Player.Click("btnPlayRoom3");
        visit.Player.WaitUntil(() => visit.Portal.Screens.CurrentScreen == SCREEN_TYPE.INGAME_SLOT, "the game is open");
        var news = visit.Portal.Lobby.News;
        news.Clear();

        visit.Server.Hub.Run(() => visit.Server.Hub.Broadcast(new NewsList([new() { Message = "old" }])));
        visit.Player.Run(1.Seconds());

        Assert.Null(news.Begin());
    }

    [Fact]
    public async Task NewsHasTheColoursOfTheServerAndNoOtherTags()
    {
        await using var visit = new LobbyVisit();
        visit.LogInQuickly();
        visit.Portal.Lobby.News.Clear();
        visit.Portal.Lobby.News.End();
        visit.Server.Hub.Run(() => visit.Server.Hub.Broadcast(new NewsList([new() { Message = "<color=#FFE27A>lan_anh</color>\n<size=90>nổ hũ</size>" }])));
        visit.Player.WaitUntil(() => Markup.Strip(visit.Player.TextOf("UILobby/boxNotifi/bg/Content/description")) == "lan_anh <size=90>nổ hũ</size>", "the name is coloured");
    }

    [Fact]
    public async Task NoButtonLeadsNowhere()
    {
        await using var visit = new LobbyVisit(static platform => platform with { OpenAddress = static _ => false });
        visit.LogInQuickly();
        var lobby = visit.Portal.UI.LobbyView.Node;
        var menus = new[] { "UILobby", "RimBot", "boxRimBot" }.SelectMany(part => lobby.Get(part).AllBelow<Button>());
        string[] others = ["maskHide", "BtnSetting", "BtnLobby"];
        var silent = new List<string>();
        foreach (var button in menus.Where(button => !others.Contains(button.Node.Name)))
        {
            Assert.True(button.Node.Active, $"{button.Node.Path} is missing.");
            button.Click();
            visit.Player.Run(0.3.Seconds());
            if (!visit.Portal.MiniGames.CheckHidePopup() && !visit.Portal.Popups.CheckHidePopup())
                silent.Add(button.Node.Path);
            visit.Player.Run(0.3.Seconds());
        }

        Assert.Empty(silent);
    }

    [Fact]
    public async Task AContactOpensIfTheServerKnowsIt()
    {
        Uri? opened = null;
        await using var visit = new LobbyVisit(platform => platform with { OpenAddress = link => (opened = link) is not null });
        visit.LogInQuickly();
        var lobby = visit.Portal.UI.LobbyView.Node;
        visit.Portal.Config.Change(known => known with { Contacts = new() { HotLine = "19001234" } });
        lobby.Get<Button>("RimBot/ButtonFanpage").Click();
        Assert.Null(opened);
        visit.CloseMessage();
        lobby.Get<Button>("boxRimBot/ButtonHotline").Click();
        Assert.Equal("tel://19001234", opened?.OriginalString);
    }

    [Fact]
    public async Task TheHotlineCanBeCopiedWhereNothingDials()
    {
        await using var visit = new LobbyVisit(static platform => platform with { OpenAddress = static _ => false });
        visit.LogInQuickly();
        visit.Player.Click("boxRimBot/ButtonHotline");
        Assert.EndsWith("0900 000 100", visit.Player.TextOf("ConfirmPopup/content"), StringComparison.Ordinal);
        visit.Player.Click("ConfirmPopup/btnAccept");
        Assert.Equal("0900 000 100", visit.App.Stage.Clipboard.Text);
    }

    [Fact]
    public async Task ANewDaysWheelOpensByItselfWhenThePlayerIsFree()
    {
        await using var visit = new LobbyVisit();
        visit.LogInQuickly();
        visit.Portal.MiniGames.Windows.EnsureOpen(GAME_CODE.MINI_POKER);
        visit.Portal.Popups.ShowGiftcodePopup();
        visit.Server.Hub.Run(() => visit.Server.Hub.Players[0].Send(new WheelTurns(3)));
        visit.Player.Run(1.Seconds());
        Assert.False(visit.Portal.Popups.IsShown<WheelPopup>());

        visit.Player.Click("GiftCodePopup/btnClose");
        visit.Player.Run(1.Seconds());
        Assert.False(visit.Portal.Popups.IsShown<WheelPopup>());

        visit.Portal.MiniGames.Windows.Close(GAME_CODE.MINI_POKER);
        visit.Player.WaitUntilShown("LuckySpin");
    }

    [Fact]
    public async Task TheWheelTurnsAlsoAfterAChangeOfTheAccount()
    {
        await using var visit = new LobbyVisit();
        visit.LogInQuickly();
        visit.Server.Hub.Run(() =>
        {
            var player = visit.Server.Hub.Players[0];
            player.Send(new PhoneChecked(true, "", player.Account.Describe()));
        });
        visit.Player.Click("UILobby/HeaderContainer/MainInfo/BtnLuckyWheel");
        visit.Player.Click("LuckySpin/ImgBg/BtnSpin");
        visit.Player.WaitUntil(() => visit.Portal.Session.WheelTurns.Value == 2, "a turn is used");
    }

    [Fact]
    public async Task JackpotsOpenByThemselvesTheLargestFirstAndFollowTheRoom()
    {
        await using var visit = new LobbyVisit();
        visit.LogInQuickly();
        visit.Player.Patience = 10.Seconds();
        visit.Player.WaitUntilShown("BG/Scroll View/Viewport/Content");
        var list = visit.Player.Find("BG/Scroll View/Viewport/Content")!;

        foreach (var (button, room) in new[] { ("10K", 3), ("1K", 2), ("100", 1) })
        {
            visit.Player.Click($"BG/{button}");
            var games = list.Children.Select(entry => visit.Portal.Games.First(game => game.Row.Entry == entry.Name).Row).ToList();
            var sums = games.Where(game => !game.StaysLast).Select(game => visit.Portal.Lobby.Jackpots.Of(game.Code, room)).ToList();
            Assert.Equal(sums.OrderDescending(), sums);
            Assert.True(sums[^1] > 0);
            Assert.InRange(list.Children[0].Get("TextJackpot").Get<RollingNumber>().Value, sums[0] * 99 / 100, sums[0]);
            Assert.All(games.TakeLast(2), game => Assert.True(game.StaysLast));
        }

        // One list takes the other's place.
        visit.Player.Click("btnTopWin");
        visit.Player.WaitUntilHidden("BG/Scroll View/Viewport/Content");
        var winner = visit.Portal.Lobby.Jackpots.Winners.Single(static win => win.Game == GAME_CODE.COW_BOY_2);
        visit.Player.WaitForText("BGTopWin/Scroll View/Viewport/Content/Cowboy2/Title", winner.Winner);
        visit.Player.WaitForText("BGTopWin/Scroll View/Viewport/Content/Cowboy2/TextJackpot", Money.Format(winner.Amount));
        visit.Player.Click("btnTopWin");
        visit.Player.WaitUntilHidden("BGTopWin");
    }

    [Theory]
    [InlineData("https://example.org/a?b=c", true)]
    [InlineData("tel://19001234", true)]
    [InlineData("file:///bin/sh", false)]
    [InlineData("C:\\Windows\\notepad.exe", false)]
    [InlineData("/bin/sh", false)]
    [InlineData("", false)]
    public async Task OnlyPagesAndPhoneNumbersAreOpened(string address, bool isOpened)
    {
        Uri? opened = null;
        await using var visit = new LobbyVisit(platform => platform with { OpenAddress = link => (opened = link) is not null });
        visit.Portal.OpenLink(address);
        Assert.Equal(isOpened, opened is not null);
    }
}
