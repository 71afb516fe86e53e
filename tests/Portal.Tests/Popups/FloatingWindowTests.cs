using System.Numerics;
using HoaDang.Desktop;
using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Portal.Popups;
using HoaDang.Protocol;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using Xunit;

namespace HoaDang.Portal.Tests.Popups;

public sealed class FloatingWindowTests : IAsyncLifetime
{
    private readonly ClientApp app = ClientApp.Headless();
    private readonly StageDriver player;

    public FloatingWindowTests()
    {
        Windows.Add(GAME_CODE.KING_SLOT, "Common/Popup/NotifyPopup", (node, portal) => new Window(node, portal, GAME_CODE.KING_SLOT));
        Windows.Add(GAME_CODE.FARM, "Common/Popup/CommandPopup", (node, portal) => new Window(node, portal, GAME_CODE.FARM));
        player = new(app.Stage);
        player.Click("UILogin/btnFastLogin");
        player.WaitUntilShown("SetNamePopup");
        player.Click("SetNamePopup/btnClose");
        player.Click("NotifyEventPopup/btnClose");
        player.Run(1.Seconds());
    }

    private FloatingWindows Windows => app.Portal.MiniGames.Windows;

    private Window Poker => (Window)Windows.Existing(GAME_CODE.KING_SLOT)!;

    public ValueTask InitializeAsync() => ValueTask.CompletedTask;

    public ValueTask DisposeAsync() => app.DisposeAsync();

    [Fact]
    public void AMinimisedWindowPlaysOnAndComesBackToItsPlace()
    {
        Windows.Toggle(GAME_CODE.KING_SLOT);
        var place = Poker.Node.Position += new Vector2(30, 0);
        Poker.Minimise();
        player.Run(1.Seconds());
        Windows.EnsureOpen(GAME_CODE.FARM); // What comes to the front must not bring it back.
        player.Run(1.Seconds());
        Assert.True(Poker is { IsMinimised: true, Node: { Shown: true, Scale.X: 0 } });

        Windows.Toggle(GAME_CODE.KING_SLOT);
        player.Run(1.Seconds());
        Assert.Equal((false, place, 1), (Poker.IsMinimised, Poker.Node.Position, Poker.TimesOpened));
        Assert.True(Poker.Node.SiblingIndex > Windows.Existing(GAME_CODE.FARM)!.Node.SiblingIndex);
        Windows.Toggle(GAME_CODE.KING_SLOT);
        Assert.False(Poker.Node.Shown);
    }

    [Fact]
    public void ADoubleClickOnAGamesButtonOpensItsWindowOrClosesIt()
    {
        Windows.Close(GAME_CODE.TAI_XIU);
        var button = player.Find("btnPlayRoomTaiXiu")!.CanvasPosition;
        player.ClickQuickly(button, times: 2);
        Assert.True(Windows.IsShown(GAME_CODE.TAI_XIU));
        player.Run(1.Seconds());
        player.ClickQuickly(button, times: 2);
        Assert.False(Windows.IsShown(GAME_CODE.TAI_XIU));
    }

    [Fact]
    public void AGameThatComesOnlyAfterADoubleClickOpens()
    {
        player.ClickQuickly(player.Find("btnPlayRoomTaiXiu")!.CanvasPosition, times: 2);
        Windows.Toggle(GAME_CODE.KING_SLOT);
        Assert.True(Poker.Node.Shown);
    }

    [Fact]
    public void OpenWindowsComeBackAfterANewLogin()
    {
        Windows.EnsureOpen(GAME_CODE.KING_SLOT);
        Windows.EnsureOpen(GAME_CODE.FARM);
        Windows.Close(GAME_CODE.FARM);

        app.Portal.Screens.ShowScreen(SCREEN_TYPE.LOGIN);
        Assert.False(Windows.IsShown(GAME_CODE.KING_SLOT));
        player.Click("UILogin/btnFastLogin");
        player.WaitUntilShown("UILobby");

        Assert.True(Windows.IsShown(GAME_CODE.KING_SLOT));
        Assert.False(Windows.IsShown(GAME_CODE.FARM));
    }

