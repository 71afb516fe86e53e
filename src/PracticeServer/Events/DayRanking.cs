using HoaDang.PracticeServers.Accounts;
using HoaDang.PracticeServers.Tables;
using HoaDang.Protocol;

namespace HoaDang.PracticeServers.Events;

/// <summary>Somebody's place in a ranking.</summary>
/// <param name="Account">0 for a guest of the house.</param>
/// <param name="Day">The last day that counted, or the best one where only that counts.</param>
internal sealed record Standing(int Place, int Account, string Name, long Score, DateOnly Day);

/// <summary>A ranking that begins anew each day. Guests of the house are in it, and grow with the day.</summary>
/// <param name="best">What the best guest has by the end of a day.</param>
/// <param name="scoreOf">What a player gets for a day.</param>
/// <param name="awards">What the first places get when the day is over.</param>
/// <param name="bestDayCounts">Of several days, only the best one counts, not their sum.</param>
internal sealed class DayRanking(Hub hub, int seed, long best, IReadOnlyList<long> awards, Func<PlayedDay, long> scoreOf, bool bestDayCounts = false)
{
    // The last guest has about this share of the best one's score.
    private const double Spread = 0.04;

    public IReadOnlyList<long> Awards => awards;

    /// <summary>Everybody who has a score on these days, best first.</summary>
    public List<Standing> Rank(DateOnly from, DateOnly to)
    {
        var scores = new (long Score, DateOnly Day)[TableCrowd.Names.Count];
        for (var day = from; day <= to && day <= hub.Today; day = day.AddDays(1))
        {
            var guests = GuestsOf(day);
            for (var i = 0; i < scores.Length; i++)
                scores[i] = Add(scores[i], guests[i], day);
        }

        var guestsOfAll = TableCrowd.Names.Zip(scores, static (name, sum) => (Account: 0, Name: name, Sum: sum));
        var players = hub.Accounts.Everybody.Select(account => (Account: account.Id, Name: account.NickName, Sum: Add(account, from, to)));
        return [.. guestsOfAll.Concat(players).Where(static one => one.Sum.Score > 0).OrderByDescending(static one => one.Sum.Score)
            .Select(static (one, at) => new Standing(at + 1, one.Account, one.Name, one.Sum.Score, one.Sum.Day))];
    }

    /// <summary>Pays what a player has earned on days that are over, each once.</summary>
    /// <param name="paidTo">The last day that was paid for.</param>
    public IEnumerable<(DateOnly Day, int Place, long Award)> Settle(Account account, DateOnly paidTo)
    {
        foreach (var day in account.Days.Keys.Where(day => day > paidTo && day < hub.Today).Order())
        {
            if (Rank(day, day).Find(standing => standing.Account == account.Id) is { } own && own.Place <= awards.Count)
                yield return (day, own.Place, awards[own.Place - 1]);
        }
    }

    public long ScoreOf(Account account, DateOnly from, DateOnly to) => Add(account, from, to).Score;

    private (long Score, DateOnly Day) Add(Account account, DateOnly from, DateOnly to) => account.Days
        .Where(day => day.Key >= from && day.Key <= to)
        .Aggregate(default((long, DateOnly)), (sum, day) => Add(sum, scoreOf(day.Value), day.Key));

    private (long Score, DateOnly Day) Add((long Score, DateOnly Day) sum, long score, DateOnly day) =>
        !bestDayCounts ? (sum.Score + score, day) : score > sum.Score ? (score, day) : sum;

    private long[] GuestsOf(DateOnly day)
    {
        var random = new Random((day.DayNumber * 31) + seed);
        var share = day < hub.Today ? 1 : ServerTime.At(hub.Clock.GetUtcNow()).TimeOfDay.TotalDays;
        return [.. TableCrowd.Names.Select(_ => (long)(best * share * Math.Pow(Spread, random.NextDouble())))];
    }
}
