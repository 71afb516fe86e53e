/*
 * Plays the mini games on a server as a client does and checks prizes, balances, history, jackpots
 * and what survives a restart. Each test case starts logged in, with its own manual clock and a
 * data folder that a second server can open again. Cards, symbols and wheel fields are prepared in
 * the hub's outcomes before the request that draws them, and are used in the order they were
 * added. Since time moves only when a test says so, a pot that was asked for stays the same until
 * the next play.
 */
using HoaDang.PracticeServers.Accounts;
using HoaDang.PracticeServers.Jackpots;
using HoaDang.PracticeServers.MiniGames;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.MiniGames;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Timing;
using Xunit;
using static HoaDang.PracticeServers.Tests.MiniGames.Cards;

namespace HoaDang.PracticeServers.Tests.MiniGames;

public sealed class MiniGameServiceTests : IAsyncDisposable
{
    private const long Start = AccountBook.StartGold;

    // The tables play every round of the time that a test lets pass: midnight is near.
    // Ten minutes before midnight in Vietnam.
    private readonly ManualClock clock = new(new(2027, 1, 1, 16, 50, 0, TimeSpan.Zero));
    private readonly string folder = Directory.CreateTempSubdirectory("mini-games").FullName;
    private PracticeServer server;
    private TestClient client;

    public MiniGameServiceTests()
    {
        server = StartServer();
        client = new(server.Hub);
        LogIn();
    }

    /// <summary>
    /// Looked up afresh each time, so after a restart it is the account on the new server. Single
    /// fails unless exactly one player is logged in.
    /// </summary>
    private Account Account => server.Hub.Players.Single().Account;

