using HoaDang.Games.Slots;
using HoaDang.Protocol;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Games.Tests.Slots;

public sealed class GameControllerTests
{
    [Theory]
    [InlineData(2_500, true)]
    [InlineData(2_499, false)]
    public void SpinNeedsTheWholeBet(long gold, bool sent)
    {
        var table = new SlotTable(gold: gold).Open();

        table.Game.SendSpin();

        Assert.Equal(sent ? 1 : 0, table.Spins);
        Assert.Equal(sent ? 0 : 1, table.Popups.Count);
    }

    [Theory]
    [InlineData(12_499, WinTier.Plain)]
    [InlineData(12_500, WinTier.Big)]
    [InlineData(125_000, WinTier.Super)]
    [InlineData(250_000, WinTier.Mega)]
    public void TierCountsFromTheTotalBet(long prize, WinTier tier)
    {
        var table = new SlotTable().Open();
        table.Game.SendSpin();

        table.Answer(prize);

        Assert.Equal(tier, table.Spinner.Tier);
    }

    [Fact]
    public void NothingStartsASecondSpinWhileOneIsOnItsWay()
    {
        var table = new SlotTable().Open();
        table.Game.SendSpin();

        table.Game.SendSpin();
        table.Game.MaxBet();
        table.Game.StartAutoSpin(10);
        table.Game.ChangeBet(2);
        table.Game.ChangeLines([1, 2, 3]);
        table.Join(); // A repeated join must not wake the buttons either.
        table.Game.SendSpin();

        Assert.Equal(1, table.Spins);
        Assert.Equal((1, 25), (table.Model.RoomId, table.Model.LineNumber));
    }

    [Fact]
    public void RoomChangeHoldsTheSpinButton()
    {
        var table = new SlotTable().Open();

        table.Game.ChangeBet(2);
        table.Game.SendSpin();
        Assert.Equal(0, table.Spins);

        table.Join(bet: 1_000);
        table.Game.SendSpin();
        Assert.Equal(1, table.Spins);
    }

    [Fact]
    public void LateReportOfAnOldSpinStartsNothing()
    {
        var table = new SlotTable().Open();
        table.Game.SendSpin();
        table.Answer(prize: 20_000);
        table.Spinner.ReelsStopped();
        var old = table.Spinner.Number;
        table.Game.StartAutoSpin(10); // While the great win is still being shown.
        table.Answer(bonus: Replies.Bonus);
        table.Spinner.ReelsStopped();

        table.Spinner.ShowEffectDone(old);

        Assert.Equal(2, table.Spins);
        Assert.True(table.Game.CanPlayBonus);
    }

    [Fact]
    public void SecondReportOfASpinStartsNothing()
    {
        var table = new SlotTable().Open();
        table.Game.SendSpin();
        table.Answer(bonus: Replies.Bonus);
        var bonuses = 0;
        table.Game.OnStartBonus += _ => bonuses++;
        table.Finish();
        table.Game.StopBonusGame(0);

        table.Finish();

        Assert.Equal((1, 1), (bonuses, table.Spins));
    }

    [Fact]
    public void AutoPlaysExactlyTheChosenSpins()
    {
        var table = new SlotTable().Open();
        table.Game.StartAutoSpin(3);
        while (table.Game.IsAutoSpin)
        {
            table.Answer();
            table.Finish();
        }

        Assert.Equal(3, table.Spins);
        Assert.True(table.Game.CanPlay);
    }

    [Fact]
    public void AutoRefusedForLackOfCoinsLeavesNothingBehind()
    {
        var table = new SlotTable(gold: 2_000).Open();
        table.Game.StartAutoSpin(10);
        table.Game.ChangeLines([1]);
        table.Game.StartAutoSpin(10);
        table.Answer();
        table.Game.StopAutoSpin();

        table.Finish();

        Assert.Equal(1, table.Spins);
        Assert.True(table.Game.CanPlay);
    }