    [Fact]
    public void WindowsOutliveALostLinkAndAskForWhatTheyMissed()
    {
        Windows.EnsureOpen(GAME_CODE.KING_SLOT);
        var window = Poker;
        app.Server!.Hub.Mishaps.CutLinks();
        player.WaitUntilShown("LoadingPopup");
        player.WaitUntilHidden("LoadingPopup");

        Assert.Same(window, Poker);
        Assert.Equal((true, 1, 1), (window.Node.Shown, window.TimesOpened, window.TimesResumed));
    }

    [Fact]
    public void ATableWhoseWindowIsClosedStillPays()
    {
        Windows.Close(GAME_CODE.TAI_XIU);
        app.Server!.Hub.Players[0].Send(HubServerCode.MSG_SERVER_DICE_GET_ACCOUNT_RESULT, new() { [1] = "{}", [2] = 7_000_000L });
        player.Run(1.Seconds());
        Assert.Equal((7_000_000, 7_000_000), (app.Portal.Session.Gold, app.Portal.Wallet.Displayed));
    }

    [Fact]
    public void TheFlowerFitsOnTheScreenAndTellsOfGamesToCome()
    {
        app.Portal.Config.Change(known => known with { Games = new() { GameHiloFeature = FEATURE_STATUS.CommingSoon, GameTxFeature = FEATURE_STATUS.CommingSoon } });
        var button = app.Portal.MiniGames.ButtonMiniGame.Node;
        player.Drag("ButtonMiniGame", new(-300, -400));
        player.Run(1.Seconds());
        Assert.Equal(-318, button.Position.Y); // At the nearest edge.
        var folded = button.Position;

        player.Click("ButtonMiniGame");
        player.Run(1.Seconds());
        Assert.Equal(-172, button.Position.Y);
        player.Click("BG/ButtonHiLo");
        player.Click("CommandPopup/btnClose");
        player.Click("ButtonMiniGame/BG/ButtonTx");
        player.Click("CommandPopup/btnClose");
        app.Portal.MiniGames.ButtonMiniGame.ClickButtonMiniGame();
        player.Run(1.Seconds());
        Assert.Equal(folded, button.Position);
    }

    [Theory]
    [InlineData(9, 0, "9")]
    [InlineData(9, 4.5, "5")]
    [InlineData(9, 30, "0")]
    public void TheFlowerCountsTheDiceGamesRounds(int left, double later, string shown)
    {
        player.Click("ButtonMiniGame");
        app.Portal.Hub.Disconnect(); // The server tells of its own rounds.
        app.Portal.Session.Rounds[GAME_CODE.TAI_XIU] = RoundTime.Of(RoundStatus.BETTING, left, app.Stage.Clock.Now);
        player.Run((later + 0.1).Seconds());
        Assert.Equal(shown, player.TextOf("BG/ButtonTx/Image/Text"));
    }

    [Fact]
    public void AGameThatTheServerHasClosedIsNotInTheFlower()
    {
        app.Portal.Config.Change(known => known with { Games = new() { GameMinipokerFeature = FEATURE_STATUS.Open, GameHiloFeature = FEATURE_STATUS.Close } });
        player.Click("ButtonMiniGame");
        Assert.True(player.Find("BG/ButtonMiniPoker")!.Shown);
        Assert.False(player.Find("BG/ButtonHiLo")!.Shown);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(-1200, 300)]
    public void TheNewsOfAWinStaysOnTheScreen(int x, int y)
    {
        player.Drag("ButtonMiniGame", new(x, y));
        player.Run(0.5.Seconds());
        app.Portal.MiniGames.ButtonMiniGame.ShowValueWinMiniGameHide("Thắng được 123.456.789.000 xu");
        player.Run(0.5.Seconds());
        var plate = player.Find("ButtonMiniGame/TextWin")!;
        Assert.True(plate.Width > plate.Get<Label>().WrittenSize.X);
        var farthest = Vector2.Abs(plate.CanvasPosition) + (plate.Size / 2);
        Assert.True(farthest.X < 641 && farthest.Y < 361, $"{farthest}");
    }

    private sealed class Window(Node root, GamePortal portal, GAME_CODE game) : FloatingWindow(root, portal, game)
    {
        public int TimesOpened { get; private set; }

        public int TimesResumed { get; private set; }

        protected override Vector2 OpeningPlace => new(100, -50);

        protected override void OnOpened() => TimesOpened++;

        protected override void OnResumed() => TimesResumed++;
    }
}
