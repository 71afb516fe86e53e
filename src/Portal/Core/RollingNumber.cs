using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Core;

/// <summary>Shows an amount in its node's text and counts to each new one instead of jumping.</summary>
public sealed class RollingNumber : Component
{
    /// <summary>Not even a coin a tick is worth rolling through.</summary>
    private const long SmallJackpot = 300_000;

    private static readonly TimeSpan JackpotTick = 0.025.Seconds();

    // Each new number has to be set anew, so a long count takes larger steps than a short one.
    private static readonly TimeSpan ShortTick = 0.05.Seconds();
    private static readonly TimeSpan LongTick = 0.125.Seconds();
    private static readonly TimeSpan LongCount = 3.Seconds();

    private Routine? roll;
    private long target;
    private bool empty = true;
    private bool follows;
    private bool isBack;

    /// <summary>What is shown now.</summary>
    public long Value { get; private set; }

    private Label Label => field ??= Node.Get<Label>();

    /// <summary>Shows an amount at once.</summary>
    public void SetTo(long amount)
    {
        roll?.Stop();
        target = amount;
        Show(amount);
    }

    /// <summary>Shows nothing; the next count starts from 0.</summary>
    public void SetToNull()
    {
        roll?.Stop();
        empty = true;
        Value = target = 0;
        Label.Text = "";
    }

    /// <summary>Counts from what is shown to an amount, up or down.</summary>
    public void IncreaseTo(long amount, TimeSpan time) => IncreaseFromTo(Value, amount, time);

    public void IncreaseFromTo(long from, long to, TimeSpan time)
    {
        roll?.Stop();
        target = to;
        empty = false;
        if (!Live || from == to)
            Show(to);
        else
            roll = Start(Count(from, to, time));
    }

    /// <summary>Shows a changing amount: at once when it comes into sight, and by counting from then on.</summary>
    public void Count(State<long> amount, TimeSpan time)
    {
        follows = false;
        Follow(amount, value =>
        {
            if (follows)
                IncreaseTo(value, time);
            else
                SetTo(value);
        });
        follows = Live;
    }

    /// <summary>
    /// Rolls a jackpot up. Far from it, or when the number has just come into sight, the count starts close by; a small one is shown at
    /// once then. So is a lower amount, after somebody has won.
    /// </summary>
    public void RollTo(long amount, TimeSpan time)
    {
        var isNew = isBack;
        isBack = false;
        if (amount == target && !empty)
            return;

        var near = amount - ((long)(time / JackpotTick) * (amount / SmallJackpot));
        var from = isNew || Value < amount / 2 ? Math.Max(Value, near) : Value;
        if (from >= amount)
        {
            SetTo(amount);
            return;
        }

        // A few coins don't take the whole time.
        var coins = (ulong)(amount - from);
        IncreaseFromTo(from, amount, coins < time / JackpotTick ? coins * JackpotTick : time);
    }

    /// <summary>Counts a growing amount up, the first time from 0. A lower one is shown at once, after somebody has won.</summary>
    public void RiseTo(long amount, TimeSpan time)
    {
        if (amount < target)
            SetTo(amount);
        else if (amount > target)
            IncreaseFromTo(target, amount, time); // From what is shown, it would never arrive while more keeps coming.
    }

    // Hiding a node ends its routines, so a count may have been cut short.
    protected override void OnEnabled()
    {
        follows = isBack = true;
        if (!empty)
            Show(target);
    }

    protected override void OnDisabled() => follows = false;

    private IEnumerable<Wait> Count(long from, long to, TimeSpan time)
    {
        var start = Clock.Now;
        var tick = time > LongCount ? LongTick : ShortTick;
        while (Clock.Now - start < time)
        {
            Show(from + (long)((to - from) * ((Clock.Now - start) / time)));
            yield return Wait.For(tick);
        }

        Show(to);
    }

    private void Show(long amount)
    {
        empty = false;
        Value = amount;
        Label.Write(amount);
    }
}
