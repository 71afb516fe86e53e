using HoaDang.PracticeServers.Accounts;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Tables;

namespace HoaDang.PracticeServers.Tables;

/// <summary>Speaks for a dice table with its players: those who have it open hear everything, all others when a round begins and ends.</summary>
internal sealed class DiceHost
{
    private const int LongestChat = 50;
    private const int LongestLine = 200;

    /// <summary>By then, the last bowl is off the dice.</summary>
    private static readonly TimeSpan AwardDelay = TimeSpan.FromSeconds(12);

    private readonly Hub hub;
    private readonly Table table;
    private readonly DiceCodes codes;
    private readonly List<Dice_Chat> chat = [];

    public DiceHost(Hub hub, Table table, DiceCodes codes)
    {
        (this.hub, this.table, this.codes) = (hub, table, codes);
        table.Opened += () =>
        {
            if (hub.Mishaps.HasAccent)
                Tell(hub.Players, codes.Session, Session() with { Status = RoundStatus.WAITING });
            Tell(hub.Players, codes.Session, Session());
        };
        table.CrowdBet += () => Tell(Seated, codes.Totals, new DiceTotals(Totals()));
        table.Closed += TellResult;
    }

    private bool HasPairs => table.Rules.Sides > 2;

    private IEnumerable<Player> Seated => hub.Players.Where(player => player.Visit<Seats>().Taken.Contains(table.Rules.Game));

    public void Register(RequestTable requests)
    {
        requests.Add(codes.Open, (player, _) => Welcome(player));
        requests.Add(codes.Close, (player, _) => player.Visit<Seats>().Taken.Remove(table.Rules.Game));
        requests.Add<PlaceDiceBet>(codes.Bet, Bet);
        requests.Add<SayAtDice>(codes.Say, (player, said) => Say(player, said.Text));
        requests.Add<GetDiceRoundBets>(codes.AskRoundBets, (player, asked) => player.Send(codes.RoundBets, BetsOf(asked.Round)));
        requests.Add(codes.AskWinners, (player, _) => player.Send(codes.Winners, new DiceWinners(
            [.. table.Best.Take(10).Select(static best => new Dice_TopDailyWinner { Username = best.Name, PrizeValue = best.Won })])));
        requests.AddForGame(HubRequestCode.MSG_CLIENT_GET_GAME_DETAIL_HISTORY, 3, table.Rules.Game, (player, request) => SendHistory(player, request.Int(1), request.Int(2)));
    }

    /// <inheritdoc cref="Table.RoundAt"/>
    public long RoundAt(DateTimeOffset time) => table.RoundAt(time);

    public void SendSession(Player player) => player.Send(codes.Session, Session());

    private static void Tell<T>(IEnumerable<Player> players, HubServerCode code, T message)
        where T : IMessage<T>
    {
        foreach (var player in players)
            player.Send(code, message);
    }

    /// <summary>Shows the round as it stands to a player who has opened the table.</summary>
    private void Welcome(Player player)
    {
        player.Visit<Seats>().Taken.Add(table.Rules.Game);
        SendSession(player); // The first, since it clears what the client shows of a round.
        player.Send(codes.Totals, new DiceTotals(Totals()));
        player.Send(codes.Stakes, StakesOf(player.Account));
        player.Send(codes.Past, new DicePast([.. table.Past.Select(Past)]));
        if (table.Draw is { } dice)
            player.Send(codes.Result, ResultOf(dice));
        player.Send(codes.ChatHistory, new DiceChatHistory(
            [new() { Nickname = Texts.House, ChatContent = hub.Translate(Texts.TableGreeting) }, .. chat]));
        player.Send(codes.Streak, StreakOf(player.Account, table.PlayerOf(player.Account).Streak));
    }

    private void Bet(Player player, PlaceDiceBet bet)
    {
        try
        {
            table.Bet(player, bet.Side, bet.Amount);
        }
        catch (RefusedException refusal)
        {
            player.Send(codes.Notice, new DiceNotice(hub.Translate(refusal.Message)));
            return;
        }

        var totals = Totals();
        player.Send(codes.BetTaken, new DiceBetTaken(table.StakeOf(player.Account, bet.Side), player.Account.Gold, totals, bet.Side));
        Tell(Seated.Where(other => other != player), codes.Totals, new DiceTotals(totals));
    }

