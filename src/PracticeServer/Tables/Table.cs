using System.Text.Json;
using HoaDang.PracticeServers.Accounts;
using HoaDang.Protocol;

namespace HoaDang.PracticeServers.Tables;

/// <summary>
/// A table at which everybody plays the same round at the same time. Its rounds follow the clock: after a sleep, or when the
/// server starts again, they stand where they would stand without it, and every bet has been played.
/// </summary>
internal sealed class Table
{
    private const int LongestHistory = 100;

    private const int LongestJackpotList = 50;
    private const int FirstRound = 1_000_000;

    private static readonly TimeSpan Step = TimeSpan.FromSeconds(1);

    private readonly Hub hub;
    private readonly DataFolder data;
    private readonly string name;
    private readonly List<TableRound> past;
    private readonly List<TableBet> bets;
    private readonly Dictionary<string, long> winnings;
    private readonly List<TableRound> jackpotRounds;

    // In thousandths of a coin, so that the share of a small bet isn't lost.
    private long fund;
    private TableRound round;
    private DateOnly day;
    private int betsSeen;

    public Table(Hub hub, DataFolder data, TableRules rules)
    {
        (this.hub, this.data, Rules, name) = (hub, data, rules, $"table-{rules.Game}");
        var stored = data.Read<Stored>(name, Check);
        past = stored?.Past ?? [];
        winnings = stored?.Winnings ?? [];
        jackpotRounds = stored?.JackpotRounds ?? [];
        fund = stored?.Fund ?? StartFund;
        day = stored?.Day ?? default;

        // A new table begins in the middle of an evening.
        round = stored?.Round ?? new(
            FirstRound + hub.Random.Next(FirstRound), Now - (rules.Length * LongestHistory) - hub.Random.Next((int)rules.Length.TotalSeconds) * Step, hub.Random.Next());
        bets = [.. round.Draw is null ? TableCrowd.Bets(rules, round) : BetsOf(round.Id)];
        foreach (var account in hub.Accounts.Keeping(name))
            Recover(account);
        GoOn();
        hub.Every(Step, GoOn);
    }

    /// <summary>A new round takes bets.</summary>
    public event Action? Opened;

    /// <summary>The round is over; this is what it has brought to those who had bet.</summary>
    public event Action<IReadOnlyList<TableResult>>? Closed;

    /// <summary>Others have bet.</summary>
    public event Action? CrowdBet;

    public TableRules Rules { get; }

    public long Round => round.Id;

    /// <summary>What this round has drawn; null while it takes bets.</summary>
    public IReadOnlyList<int>? Draw => round.Draw;

    /// <summary>How long the bets stay open, or the result is still shown.</summary>
    public TimeSpan Left => NextChange - Now;

    /// <summary>The last rounds that are over, the newest first.</summary>
    public IReadOnlyList<TableRound> Past => past;

    /// <summary>The last rounds in which the jackpot was won, the newest first.</summary>
    public IReadOnlyList<TableRound> JackpotRounds => jackpotRounds;

    /// <summary>What the jackpot holds now.</summary>
    public long Jackpot => fund / 1000;

    /// <summary>Today's best players.</summary>
    public IEnumerable<(string Name, long Won)> Best => day != hub.Today ? [] :
        winnings.Select(static pair => (pair.Key, pair.Value)).OrderByDescending(static pair => pair.Value);

    private long StartFund => (Rules.Jackpot?.Start ?? 0) * 1000;

    private DateTimeOffset Now => hub.Clock.GetUtcNow();

    private DateTimeOffset NextChange => round.Began + (round.Draw is null ? Rules.Betting : Rules.Length);

    /// <summary>How many have bet on a side, and how much.</summary>
    public (int Players, long Sum) TotalOf(int side)
    {
        var placed = bets.Where(bet => bet.Side == side && bet.Time <= Now).ToList();
        return (placed.DistinctBy(static bet => bet.Name).Count(), placed.Sum(static bet => bet.Amount));
    }

