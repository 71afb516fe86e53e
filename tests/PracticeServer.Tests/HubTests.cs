/*
 * Drives a practice server through its hub, without sockets, to check that bad requests do no
 * harm, that answers can be lost, repeated or delayed on purpose, and that jackpots pay out and
 * grow. xUnit builds the class anew for each test case, so server, clock and client start fresh. A
 * test sends requests through the client and then takes the messages that came back. Time stands
 * still until a test moves the manual clock, which is what brings delayed messages and lets the
 * jackpots grow.
 */
using HoaDang.PracticeServers.Accounts;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.MiniGames;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.PracticeServers.Tests;

public sealed class HubTests : IAsyncDisposable
{
    private readonly ManualClock clock = new();
    private readonly PracticeServer server;
    private readonly TestClient client;

    public HubTests()
    {
        // The fixed seed makes the server's random results the same in each run, so a failure can
        // be repeated.
        server = PracticeServer.StartWithoutSockets(new() { Clock = clock, Seed = 7 });
        client = new(server.Hub);
    }

    public ValueTask DisposeAsync() => server.DisposeAsync();

    /// <summary>
    /// In turn: no request tag, a tag that is text, a negative tag, 99 in field 6, a long beside a
    /// null, and an operation code other than the one for requests.
    /// </summary>
    public static TheoryData<Operation> Nonsense =>
    [
        Request([]),
        Request(new() { [ProtocolTags.REQUEST_TAG] = "1" }),
        Request(new() { [ProtocolTags.REQUEST_TAG] = -5 }),
        Request(new() { [ProtocolTags.REQUEST_TAG] = 1, [6] = 99 }),
        Request(new() { [ProtocolTags.REQUEST_TAG] = 1, [6] = 0, [1] = 3L, [2] = null }),
        new Operation(7, new() { [ProtocolTags.REQUEST_TAG] = 1 }),
    ];

    [Theory]
    [MemberData(nameof(Nonsense))]
    public void NonsenseIsRefusedAndTheNextRequestAnswered(Operation request)
    {
        client.SendRaw(request);
        var refusal = client.Take(HubServerCode.MST_SERVER_CONFIRM_MESSAGE);
        // The login comes after the nonsense on the same client: its answer proves that the
        // refusal left the hub and this link working.
        client.Ask(HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin("device-one"));

        Assert.Equal((int)ConfirmAction.HIDE_LOADING, refusal.Int(2));
        client.Take(HubServerCode.MST_SERVER_LOGIN);
    }

    [Theory]
    [InlineData(HubRequestCode.MST_CLIENT_MINIPOKER_SET_DATA)]
    [InlineData(HubRequestCode.MST_CLIENT_SLOT_MACHINE_SET_DATA)]
    public void ClientsCannotLayOutTheirOwnResults(HubRequestCode code)
    {
        client.Ask(HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin("device-one"));

        client.Refused(code, new() { [1] = 1, [2] = 1 });
    }

    [Fact]
    public void PlayersNeedALogin()
    {
        // Nobody has logged in here, so both requests must be refused with a text that speaks of
        // logging in ("đăng nhập").
        foreach (var code in new[] { HubRequestCode.MST_CLIENT_GET_ACCOUNT_MAIL, HubRequestCode.MST_CLIENT_SLOT_MACHINE_SPIN })
            Assert.Contains("đăng nhập", client.Refused(code));
    }

