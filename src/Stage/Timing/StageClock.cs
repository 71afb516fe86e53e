namespace HoaDang.Stages.Timing;

/// <summary>The times of the current frame: they stand still while it runs.</summary>
public sealed class StageClock
{
    private readonly TimeProvider source;
    private readonly long start;

    internal StageClock(TimeProvider source)
    {
        this.source = source;
        start = source.GetTimestamp();
    }

    /// <summary>Real time since the start.</summary>
    public TimeSpan Now { get; private set; }

    /// <summary>Real time since the last frame.</summary>
    public TimeSpan Delta { get; private set; }

    /// <summary>Game time since the start; it follows <see cref="Scale"/>.</summary>
    public TimeSpan GameNow { get; private set; }

    /// <summary>Game time since the last frame.</summary>
    public TimeSpan GameDelta { get; private set; }

    /// <summary>How fast game time runs: 1 is real time, 0 stands still.</summary>
    public double Scale
    {
        get;
        set => field = value >= 0
            ? value
            : throw new ArgumentOutOfRangeException(nameof(value), value, "Game time can't run backwards.");
    } = 1;

    public long Frame { get; private set; }

    /// <summary>The date and time of the player's place.</summary>
    public DateTimeOffset LocalTime => source.GetLocalNow();

    public DateTimeOffset UtcTime => source.GetUtcNow();

    internal void Advance()
    {
        var now = source.GetElapsedTime(start);
        Delta = now - Now;
        Now = now;
        GameDelta = Delta * Scale;
        GameNow += GameDelta;
        Frame++;
    }
}