    /// <summary>The round that runs, ran or will run at a time.</summary>
    public long RoundAt(DateTimeOffset time) => round.Id + (long)Math.Floor((time - round.Began) / Rules.Length);

    /// <summary>What a player has bet on a side in this round.</summary>
    public long StakeOf(Account account, int side) => bets.Where(bet => bet.Player == account.Id && bet.Side == side).Sum(static bet => bet.Amount);

    public TablePlayer PlayerOf(Account account) => account.Keep<TablePlayer>(name);

    /// <summary>Takes a bet.</summary>
    /// <exception cref="RefusedException">The bet can't be taken; nothing has changed.</exception>
    public void Bet(Player player, int side, long amount)
    {
        var account = player.Account;
        if (round.Draw is not null)
            throw new RefusedException(Texts.BetsClosed);
        if (side < 1 || side > Rules.Sides)
            throw new RefusedException(Texts.NoSuchSide);
        if (amount <= 0)
            throw new RefusedException(Texts.BadStake);
        if (Rules.Terms.OppositeOf(side) is > 0 and var other && StakeOf(account, other) > 0)
            throw new RefusedException(Texts.BothSides);
        player.Bet(Rules.Game, amount);

        var kept = PlayerOf(account);
        var bet = new TableBet(account.NickName, account.Id, side, amount, Now);
        if (kept.Round != round.Id)
            (kept.Round, kept.Open) = (round.Id, []);
        kept.Open.Add(bet);
        bets.Add(bet);
    }

    /// <summary>All bets of a round that is over, in the order of time; none if the table has forgotten it.</summary>
    public IReadOnlyList<TableBet> BetsOf(long id)
    {
        if ((past.Find(other => other.Id == id) ?? jackpotRounds.Find(other => other.Id == id)) is not { } wanted)
            return [];
        List<TableBet> all = [.. TableCrowd.Bets(Rules, wanted), .. wanted.Bets];
        all.Sort(static (one, other) => one.Time.CompareTo(other.Time));
        Share(all, wanted);
        return all;
    }

    /// <summary>What a bet brings back with these dice or cards.</summary>
    public long PrizeOf(TableBet bet, IReadOnlyList<int> draw) =>
        Rules.Wins(draw, bet.Side) ? Rules.Terms.PrizeOf(bet.Amount - bet.Refund) : 0;

    private void Check(Stored stored)
    {
        if (stored is not { Round: not null, Past: not null, Winnings: not null, JackpotRounds: not null }
            || !IsPossible(stored.Round)
            || stored.Past.Concat(stored.JackpotRounds).Any(round => round.Draw is null || !IsPossible(round))
            || stored.Fund < StartFund)
        {
            throw new JsonException("The table has no round, or one that can't have been, or too small a jackpot.");
        }
    }

    private bool IsPossible(TableRound played) =>
        (played.Draw is null || Rules.IsDraw(played.Draw)) && (played.Jackpot == 0 || (played.Jackpot > 0 && Rules.Jackpot is not null));

    private void GoOn()
    {
        if (Now < round.Began)
            round = round with { Began = Now }; // The clock was set back.
        if (NextChange <= Now)
        {
            while (NextChange <= Now)
            {
                if (round.Draw is null)
                    Close();
                else
                    Open();
            }

            data.Write(name, new Stored(round, past, day, winnings, jackpotRounds, fund));
            hub.After(Left, GoOn); // To the moment, not to the next step.
        }

        // Players see their own bets at once; the others' are told together.
        var seen = bets.Count(bet => bet.Player == 0 && bet.Time <= Now);
        if (seen > betsSeen && round.Draw is null)
            CrowdBet?.Invoke();
        betsSeen = seen;
    }

