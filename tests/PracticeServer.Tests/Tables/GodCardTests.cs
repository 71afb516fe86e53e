using HoaDang.PracticeServers.Accounts;
using HoaDang.PracticeServers.Tables;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Tables;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.PracticeServers.Tests.Tables;

public sealed class GodCardTests : IAsyncDisposable
{
    // Cards by suit, from two to ace.
    private const int Spades = 0;
    private const int Clubs = 13;
    private const int Diamonds = 26;
    private const int Hearts = 39;
    private const int Ace = 12;

    private readonly ManualClock clock = new();
    private readonly PracticeServer server;
    private readonly TestClient client;

    public GodCardTests()
    {
        server = PracticeServer.StartWithoutSockets(new() { Clock = clock, Seed = 7 });
        client = new(server.Hub);
        client.Ask(HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin("a-device"));
        client.Ask(OpenGodCard.Code);
        var session = GodCardSession.Read(client.Take(GodCardSession.Code));
        clock.Advance((session.BettingLeft + session.ShowingLeft + (session.Status == RoundStatus.BETTING ? 20 : 0)).Seconds());
    }

    private long Gold => server.Hub.Players.Single().Account.Gold;

    public ValueTask DisposeAsync() => server.DisposeAsync();

    [Fact]
    public void TheHandsDecideEachSideAndTheBankerPays()
    {
        Bet(1, 100_000);
        Bet(2, 200_000);
        Bet(2, 300_000);
        Bet(3, 400_000);
        var hands = Deal(
            [Spades + 5, Clubs + 2, Hearts + 3], // 7, 4 and 5: 6 points for the banker.
            [Clubs + 3, Diamonds + 1, Spades + Ace], // 5, 3 and an ace: 9.
            [Clubs + 4, Spades + 0, Hearts + 2], // 6, 2 and 4: 2.
            [Diamonds + 2, Clubs + 5, Spades + 3], // 4, 7 and 5: 6 as well, with the highest card.
            [Spades + 6, Spades + 7, Clubs + 7]); // 8, 9 and 9: 6, without it.

        Assert.Equal([6, 9, 2, 6, 6], hands.Select(hand => hand.CardPoint));
        Assert.Equal([0, 1, 0, 1, 0], hands.Select(hand => hand.IsWin));
        var own = GodCardOwnResult.Read(client.Take(GodCardOwnResult.Code));
        Assert.Equal([(1, 100_000, 197_000), (2, 500_000, 0), (3, 400_000, 788_000)], own.Sides.Select(side => (side.LocationId, side.BetValue, side.PrizeValue)));
        Assert.Equal((AccountBook.StartGold - 15_000, own.Balance), (Gold, Gold));
    }

    [Fact]
    public void ThreeEqualCardsBeatAllAndShareTheJackpot()
    {
        Bet(4, 1_000_000);
        var hands = Deal([Spades + 7, Clubs + 7, Diamonds + Ace], [0, 1, 2], [3, 4, 5], [13, 14, 15], [Spades + 6, Clubs + 6, Hearts + 6]);

        Assert.Equal((9, 4, 1, 1), (hands[0].CardPoint, hands[4].CardPoint, hands[4].IsWin, hands[4].IsJackpot));
        var own = Assert.Single(GodCardOwnResult.Read(client.Take(GodCardOwnResult.Code)).Sides);
        var win = GodCardJackpotWins.Read(client.Get(GodCardJackpotWins.Code, GetGodCardJackpotWins.Code)).Wins[0];
        Assert.Equal((4, hands[0].GameSessionId), (win.LocationId, win.GameSessionId));
        Assert.Equal((long)((Int128)win.TotalPrizeJackpot * 1_000_000 / win.TotalBetValue), own.JackpotPrizeValue);
        Assert.Equal((1_970_000 + own.JackpotPrizeValue, AccountBook.StartGold - 1_000_000 + own.PrizeValue), (own.PrizeValue, Gold));

        var bets = GodCardRoundBets.Read(client.Get(GodCardRoundBets.Code, GetGodCardRoundBets.Code, new GetGodCardRoundBets(win.GameSessionId).Write())).Round.ResultPrize;
        Assert.InRange(win.TotalPrizeJackpot - bets.Sum(bet => bet.JackpotPrizeValue), 0, bets.Count); // What can't be shared evenly.
        clock.Advance(20.Seconds());
        client.Ask(GetGodCardSession.Code);
        Assert.InRange(LastSession().Jackpot, 5_000_000, 5_100_000);
    }

    [Fact]
    public void TheTableReturnsNearlyAll() => Assert.InRange(TableReturn.OfGodCard(200_000, new(1)), 0.975, 0.995);

    private void Bet(int side, long amount)
    {
        var taken = GodCardBetTaken.Read(client.Get(GodCardBetTaken.Code, PlaceGodCardBet.Code, new PlaceGodCardBet(side, amount).Write()));
        Assert.Equal((amount, side, Gold), (taken.Amount, taken.Side, taken.Balance));
    }

    private IReadOnlyList<CardResult> Deal(params int[][] hands)
    {
        server.Hub.Outcomes.Add(new PreparedDraw(GAME_CODE.GOD_CARD, [.. hands.SelectMany(hand => hand)]));
        clock.Advance(30.Seconds());
        var result = client.Take(GodCardResult.Code);
        while (client.TryTake(GodCardResult.Code) is { } later)
            result = later;
        return GodCardResult.Read(result).Hands.Results;
    }

    private GodCardSession LastSession()
    {
        var last = client.Take(GodCardSession.Code);
        while (client.TryTake(GodCardSession.Code) is { } later)
            last = later;
        return GodCardSession.Read(last);
    }
}
