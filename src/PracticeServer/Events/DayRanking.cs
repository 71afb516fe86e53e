using HoaDang.PracticeServers.Accounts;
using HoaDang.PracticeServers.Tables;
using HoaDang.Protocol;

namespace HoaDang.PracticeServers.Events;

/// <summary>Somebody's place in a ranking.</summary>
/// <param name="Account">0 for a guest of the house.</param>
internal sealed record Standing(int Place, int Account, string Name, long Score);

/// <summary>A ranking that begins anew each day. Guests of the house are in it, and grow with the day.</summary>
/// <param name="best">What the best guest has by the end of a day.</param>
/// <param name="scoreOf">What a player gets for a day.</param>
/// <param name="awards">What the first places get when the day is over.</param>
internal sealed class DayRanking(Hub hub, int seed, long best, IReadOnlyList<long> awards, Func<PlayedDay, long> scoreOf)
{
    // The last guest has about this share of the best one's score.
    private const double Spread = 0.04;

    public IReadOnlyList<long> Awards => awards;

    /// <summary>Everybody who has a score on these days, best first.</summary>
    public List<Standing> Rank(DateOnly from, DateOnly to)
    {
        var scores = TableCrowd.Names.Select(static name => (Account: 0, Name: name, Score: 0L)).ToArray();
        for (var day = from; day <= to && day <= hub.Today; day = day.AddDays(1))
        {
            var guests = GuestsOf(day);
            for (var i = 0; i < scores.Length; i++)
                scores[i].Score += guests[i];
        }

        var players = hub.Accounts.Everybody.Select(account => (Account: account.Id, Name: account.NickName, Score: SumOf(account, from, to)));
        return [.. scores.Concat(players).Where(static one => one.Score > 0).OrderByDescending(static one => one.Score)
            .Select(static (one, at) => new Standing(at + 1, one.Account, one.Name, one.Score))];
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

    public long SumOf(Account account, DateOnly from, DateOnly to) =>
        account.Days.Where(day => day.Key >= from && day.Key <= to).Sum(day => scoreOf(day.Value));

    private long[] GuestsOf(DateOnly day)
    {
        var random = new Random((day.DayNumber * 31) + seed);
        var share = day < hub.Today ? 1 : ServerTime.At(hub.Clock.GetUtcNow()).TimeOfDay.TotalDays;
        return [.. TableCrowd.Names.Select(_ => (long)(best * share * Math.Pow(Spread, random.NextDouble())))];
    }
}