    private void Open()
    {
        var (id, began) = (round.Id + 1, round.Began + Rules.Length);

        // Of a long time without the server, the last rounds are enough.
        var missed = (long)((Now - began) / Rules.Length) - LongestHistory;
        if (missed > 0)
            (id, began) = (id + missed, began + (Rules.Length * missed));
        round = new(id, began, hub.Random.Next());
        bets.Clear();
        bets.AddRange(TableCrowd.Bets(Rules, round));
        if (NextChange <= Now)
            return;
        Opened?.Invoke();

        // They have seen now what became of their last coins.
        foreach (var player in hub.Players)
            player.HelpIfPoor();
    }

    private void Close()
    {
        var draw = hub.Outcomes.Take<PreparedDraw>(next => next.Game == Rules.Game)?.Numbers ?? Rules.Draw(hub.Random);
        bets.Sort(static (one, other) => one.Time.CompareTo(other.Time));
        round = round with { Draw = draw, Bets = [.. bets.Where(static bet => bet.Player > 0)] };
        TakeJackpot();
        Share(bets, round);
        past.AddNewest(round, LongestHistory);

        NoteWinnings();
        var results = round.Bets.GroupBy(static bet => bet.Player).Select(own => Pay(hub.Accounts.ById(own.Key), round, [.. own])).ToList();
        if (NextChange > Now)
        {
            Closed?.Invoke(results);
            return;
        }

        // Nobody has seen this round.
        foreach (var player in hub.Players.Where(player => results.Exists(result => result.Account == player.Account)))
            player.PushBalance();
    }

    /// <summary>Empties the jackpot if the round has won it, and somebody has bet on that.</summary>
    private void TakeJackpot()
    {
        if (Rules.Jackpot is not { } jackpot)
            return;
        fund = checked(fund + (bets.Sum(static bet => bet.Amount) * jackpot.Share));
        if (!bets.Exists(bet => jackpot.Hits(round.Draw!, bet.Side)))
            return;
        round = round with { Jackpot = Jackpot };
        fund = StartFund;
        jackpotRounds.AddNewest(round, LongestJackpotList);
    }

    /// <summary>
    /// Of two sides that play against each other, the greater one gets back what is too much; the last bets first. A jackpot
    /// belongs to all who have bet on it, in proportion to their bets.
    /// </summary>
    private void Share(List<TableBet> all, TableRound played)
    {
        if (played.Jackpot > 0)
        {
            var hits = all.Where(bet => Rules.Jackpot!.Hits(played.Draw!, bet.Side)).ToList();
            var sum = hits.Sum(static bet => bet.Amount);
            foreach (var bet in hits)
                bet.Jackpot = (long)((Int128)played.Jackpot * bet.Amount / sum);
        }

        foreach (var (one, other) in Rules.Terms.Pairs)
        {
            var surplus = all.Sum(bet => bet.Side == one ? bet.Amount : bet.Side == other ? -bet.Amount : 0);
            var greater = surplus > 0 ? one : other;
            surplus = Math.Abs(surplus);
            for (var i = all.Count - 1; i >= 0; i--)
            {
                if (all[i].Side != greater)
                    continue;
                all[i].Refund = Math.Min(all[i].Amount, surplus);
                surplus -= all[i].Refund;
            }
        }
    }

    private TableResult Pay(Account account, TableRound played, IReadOnlyList<TableBet> own)
    {
        var sides = own.GroupBy(static bet => bet.Side).OrderBy(static side => side.Key).Select(side => new PlayedSide(
            side.Key, side.Sum(static bet => bet.Amount), side.Sum(static bet => bet.Refund), side.Sum(bet => PrizeOf(bet, played.Draw!)), side.Sum(static bet => bet.Jackpot))).ToList();
        Book(TRANSACTION_TYPE.REFUND, sides.Sum(static side => side.Refund));
        Book(TRANSACTION_TYPE.WIN_REWARD, sides.Sum(static side => side.Prize));
        Book(TRANSACTION_TYPE.WIN_JACPOT, sides.Sum(static side => side.Jackpot));
        hub.Jackpots.ReportWin(Rules.Game, account.NickName, sides.Sum(static side => side.Prize + side.Jackpot));

        var kept = PlayerOf(account);
        kept.Open = [];
        var award = Award(account, kept, played.Id, sides);
        Book(kept.Streak > 0 ? TRANSACTION_TYPE.SEND_AWARD_WINNER_TAIXIU : TRANSACTION_TYPE.SEND_AWARD_LOSER_TAIXIU, award);
        kept.History.AddNewest(new(played.Id, Now, played.Draw!, sides, account.Gold), LongestHistory);
        var result = new TableResult(account, sides, kept.Streak, award);
        if (award > 0)
            kept.StreakStake = long.MaxValue; // The streak goes on, and its next rounds can earn another.
        return result;

        void Book(TRANSACTION_TYPE reason, long amount)
        {
            if (amount > 0)
                account.Book(Now, Rules.Game, reason, amount);
        }
    }

