using HoaDang.PracticeServers.Accounts;
using HoaDang.PracticeServers.Slots;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Slots;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.PracticeServers.Tests.Slots;

public sealed class SlotServiceTests : IAsyncDisposable
{
    private const long Start = AccountBook.StartGold;
    private const long Bet = 2_500;

    private readonly ManualClock clock = new();
    private readonly string folder = Directory.CreateTempSubdirectory("slots").FullName;
    private PracticeServer server;
    private TestClient client;

    public SlotServiceTests()
    {
        server = StartServer();
        client = new(server.Hub);
        LogIn();
        Enter();
    }

    private Account Account => server.Hub.Players.Single().Account;

    public async ValueTask DisposeAsync()
    {
        await server.DisposeAsync();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void ASpinTellsAllThatTheClientReads()
    {
        Prepare(PreparedSpin.BigWin);
        var spin = Spin();

        var symbols = spin.Text(2).Split(',').Select(int.Parse).ToArray();
        var prizes = spin.Text(3).Split(';').Select(prize => prize.Split(',').Select(long.Parse).ToArray()).ToArray();
        var cells = spin.Text(5).Split(';').Select(line => line.Split(',').Select(int.Parse).ToArray()).ToArray();
        Assert.Equal(15, symbols.Length);
        Assert.Equal(prizes.Length, cells.Length);
        Assert.All(cells, line => Assert.Single(line.Select(cell => symbols[cell - 1]).Distinct()));
        Assert.Equal(spin.Long(7), prizes.Sum(prize => prize[2]));
        Assert.InRange(spin.Long(7), 5 * Bet, 50 * Bet);
        Assert.Equal((Bet, Start - Bet + spin.Long(7)), (spin.Long(6), spin.Long(13)));
        Assert.Equal((0, "", false, false), (spin.Int(9), spin.Text(4), spin.Bool(14), spin.Bool(15)));
        Assert.True(spin.Long(1) > 0 && spin.Long(8) > 0);
        Assert.InRange(spin.Json<CowboyAccumulateModel>(12).Items, 0, 9);
    }

    [Fact]
    public void FreeSpinsCostNothingKeepTheirBetAndWaitForAPlayerWhoWasCutOff()
    {
        Prepare(PreparedSpin.FreeSpins);
        var won = Spin(lines: 10);
        client.Cut();
        LogIn();
        var join = Enter();
        Prepare(PreparedSpin.Nothing);
        var free = Spin(lines: 25);

        Assert.True(won.Bool(14));
        Assert.Equal((won.Int(9), 10), (join.Int(6), join.Int(4)));
        Assert.Equal((0L, won.Int(9) - 1, won.Long(13)), (free.Long(6), free.Int(9), free.Long(13)));
        Assert.Equal(10, Join(1).Int(4)); // Not on the 25 lines that were asked for.
        Assert.Equal(0, Join(2).Int(6));
        Prepare(PreparedSpin.Nothing);
        Assert.Equal(10 * Bet, Spin(room: 2).Long(6));
    }

    [Fact]
    public void ABonusGameIsPaidOnceHoweverOftenItIsClaimed()
    {
        Prepare(PreparedSpin.Bonus);
        var spin = Spin();
        var first = ClaimBonus();
        var second = ClaimBonus();

        var steps = spin.Text(4).Split(';').Select(step => step.Split(',').Select(long.Parse).ToArray()).ToArray();
        Assert.InRange(steps.Length, 2, 13);
        Assert.Equal(0, steps[0][3]);
        Assert.All(steps, step => Assert.Equal(steps[0][2], step[2]));
        Assert.Equal(Start - Bet + spin.Long(7), spin.Long(13));
        foreach (var claim in new[] { first, second })
        {
            Assert.Equal((spin.Long(1), steps.Sum(step => step[3])), (claim.Long(1), claim.Long(2)));
            Assert.Equal(spin.Long(13) + claim.Long(2), claim.Long(4));
        }
    }

    [Theory]
    [InlineData("spin")]
    [InlineData("enter")]
    [InlineData("log in again")]
    public void ABonusGameThatNobodyClaimsIsPaidAllTheSame(string next)
    {
        Prepare(PreparedSpin.Bonus);
        var spin = Spin();
        var owed = spin.Text(4).Split(';').Sum(step => long.Parse(step.Split(',')[3], null));
        Prepare(PreparedSpin.Nothing);

        var balance = spin.Long(13);
        switch (next)
        {
            case "spin":
                Assert.Equal(balance + owed - Bet, Spin().Long(13));
                break;
            case "enter":
                Assert.Equal(balance + owed, Enter().Json<SlotAccountModel>(1).GoldBalance);
                break;
            default:
                client.Cut();
                Assert.Equal(balance + owed, LogIn().Json<UserProperties>(1).GoldBalance);
                break;
        }
    }

    [Fact]
    public async Task ANewServerStillOwesWhatTheOldOneDid()
    {
        Prepare(PreparedSpin.FreeSpinsAndBonus);
        var spin = Spin();
        await server.DisposeAsync();
        server = StartServer();
        LogIn();
        var join = Enter();

        var owed = spin.Text(4).Split(';').Sum(step => long.Parse(step.Split(',')[3], null));
        Assert.Equal(spin.Long(13) + owed, join.Json<SlotAccountModel>(1).GoldBalance);
        Assert.Equal(spin.Int(9), join.Int(6));
        Assert.Equal(Bet * 2 / 100, GetMeter().Long(2));
        CheckHistory();
    }

    [Fact]
    public void TheNinthThingPaysTheMeterWhichIsShownFullOnce()
    {
        var meters = new List<ParameterTable>();
        ParameterTable spin = [];
        for (var i = 0; i < 9; i++)
        {
            Prepare(PreparedSpin.MeterItem);
            spin = Spin();
            meters.Add(GetMeter());
        }

        var saved = 9 * Bet * 2 / 100;
        Assert.Equal(Enumerable.Range(1, 9), meters.Select(meter => meter.Int(5)));
        Assert.Equal((saved, 3), (meters[8].Long(2), meters[8].Int(3)));
        Assert.Equal(Start - (9 * Bet) + (saved * 3), spin.Long(13));
        Assert.Equal((0, 0L), (GetMeter().Int(5), GetMeter().Long(2)));
    }

    [Fact]
    public void AMeterThatRunsOutKeepsItsCoins()
    {
        Prepare(PreparedSpin.MeterItem);
        Spin();
        var before = GetMeter();
        clock.Advance(TimeSpan.FromSeconds(before.Long(4)));
        var after = GetMeter();

        Assert.Equal((1, 0), (before.Int(5), after.Int(5)));
        Assert.Equal(before.Long(2), after.Long(2));
    }

    [Fact]
    public void AJackpotEmptiesItsPotAndNamesItsWinner()
    {
        var pot = Get(HubServerCode.MST_SERVER_COWBOY_GET_JACKPOT_INFO, HubRequestCode.MST_CLIENT_SLOT_MACHINE_GET_JACKPOT_INFO);
        Prepare(PreparedSpin.Jackpot);
        var spin = Spin();
        var winners = Get(
            HubServerCode.MST_SERVER_COWBOY_GET_JACKPOT_LOG,
            HubRequestCode.MST_CLIENT_SLOT_MACHINE_GET_TOP_JACKPOT,
            new() { [1] = 1 }).JsonEach<CowBoy_JackpotLog>(1);

        Assert.True(spin.Bool(15));
        Assert.True(spin.Long(7) > pot.Long(1));
        Assert.Equal(500_000, spin.Long(8));
        Assert.Equal(0, pot.Json<XHu>(4).Status);
        Assert.True(winners.Count > 8);
        Assert.Equal((Account.NickName, 1), (winners[0].Nickname, winners[0].RoomID));
        Assert.InRange(winners[0].PrizeValue, pot.Long(1), spin.Long(7));
        Assert.All(winners, win => Assert.Equal((25, true), ($"{win.LineData}".Split(',').Length, win.PrizeData.Length > 0)));
    }

    [Fact]
    public void EachTurnOfADoubleUpIsSettledOnceAndFourAreTheMost()
    {
        Prepare(PreparedSpin.Win);
        var spin = Spin();
        var (id, prize, balance) = (spin.Long(1), spin.Long(7), spin.Long(13));
        for (var turn = 1; turn <= 4; turn++)
        {
            server.Hub.Outcomes.Add(new PreparedTurn(Wins: true));
            var first = PlayX2(id, turn, colour: 2);
            var again = PlayX2(id, turn, colour: 1);

            Assert.Equal(first, again);
            Assert.Equal((id, prize, turn, turn == 4), (first.Spinid, first.StartBetValue, first.CurrentStep, first.IsStop));
            Assert.Equal((prize << turn, balance + (prize << turn) - prize), (first.TotalPrizeValue, first.Balance));
        }

        client.Refused(PlaySlotX2.Code, new PlaySlotX2(GAME_CODE.COW_BOY, id, 5, 1).Write());
        CheckHistory();
    }

    [Fact]
    public void ALostTurnTakesTheStakeAndEndsTheDoubleUp()
    {
        Prepare(PreparedSpin.Win);
        var spin = Spin();
        server.Hub.Outcomes.Add(new PreparedTurn(Wins: false));

        var lost = PlayX2(spin.Long(1), 1, colour: 1);

        Assert.Equal((0, 0, true, spin.Long(13) - spin.Long(7)), (lost.TotalPrizeValue, lost.CurrentStep, lost.IsStop, lost.Balance));
        Assert.Equal(lost, PlayX2(spin.Long(1), 1, colour: 1));
        client.Refused(PlaySlotX2.Code, new PlaySlotX2(GAME_CODE.COW_BOY, spin.Long(1), 2, 1).Write());
    }

    [Fact]
    public void OnlyTheLastPaidSpinsWinIsDoubledWhileItsCoinsAreThere()
    {
        Prepare(PreparedSpin.Win);
        var old = Spin();
        Prepare(PreparedSpin.Win);
        var spin = Spin();
        Assert.Contains("đã kết thúc", RefusedX2(old.Long(1)));

        Account.Book(clock.GetUtcNow(), GAME_CODE.NONE, TRANSACTION_TYPE.NONE, spin.Long(7) - 1 - Account.Gold);
        Assert.Contains("không còn đủ xu", RefusedX2(spin.Long(1)));
        Assert.Contains("đã kết thúc", RefusedX2(spin.Long(1)));

        Account.Book(clock.GetUtcNow(), GAME_CODE.NONE, TRANSACTION_TYPE.NONE, Start);
        Prepare(PreparedSpin.Jackpot);
        Assert.Contains("đã kết thúc", RefusedX2(Spin().Long(1)));

        string RefusedX2(long id)
        {
            client.Ask(new PlaySlotX2(GAME_CODE.COW_BOY, id, 1, 1));
            var text = client.Take(HubServerCode.MST_SERVER_CONFIRM_MESSAGE).Text(1);
            client.TryTake(HubServerCode.MST_SERVER_CONFIRM_MESSAGE); // The house helps a player without coins.
            return text;
        }
    }

    [Fact]
    public void HalfOfAllTurnsWinWhateverTheColour()
    {
        var game = new SlotBank(SlotRulebook.Cowboy, [], new Random(3), clock);
        var guest = new SlotSimulation(SlotRulebook.Cowboy, seed: 1);
        for (var colour = 1; colour <= 2; colour++)
        {
            var wins = 0;
            for (var i = 0; i < 10_000; i++)
            {
                var player = new SlotPlayer { X2 = new() { Spinid = 1, StartBetValue = 500, TotalPrizeValue = 500 } };
                wins += game.PlayX2(player, guest, new(GAME_CODE.COW_BOY, 1, 1, colour)).CurrentStep;
            }

            Assert.InRange(wins, 4_800, 5_200);
        }
    }

    [Fact]
    public void SenselessRequestsCostNothing()
    {
        const HubRequestCode spin = HubRequestCode.MST_CLIENT_SLOT_MACHINE_SPIN;
        client.Refused(HubRequestCode.MST_CLIENT_SLOT_MACHINE_PLAY_BONUS, new() { [1] = 1 });
        client.Refused(HubRequestCode.MST_CLIENT_SLOTMACHINE_JOIN_ROOM, new() { [1] = 4 });
        client.Refused(spin, new() { [1] = 0, [2] = 25 });
        client.Refused(spin, new() { [1] = 1, [2] = 0 });
        client.Refused(spin, new() { [1] = 1, [2] = 26 });
        client.Refused(spin, new() { [1] = 1, [2] = 25L });
        client.Refused(HubRequestCode.MST_CLIENT_SLOT_MACHINE_PLAY_X2, new() { [1] = 1 });
        client.Cut();
        LogIn();
        client.Refused(spin, new() { [1] = 1, [2] = 25 }); // No game entered yet.

        Assert.Equal(Start, Account.Gold);
    }

    [Fact]
    public async Task BalancesAddUpWhateverTheClientDoes()
    {
        await server.DisposeAsync();
        server = StartServer(isStored: false); // Thousands of requests would wait for the disk.
        LogIn();
        Enter();
        var chance = new Random(5);
        for (var i = 0; i < 3_000; i++)
        {
            switch (chance.Next(12))
            {
                case 0: ClaimBonusIfAny(); break;
                case 1: Join(chance.Next(1, 4)); break;
                case 2: Enter(); break;
                case 3: GetMeter(); break;
                case 4 when chance.Next(10) == 0:
                    client.Cut();
                    LogIn();
                    Enter();
                    break;
                default:
                    if (chance.Next(20) == 0)
                        Prepare(chance.Next(2) == 0 ? PreparedSpin.FreeSpinsAndBonus : PreparedSpin.Bonus);
                    client.Ask(HubRequestCode.MST_CLIENT_SLOT_MACHINE_SPIN, new() { [1] = chance.Next(1, 3), [2] = chance.Next(1, 26) });
                    if (client.TryTake(HubServerCode.MST_SERVER_COWBOY_SPIN) is { } spin)
                        Assert.Equal(Account.Gold, spin.Long(13));
                    break;
            }

            if (i % 50 == 0)
                CheckHistory();
        }
    }

    private static void Fits(LogGameSlotDetail newer, LogGameSlotDetail older) =>
        Assert.Equal(older.AccountBalance - newer.TotalBet + newer.Prize, newer.AccountBalance);

    private void CheckHistory()
    {
        var history = Get(
            HubServerCode.MSG_SERVER_GET_LOG_SLOT_IN_GAME,
            HubRequestCode.MSG_CLIENT_GET_GAME_DETAIL_HISTORY,
            new() { [1] = 1, [2] = 100, [3] = GAME_CODE.COW_BOY }).Json<List<LogGameSlotDetail>>(1);
        foreach (var (newer, older) in history.Zip(history.Skip(1)))
            Fits(newer, older);
        if (history.Count > 0)
            Assert.Equal(Account.Gold, history[0].AccountBalance);
    }

    private PracticeServer StartServer(bool isStored = true) =>
        PracticeServer.StartWithoutSockets(new() { Clock = clock, DataFolder = isStored ? folder : null, Seed = 7 });

    private void Prepare(PreparedSpin spin) => server.Hub.Outcomes.Add(spin);

    private ParameterTable LogIn()
    {
        client = new(server.Hub);
        return Get(HubServerCode.MST_SERVER_LOGIN, HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin("device-one"));
    }

    private ParameterTable Enter() => Get(
        HubServerCode.MST_SERVER_COWBOY_JOIN_ROOM,
        HubRequestCode.MST_CLIENT_SELECT_SLOT_GAME_TYPE,
        new() { [1] = GAME_CODE.COW_BOY });

    private ParameterTable Join(int room) => Get(
        HubServerCode.MST_SERVER_COWBOY_JOIN_ROOM, HubRequestCode.MST_CLIENT_SLOTMACHINE_JOIN_ROOM, new() { [1] = room });

    private ParameterTable Spin(int room = 1, int lines = 25) => Get(
        HubServerCode.MST_SERVER_COWBOY_SPIN, HubRequestCode.MST_CLIENT_SLOT_MACHINE_SPIN, new() { [1] = room, [2] = lines });

    private CowboyX2Data PlayX2(long spin, int turn, int colour) =>
        SlotX2Played.Read(Get(HubServerCode.MST_SERVER_COWBOY_PLAY_X2, PlaySlotX2.Code, new PlaySlotX2(GAME_CODE.COW_BOY, spin, turn, colour).Write())).Result;

    private ParameterTable ClaimBonus() => Get(
        HubServerCode.MST_SERVER_COWBOY_PLAY_BONUS, HubRequestCode.MST_CLIENT_SLOT_MACHINE_PLAY_BONUS, new() { [1] = 1 });

    private void ClaimBonusIfAny()
    {
        client.Ask(HubRequestCode.MST_CLIENT_SLOT_MACHINE_PLAY_BONUS, new() { [1] = 1 });
        if (client.TryTake(HubServerCode.MST_SERVER_COWBOY_PLAY_BONUS) is { } claim)
            Assert.Equal(Account.Gold, claim.Long(4));
    }

    private ParameterTable GetMeter() =>
        Get(HubServerCode.MST_SERVER_COWBOY_GET_ACCUMULATE, HubRequestCode.MST_CLIENT_SLOT_MACHINE_GET_ACCUMULATE);

    private ParameterTable Get(HubServerCode answer, HubRequestCode code, ParameterTable? request = null) =>
        client.Get(answer, code, request);
}
