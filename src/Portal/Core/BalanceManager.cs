using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Core;

/// <summary>
/// The balance that screens show: what is there, <see cref="UserSession.Gold"/>, less what games hold back until they have
/// shown it.
/// </summary>
public sealed class BalanceManager(UserSession session)
{
    /// <summary>Held back until <see cref="RefreshCache"/>.</summary>
    private const string Later = "later";

    /// <summary>What the server has told while results were awaited; the next result explains it.</summary>
    private const string Unexplained = "unexplained";

    private readonly Dictionary<string, long> held = [];
    private readonly HashSet<string> awaited = [];
    private readonly HashSet<string> rounds = [];

    /// <summary>What may give results away, each with the games that have still to show theirs.</summary>
    private readonly List<(HashSet<string> Games, Action Tell)> untold = [];

    /// <summary>What the balance texts show.</summary>
    public State<long> Shown { get; } = new(0);

    /// <summary>The same, but between two overlapping results it can be less than nothing for a moment.</summary>
    public long Displayed => held.Values.Aggregate(session.Gold, static (left, kept) => left - kept);

    /// <summary>A game has still to show what a bet has brought, or to hear it.</summary>
    private bool HidesResult => HidingGames.Any();

    private IEnumerable<string> HidingGames => awaited.Concat(held.Keys.Where(static key => key is not (Later or Unexplained)));

    /// <summary>What was there before the awaited results.</summary>
    public long BeforeResults => session.Gold - held.GetValueOrDefault(Unexplained);

    /// <summary>
    /// Shows the true balance after a login; whatever an earlier session held back is part of it. If a round went on without the
    /// player, the balance may tell how it has ended, so it waits for that.
    /// </summary>
    public void ResetFromSession()
    {
        held.Clear();
        awaited.Clear();
        awaited.UnionWith(rounds);
        if (awaited.Count > 0)
            Hold(Unexplained, session.Gold - Shown.Value);
        untold.ForEach(word => word.Games.IntersectWith(awaited));
        Tell();
    }

    /// <summary>Takes a new balance and shows the difference at once.</summary>
    public void UpdateWallet(long gold)
    {
        session.SetGold(gold);
        Show();
    }

    /// <summary>Takes a balance that the server tells by itself. It may give an awaited result away, so it is shown with that.</summary>
    /// <param name="tell">
    /// Says why. Given where a game's result is the reason, which the player may not have seen yet: balance and word wait for that.
    /// </param>
    public void HearBalance(long gold, Action? tell = null)
    {
        if (tell is not null)
            untold.Add(([.. HidingGames], tell));
        if (awaited.Count > 0 || (tell is not null && HidesResult))
            Hold(Unexplained, gold - session.Gold);
        session.SetGold(gold);
        Tell();
    }

    /// <summary>
    /// Tells what may give a result away: now, or when the player has seen what his games have still to show. It doesn't wait for their
    /// next results: two that play by themselves would never both be done.
    /// </summary>
    public void AfterResults(Action tell)
    {
        untold.Add(([.. HidingGames], tell));
        Tell();
    }

    /// <summary>Takes a new balance and holds the difference back until <see cref="RefreshCache"/>.</summary>
    public void SetBalance(long gold)
    {
        Hold(Later, gold - session.Gold);
        UpdateWallet(gold);
    }

    /// <summary>Shows what <see cref="SetBalance"/> held back.</summary>
    public void RefreshCache() => TakeBalance(Later);

    /// <summary>A game has sent its bet, and ends the wait with <see cref="TakeBalance"/>, also if no result comes.</summary>
    public void AwaitResult(string key) => awaited.Add(key);

    /// <summary>The player has bet in a round that goes on whatever happens to the link. <see cref="TakeBalance"/> ends this, too.</summary>
    public void AwaitRound(string key) => rounds.Add(key);

    /// <summary>Takes a game's result: the bet leaves the shown balance now, all else that has changed waits for <see cref="TakeBalance"/>.</summary>
    /// <param name="key">Names the game.</param>
    public void PushBalance(string key, long bet, long gold)
    {
        // An earlier result that wasn't shown yet is part of the balance from which the bet leaves. All that a round brings shows together.
        if (!rounds.Contains(key) && held.Remove(key))
            Show();

        var shown = Displayed - bet;
        held.Remove(key);
        held.Remove(Unexplained);
        session.SetGold(gold);
        held[key] = Displayed - shown;
        awaited.Remove(key);
        Show();
    }

    /// <summary>Shows what a game's last result held back.</summary>
    public void TakeBalance(string key)
    {
        awaited.Remove(key);
        rounds.Remove(key);
        held.Remove(key);
        untold.ForEach(word => word.Games.Remove(key));
        Tell();
    }

    /// <summary>Shows and tells what gives no result away any more.</summary>
    private void Tell()
    {
        if (!HidesResult)
            held.Remove(Unexplained);
        Show();
        while (untold.FindIndex(static word => word.Games.Count == 0) is >= 0 and var next)
        {
            var tell = untold[next].Tell;
            untold.RemoveAt(next);
            tell();
        }
    }

    private void Hold(string key, long change) => held[key] = held.GetValueOrDefault(key) + change;

    private void Show()
    {
        if (Displayed >= 0)
            Shown.Value = Displayed;
    }
}
