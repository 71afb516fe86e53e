using HoaDang.PracticeServers.Accounts;
using HoaDang.PracticeServers.Tables;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Tables;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.PracticeServers.Tests.Tables;

public sealed class DiceTableTests : IAsyncDisposable
{
    private const long Start = AccountBook.StartGold;
    private const int Small = 1;
    private const int Big = 2;
    private const int Odd = 3;

    private static readonly PreparedDraw Sum13 = new(GAME_CODE.TAI_XIU, 4, 3, 6);
    private static readonly PreparedDraw Sum8 = new(GAME_CODE.TAI_XIU, 2, 1, 5);

    private readonly ManualClock clock = new();
    private readonly string folder = Directory.CreateTempSubdirectory("tables").FullName;
    private DiceCodes codes = DiceCodes.TaiXiu;
    private PracticeServer server;
    private TestClient client;

    public DiceTableTests()
    {
        server = StartServer();
        client = LogIn();
    }

    private Account Account => server.Hub.Players[0].Account;

    public async ValueTask DisposeAsync()
    {
        await server.DisposeAsync();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void EverybodyHearsTheRoundsAndThoseAtTheTableSeeTheDice()
    {
        var away = LogIn("another-device");
        WaitForBets(client);
        Open(client);
        var betting = Session(client);
        server.Hub.Outcomes.Add(Sum13);
        clock.Advance(TimeSpan.FromSeconds(betting.Seconds));

        Assert.Equal(new DiceSession(betting.Round, RoundStatus.RACING, 15), Session(client));
        Assert.Equal(new Dice_CurrentResult { Dice1 = 4, Dice2 = 3, Dice3 = 6, LocationIDWin = Big }, DiceResult.Read(client.Take(codes.Result)).Dice);
        clock.Advance(15.Seconds());
        Assert.Equal(new DiceSession(betting.Round + 1, RoundStatus.BETTING, 50), Session(client));
        Assert.Equal(betting.Round + 1, Session(away).Round);
        Assert.Null(away.TryTake(codes.Result));
    }

    [Fact]
    public void ABetIsTakenAtOnceAndPaidWithTheDice()
    {
        WaitForBets(client);
        Open(client);
        Bet(client, Big, 20_000);
        var taken = DiceBetTaken.Read(client.Take(codes.BetTaken));
        Assert.Equal((20_000, Start - 20_000, Big), (taken.Stake, taken.Balance, taken.Side));
        Bet(client, Big, 30_000);
        Assert.Equal(50_000, DiceBetTaken.Read(client.Take(codes.BetTaken)).Stake);

        Throw(Sum13);
        var result = DiceOwnResult.Read(client.Take(codes.OwnResult));
        Assert.Equal((50_000, 0, 99_000, Start + 49_000), (result.Own.Bet, result.Own.Refund, result.Own.Prize, result.Balance));
        var played = Assert.Single(TaiXiuLog.Read(client.Get(TaiXiuLog.Code, HubRequestCode.MSG_CLIENT_GET_GAME_DETAIL_HISTORY, History(GAME_CODE.TAI_XIU))).Rounds);
        Assert.Equal((50_000, Big, "Tài 13 (4-3-6)", 99_000, Start + 49_000), (played.TotalBet, played.BetLocation, played.Result, played.Prize, played.AccountBalance));
    }

    [Fact]
    public void WhoBetsTheLastCoinsIsHelpedWhenTheyAreLost()
    {
        WaitForBets(client);
        Bet(client, Big, Start);
        Assert.Equal(0, Account.Gold);
        Throw(Sum8);
        Assert.Equal(DiceOwnResult.Read(client.Take(codes.OwnResult)).Balance, Account.Gold);
        clock.Advance(20.Seconds());
        Assert.Equal(Start, Account.Gold);
    }

    [Fact]
    public void BothPairsOfTheSecondTablePayByThemselves()
    {
        codes = DiceCodes.TaiXiu2;
        WaitForBets(client);
        Bet(client, Small, 10_000);
        Bet(client, Odd, 20_000);
        Throw(new(GAME_CODE.TAI_XIU_2, 2, 1, 5));

        var result = DiceOwnResult.Read(client.Take(codes.OwnResult)).Own;
        Assert.Equal((10_000, 19_800, 20_000, 0), (result.SicboBetValue, result.SicboPrizeValue, result.ParityBetValue, result.ParityPrizeValue));
        Assert.Equal(Start - 10_200, Account.Gold);
    }

    [Theory]
    [InlineData(Small, 1_000, "Bạn không thể đặt 2 cửa 1 lúc")]
    [InlineData(Odd, 1_000, "Cửa đăt không hợp lệ")]
    [InlineData(Big, 0, "Giá trị đặt cửa không hợp lệ")]
    [InlineData(Big, -5, "Giá trị đặt cửa không hợp lệ")]
    [InlineData(Big, Start, "Bạn không đủ xu")]
    public void ABetThatCannotBeIsRefusedInWords(int side, long amount, string reason)
    {
        WaitForBets(client);
        Bet(client, Big, 1_000);
        Bet(client, side, amount);

        Assert.StartsWith(reason, DiceNotice.Read(client.Take(codes.Notice)).Text, StringComparison.Ordinal);
        Assert.Equal(Start - 1_000, Account.Gold);
    }

    [Fact]
    public void NoBetIsTakenWhileTheDiceAreShown()
    {
        WaitForBets(client);
        Throw(Sum13);
        Bet(client, Big, 1_000);

        Assert.Equal("Hết thời gian đặt cửa", DiceNotice.Read(client.Take(codes.Notice)).Text);
        Assert.Equal(Start, Account.Gold);
    }

    [Fact]
    public void WhatTheOtherSideDoesNotMatchGoesBackTheLastBetFirst()
    {
        WaitForBets(client);
        Account.Book(clock.GetUtcNow(), GAME_CODE.NONE, TRANSACTION_TYPE.ADD_FROM_CMS, 10_000_000_000);
        clock.Advance(48.Seconds());
        Bet(client, Small, 10_000_000_000);
        Throw(Sum13);

        var own = DiceOwnResult.Read(client.Take(codes.OwnResult)).Own;
        var bets = DiceRoundBets.Read(client.Get(codes.RoundBets, codes.AskRoundBets, new GetDiceRoundBets(own.GameSessionId).Write())).Bets;
        Assert.Equal(Matched(Big), Matched(Small));
        Assert.True(own.Refund > 0);
        Assert.Equal(own.Bet / 1_000, Account.VipPoints);
        Assert.Equal((10_000_000_000, own.Refund), (own.Bet + own.Refund, bets.Single(bet => bet.Nickname == Account.NickName).RefundValue));
        Assert.All(bets.Where(bet => bet.LocationID == Small).Reverse().SkipWhile(bet => bet.RefundValue == bet.BetValue).Skip(1), bet => Assert.Equal(0, bet.RefundValue));

        long Matched(int side) => bets.Where(bet => bet.LocationID == side).Sum(bet => bet.BetValue - bet.RefundValue);
    }

    [Fact]
    public void WhoComesLateGetsTheRoundAsItStands()
    {
        WaitForBets(client);
        Bet(client, Big, 5_000);
        Throw(Sum13);
        client = LogIn(); // Over a new connection.
        Open(client);

        Assert.Equal(RoundStatus.RACING, Session(client).Status);
        Assert.Equal((Big, 5_000), (Stakes().LocationID, Stakes().BetValue));
        Assert.Equal(4, DiceResult.Read(client.Take(codes.Result)).Dice.Dice1);
        Assert.Equal(6, DicePast.Read(client.Take(codes.Past)).Rounds[0].Dice3);

        Dice_BetOfAccountModel Stakes()
        {
            Open(client);
            return DiceStakes.Read(client.Take(codes.Stakes)).Stakes;
        }
    }

    [Theory]
    [InlineData(10, RoundStatus.BETTING, 0)] // The round goes on with the bet in it.
    [InlineData(55, RoundStatus.RACING, 0)] // It has ended meanwhile.
    [InlineData(3_000, null, 46)] // Long ago.
    public async Task ARestartLosesNoBetAndNoTime(int secondsAway, RoundStatus? expected, int roundsAway)
    {
        WaitForBets(client);
        var round = Session(client).Round;
        Bet(client, Big, 1_000_000);
        await server.DisposeAsync();
        clock.Advance(secondsAway.Seconds());
        server = StartServer();
        client = LogIn();
        Open(client);

        var session = Session(client);
        Assert.Equal(round + roundsAway, session.Round);
        Assert.Equal(expected ?? session.Status, session.Status);
        if (session.Status == RoundStatus.BETTING && session.Round == round)
        {
            Assert.Equal((Start - 1_000_000, 1_000_000), (Account.Gold, DiceStakes.Read(client.Take(codes.Stakes)).Stakes.BetValue));
            Throw(Sum13);
        }

        var played = Assert.Single(TaiXiuLog.Read(client.Get(TaiXiuLog.Code, HubRequestCode.MSG_CLIENT_GET_GAME_DETAIL_HISTORY, History(GAME_CODE.TAI_XIU))).Rounds);
        Assert.Equal((round, 1_000_000, Account.Gold), (played.TurnId, played.TotalBet, played.AccountBalance));
        Assert.Equal(Start - 1_000_000 + played.Prize + played.Refund, Account.Gold);
    }

    [Fact]
    public async Task ABetWhoseAccountWasNotStoredAfterTheRoundIsPaidByThatRound()
    {
        WaitForBets(client);
        Bet(client, Big, 1_000);
        var file = Assert.Single(Directory.GetFiles(folder, "account-*.json"));
        var before = await File.ReadAllBytesAsync(file, TestContext.Current.CancellationToken);
        Throw(Sum13);
        await server.DisposeAsync();
        await File.WriteAllBytesAsync(file, before, TestContext.Current.CancellationToken);
        server = StartServer();
        client = LogIn();

        Assert.Equal(Start + 980, Account.Gold);
    }

    [Theory]
    [InlineData("account-*", "\"Player\":1000001", "\"Player\":1000009", Start + 980)] // A table knows whose bet it is.
    [InlineData("account-*", "\"Side\":2", "\"Side\":7", Start)] // Given back.
    [InlineData("account-*", "\"Amount\":1000", "\"Amount\":-100", Start - 1_000)]
    [InlineData("account-*", "\"Open\":[{", "\"Open\":[{},{", Start - 1_000)]
    [InlineData("table-TAI_XIU.*", "\"Draw\":[4,3,6]", "\"Draw\":[4,3,96]", Start)]
    [InlineData("table-TAI_XIU.*", "\"Draw\":[4,3,6]", "\"Draw\":[4,3]", Start)]
    public async Task WhatIsDamagedCostsNoMoreThanItself(string files, string from, string to, long expected)
    {
        WaitForBets(client);
        Throw(Sum13);
        WaitForBets(client);
        Bet(client, Big, 1_000);
        await server.DisposeAsync();
        var changed = 0;
        foreach (var file in Directory.GetFiles(folder, files))
        {
            var stored = await File.ReadAllTextAsync(file, TestContext.Current.CancellationToken);
            changed += stored.Contains(from, StringComparison.Ordinal) ? 1 : 0;
            await File.WriteAllTextAsync(file, stored.Replace(from, to, StringComparison.Ordinal), TestContext.Current.CancellationToken);
        }

        server = StartServer();
        client = LogIn();
        Throw(Sum13);

        Assert.Equal(1, changed);
        Assert.Equal(expected, Account.Gold);
        WaitForBets(client);
        Bet(client, Big, 1_000);
        Throw(Sum13);
        Assert.Equal(expected + 980, Account.Gold);
    }

    [Fact]
    public void AStreakCountsOnAndEarnsAnAwardForEachEightRounds()
    {
        for (var i = 1; i <= 17; i++)
        {
            WaitForBets(client);
            Bet(client, Small, 1_000 * i);
            Throw(Sum8);
            var chain = DiceStreak.Read(client.Take(codes.Streak)).Chain;
            Assert.Equal((true, i), (chain.Type, chain.Count));
        }

        clock.Advance(12.Seconds());
        foreach (var smallestStake in (int[])[1_000, 9_000])
        {
            var award = DiceStreakAward.Read(client.Take(DiceStreakAward.Code)).Award;
            Assert.Equal((Account.NickName, true, smallestStake), (award.Nickname, award.Type, award.Amount));
        }

        Assert.Null(client.TryTake(DiceStreakAward.Code));
        WaitForBets(client);
        Bet(client, Small, 1_000);
        Throw(Sum13);
        var lost = DiceStreak.Read(client.Take(codes.Streak)).Chain;
        Assert.Equal((false, 1), (lost.Type, lost.Count));
    }

    [Fact]
    public void WordsReachAllAtTheTableAndThoseWhoComeLater()
    {
        var other = LogIn("another-device");
        Open(client);
        client.Ask(codes.Say, new SayAtDice("<b>Chào</b>").Write());

        Assert.Equal("<b>Chào</b>", DiceChatLine.Read(client.Take(codes.ChatLine)).Text);
        Assert.Null(other.TryTake(codes.ChatLine));
        Open(other);
        Assert.Equal("<b>Chào</b>", DiceChatHistory.Read(other.Take(codes.ChatHistory)).Lines![^1].ChatContent);
    }

    [Fact]
    public void ALineStaysOneLine()
    {
        Open(client);
        client.Ask(codes.Say, new SayAtDice("\n \r\n\u2028").Write());
        client.Ask(codes.Say, new SayAtDice($"Tài{new string('\n', 150)}nhé").Write());

        Assert.Equal("Tài nhé", DiceChatLine.Read(client.Take(codes.ChatLine)).Text);
    }

    private void Open(TestClient client) => client.Ask(codes.Open);

    private void Bet(TestClient client, int side, long amount) => client.Ask(codes.Bet, new PlaceDiceBet(side, amount).Write());

    private static ParameterTable History(GAME_CODE game) => new() { [1] = 1, [2] = 100, [3] = game };

    /// <summary>The last that the client has heard of the round.</summary>
    private DiceSession Session(TestClient client)
    {
        var last = client.Take(codes.Session);
        while (client.TryTake(codes.Session) is { } later)
            last = later;
        return DiceSession.Read(last);
    }

    private PracticeServer StartServer() => PracticeServer.StartWithoutSockets(new() { Clock = clock, Seed = 7, DataFolder = folder });

    private TestClient LogIn(string device = "a-device")
    {
        var client = new TestClient(server.Hub);
        client.Ask(HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin(device));
        client.Take(HubServerCode.MST_SERVER_LOGIN);
        return client;
    }

    /// <summary>Goes on to the beginning of the next round.</summary>
    private void WaitForBets(TestClient client)
    {
        client.Ask(HubRequestCode.MSG_CLIENT_DICE_GET_CURRENT_TURN_INFO);
        var session = Session(client);
        clock.Advance(TimeSpan.FromSeconds(session.Seconds + (session.Status == RoundStatus.BETTING ? 15 : 0)));
        client.Ask(HubRequestCode.MSG_CLIENT_DICE_GET_CURRENT_TURN_INFO);
    }

    /// <summary>Goes on until the dice of this round have fallen.</summary>
    private void Throw(PreparedDraw dice)
    {
        server.Hub.Outcomes.Add(dice);
        client.Ask(HubRequestCode.MSG_CLIENT_DICE_GET_CURRENT_TURN_INFO);
        clock.Advance(TimeSpan.FromSeconds(Session(client).Seconds));
    }
}
