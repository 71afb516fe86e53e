using System.Numerics;
using HoaDang.Games.Slots;
using HoaDang.Portal.Core;
using HoaDang.Portal.Tests.Lobby;
using HoaDang.PracticeServers.Slots;
using HoaDang.Protocol;
using HoaDang.Stages.Input;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Games.Tests.Slots;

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
    public async Task PressBesideTheCountsStartsNothing()
    {
        await using var visit = new SlotVisit();
        visit.Player.Click("PanelAuto/BtnOpen");
        visit.Player.WaitUntilShown("PanelAuto/Container/Content/Btn10");

        visit.Player.Click(visit.Player.Find("PanelAuto/Container")!.CanvasPosition + new Vector2(0, 34));
        visit.Player.Run(1.Seconds());

        Assert.Equal((false, 0), (visit.Game.Controller.IsAutoSpin, visit.Game.Spinner.Number));
    }

    [Theory]
    [InlineData(GAME_CODE.COW_BOY, false, 0)]
    [InlineData(GAME_CODE.ORACLE, true, 1)]
    [InlineData(GAME_CODE.STAR_SLOT, false, 1)]
    public async Task HoldingTheSpinButtonOpensTheCountsStartsAutomaticPlayOrSpins(GAME_CODE game, bool isAuto, int spins)
    {
        await using var visit = new SlotVisit(game);

        visit.Player.Hold("MenuContainer/Dock/BtnSpin", 0.8.Seconds());

        Assert.Equal((isAuto, spins), (visit.Game.Controller.IsAutoSpin, visit.Game.Spinner.Number));
    }

    [Fact]
    public async Task PlantsThatNobodyWatersArePaidAfterAWhile()
    {
        await using var visit = new SlotVisit(GAME_CODE.FARM);
        visit.Prepare(PreparedSpin.Bonus);
        visit.Spin();

        visit.WaitForRest();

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
    [InlineData(true)]
    [InlineData(false)]
    public async Task AGameOpensOnlyForAPlayerWhoHasChosenIt(bool opens)
    {
        await using var visit = new LobbyVisit();
        visit.LogInQuickly();
        var game = (SlotModule)visit.Portal.Games.Find(GAME_CODE.COW_BOY)!;
        if (opens)
            game.Open();
        visit.Player.Run(0.05.Seconds());

        visit.Server.Hub.Players[0].Send(HubServerCode.MST_SERVER_COWBOY_JOIN_ROOM, []);
        visit.Player.Run(1.Seconds());

        Assert.Equal(opens, game.Game is not null);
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
    public async Task PlayerWhoLeavesABonusGameReadsWhatItHasPaidAlthoughItsAnswerIsLost()
    {
        await using var visit = new SlotVisit();
        visit.Prepare(PreparedSpin.Bonus);
        visit.Server.Hub.Mishaps.Lose(HubServerCode.MST_SERVER_COWBOY_PLAY_BONUS);
        visit.Spin();
        visit.Player.WaitUntilShown("BonusContainer/BonusStart");

        visit.Player.Press(KeyCode.Escape);
        visit.Player.Run(2.Seconds());

        Assert.Equal(visit.ServerGold, visit.Portal.Wallet.Displayed);
    }

    [Fact]
    public async Task PlayerWhoLeavesBeforeASpinIsAnsweredFindsWhatItsBonusHasBrought()
    {
        await using var visit = new SlotVisit(GAME_CODE.STAR_SLOT);
        visit.Prepare(PreparedSpin.Bonus);
        visit.Server.Hub.Mishaps.Delay(HubServerCode.MST_SERVER_STAR_SLOT_SPIN_RESULT, 2.Seconds());
        visit.Spin();
        visit.Player.Click("HeaderContainer/BtnLobby");
        visit.Player.Run(4.Seconds());

        visit.Portal.Games.Find(GAME_CODE.STAR_SLOT)!.Open();
        visit.Player.WaitUntil(() => visit.CanPlay, "the room is open");

        visit.CheckMoney();
    }

    [Theory]
    [InlineData(GAME_CODE.ORACLE, HubServerCode.MSG_SERVER_ORACLE_SPIN, true)]
    [InlineData(GAME_CODE.STAR_SLOT, HubServerCode.MST_SERVER_STAR_SLOT_SPIN_RESULT, false)]
    [InlineData(GAME_CODE.STAR_SLOT, HubServerCode.MST_SERVER_STAR_SLOT_SPIN_RESULT, true)]
    public async Task PlayerWhoLeavesBeforeASpinIsAnsweredComesBackToItsFreeSpins(GAME_CODE game, HubServerCode answer, bool isLost)
    {
        await using var visit = new SlotVisit(game);
        visit.Player.Click("Dock/Bar/Bet/BtnAdd");
        visit.Player.WaitUntil(() => visit.CanPlay && visit.Game.Model.RoomId == 2, "the second room is open");
        visit.Prepare(PreparedSpin.FreeSpins);
        if (isLost)
            visit.Server.Hub.Mishaps.Lose(answer);
        else
            visit.Server.Hub.Mishaps.Delay(answer, 2.Seconds());
        visit.Spin();
        visit.Player.Click("HeaderContainer/BtnLobby");
        visit.Player.Run(4.Seconds());

        visit.Portal.Games.Find(game)!.Open();
        visit.Player.WaitUntilShown("FreeSpinContainer/FreeStart");

        Assert.Equal(2, visit.Game.Model.RoomId);
    }

    [Fact]
    public async Task WhoComesBackFindsTheBetThatHeChose()
    {
        await using var visit = new SlotVisit(GAME_CODE.STAR_SLOT);
        ChooseRoom(3);
        visit.Prepare(PreparedSpin.Nothing);
        visit.Server.Hub.Mishaps.Delay(HubServerCode.MST_SERVER_STAR_SLOT_SPIN_RESULT, 2.Seconds());
        visit.Spin();
        ComeBack();
        Assert.Equal(3, visit.Game.Model.RoomId);

        foreach (var room in (int[])[1, 2])
        {
            ChooseRoom(room);
            ComeBack();
            Assert.Equal(room, visit.Game.Model.RoomId);
        }

        void ChooseRoom(int room)
        {
            while (visit.Game.Model.RoomId != room)
            {
                visit.Player.Click("Dock/Bar/Bet/BtnAdd");
                visit.Player.WaitUntil(() => visit.CanPlay, "the next room is open");
            }
        }

        void ComeBack()
        {
            visit.Player.Click("HeaderContainer/BtnLobby");
            visit.Player.Run(4.Seconds());
            visit.Portal.Games.Find(GAME_CODE.STAR_SLOT)!.Open();
            visit.Player.WaitUntil(() => visit.CanPlay, "the room is open");
        }
    }

    /// <summary>Somebody leaves the highest room while its spin is in doubt, and takes a lower bet.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task OnlyFreeSpinsLeadBackToARoomWithoutTheGates(bool owesElsewhere)
    {
        await using var visit = new LobbyVisit();
        visit.Player.Patience = 60.Seconds();
        visit.LogInQuickly();
        var game = (SlotModule)visit.Portal.Games.Find(GAME_CODE.KING_SLOT)!;
        game.Open();
        Play(3, PreparedSpin.Nothing);
        Play(1, owesElsewhere ? PreparedSpin.FreeSpins : PreparedSpin.Nothing);
        visit.Player.Press(KeyCode.Escape);
        visit.Player.WaitUntilShown("UILobby");

        game.Open();
        visit.Player.WaitUntilShown(owesElsewhere ? "FreeSpinContainer/FreeStart" : "SelectRoom/ButtonRoom1");
        visit.Player.Run(2.Seconds());
        Assert.Equal(owesElsewhere ? 1 : null, game.Game!.Model.JoinGameData?.Room);
        Assert.All(game.Game.Model.Jackpots, static jackpot => Assert.True(jackpot > 0));

        void Play(int room, PreparedSpin spin)
        {
            visit.Player.Click($"SelectRoom/ButtonRoom{room}");
            visit.Player.WaitUntil(() => game.Game?.Controller.CanPlay == true, "the room is open");
            visit.Server.Hub.Outcomes.Add(spin);
            visit.Server.Hub.Mishaps.Delay(HubServerCode.MST_SERVER_VQR_SPIN_RESULT, 2.Seconds());
            visit.Player.Click("MenuContainer/Dock/BtnSpin");
            visit.Player.Click("HeaderContainer/BtnLobby");
            visit.Player.Run(4.Seconds());
        }
    }

    [Fact]
    public async Task FreeSpinsAreStillFoundAfterALogout()
    {
        await using var visit = new LobbyVisit();
        visit.Player.Patience = 60.Seconds();
        visit.LogInQuickly();
        visit.Portal.Games.Find(GAME_CODE.STAR_SLOT)!.Open();
        visit.Player.Click("Dock/Bar/Bet/BtnAdd");
        visit.Player.WaitForText("Dock/Bar/Bet/TxtBet", "1.000");
        visit.Server.Hub.Outcomes.Add(PreparedSpin.FreeSpins);
        visit.Player.Click("MenuContainer/Dock/BtnSpin");
        visit.Player.WaitUntilShown("FreeSpinContainer/FreeStart");
        visit.Player.Click("HeaderContainer/BtnLobby");
        visit.LogOut();

        visit.LogInQuickly();
        visit.Portal.Games.Find(GAME_CODE.STAR_SLOT)!.Open();
        visit.Player.WaitUntilShown("FreeSpinContainer/FreeStart");
        Assert.Equal("1.000", visit.Player.TextOf("Dock/Bar/Bet/TxtBet"));
    }

    [Fact]
    public async Task CoinsThatComeFromElsewhereAreSeenBeforeTheNextSpin()
    {
        await using var visit = new SlotVisit();
        visit.Server.Hub.Run(() =>
        {
            var player = visit.Server.Hub.Players[0];
            player.Pay(GAME_CODE.NONE, TRANSACTION_TYPE.GIFT_CODE, 5_000);
            player.PushBalance();
        });

        visit.CheckMoney();
    }

    [Fact]
    public async Task ABonusGameWhoseAnswerGetsLostIsPaidAllTheSame()
    {
        await using var visit = new SlotVisit();
        visit.Prepare(PreparedSpin.Bonus);
        visit.Server.Hub.Mishaps.Lose(HubServerCode.MST_SERVER_COWBOY_PLAY_BONUS);
        visit.Server.Hub.Mishaps.Lose(HubServerCode.MSG_SERVER_UPDATE_ACCOUNT_BALANCE);
        visit.Spin();
        visit.Player.WaitUntilShown("BonusContainer/BonusStart");

        visit.Game.Controller.StopBonusGame(0);
        visit.Player.Run(18.Seconds()); // The link is renewed: a login brings the balance.

        visit.CheckMoney();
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