    public async ValueTask DisposeAsync()
    {
        // The server goes first, since its data lies in the folder that is deleted next.
        await server.DisposeAsync();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void AHandOfMiniPokerIsPaidAndKeptInTheHistory()
    {
        Prepare(new PreparedHand([.. new[] { "8♠", "8♣", "8♥", "K♥", "3♣" }.Select(Number)]));
        client.Ask(new SpinMiniPoker(2));
        var spin = client.Take<MiniPokerSpin>();
        AskHistory(GAME_CODE.MINI_POKER);
        var played = Assert.Single(client.Take<MiniPokerHistory>().Hands);

        // A hand in room 2 costs 1,000 and three eights pay 8,000, which leaves the player 7,000
        // up.
        Assert.Equal((8_000, Start + 7_000, HAND_TYPE.SAM_CO), (spin.Prize, spin.Balance, spin.Hand.CardTypeID));
        Assert.Equal((spin.Id, 1_000, 8_000, spin.Balance), (played.TurnId, played.TotalBet, played.Prize, played.AccountBalance));
        Assert.Equal(spin.Hand, ServerJson.Read<MiniPokerResult>(played.ResultData));
    }

    [Fact]
    public void AStraightFlushWinsTheJackpotOfItsRoom()
    {
        client.Ask(new GetMiniPokerJackpots());
        var before = client.Take<MiniPokerJackpots>();
        Prepare(new PreparedHand([.. new[] { "5♠", "6♠", "7♠", "8♠", "9♠" }.Select(Number)]));
        client.Ask(new SpinMiniPoker(2));
        var spin = client.Take<MiniPokerSpin>();
        client.Ask(new GetMiniPokerWinners());
        // The list may hold wins of others, so the player's own is picked by nickname.
        var winner = client.Take<MiniPokerWinners>().Wins.Single(win => win.Nickname == Account.NickName);

        Assert.Equal((before.Room2 + 6, 5_000_000), (spin.Prize, spin.Jackpot)); // The stake's share has joined it.
        Assert.Equal((spin.Prize, HAND_TYPE.THUNG_PHA_SANH, spin.Id), (winner.PrizeValue, winner.CardTypeID, winner.SpinID));
    }

    [Theory]
    [InlineData(GAME_CODE.MINI_POKER)]
    [InlineData(GAME_CODE.MINI_SLOT)]
    public void AMultipliedJackpotPaysWhatTheBoxPromises(GAME_CODE game)
    {
        // Multiplied jackpots exist just while an event runs, so the clock is moved to one first.
        while (!JackpotEvents.Runs(game, clock.GetUtcNow()))
            clock.Advance(TimeSpan.FromHours(1));
        var multipliers = new HashSet<int>();
        for (var i = 0; i < 7; i++)
        {
            var (pot, promise, prize) = game == GAME_CODE.MINI_POKER ? PlayPoker() : PlaySlot();
            // Multi counts only if the next jackpot is one of those multiplied; otherwise the
            // factor is 1.
            var multiplier = promise.Configs.Single(static room => room.RoomID == 1) is { MultipliesNext: true, Multi: var times } ? times : 1;
            multipliers.Add(multiplier);
            // The stake adds up to two coins to the pot before it is won, and these are multiplied
            // with it.
            Assert.InRange(prize, pot * multiplier, (pot + 2) * multiplier);
        }

        // Both factors must have come up in the seven rounds, or the test would have proved
        // nothing about one of them.
        Assert.Equal([1, 2], multipliers.Order());

        (long Pot, XHu Promise, long Prize) PlayPoker()
        {
            client.Ask(new GetMiniPokerJackpots());
            Prepare(new PreparedHand([.. new[] { "5♠", "6♠", "7♠", "8♠", "9♠" }.Select(Number)]));
            client.Ask(new SpinMiniPoker(1));
            var told = client.Take<MiniPokerJackpots>();
            return (told.Room1, told.Event, client.Take<MiniPokerSpin>().Prize);
        }

        (long Pot, XHu Promise, long Prize) PlaySlot()
        {
            client.Ask(new GetMiniSlotJackpots());
            Prepare(new PreparedSymbols(4, 6, 2, 1, 1, 1, 7, 3, 5));
            client.Ask(new SpinMiniSlot(1, "1"));
            var told = client.Take<MiniSlotJackpots>();
            return (told.Rooms[0].JackpotFund, told.Event, client.Take<MiniSlotSpin>().Prize);
        }
    }

    [Fact]
    public void TheMiniSlotPaysThePlayedLinesOnly()
    {
        const string Lines = "6,1,3";
        Prepare(new PreparedSymbols(4, 7, 4, 1, 1, 1, 4, 4, 4), new PreparedSymbols(4, 7, 4, 5, 4, 6, 5, 5, 5));
        client.Ask(new SpinMiniSlot(1, "3"));
        var first = client.Take<MiniSlotSpin>();
        client.Ask(new SpinMiniSlot(1, Lines));
        var second = client.Take<MiniSlotSpin>();

        Assert.Equal(("3,4,5000", 100, 5_000, 0), (first.Wins, first.Bet, first.Prize, first.Jackpots));
        // A win reads line, symbol, prize, in the order in which the lines were played: 6 before
        // 3. Three lines at 100 cost 300.
        Assert.Equal(("6,4,5000;3,5,3000", 300, 8_000), (second.Wins, second.Bet, second.Prize));
        Assert.Equal(Start - 400 + 13_000, second.Balance);
    }

    [Fact]
    public void ThreeJaguarsEmptyTheMiniSlotsJackpotOnceHoweverManyLinesTheyFill()
    {
        Prepare(new PreparedSymbols(1, 1, 1, 1, 1, 1, 1, 1, 1));
        client.Ask(new SpinMiniSlot(3, "1,2,3"));
        var spin = client.Take<MiniSlotSpin>();

        // All three lines show the jackpot, but it's paid once: the pot holds at least 50,000,000,
        // so three payments would go beyond the upper bound below. Afterwards it starts at
        // 50,000,000 again.
        Assert.Equal((3, 50_000_000), (spin.Jackpots, spin.Fund));
        Assert.InRange(spin.Prize, 50_000_000, 100_000_000);
        Assert.Equal(Start - 30_000 + spin.Prize, spin.Balance);
    }

    [Fact]
    public async Task AnUnfinishedGameOfHighLowIsThereAgainAfterARestart()
    {
        Deal("8♠", "K♦");
        Play(HiLoAction.Start, room: 2);
        var step = Play(HiLoAction.Guess, choice: 1);
        await server.DisposeAsync();
        server = StartServer();
        // The hour passes on the new server before the player is back. The game must neither be
        // settled meanwhile nor lose any of its 120 seconds.
        clock.Advance(TimeSpan.FromHours(1));
        LogIn();
        client.Ask(new GetHiLoGame());
        var state = client.Take<HiLoState>();
        Play(HiLoAction.Take);

        // The stake in room 2 is 10,000 and the odds on a card higher than the 8 are 2.07, which
        // makes 20,700. Taking it leaves 10,700 more than at the start.
        Assert.Equal((20_700, 2), (step.Prize, step.Step));
        Assert.Equal((step.Id, 2, 2, 20_700, $"{Number("8♠")},{Number("K♦")}", 120), (state.Id, state.Step, state.Room, state.Prize, state.Cards, state.SecondsLeft));
        Assert.Equal((step.UpOdds, step.DownOdds), (state.UpOdds, state.DownOdds));
        Assert.Equal(Start + 10_700, Account.Gold);
    }

    [Fact]
    public void TheThirdAceWinsTheJackpotAndWhatThePlayerHolds()
    {
        // Guessed down, up, down and up, each of these cards is a hit, so the game is still alive
        // when the third ace falls.
        Deal("A♠", "4♠", "A♦", "5♠", "A♥");
        Play(HiLoAction.Start);
        Play(HiLoAction.Guess, choice: 0);
        Play(HiLoAction.Guess, choice: 1);
        var held = Play(HiLoAction.Guess, choice: 0);
        var last = Play(HiLoAction.Guess, choice: 1);
        client.Ask(new GetHiLoGame());

        Assert.Equal((0, 1), (held.Jackpot, last.Jackpot));
        // The last guess pays as usual, and the jackpot comes on top of it. The game is then over,
        // which the state shows with an Id of 0.
        Assert.InRange(last.Prize, HiLoRules.PrizeAfter(held.Prize, held.UpOdds) + 10_000, long.MaxValue);
        Assert.Equal((Start - 1_000 + last.Prize, Account.Gold), (last.Balance, last.Balance));
        Assert.Equal(0, client.Take<HiLoState>().Id);
    }

    [Theory]
    [InlineData("8♠ K♦", 2, 2_070)] // The prize is paid.
    [InlineData("3♠ K♦", 1, 1_130)] // The server guesses what is likelier, then pays.
    [InlineData("3♠ 2♦", 1, 0)]
    public void AGameThatItsPlayerForgetsIsSettled(string cards, int steps, long prize)
    {
        Deal(cards.Split(' '));
        Play(HiLoAction.Start);
        if (steps == 2)
            Play(HiLoAction.Guess, choice: 1);
        // A little more than the 120 seconds that a client is told, yet nothing is settled so far.
        // The second 125 seconds bring the end.
        clock.Advance(125.Seconds());
        var early = Account.Gold;
        clock.Advance(125.Seconds());

        Assert.Equal((Start - 1_000, Start - 1_000 + prize), (early, Account.Gold));
        // The new balance is sent although the client didn't ask for it.
        Assert.Equal(Account.Gold, client.Take(HubServerCode.MSG_SERVER_UPDATE_ACCOUNT_BALANCE).Long(2));
    }

    [Fact]
    public void TheWheelTurnsThreeTimesADay()
    {
        Assert.Equal(3, client.Take<WheelTurns>().Turns);
        Assert.Equal(8, client.Take<WheelPrizes>().Items.Count);
        // Just the first turn is prepared. The other two win something random, so the gold is read
        // again before the refused fourth.
        Prepare(new PreparedField(6));
        client.Ask(new SpinWheel());
        Assert.Equal(new(500_000, 2, Start + 500_000), client.Take<WheelSpun>());
        client.Ask(new SpinWheel());
        client.Ask(new SpinWheel());
        var gold = Account.Gold;
        client.Refused(HubRequestCode.MST_CLIENT_VONG_QUAY_PLAY);
        Assert.Equal(gold, Account.Gold);

        // 23:59 in Vietnam, still the same day. Two minutes later it is past midnight, and the
        // three new turns are announced unasked.
        clock.Advance(TimeSpan.FromMinutes(9));
        client.Refused(HubRequestCode.MST_CLIENT_VONG_QUAY_PLAY);
        clock.Advance(TimeSpan.FromMinutes(2));
        Assert.Equal(3, client.Take<WheelTurns>().Turns);
    }

    [Fact]
    public void SenselessRequestsCostNothing()
    {
        client.Refused(HubRequestCode.MST_CLIENT_MINIPOKER_SPIN, new SpinMiniPoker(4).Write());
        client.Refused(HubRequestCode.MST_CLIENT_MINIPOKER_SET_DATA, new() { [1] = 12 });
        // No line, numbers outside 1 to 20, a line played twice, and text that isn't a list of
        // numbers. One bad entry spoils the whole request, even beside a good one.
        foreach (var lines in new[] { "", "0", "21", "1,1", "1,x", "1,", "-1" })
            client.Refused(HubRequestCode.MST_CLIENT_MINISLOT_SPIN, new SpinMiniSlot(1, lines).Write());
        client.Refused(HubRequestCode.MST_CLIENT_HILOW_SET_BET, new PlayHiLo(6, HiLoAction.Start, 0).Write());
        client.Ask(new PlayHiLo(1, HiLoAction.Take, 1));
        client.Ask(new PlayHiLo(1, (HiLoAction)7, 1));

        // No game is running, so taking a prize is answered with an empty state instead of a
        // payment.
        Assert.Equal(0, client.Take<HiLoState>().Id);
        Assert.Equal(Start, Account.Gold);
    }

    [Fact]
    public void WhoeverStartsTwiceIsToldOfTheGameThatRuns()
    {
        Deal("2♠");
        var game = Play(HiLoAction.Start, room: 3);
        // A second start, taking the stake back before any guess, and a guess below a 2, which
        // can't win. None of them may change the game or cost another stake.
        foreach (var request in new PlayHiLo[] { new(1, HiLoAction.Start, 0), new(1, HiLoAction.Take, 1), new(1, HiLoAction.Guess, 0) })
        {
            client.Ask(request);
            // The pattern "is var state" matches whatever comes; it is there to name the message,
            // so that all three values are read from the same one.
            Assert.Equal((game.Id, 1, 50_000), (client.Take<HiLoState>() is var state ? state.Id : 0, state.Step, state.Prize));
        }

        Assert.Equal(Start - 50_000, Account.Gold);
    }

    /// <summary>
    /// The same clock and folder each time: a server started later finds the data of the one
    /// before.
    /// </summary>
    private PracticeServer StartServer() => PracticeServer.StartWithoutSockets(new() { Clock = clock, Seed = 4, DataFolder = folder });

    /// <summary>
    /// A client belongs to one hub, so a new server needs a new client. The device stays the same
    /// and leads back to the same account.
    /// </summary>
    private void LogIn()
    {
        client = new(server.Hub);
        client.Ask(HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin("a-device-of-its-own"));
    }

    private void Prepare<T>(params T[] outcomes)
        where T : class
    {
        foreach (var outcome in outcomes)
            server.Hub.Outcomes.Add(outcome);
    }

    /// <summary>
    /// The first card is the one that Start lays open; each guess then draws the next.
    /// </summary>
    private void Deal(params string[] cards) => Prepare([.. cards.Select(static card => new PreparedCard(Number(card)))]);

    /// <summary>
    /// Choice 1 bets on a higher card, 0 on a lower one. It expects a step as answer, so plays that
    /// are answered with a state must be asked for directly.
    /// </summary>
    private HiLoStep Play(HiLoAction action, int choice = 1, int room = 1)
    {
        client.Ask(new PlayHiLo(room, action, choice));
        return client.Take<HiLoStep>();
    }

    private void AskHistory(GAME_CODE game) =>
        client.Ask(HubRequestCode.MSG_CLIENT_GET_GAME_DETAIL_HISTORY, new() { [1] = 1, [2] = 100, [3] = game });
}