    [Fact]
    public void JackpotEndsAutoButNotWhatCameWithIt()
    {
        var table = new SlotTable().Open();
        SpinResult? bonus = null;
        table.Game.OnStartBonus += spin => bonus = spin;
        table.Game.StartAutoSpin(10);
        table.Answer(prize: 900_000, freeSpins: 2, bonus: Replies.Bonus, jackpot: true);
        table.Finish();

        table.Game.StopBonusGame(bonus!.Bonus.Sum(item => item.PrizeValue));
        table.Game.PlayFreeSpins();
        table.Answer();
        table.Finish();
        table.Answer();
        table.Finish();
        table.Game.CloseFreeSpins();

        Assert.Equal(3, table.Spins);
        Assert.True(table.Game.CanPlay);
    }

    [Fact]
    public void FreeSpinsBehindABonusAreOpenedAndCountedFromTheirStart()
    {
        var table = new SlotTable().Open();
        var (offered, total) = (0, -1L);
        table.Game.OnFreeSpinsWon += count => offered = count;
        table.Game.OnFreeSpinsEnded += (_, won) => total = won;
        table.Game.SendSpin();
        table.Answer(prize: 700, freeSpins: 1, bonus: Replies.Bonus);
        table.Finish();

        table.Game.StopBonusGame(3_500);
        Assert.Equal((1, 1), (offered, table.Spins));
        table.Game.PlayFreeSpins();
        table.Answer(prize: 400);
        table.Finish();

        Assert.Equal(400, total);
    }

    [Fact]
    public void FreeSpinsWonAgainGoOnCounting()
    {
        var table = new SlotTable().Open();
        var total = -1L;
        table.Game.OnFreeSpinsEnded += (_, won) => total = won;
        table.Game.SendSpin();
        table.Answer(freeSpins: 1);
        table.Finish();
        table.Game.PlayFreeSpins();
        table.Answer(prize: 400, freeSpins: 1);
        table.Finish();

        table.Game.PlayFreeSpins();
        table.Answer(prize: 300);
        table.Finish();

        Assert.Equal(700, total);
    }

    [Fact]
    public void AutoGoesOnAfterFreeSpinsWithOneSpinAtATime()
    {
        var table = new SlotTable().Open();
        table.Game.StartAutoSpin(10);
        table.Answer(freeSpins: 1);
        table.Finish();
        table.Game.PlayFreeSpins();
        table.Game.PlayFreeSpins(); // The countdown ends as the player presses.
        table.Answer();
        table.Finish();
        Assert.False(table.Game.CanPlay);

        table.Game.CloseFreeSpins();
        table.Game.CloseFreeSpins();

        Assert.Equal(3, table.Spins);
    }

    [Fact]
    public void StoppingAutoUnderFreeSpinsLeavesNormalPlayBehindThem()
    {
        var table = new SlotTable().Open();
        table.Game.StartAutoSpin(10);
        table.Answer(freeSpins: 1);
        table.Finish();
        table.Game.PlayFreeSpins();
        table.Game.StopAutoSpin();
        table.Answer();
        table.Finish();
        table.Game.CloseFreeSpins();

        Assert.Equal(2, table.Spins);
        Assert.True(table.Game.CanPlay);
    }

    [Fact]
    public void FirstSpinWithoutAnswerEndsWithoutAPrizeAndAsksForTheRoom()
    {
        var table = new SlotTable().Open();
        table.Game.SendSpin();

        table.Spinner.TimedOut();
        table.Finish();

        Assert.Equal(1, table.Count(HubRequestCode.MST_CLIENT_SLOTMACHINE_JOIN_ROOM));
        Assert.False(table.Game.CanPlay);
        table.Join();
        Assert.True(table.Game.CanPlay);
    }

    [Fact]
    public void ServerThatStaysSilentDoesNotLockTheGame()
    {
        var table = new SlotTable().Open();
        table.Game.SendSpin();
        table.Spinner.TimedOut();
        table.Finish();

        table.Stage.Run(16.Seconds(), frame: 1.Seconds());

        Assert.True(table.Game.CanPlay);
    }