    /// <summary>Counts on how often the player has won or lost in a row, and says what that earns.</summary>
    private long Award(Account account, TablePlayer player, long round, List<PlayedSide> sides)
    {
        var stake = sides.Sum(static side => side.Stake - side.Refund);
        var gain = sides.Sum(static side => side.Prize) - stake;
        if (gain == 0)
            return 0;
        var goesOn = gain > 0 == player.Streak > 0 && player.Streak != 0;
        player.StreakStake = goesOn ? Math.Min(player.StreakStake, stake) : stake;
        player.StreakGain = (goesOn ? player.StreakGain : 0) + gain;
        player.Streak = (goesOn ? player.Streak : 0) + Math.Sign(gain);
        hub.Events.NoteChain(account, Rules.Game, player.Streak, new(Math.Abs(player.StreakGain), round));
        return Rules.StreakForAward > 0 && player.Streak % Rules.StreakForAward == 0 ? player.StreakStake : 0;
    }

    private void NoteWinnings()
    {
        var today = ServerTime.DayOf(round.Began);
        if (today != day)
            winnings.Clear();
        day = today;
        foreach (var bet in bets)
        {
            if (PrizeOf(bet, round.Draw!) is > 0 and var prize)
                winnings[bet.Name] = winnings.GetValueOrDefault(bet.Name) + prize - bet.Amount + bet.Refund + bet.Jackpot;
        }
    }

    /// <summary>Takes over the bets that a player had when the server stopped.</summary>
    private void Recover(Account account)
    {
        var kept = PlayerOf(account);
        kept.History.RemoveAll(old => !Rules.IsDraw(old.Draw));
        if (kept.Open.Count == 0)
            return;
        if (kept.Round == round.Id && round.Draw is null && kept.Open.TrueForAll(bet => bet.Side <= Rules.Sides))
        {
            bets.AddRange(kept.Open.Select(bet => bet with { Name = account.NickName, Player = account.Id }));
            return;
        }

        // The table was stored after that round, the player wasn't.
        if (past.Find(other => other.Id == kept.Round) is { } played && played.Bets.Any(bet => bet.Player == account.Id))
        {
            Pay(account, played, [.. BetsOf(played.Id).Where(bet => bet.Player == account.Id)]);
            return;
        }

        account.Book(Now, Rules.Game, TRANSACTION_TYPE.REFUND, kept.Open.Sum(static bet => bet.Amount));
        kept.Open = [];
    }

    private sealed record Stored(
        TableRound Round, List<TableRound> Past, DateOnly Day, Dictionary<string, long> Winnings, List<TableRound> JackpotRounds, long Fund);
}

/// <summary>What a round has brought a player.</summary>
/// <param name="Streak">How many rounds the player has won in a row; below 0, how many were lost.</param>
/// <param name="Award">What the streak has earned on top.</param>
internal sealed record TableResult(Account Account, IReadOnlyList<PlayedSide> Sides, int Streak, long Award);

/// <summary>A result that a test has laid out for a table's next round: its dice, or its cards.</summary>
public sealed record PreparedDraw(GAME_CODE Game, params int[] Numbers);