    [Fact]
    public void NoRequestStopsTheHubOrMakesCoins()
    {
        // Limits of int and long, wrong types, null, overlong text and empty arrays: what a
        // handler may trip over when it reads a field or multiplies a stake.
        object?[] values =
        [
            null, 0, 1, 2, 3, 25, -1, int.MaxValue, int.MinValue, 0L, 1L, -1L, long.MaxValue, long.MinValue, true, float.NaN,
            "", "1,2,3", "SenHong", new string('9', 5_000), Array.Empty<string>(), new[] { 1 }, new[] { long.MaxValue },
        ];
        var random = new Random(4);
        client.Ask(HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin("device-one"));
        client.Ask(HubRequestCode.MST_CLIENT_SELECT_SLOT_GAME_TYPE, new() { [1] = GAME_CODE.COW_BOY });

        for (var i = 0; i < 20_000; i++)
        {
            var request = new ParameterTable();
            // The bound is drawn again before each key, so short tables are likelier: a quarter of
            // them stay empty, and three in 32 get all of the keys 1 to 3. Key 4 is out of reach
            // because Next(4) gives 3 at most.
            for (byte key = 1; key <= random.Next(4); key++)
                request[key] = values[random.Next(values.Length)];
            // The upper bound is exclusive, so the codes run from -1 to 129.
            client.Ask((HubRequestCode)random.Next(-1, 130), request);
        }

        var account = server.Hub.Players.Single().Account;
        var changes = account.History;
        Assert.True(account.Gold >= 0);
        // The books must balance: the balance after the first entry, plus the amounts of all later
        // ones, is the gold of now. Coins made without an entry would break the sum.
        Assert.Equal(account.Gold, changes[0].Balance + changes.Skip(1).Sum(change => change.Amount));
        // An entry for a bet has to take coins away. A negative stake that got through would show
        // up here as a bet with a positive amount.
        Assert.All(changes, change => Assert.True(change.Amount < 0 || change.Reason != TRANSACTION_TYPE.BET));
    }

    [Fact]
    public void WhatIsDueAlreadyIsDoneAtOnce()
    {
        var isDone = false;
        server.Hub.After(TimeSpan.FromSeconds(-1), () => isDone = true);
        // Moving the clock by nothing is enough to run work whose time is already past.
        clock.Advance(TimeSpan.Zero);
        Assert.True(isDone);
    }

    [Fact]
    public void MessagesCanGetLostComeTwiceOrLate()
    {
        const HubServerCode Code = HubServerCode.MSG_SERVER_CHECK_LOGIN_STATE;
        // The three mishaps are used up one by one, in the order they were added, by successive
        // answers with this code. So the first request brings 0 messages, the second 2, the third
        // 0, and the late one arrives when 20 seconds have passed.
        server.Hub.Mishaps.Lose(Code);
        server.Hub.Mishaps.Repeat(Code);
        server.Hub.Mishaps.Delay(Code, TimeSpan.FromSeconds(20));
        var counts = new List<int>();

        for (var request = 0; request < 3; request++)
        {
            client.Ask(HubRequestCode.MSG_CLIENT_CHECK_LOGIN_STATE);
            counts.Add(Count(Code));
        }

        clock.Advance(TimeSpan.FromSeconds(20));
        Assert.Equal([0, 2, 0, 1], [.. counts, Count(Code)]);
    }

    [Fact]
    public void AnyAnswerCanGetLostUntilTheBadDayIsOver()
    {
        const HubServerCode Code = HubServerCode.MSG_SERVER_CHECK_LOGIN_STATE;
        // These mishaps are tied to no message code. The first answer is lost and the second comes
        // 20 seconds late; the third mishap is still waiting when End drops it, so the last
        // request is answered at once.
        server.Hub.Mishaps.LoseAnswer();
        server.Hub.Mishaps.DelayAnswer(TimeSpan.FromSeconds(20));
        server.Hub.Mishaps.LoseAnswer();

        client.Ask(HubRequestCode.MSG_CLIENT_CHECK_LOGIN_STATE);
        client.Ask(HubRequestCode.MSG_CLIENT_CHECK_LOGIN_STATE);
        Assert.Equal(0, Count(Code));
        clock.Advance(TimeSpan.FromSeconds(20));
        Assert.Equal(1, Count(Code));

        server.Hub.Mishaps.End();
        client.Ask(HubRequestCode.MSG_CLIENT_CHECK_LOGIN_STATE);
        Assert.Equal(1, Count(Code));
    }