    private void Say(Player player, string text)
    {
        var words = Words.InOneLine(text, LongestLine);
        if (words.Length == 0)
            return;
        var line = new DiceChatLine(player.Account.NickName, words, VipLevels.Of(player.Account).VipLevel);
        chat.Add(new() { Nickname = line.NickName, ChatContent = line.Text, VipLevel = line.VipLevel });
        if (chat.Count > LongestChat)
            chat.RemoveAt(0);
        Tell(Seated, codes.ChatLine, line);
    }

    private void TellResult(IReadOnlyList<TableResult> results)
    {
        Tell(hub.Players, codes.Session, Session());
        Tell(Seated, codes.Result, ResultOf(table.Draw!));
        foreach (var result in results)
        {
            var account = result.Account;
            if (hub.PlayerOf(account) is { } player)
            {
                player.Send(codes.OwnResult, new DiceOwnResult(OwnResult(result), account.Gold));
                player.Send(codes.Streak, StreakOf(account, result.Streak));
            }

            if (result.Award > 0)
                hub.After(AwardDelay, () => Tell(hub.Players, DiceStreakAward.Code, new DiceStreakAward(AwardOf(result))));
        }
    }

    private void SendHistory(Player player, int page, int rows)
    {
        var rounds = table.PlayerOf(player.Account).History.Page(page, rows);
        if (HasPairs)
            player.Send(new TaiXiu2Log([.. rounds.Select(round => Log2(player.Account, round))]));
        else
            player.Send(new TaiXiuLog([.. rounds.Select(round => Log(player.Account, round))]));
    }

    private DiceSession Session() => new(
        table.Round, table.Draw is null ? RoundStatus.BETTING : RoundStatus.RACING, (long)Math.Round(table.Left.TotalSeconds));

    private Dice_CurrentRoomInfo Totals()
    {
        var sides = Enumerable.Range(1, 4).Select(side => side <= table.Rules.Sides ? table.TotalOf(side) : default).ToArray();
        return new()
        {
            TotalAccount1 = sides[0].Players,
            TotalBetValue1 = sides[0].Sum,
            TotalAccount2 = sides[1].Players,
            TotalBetValue2 = sides[1].Sum,
            TotalAccount3 = sides[2].Players,
            TotalBetValue3 = sides[2].Sum,
            TotalAccount4 = sides[3].Players,
            TotalBetValue4 = sides[3].Sum,
        };
    }

    private DiceStakes StakesOf(Account account)
    {
        var (size, amount) = StakeIn(DiceRules.Small, DiceRules.Big);
        var (parity, parityAmount) = HasPairs ? StakeIn(DiceRules.Odd, DiceRules.Even) : default;
        var stakes = new Dice_BetOfAccountModel { AccountID = account.Id, GameSessionID = table.Round };
        return new(
            HasPairs
                ? stakes with { SicboLocationID = size, SicboBetValue = amount, ParityLocationID = parity, ParityBetValue = parityAmount }
                : stakes with { LocationID = size, BetValue = amount },
            account.Gold);

        (int Side, long Amount) StakeIn(params ReadOnlySpan<int> pair)
        {
            foreach (var side in pair)
            {
                if (table.StakeOf(account, side) is > 0 and var stake)
                    return (side, stake);
            }

            return default;
        }
    }

    private int WinnerOf(IReadOnlyList<int> dice, int one) => table.Rules.Wins(dice, one) ? one : one + 1;

    private DiceResult ResultOf(IReadOnlyList<int> dice)
    {
        var result = new Dice_CurrentResult { Dice1 = dice[0], Dice2 = dice[1], Dice3 = dice[2] };
        return new(HasPairs
            ? result with { SicboLocationIDWin = WinnerOf(dice, DiceRules.Small), ParityLocationIDWin = WinnerOf(dice, DiceRules.Odd) }
            : result with { LocationIDWin = WinnerOf(dice, DiceRules.Small) });
    }

