using HoaDang.PracticeServers.Accounts;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Tables;

namespace HoaDang.PracticeServers.Tables;

/// <summary>Speaks for the table of "Ba Cây" with those who have it open.</summary>
internal sealed class GodCardHost
{
    private const GAME_CODE Game = GAME_CODE.GOD_CARD;

    private readonly Hub hub;
    private readonly Table table;

    public GodCardHost(Hub hub, Table table)
    {
        (this.hub, this.table) = (hub, table);
        table.Opened += () =>
        {
            if (hub.Mishaps.HasAccent)
                Tell(Session() with { Status = RoundStatus.WAITING });
            Tell(Session());
        };
        table.CrowdBet += () => Tell(new GodCardTotals(Totals(), table.Jackpot));
        table.Closed += TellResult;
    }

    private IEnumerable<Player> Seated => hub.Players.Where(static player => player.Visit<Seats>().Taken.Contains(Game));

    public void Register(RequestTable requests)
    {
        requests.Add<OpenGodCard>((player, _) =>
        {
            player.Visit<Seats>().Taken.Add(Game);
            Show(player);
        });
        requests.Add<GetGodCardSession>((player, _) => Show(player));
        requests.Add<CloseGodCard>((player, _) => player.Visit<Seats>().Taken.Remove(Game));
        requests.Add<PlaceGodCardBet>(Bet);
        requests.Add<GetGodCardPast>((player, _) => player.Send(Past()));
        requests.Add<GetGodCardRoundBets>((player, asked) => player.Send(BetsOf(asked.Round)));
        requests.Add<GetGodCardWinners>((player, _) => player.Send(new GodCardWinners(
            [.. table.Best.Take(10).Select(static best => new ThreeCardTopWinners { Nickname = best.Name, PrizeValue = best.Won })])));
        requests.Add<GetGodCardJackpotWins>((player, _) => player.Send(new GodCardJackpotWins([.. table.JackpotRounds.Select(JackpotWin)])));
        requests.AddForGame(HubRequestCode.MSG_CLIENT_GET_GAME_DETAIL_HISTORY, 3, Game, (player, _) => player.Send(new GodCardLog(
            [.. table.PlayerOf(player.Account).History.Select(round => Log(player.Account, round))])));
    }

    private static int Left(TimeSpan time) => (int)Math.Round(time.TotalSeconds);

    private void Tell<T>(T message)
        where T : IMessage<T, HubServerCode>
    {
        foreach (var player in Seated)
            player.Send(message);
    }

    /// <summary>Shows a player the round as it stands.</summary>
    private void Show(Player player)
    {
        player.Send(Session()); // The first, since it clears the table.
        player.Send(new GodCardTotals(Totals(), table.Jackpot));
        var stakes = Enumerable.Range(1, table.Rules.Sides).ToDictionary(
            static side => (GOD_CARD_LOCATION_TYPE)side, side => table.StakeOf(player.Account, side));
        player.Send(new GodCardStakes(
            new()
            {
                BetValues = stakes.Where(static stake => stake.Value > 0).ToDictionary(),
                AccountID = player.Account.Id,
                GameSessionID = table.Round,
            },
            player.Account.Gold));
        player.Send(Past());
        if (table.Draw is { } cards)
            player.Send(ResultOf(cards));
    }

    private void Bet(Player player, PlaceGodCardBet bet)
    {
        try
        {
            table.Bet(player, bet.Side, bet.Amount);
        }
        catch (RefusedException refusal)
        {
            player.Send(new GodCardNotice(hub.Translate(refusal.Message)));
            return;
        }

        var totals = Totals();
        player.Send(new GodCardBetTaken(bet.Amount, player.Account.Gold, totals, bet.Side));
        foreach (var other in Seated.Where(other => other != player))
            other.Send(new GodCardTotals(totals, table.Jackpot));
    }

    private void TellResult(IReadOnlyList<TableResult> results)
    {
        Tell(ResultOf(table.Draw!));
        foreach (var result in results)
        {
            // The client tells the sum of these prizes, so the jackpot belongs to them.
            hub.PlayerOf(result.Account)?.Send(new GodCardOwnResult(
                [.. result.Sides.Select(side => Result(result.Account.Id, result.Account.NickName, side) with { PrizeValue = side.Prize + side.Jackpot })],
                result.Account.Gold));
        }

        Tell(new GodCardTotals(Totals(), table.Jackpot)); // The round may have emptied the jackpot.
    }