    [Fact]
    public void ACutLinkEndsTheVisit()
    {
        var left = new List<string>();
        server.Hub.PlayerLeft += player => left.Add(player.Account.NickName);
        client.Ask(HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin("device-one"));

        server.Hub.Mishaps.CutLinks();

        Assert.Single(left);
        Assert.Empty(server.Hub.Players);
    }

    [Fact]
    public void AJackpotGoesToItsWinnerAndEverybodyHearsOfItLater()
    {
        client.Ask(HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin("device-one"));
        var jackpot = server.Hub.Jackpots[GAME_CODE.COW_BOY, 2];
        var value = jackpot.Value;
        var prize = 0L;

        // Jackpots are touched inside Run, as work of the hub. Run has finished when it returns,
        // so the prize can be read on the next line.
        server.Hub.Run(() => prize = server.Hub.Jackpots.Win(server.Hub.Players.Single().Account, GAME_CODE.COW_BOY, 2));

        Assert.Equal(value, prize);
        Assert.Equal(jackpot.Terms.Start, jackpot.Value);
        // The others must not hear of the win at once; the notice is there ten seconds later.
        Assert.Null(client.TryTake(HubServerCode.MSG_SERVER_JACKPOT_NOTIFICATION));
        clock.Advance(TimeSpan.FromSeconds(10));
        var notice = client.Take(HubServerCode.MSG_SERVER_JACKPOT_NOTIFICATION).Json<JackpotNotification>(1);
        Assert.Equal((value, GAME_CODE.COW_BOY), (notice.Value, notice.GameType));
        Assert.Contains(
            ">Thần Đèn</color>", client.Take(HubServerCode.MSG_SERVER_NOTIFICATION).Json<NotificationMessage[]>(1)[0].Message);
    }

    [Fact]
    public void WhoBetsTooMuchIsShownTheWayToMoreCoins()
    {
        client.Ask(HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin("device-one"));
        // This leaves the player 500 coins, too few for a hand in room 3. The answer names the
        // refused request, so that the client knows what it was about.
        server.Hub.Run(() => server.Hub.Players.Single().Bet(GAME_CODE.COW_BOY, AccountBook.StartGold - 500));
        client.Ask(new SpinMiniPoker(3));
        Assert.Equal(HubRequestCode.MST_CLIENT_MINIPOKER_SPIN, client.Take<TooFewCoins>().Refused);
    }

    [Fact]
    public void TheCrowdKeepsJackpotsGrowingAndFalling()
    {
        // Nobody plays in this test, so what moves the pots is the passing of time alone. Within a
        // minute each of the three must have grown; after twelve more hours they must still lie
        // within the bounds, which they can do only if jackpots also fall.
        var jackpots = JackpotsOfFirstRooms();
        clock.Advance(TimeSpan.FromMinutes(1));
        var later = JackpotsOfFirstRooms();
        clock.Advance(TimeSpan.FromHours(12));

        Assert.All(jackpots.Zip(later), pair => Assert.True(pair.Second > pair.First));
        Assert.All(JackpotsOfFirstRooms(), value => Assert.InRange(value, 500_000, 10_000_000));
    }

    private static Operation Request(ParameterTable table) => new(ProtocolTags.BC_REQUEST_CODE, table);

    private long[] JackpotsOfFirstRooms() =>
        [.. new[] { GAME_CODE.COW_BOY, GAME_CODE.ORACLE, GAME_CODE.STAR_SLOT }.Select(game => server.Hub.Jackpots[game, 1].Value)];

    /// <summary>
    /// Counting takes the messages away, so a second call counts just those that came since the
    /// first.
    /// </summary>
    private int Count(HubServerCode code)
    {
        var count = 0;
        while (client.TryTake(code) is not null)
            count++;
        return count;
    }
}