    [Fact]
    public void AnswerAfterTheReelsGaveUpIsShownAsASpinOfItsOwn()
    {
        var table = new SlotTable(gold: 10_000).Open();
        SpinResult? bonus = null;
        table.Game.OnStartBonus += spin => bonus = spin;
        table.Game.SendSpin();
        table.Spinner.TimedOut();
        table.Finish();

        table.Answer(prize: 600, bonus: Replies.Bonus);
        table.Join();
        table.Finish();

        Assert.NotNull(bonus);
        Assert.Equal(1, table.Spins);
        Assert.Equal((8_100, 8_100), (table.Portal.Session.Gold, table.Portal.Wallet.Displayed));
    }

    [Fact]
    public void LateAnswerLeavesAnOpenBonusAloneButNotItsFreeSpins()
    {
        var table = new SlotTable().Open();
        var offered = 0;
        table.Game.OnFreeSpinsWon += count => offered = count;
        table.Game.SendSpin();
        table.Spinner.TimedOut();
        table.Finish();
        table.Join();
        table.Game.SendSpin();
        table.Answer(bonus: Replies.Bonus); // To the first spin.
        table.Finish();

        table.Answer(prize: 600, freeSpins: 8);
        Assert.True(table.Spinner.IsSpinDone);
        Assert.Equal(table.Portal.Session.Gold, table.Portal.Wallet.Displayed);

        table.Game.StopBonusGame(3_500);
        Assert.Equal((8, 2), (offered, table.Spins));
    }

    [Fact]
    public void RepeatedAnswerIsNoSecondSpin()
    {
        var table = new SlotTable(gold: 10_000).Open();
        var reply = Replies.Spin(cost: 2_500, prize: 600, balance: 8_100);
        table.Game.SendSpin();
        table.Model.ResultSpin(reply);
        table.Finish();

        table.Model.ResultSpin(reply);

        Assert.True(table.Game.CanPlay);
        Assert.Equal(8_100, table.Portal.Wallet.Displayed);
    }

    [Fact]
    public void RefusedSpinEndsSoon()
    {
        var table = new SlotTable().Open();
        table.Game.SendSpin();

        table.Spinner.ServerSpoke();
        table.Stage.Run(1.1.Seconds());
        table.Finish();
        table.Join();

        Assert.True(table.Game.CanPlay);
    }

    [Fact]
    public void FreeSpinsGoOnWhenTheLinkIsBack()
    {
        var table = new SlotTable().Open(freeSpins: 3);
        table.Game.PlayFreeSpins();

        table.Spinner.LinkRestored();
        table.Finish();
        Assert.Equal(1, table.Spins);
        table.Join(freeSpins: 2);

        Assert.Equal(2, table.Spins);
        Assert.Equal(1, table.Model.TotalFreeSpin);
    }

    [Fact]
    public void FreeSpinsWhoseAnswerWasLostAreOfferedWithTheRoom()
    {
        var table = new SlotTable().Open();
        var offered = 0;
        table.Game.OnFreeSpinsWon += count => offered = count;
        table.Game.SendSpin();
        table.Spinner.LinkRestored();
        table.Join(freeSpins: 8); // Comes while the reels run out.

        table.Finish();

        Assert.Equal(8, offered);
    }

    [Fact]
    public void SpinWithoutAConnectionIsRefusedAtOnce()
    {
        var table = new SlotTable().Open();
        var messages = 0;
        table.Spinner.OnMessage += _ => messages++;
        table.CutLink();

        table.Game.SendSpin();

        Assert.Equal(1, messages);
        Assert.True(table.Spinner.IsSpinDone);
    }

