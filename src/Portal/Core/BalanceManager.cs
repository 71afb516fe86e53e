using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Core;

/// <summary>
/// The balance that screens show. It holds back a result's win until the game has shown it;
/// the true balance is always <see cref="UserSession.Gold"/>.
/// </summary>
public sealed class BalanceManager(UserSession session)
{
    private readonly Dictionary<string, long> pendingWins = [];
    private readonly HashSet<string> awaited = [];
    private long deferred;

    /// <summary>What the balance texts show.</summary>
    public State<long> Shown { get; } = new(0);

    /// <summary>The same, but between two overlapping results it can be less than nothing for a moment.</summary>
    public long Displayed { get; private set; }

    private bool HoldsBack => pendingWins.Count > 0 || awaited.Count > 0 || deferred != 0;

    /// <summary>Shows the true balance after a login; whatever an earlier session held back is part of it.</summary>
    public void ResetFromSession()
    {
        pendingWins.Clear();
        awaited.Clear();
        deferred = 0;
        Shown.Value = Displayed = session.Gold;
    }

    /// <summary>Takes a new balance and shows the difference at once.</summary>
    public void UpdateWallet(long gold)
    {
        var change = gold - session.Gold;
        session.SetGold(gold);
        Displayed = HoldsBack ? Displayed + change : session.Gold;
        Notify("UpdateWallet", change);
    }

    /// <summary>Takes a balance that the server tells by itself. While a result is awaited, it may give that away, so it is shown afterwards.</summary>
    public void HearBalance(long gold)
    {
        if (awaited.Count > 0)
            session.SetGold(gold);
        else
            UpdateWallet(gold);
    }

    /// <summary>Takes a new balance and holds the difference back until <see cref="RefreshCache"/>.</summary>
    public void SetBalance(long gold)
    {
        deferred += gold - session.Gold;
        session.SetGold(gold);
    }

    /// <summary>Shows what <see cref="SetBalance"/> held back.</summary>
    public void RefreshCache()
    {
        var change = deferred;
        deferred = 0;
        Displayed += change;
        Notify("cache", change);
        Settle();
    }

    /// <summary>A game has sent its bet, and ends the wait with <see cref="TakeBalance"/>, also if no result comes.</summary>
    public void AwaitResult(string key) => awaited.Add(key);

    /// <summary>Takes a game's result: the bet leaves the shown balance now, the win joins it with <see cref="TakeBalance"/>.</summary>
    /// <param name="key">Names the game.</param>
    public void PushBalance(string key, long bet, long win, long gold)
    {
        // The earlier result is settled against the old balance: the new one already holds the new win.
        if (pendingWins.ContainsKey(key))
            TakeBalance(key);

        session.SetGold(gold);
        Displayed -= bet;
        pendingWins[key] = win;
        awaited.Remove(key);
        Notify("PushBalance", bet);
    }

    /// <summary>Shows the win that a game's last result held back.</summary>
    public void TakeBalance(string key)
    {
        awaited.Remove(key);
        if (pendingWins.Remove(key, out var win))
        {
            Displayed += win;
            Notify("TakeBalance", win);
        }

        Settle();
    }

    private void Settle()
    {
        if (HoldsBack || Displayed == session.Gold)
            return;
        Shown.Value = Displayed = session.Gold;
    }

    // Overlapping results can leave less than nothing to show for a moment; the next change puts it right.
    private void Notify(string operation, long amount)
    {
        if (Displayed >= 0)
            Shown.Value = Displayed;
        else
            Log.Warn("wallet", $"update {operation}:{Displayed}    {amount}");
    }
}