    private GodCardSession Session() => table.Draw is null
        ? new(table.Round, RoundStatus.BETTING, Left(table.Left), ShowingLeft: 0, table.Jackpot)
        : new(table.Round, RoundStatus.RACING, BettingLeft: 0, Left(table.Left), table.Jackpot);

    private GodCardResult ResultOf(IReadOnlyList<int> cards) =>
        new(new() { Results = HandsOf(table.Round, cards) }, table.Round, RoundStatus.RACING, BettingLeft: 0, Left(table.Left));

    private CardResult[] HandsOf(long round, IReadOnlyList<int> cards) => [.. Enumerable.Range(0, table.Rules.Sides + 1).Select(side =>
    {
        var hand = CardHand.Of(cards, side);
        return new CardResult
        {
            GameSessionId = round,
            LocationId = side,
            CardData = $"{hand.First},{hand.Second},{hand.Third}",
            CardName = hand.IsTriple ? "Sáp" : $"{hand.Points} điểm",
            CardPoint = hand.Points,
            IsWin = side > 0 && table.Rules.Wins(cards, side) ? 1 : 0,
            IsJackpot = side > 0 && table.Rules.Jackpot!.Hits(cards, side) ? 1 : 0,
        };
    })];

    private GodCard_CurrentRoomInfo Totals()
    {
        var (dragon, tiger, turtle, bird) = (table.TotalOf(1), table.TotalOf(2), table.TotalOf(3), table.TotalOf(4));
        return new()
        {
            AzureDragon_TotalAccount = dragon.Players,
            AzureDragon_TotalBet = dragon.Sum,
            WhiteTiger_TotalAccount = tiger.Players,
            WhiteTiger_TotalBet = tiger.Sum,
            BlackTurtle_TotalAccount = turtle.Players,
            BlackTurtle_TotalBet = turtle.Sum,
            VermilionBird_TotalAccount = bird.Players,
            VermilionBird_TotalBet = bird.Sum,
        };
    }

    private GodCardPast Past() =>
        new([.. table.Past.Select(round => new ThreeCardGameHistory { Key = round.Id, Value = HandsOf(round.Id, round.Draw!) })]);

    private static ThreeCardAccountResult Result(int account, string nickName, PlayedSide side) => new()
    {
        AccountId = account,
        Nickname = nickName,
        LocationId = side.Side,
        BetValue = side.Stake,
        ZonAmount = side.Prize,
        PrizeValue = side.Prize,
        JackpotPrizeValue = side.Jackpot,
    };

    private GodCardRoundBets BetsOf(long round)
    {
        var cards = table.Past.FirstOrDefault(past => past.Id == round)?.Draw;
        var bets = table.BetsOf(round).GroupBy(static bet => (bet.Name, bet.Player, bet.Side)).Select(own => Result(
            own.Key.Player,
            own.Key.Name,
            new(own.Key.Side, own.Sum(static bet => bet.Amount), 0, cards is null ? 0 : own.Sum(bet => table.PrizeOf(bet, cards)), own.Sum(static bet => bet.Jackpot))));
        return new(new() { GameSessionId = round, ResultPrize = [.. bets] });
    }

    private ThreeCardJackpotWin JackpotWin(TableRound round)
    {
        var side = Enumerable.Range(1, table.Rules.Sides).First(side => table.Rules.Jackpot!.Hits(round.Draw!, side));
        var bets = table.BetsOf(round.Id).Where(bet => bet.Side == side).ToList();
        return new()
        {
            GameSessionId = round.Id,
            LocationId = side,
            CardName = "Sáp",
            TotalAccounts = bets.DistinctBy(static bet => bet.Name).Count(),
            TotalBetValue = bets.Sum(static bet => bet.Amount),
            TotalPrizeJackpot = round.Jackpot,
        };
    }

    private LogGameGodCardDetail Log(Account account, PlayedRound round) => new()
    {
        UserId = account.Id,
        UserName = account.Username ?? "",
        NickName = account.NickName,
        TurnId = round.Round,
        TotalBet = round.Sides.Sum(static side => side.Stake),
        Prize = round.Sides.Sum(static side => side.Prize),
        JackpotValue = round.Sides.Sum(static side => side.Jackpot),
        BetData = ServerJson.Write(round.Sides.Select(side => Result(account.Id, account.NickName, side))),
        Result = ServerJson.Write(HandsOf(round.Round, round.Draw)),
        AccountBalance = round.Balance,
        CreatedAt = hub.LocalTime(round.Time),
    };
}
