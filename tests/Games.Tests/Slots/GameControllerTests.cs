using HoaDang.Games.Slots;
using HoaDang.Protocol;
using HoaDang.Protocol.Slots;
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
    public void NoWinIsDoubledWhereTheServerDoesNotOfferIt()
    {
        var table = new SlotTable().Open();
        table.Game.SendSpin();

        table.Answer(prize: 500);
        table.Finish();

        Assert.False(table.Game.CanPlayX2);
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
    public void TheBalanceDoesNotTellOfAFullMeterBeforeIt()
    {
        var table = new SlotTable(gold: 10_000).Open();
        table.Game.SendSpin();
        var spin = Replies.Spin(cost: 2_500, prize: 0, balance: 11_100);
        spin[12] = """{"Items":9,"Revenue":1200,"AccumulateRate":3}""";
        table.Answer(spin);

        table.Spinner.ReelsStopped();
        Assert.Equal(7_500, table.Portal.Wallet.Displayed);

        table.Spinner.ShowEffectDone(table.Spinner.Number);
        Assert.Equal(11_100, table.Portal.Wallet.Displayed);
    }

    [Fact]
    public void ASpinWithoutAnswerIsInDoubtUntilTheRoomIsEnteredAnew()
    {
        var table = new SlotTable().Open();
        table.Game.SendSpin();
        table.Run(31.Seconds());
        table.Finish();

        Assert.False(table.Portal.Hub.IsConnecting); // Only a login tells how things stand.
        Assert.False(table.Game.CanPlay);
        Assert.Single(table.Popups);
        table.Return();
        table.Join();
        Assert.True(table.Game.CanPlay);
        Assert.Equal(1, table.Spins);
    }

    [Fact]
    public void ARefusedSpinEndsAtOnceAndTheRoomTellsWhatIsTrue()
    {
        var table = new SlotTable().Open();
        table.Game.SendSpin();

        table.Reply(HubServerCode.MSG_SERVER_NOT_ENOUGHT_BALANCE, new() { [2] = "", [3] = HubRequestCode.MST_CLIENT_SLOT_MACHINE_SPIN });
        table.Finish();
        Assert.Equal(1, table.Count(HubRequestCode.MST_CLIENT_SLOTMACHINE_JOIN_ROOM));
        table.Join();

        Assert.True(table.Game.CanPlay);
    }

    [Fact]
    public void AnAnswerThatComesTwiceIsNoSecondSpin()
    {
        var table = new SlotTable(gold: 10_000).Open();
        var reply = Replies.Spin(cost: 2_500, prize: 600, balance: 8_100);
        table.Game.SendSpin();
        table.Answer(reply);
        table.Finish();

        table.Answer(reply);

        Assert.True(table.Game.CanPlay);
        Assert.Equal(8_100, table.Portal.Wallet.Displayed);
    }

    [Theory]
    [InlineData(7, 7)]
    [InlineData(900, 3)]
    public void SpinsMayBeNumberedByRoom(long first, long second)
    {
        var table = new SlotTable(gold: 100_000).Open();
        table.Game.SendSpin();
        table.Answer(Replies.Spin(cost: 2_500, prize: 0, balance: 97_500, id: first));
        table.Finish();
        table.Game.ChangeBet(2);
        table.Join(bet: 1_000);
        table.Game.SendSpin();

        table.Answer(Replies.Spin(cost: 25_000, prize: 0, balance: 72_500, id: second));
        table.Finish();

        Assert.Equal((72_500, true), (table.Portal.Session.Gold, table.Game.CanPlay));
    }

    /// <param name="left">Only if it is one less has the server played the spin whose answer got lost.</param>
    [Theory]
    [InlineData(2, 400)]
    [InlineData(3, 0)]
    public void FreeSpinsGoOnWhenTheLinkIsBack(int left, long won)
    {
        var table = new SlotTable().Open(freeSpins: 3);
        table.Game.PlayFreeSpins();

        table.Return();
        table.Finish();
        Assert.Equal(1, table.Spins);
        table.Join(freeSpins: left, lastPrize: 400);

        Assert.Equal(2, table.Spins);
        Assert.Equal((left - 1, won), (table.Model.TotalFreeSpin, table.Game.TotalFreeSpinValue));
    }

    [Fact]
    public void FreeSpinsWhoseAnswerWasLostAreOfferedWithTheRoom()
    {
        var table = new SlotTable().Open();
        var (offered, win) = (0, 0L);
        table.Game.OnFreeSpinsWon += count => offered = count;
        table.Game.OnWinValue += prize => win = prize;
        table.Game.SendSpin();
        table.Return();
        table.Join(freeSpins: 8, lastPrize: 400); // Comes while the reels run out.
        Assert.Equal(0, win);

        table.Finish();

        Assert.Equal((8, 400), (offered, win));
    }

    [Fact]
    public void AFreeSpinThatHasCostSomethingEndsTheSeries()
    {
        var table = new SlotTable().Open(freeSpins: 7);
        var ended = 0;
        table.Game.OnFreeSpinsEnded += (_, _) => ended++;
        table.Game.PlayFreeSpins();

        table.Answer(costs: 2_500);
        table.Finish();

        Assert.Equal((1, 1), (ended, table.Spins));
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
        table.Slot.Room.Select();
        table.Join();
        table.Game.ClaimBonus();
        table.Game.StopBonusGame(3_500);

        Assert.Equal(1, table.Count(HubRequestCode.MST_CLIENT_SLOT_MACHINE_PLAY_BONUS));
    }

    [Fact]
    public void ABonusWhosePlayerHasLeftBeforeTheAnswerIsClaimedAtTheNextVisit()
    {
        var table = new SlotTable().Open();
        table.Game.SendSpin();
        table.Game.Node.Remove(table.Game);
        table.Answer(bonus: Replies.Bonus);

        table.OpenAgain();
        table.Join();

        Assert.Equal(1, table.Count(HubRequestCode.MST_CLIENT_SLOT_MACHINE_PLAY_BONUS));
    }

    [Fact]
    public void ABonusIsClaimedUntilTheServerAnswers()
    {
        var table = new SlotTable().Open();
        table.Game.SendSpin();
        table.Answer(bonus: Replies.Bonus);
        table.Finish();
        table.Game.ClaimBonus();
        Assert.Equal(1, Claims());

        table.Return();
        table.Join();
        Assert.Equal(2, Claims());

        table.CutLink();
        table.Game.Node.Remove(table.Game);
        table.Connect();
        table.OpenAgain();
        table.Join();
        Assert.Equal(3, Claims());

        table.OpenAgain();
        table.Reply(table.Slot.Profile.Codes.PlayBonus, new SlotBonusPaid(2_000_000, 1, 500, "").Write());
        table.Join();
        Assert.Equal(3, Claims());

        int Claims() => table.Count(HubRequestCode.MST_CLIENT_SLOT_MACHINE_PLAY_BONUS);
    }

    [Fact]
    public void ALostLinkChangesNeitherTheBetNorTheRoomOfABonus()
    {
        var table = new SlotTable().Open();
        table.Game.ChangeBet(3);
        table.Join(bet: 10_000);
        table.Game.SendSpin();
        table.Answer(bonus: Replies.Bonus);
        table.Finish();

        table.Return();
        table.Join(); // The server begins in the first room again.
        Assert.False(table.Game.CanPlay);
        table.Join(bet: 10_000);

        Assert.Equal(3, table.Model.RoomId);
        Assert.Equal(3, table.Requests.Last(static request => request.Int(ProtocolTags.REQUEST_TAG) == (int)HubRequestCode.MST_CLIENT_SLOT_MACHINE_PLAY_BONUS).Int(1));
    }

    [Fact]
    public void TheHighestBetEntersItsRoomBeforeItSpins()
    {
        var table = new SlotTable().Open();
        table.Game.ChangeLines([1, 2]);

        table.Game.MaxBet();
        Assert.Equal((0, 1, 2), (table.Spins, table.Model.RoomId, table.Model.LineNumber));
        table.Join(bet: 10_000);

        Assert.Equal((1, 3, 25), (table.Spins, table.Model.RoomId, table.Model.LineNumber));
    }

    [Fact]
    public void NothingIsSpunWhenTheHighestRoomCannotBeEntered()
    {
        var table = new SlotTable().Open();
        table.Game.ChangeLines([1, 2]);

        table.Game.MaxBet();
        table.Reply(HubServerCode.MST_SERVER_CONFIRM_MESSAGE, new() { [1] = "", [2] = 0, [3] = HubRequestCode.MST_CLIENT_SLOTMACHINE_JOIN_ROOM });

        Assert.Equal((0, 1, 2, true), (table.Spins, table.Model.RoomId, table.Model.LineNumber, table.Game.CanPlay));
    }

    [Fact]
    public void FreeSpinsThatAreOwedInTheHighestRoomComeFirst()
    {
        var table = new SlotTable().Open();
        var offered = 0;
        table.Game.OnFreeSpinsWon += count => offered = count;

        table.Game.MaxBet();
        table.Join(bet: 10_000, freeSpins: 8);

        Assert.Equal((8, 0), (offered, table.Spins));
    }

    [Fact]
    public void ThePlayerKeepsHisLinesInEveryRoomAndThroughFreeSpinsOnOthers()
    {
        var table = new SlotTable().Open(lines: 3);
        Assert.Equal(3, table.Model.LineNumber); // Those of the last visit.
        table.Game.ChangeLines([1]);

        table.Game.ChangeBet(2);
        table.Join(bet: 1_000, lines: 25, freeSpins: 1);
        Assert.Equal(25, table.Model.LineNumber);
        table.Game.PlayFreeSpins();
        table.Answer();
        table.Finish();
        table.Game.CloseFreeSpins();

        Assert.Equal(1_000, table.Model.TotalBet);
    }

    [Fact]
    public void AnAnswerForARoomThatWasLeftSaysNothingOfTheNextVisit()
    {
        var table = new SlotTable(SlotProfiles.Greek);
        table.Slot.Room.Select();
        table.Stage.Root.Add(table.Game);
        table.Slot.Room.Enter(1);
        table.Slot.Room.Enter(3); // A second gate, pressed quickly.
        table.Reply(HubServerCode.MST_SERVER_VQR_ACCOUNT_INFO, new() { [1] = 0, [2] = 500_000L, [3] = "", [4] = 0L });
        Assert.Equal((1, 1), (table.Model.RoomId, table.Count(HubRequestCode.MST_CLIENT_SLOT_MACHINE_GET_ACCOUNT_INFO)));

        table.Game.ChangeBet(2);
        table.Game.Node.Remove(table.Game);
        var next = new SlotGame(SlotProfiles.Greek, new(table.Portal));
        table.Stage.Root.Add(next.Controller);
        next.Room.Enter(1);
        table.Reply(HubServerCode.MST_SERVER_VQR_ACCOUNT_INFO, new() { [1] = 7, [2] = 500_000L, [3] = "1,2", [4] = 0L });
        Assert.Equal((0, false), (next.Model.TotalFreeSpin, next.Room.IsOpen));
        table.Reply(HubServerCode.MST_SERVER_VQR_ACCOUNT_INFO, new() { [1] = 0, [2] = 500_000L, [3] = "", [4] = 0L });

        Assert.Equal((0, true), (next.Model.TotalFreeSpin, next.Room.IsOpen));
    }

    [Theory]
    [InlineData(0, 1, 3)]
    [InlineData(8, 0, 1)]
    public void TheVisitGoesOnInTheLastRoomUnlessFreeSpinsAreOwedWhereTheServerOpensIt(int owed, int asked, int room)
    {
        var table = new SlotTable(SlotProfiles.Cowboy2);
        table.Portal.Session.Counters.LastRooms[GAME_CODE.COW_BOY_2] = 3;
        table.Open(freeSpins: owed);
        Assert.Equal((asked, owed > 0 || asked == 0), (table.Count(HubRequestCode.MST_CLIENT_SLOTMACHINE_JOIN_ROOM), !table.Slot.Room.IsAwaited));
        if (asked > 0)
            table.Join(bet: 10_000);

        Assert.Equal((room, true), (table.Model.RoomId, table.Slot.Room.IsOpen));
        table.Return();
        table.Join(bet: room == 3 ? 10_000 : 100, freeSpins: owed);
        Assert.Equal((asked, room), (table.Count(HubRequestCode.MST_CLIENT_SLOTMACHINE_JOIN_ROOM), table.Model.RoomId));
    }

    [Fact]
    public void WhoIsNotLetBackIntoHisLastRoomPlaysWhereTheServerHasPutHim()
    {
        var table = new SlotTable(SlotProfiles.Cowboy2);
        table.Portal.Session.Counters.LastRooms[GAME_CODE.COW_BOY_2] = 3;
        table.Open();
        table.Run(20.Seconds());
        Assert.True(table.Slot.Room.IsAwaited);

        table.Return();
        table.Join();
        Assert.Equal((1, 1, true), (table.Count(HubRequestCode.MST_CLIENT_SLOTMACHINE_JOIN_ROOM), table.Model.RoomId, table.Slot.Room.IsOpen));
    }

    [Fact]
    public void WhereTheClientOpensTheFirstRoomItIsTheOneThatOwesFreeSpins()
    {
        var table = new SlotTable(SlotProfiles.Star);
        table.Slot.Room.Select();
        table.Stage.Root.Add(table.Game);
        table.Reply(HubServerCode.MST_SERVER_STAR_SLOT_ACCOUNT_INFO, new() { [1] = 0, [2] = 500_000L, [3] = "", [4] = 0L });
        table.Game.ChangeBet(2);
        table.Reply(HubServerCode.MST_SERVER_STAR_SLOT_ACCOUNT_INFO, new() { [1] = 7, [2] = 500_000L, [3] = "1,2", [4] = 0L });
        table.Slot.Room.Forget();
        table.Game.Node.Remove(table.Game);

        new SlotGame(SlotProfiles.Star, new(table.Portal)).Room.Select();
        table.Reply(HubServerCode.MSG_SERVER_NOT_ENOUGHT_BALANCE, new() { [2] = "Không đủ xu." });
        new SlotGame(SlotProfiles.Star, new(table.Portal)).Room.Select(); // He isn't kept out of the others.

        Assert.Equal([1, 2, 2, 1], table.Requests.Where(static request => request.Int(ProtocolTags.REQUEST_TAG) == 25).Select(static request => request.Int(1)));
    }

    [Fact]
    public void AServerThatBeginsInAnotherRoomIsAskedForTheOneThatOwesFreeSpins()
    {
        var table = new SlotTable().Open();
        table.Game.ChangeBet(2);
        table.Join(bet: 1_000, freeSpins: 7);
        table.Game.Node.Remove(table.Game);

        var next = table.OpenAgain();
        table.Join();
        table.Join(bet: 1_000, freeSpins: 7);

        Assert.Equal((2, 7), (next.Model.RoomId, next.Model.TotalFreeSpin));
    }

    [Fact]
    public void RoomThatAnsweredBeforeTheScreenWasThereCounts()
    {
        var table = new SlotTable();
        table.Slot.Room.Select();
        table.Join();

        table.Stage.Root.Add(table.Game);

        Assert.True(table.Game.CanPlay);
    }
}
