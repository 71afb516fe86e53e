using HoaDang.Stages.Nodes;

namespace HoaDang.Stages.Timing;

/// <summary>
/// A sequence of steps with waits between them. It ends for good when it is stopped or its owner is hidden; a step that
/// brings this about still runs to its end.
/// </summary>
public sealed class Routine
{
    private Stack<IEnumerator<Wait>>? outer;
    private IEnumerator<Wait> steps;
    private Wait wait;
    private TimeSpan due;
    private long steppedIn;
    private bool stepping;

    internal Routine(Component owner, IEnumerator<Wait> steps)
    {
        Owner = owner;
        this.steps = steps;
    }

    public bool Running { get; private set; } = true;

    internal Component Owner { get; }

    public void Stop()
    {
        if (!Running)
            return;

        Running = false;
        if (!stepping)
            Dispose();
    }

    /// <summary>Takes every step that is due. What a wait was late is taken off the next one.</summary>
    internal void Advance(StageClock clock, bool endOfFrame)
    {
        while (Running && TryEnd(clock, endOfFrame, out var late))
        {
            Step(clock, late);
            if (wait.How is not (Wait.Kind.RealTime or Wait.Kind.GameTime))
                return;
        }
    }

    internal void Step(StageClock clock, TimeSpan late)
    {
        stepping = true;
        steppedIn = clock.Frame;
        var more = false;
        try
        {
            more = MoveNext();
        }
        finally
        {
            stepping = false;
            if (!more)
                Running = false;
            if (!Running)
                Dispose();
        }

        if (!Running)
            return;

        wait = steps.Current;
        due = wait.How switch
        {
            Wait.Kind.RealTime => clock.Now - late + wait.Time,
            Wait.Kind.GameTime => clock.GameNow - (late * clock.Scale) + wait.Time,
            _ => TimeSpan.Zero,
        };
    }

    /// <summary>Goes on to the next wait, into steps that stand inside others and out of them.</summary>
    private bool MoveNext()
    {
        while (Running)
        {
            if (steps.MoveNext())
            {
                if (steps.Current.Steps is not { } inner)
                    return true;
                (outer ??= new()).Push(steps);
                steps = inner.GetEnumerator();
            }
            else
            {
                steps.Dispose();
                if (outer is null || !outer.TryPop(out var next))
                    return false;
                steps = next;
            }
        }

        return false;
    }

    private void Dispose()
    {
        try
        {
            steps.Dispose();
        }
        finally
        {
            if (outer is not null && outer.TryPop(out var next))
            {
                steps = next;
                Dispose();
            }
        }
    }

    private bool TryEnd(StageClock clock, bool endOfFrame, out TimeSpan late)
    {
        late = TimeSpan.Zero;
        if (endOfFrame != (wait.How == Wait.Kind.EndOfFrame))
            return false;

        switch (wait.How)
        {
            case Wait.Kind.RealTime:
                late = clock.Now - due;
                return late >= TimeSpan.Zero;
            case Wait.Kind.GameTime:
                var behind = clock.GameNow - due;
                late = clock.Scale > 0 ? behind / clock.Scale : TimeSpan.Zero;
                return behind >= TimeSpan.Zero;
            case Wait.Kind.Condition:
                return wait.Condition!();
            case Wait.Kind.NextFrame:
                return clock.Frame > steppedIn;
            default:
                return true;
        }
    }
}