    [Fact]
    public void BonusIsClaimedOnceEvenAcrossALostLink()
    {
        var table = new SlotTable().Open();
        table.Game.SendSpin();
        table.Answer(bonus: Replies.Bonus);
        table.Finish();
        table.CutLink();
        table.Game.ClaimBonus();
        table.Connect();

        table.Spinner.LinkRestored();
        table.Join();
        table.Game.ClaimBonus();
        table.Game.StopBonusGame(3_500);

        Assert.Equal(1, table.Count(HubRequestCode.MST_CLIENT_SLOT_MACHINE_PLAY_BONUS));
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(true, true)]
    [InlineData(false, true)]
    public void BonusIsClaimedHoweverThePlayerEndsIt(bool opened, bool leaves)
    {
        var table = new SlotTable().Open();
        table.Game.SendSpin();
        table.Answer(bonus: Replies.Bonus);
        if (opened)
            table.Finish();

        if (leaves)
            table.Game.Node.Remove(table.Game);
        else
            table.Game.StopBonusGame(3_500);

        Assert.Equal(1, table.Count(HubRequestCode.MST_CLIENT_SLOT_MACHINE_PLAY_BONUS));
    }

    [Fact]
    public void RoomOfTheLastVisitIsAskedForOnce()
    {
        var table = new SlotTable(SlotProfiles.Cowboy with { RemembersRoom = true });
        table.Portal.Session.Counters.LastRooms[GAME_CODE.COW_BOY] = 3;
        table.Open();

        table.Join();
        table.Join();

        Assert.Equal(1, table.Count(HubRequestCode.MST_CLIENT_SLOTMACHINE_JOIN_ROOM));
        Assert.True(table.Game.CanPlay);

        table.Slot.Room.Forget(); // Back in the lobby.
        Assert.Empty(table.Portal.Session.Counters.LastRooms);
    }

    [Fact]
    public void RoomThatAnsweredBeforeTheScreenWasThereCounts()
    {
        var table = new SlotTable();
        table.Join();

        table.Stage.Root.Add(table.Game);

        Assert.True(table.Game.CanPlay);
    }

    [Fact]
    public void LeavingInTheMiddleOfASpinShowsItsPrize()
    {
        var table = new SlotTable(gold: 10_000).Open();
        table.Game.SendSpin();
        table.Answer(prize: 600);
        Assert.Equal(7_500, table.Portal.Wallet.Displayed);

        table.Game.Node.Remove(table.Game);

        Assert.Equal(8_100, table.Portal.Wallet.Displayed);
    }

    [Fact]
    public void ClientEntersTheFirstRoomWhereTheServerLeavesItToTheClient()
    {
        var table = new SlotTable(SlotProfiles.Cowboy with { FirstRoom = RoomOpener.Client, Protocol = new SilentProtocol() }).Open();
        table.Stage.Run(0.1.Seconds());
        Assert.Equal(1, table.Count(HubRequestCode.MST_CLIENT_SLOTMACHINE_JOIN_ROOM));
        table.Model.Lines = [2, 7];

        table.Join(); // It says neither which room nor which lines.

        Assert.True(table.Game.CanPlay);
        Assert.Equal(200, table.Model.TotalBet);

        table.Spinner.LinkRestored();
        Assert.Equal(2, table.Count(HubRequestCode.MST_CLIENT_SLOTMACHINE_JOIN_ROOM));
    }

    [Fact]
    public void ResultFromARoomThatWasLeftOnlyChangesTheBalance()
    {
        var table = new SlotTable(SlotProfiles.Cowboy with { FirstRoom = RoomOpener.Player }, gold: 10_000);
        table.Stage.Root.Add(table.Game);

        table.Answer(prize: 600, freeSpins: 8);

        Assert.Equal(8_100, table.Portal.Wallet.Displayed);
        Assert.Equal((0, false), (table.Spinner.Number, table.Game.CanPlayFree));
    }

    private sealed class SilentProtocol : LineCountProtocol
    {
        public override JoinResult ReadJoin(ParameterTable reply, SlotProfile profile) => new();
    }
}
