using HoaDang.Portal.Core;
using HoaDang.Portal.Slots;
using HoaDang.Portal.Tests.Lobby;
using HoaDang.PracticeServers.Slots;
using HoaDang.Protocol;
using HoaDang.Stages.Input;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Portal.Tests.Slots;

/// <summary>Whole visits to a slot game; at the end of each the player reads the balance that the server has.</summary>
public sealed class SlotVisitTests
{
    [Fact]
    public async Task SpinsWinsAndGreatWins()
    {
        await using var visit = new SlotVisit();
        visit.Prepare(PreparedSpin.Nothing, PreparedSpin.Win, PreparedSpin.BigWin, PreparedSpin.MegaWin, PreparedSpin.Jackpot);
        for (var i = 0; i < 5; i++)
        {
            visit.Spin();
            visit.WaitForRest();
            visit.CheckMoney();
        }
    }

    [Fact]
    public async Task AutoPlaysItsCountThroughFreeSpinsAndBonus()
    {
        await using var visit = new SlotVisit();
        visit.Prepare(PreparedSpin.Win, PreparedSpin.FreeSpins, PreparedSpin.Nothing, PreparedSpin.Bonus);
        var spins = 0;
        visit.Game.Spinner.OnStartSpin += () => spins++;
        visit.Player.Patience = 600.Seconds();

        visit.Player.Click("PanelAuto/BtnOpen");
        visit.Player.Click("PanelAuto/Container/Content/Btn10");
        visit.WaitForRest();

        Assert.Equal(10 + visit.Game.Controller.CountFree, spins);
        visit.CheckMoney();
    }

    [Fact]
    public async Task PlayerWhoLeavesInTheMiddleOfASpinKeepsItsPrize()
    {
        await using var visit = new SlotVisit();
        visit.Prepare(PreparedSpin.BigWin);
        visit.Server.Hub.Mishaps.Delay(HubServerCode.MST_SERVER_COWBOY_SPIN, 2.Seconds());
        visit.Spin();
        visit.Player.Click("HeaderContainer/BtnLobby");

        visit.Player.Run(4.Seconds());

        Assert.Equal(visit.ServerGold, visit.Portal.Wallet.Displayed);
    }

    [Theory]
    [InlineData(GAME_CODE.COW_BOY, true)]
    [InlineData(GAME_CODE.FARM, false)]
    public async Task OnlyTheGameThatThePlayerHasChosenOpens(GAME_CODE chosen, bool opens)
    {
        await using var visit = new LobbyVisit();
        visit.LogInQuickly();
        visit.Portal.Screens.LoadInGameNormal(chosen);
        visit.Player.WaitUntil(() => visit.Portal.Screens.CurrentScreen == SCREEN_TYPE.INGAME_SLOT, "the scene is there");

        visit.Server.Hub.Players[0].Send(HubServerCode.MST_SERVER_COWBOY_JOIN_ROOM, []);
        visit.Player.Run(1.Seconds());

        Assert.Equal(opens, visit.Portal.UI.InGameView.Find(GAME_CODE.COW_BOY) is not null);
    }

    [Fact]
    public async Task PlayerWhoLeavesABonusGameIsPaidAtOnce()
    {
        await using var visit = new SlotVisit();
        visit.Prepare(PreparedSpin.Bonus);
        visit.Spin();
        visit.Player.WaitUntilShown("BonusContainer/BonusStart");
        var before = visit.Portal.Wallet.Displayed;

        visit.Player.Press(KeyCode.Escape);
        visit.Player.Run(2.Seconds());

        Assert.True(visit.Portal.Wallet.Displayed > before);
        Assert.Equal(visit.ServerGold, visit.Portal.Wallet.Displayed);
    }

    [Fact]
    public async Task ListsAndGuideOpenAndClose()
    {
        await using var visit = new SlotVisit();
        visit.Spin();
        visit.WaitForRest();

        visit.Player.Click("HeaderContainer/BtnHistory");
        visit.Player.WaitUntilShown("Scroller/Content/Row[1]");
        visit.Player.Click("HistoryContainer/BtnClose");
        visit.Player.Click("HeaderContainer/BtnRank");
        visit.Player.WaitUntilShown("TopJackpotContainer");
        visit.Player.Click("TopJackpotContainer/BtnClose");
        visit.Player.Click("HeaderContainer/BtnPaytable");
        visit.Player.Click("GuideContainer/Container/BtnNext");
        visit.Player.Click("GuideContainer/Container/BtnBack");
        visit.Player.WaitUntilHidden("GuideContainer/Container");
    }
}
