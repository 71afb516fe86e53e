namespace HoaDang.Stages.Timing;

/// <summary>A call that was put off, once or again and again.</summary>
public sealed class Call
{
    internal Call(Action action, TimeSpan due, TimeSpan? period, bool realTime, long frame)
    {
        Action = action;
        Due = due;
        Period = period;
        RealTime = realTime;
        AskedIn = frame;
    }

    public bool Pending { get; internal set; } = true;

    internal Action Action { get; }

    internal TimeSpan Due { get; set; }

    internal TimeSpan? Period { get; }

    internal bool RealTime { get; }

    internal long AskedIn { get; }

    public void Cancel() => Pending = false;
}