    private Dice_GameHistory Past(TableRound round)
    {
        var dice = round.Draw!;
        var past = new Dice_GameHistory { GameSessionID = round.Id, Dice1 = dice[0], Dice2 = dice[1], Dice3 = dice[2] };
        return HasPairs
            ? past with { SicboLocationIDWin = WinnerOf(dice, DiceRules.Small), ParityLocationIDWin = WinnerOf(dice, DiceRules.Odd) }
            : past with { LocationIDWin = WinnerOf(dice, DiceRules.Small) };
    }

    private DiceRoundBets BetsOf(long round) => new([.. table.BetsOf(round).Select(bet => new Dice_BetDetail
    {
        Nickname = bet.Name,
        LocationID = bet.Side,
        BetValue = bet.Amount,
        RefundValue = bet.Refund,
        CreatedTime = hub.LocalTime(bet.Time),
    })]);

    private Dice_AccountHistory OwnResult(TableResult result)
    {
        var own = new Dice_AccountHistory { AccountId = result.Account.Id, GameSessionId = table.Round, Result = Describe(table.Draw!) };

        // The client takes the bet from the prize to tell what was won, so what was given back doesn't count as bet.
        var (size, parity) = (Sum(result.Sides, DiceRules.Small, DiceRules.Big), Sum(result.Sides, DiceRules.Odd, DiceRules.Even));
        return HasPairs
            ? own with
            {
                SicboBetValue = size.Stake - size.Refund,
                SicboRefundValue = size.Refund,
                SicboPrizeValue = size.Prize,
                ParityBetValue = parity.Stake - parity.Refund,
                ParityRefundValue = parity.Refund,
                ParityPrizeValue = parity.Prize,
            }
            : own with { BetValue = size.Stake - size.Refund, RefundValue = size.Refund, PrizeValue = size.Prize };
    }

    /// <summary>What a player had on one of two sides; nobody has both.</summary>
    private static PlayedSide Sum(IReadOnlyList<PlayedSide> sides, int one, int other) =>
        sides.FirstOrDefault(side => side.Side == one || side.Side == other) ?? new(0, 0, 0, 0);

    private static DiceStreak StreakOf(Account account, int streak) =>
        new(new() { AccountId = account.Id, Type = streak >= 0, Count = Math.Abs(streak), IsResponse = true });

    private static Dice_AccountChainExtend AwardOf(TableResult result) => new()
    {
        AccountId = result.Account.Id,
        Nickname = result.Account.NickName,
        Type = result.Streak > 0,
        Amount = result.Award,
    };

    private LogGameTaiXiuDetail Log(Account account, PlayedRound round) => new()
    {
        UserId = account.Id,
        TurnId = round.Round,
        TotalBet = round.Sides[0].Stake,
        BetLocation = round.Sides[0].Side,
        Result = Describe(round.Draw),
        Prize = round.Sides[0].Prize,
        Refund = round.Sides[0].Refund,
        AccountBalance = round.Balance,
        CreatedAt = hub.LocalTime(round.Time),
    };

    private LogGameTaiXiu2Detail Log2(Account account, PlayedRound round)
    {
        var (size, parity) = (Sum(round.Sides, DiceRules.Small, DiceRules.Big), Sum(round.Sides, DiceRules.Odd, DiceRules.Even));
        return new()
        {
            UserId = account.Id,
            UserName = account.Username ?? "",
            NickName = account.NickName,
            TurnId = round.Round,
            TotalBet = size.Stake + parity.Stake,
            Prize = size.Prize + parity.Prize,
            Refund = size.Refund + parity.Refund,
            SicboBetLocation = size.Side,
            ParityBetLocation = parity.Side,
            Result = Describe(round.Draw),
            SicboBet = -size.Stake,
            SicboPrize = size.Prize,
            SicboRefund = size.Refund,
            ParityBet = -parity.Stake,
            ParityPrize = parity.Prize,
            ParityRefund = parity.Refund,
            AccountBalance = round.Balance,
            CreatedAt = hub.LocalTime(round.Time),
        };
    }

    /// <summary>The dice in words, such as "Tài 13 (4-3-6)".</summary>
    private static string Describe(IReadOnlyList<int> dice) =>
        $"{DiceRules.NameOf(DiceRules.Wins(dice.Sum(), DiceRules.Big) ? DiceRules.Big : DiceRules.Small)} {dice.Sum()} ({string.Join('-', dice)})";
}
