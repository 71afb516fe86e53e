using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;

namespace HoaDang.Stages.Motion;

/// <summary>How a tween goes on when it is through.</summary>
public enum LoopKind
{
    /// <summary>From the start again.</summary>
    Restart,

    /// <summary>Back and forth.</summary>
    Yoyo,

    /// <summary>On by the same way from where it ended.</summary>
    Incremental,
}

/// <summary>
/// Moves one property of a node over time. Its start value is that of the call that made it. Where two run on one
/// property, the one that began later wins. The completion call runs once at most, and never after <see cref="Stop"/>.
/// </summary>
public sealed class Tween
{
    private readonly Action<float> apply;
    private Action? completed;
    private TimeSpan delay;
    private TimeSpan age;
    private Ease ease = Motion.Ease.OutQuad;
    private int loops = 1;
    private LoopKind loopKind;
    private bool realTime;
    private bool overruled;

    internal Tween(Node target, string property, TimeSpan duration, Action<float> apply)
    {
        Target = target;
        Property = property;
        Duration = duration;
        this.apply = apply;
    }

    public bool Running { get; private set; } = true;

    public Node Target { get; }

    public string Property { get; }

    public TimeSpan Duration { get; }

    internal long MadeIn { get; init; }

    /// <summary>Whether its delay is over, so that it moves its property.</summary>
    internal bool Begun { get; private set; }

    /// <summary>Sets the course of the movement; without it, it slows down towards its end.</summary>
    public Tween Ease(Ease course)
    {
        ease = course;
        return this;
    }

    public Tween Delay(TimeSpan time)
    {
        delay = time;
        return this;
    }

    /// <summary>Runs several times; -1 never ends.</summary>
    public Tween Loop(int times = -1, LoopKind kind = LoopKind.Restart)
    {
        loops = times;
        loopKind = kind;
        return this;
    }

    /// <summary>Follows real time instead of game time.</summary>
    public Tween InRealTime()
    {
        realTime = true;
        return this;
    }

    public Tween OnCompleted(Action action)
    {
        completed += action;
        return this;
    }

    /// <summary>Ends the movement where it is, without its completion call.</summary>
    public void Stop() => Running = false;

    /// <summary>Jumps to the end and completes.</summary>
    public void Complete()
    {
        if (!Running)
            return;

        if (!overruled)
            apply(EndValue());
        Running = false;
        completed?.Invoke();
    }

    /// <summary>Leaves the property to another tween. The time runs on, for the completion call.</summary>
    internal void Overrule()
    {
        overruled = true;
        if (loops < 0)
            Stop();
    }

    /// <summary>Counts the time of this frame.</summary>
    internal void Age(StageClock clock)
    {
        age += realTime ? clock.Delta : clock.GameDelta;
        Begun = age >= delay;
    }

    internal void Advance()
    {
        var time = age - delay;
        var round = Duration > TimeSpan.Zero ? time / Duration : double.PositiveInfinity;
        if (loops >= 0 && round >= loops)
        {
            Complete();
            return;
        }

        if (double.IsPositiveInfinity(round))
            return; // Endless rounds of no length stay where they are.

        var past = (int)Math.Floor(round);
        if (!overruled)
            apply(ValueIn(past, (float)(round - past)));
    }

    private float ValueIn(int round, float time) => loopKind switch
    {
        LoopKind.Yoyo when round % 2 == 1 => ease.At(1 - time),
        LoopKind.Incremental => round + ease.At(time),
        _ => ease.At(time),
    };

    private float EndValue() => loopKind switch
    {
        LoopKind.Yoyo when loops % 2 == 0 => 0,
        LoopKind.Incremental => Math.Max(loops, 1),
        _ => 1,
    };
}
