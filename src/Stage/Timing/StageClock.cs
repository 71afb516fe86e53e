namespace HoaDang.Stages.Timing;

/// <summary>The times of the current frame: they stand still while it runs.</summary>
public sealed class StageClock
{
    /// <summary>A frame that comes later than this shows that nothing could run meanwhile.</summary>
    private static readonly TimeSpan LongestFrame = TimeSpan.FromSeconds(30);

    private readonly long start;
    private TimeSpan slept;
    private DateTimeOffset lastFrame;

    internal StageClock(TimeProvider source)
    {
        Source = source;
        start = source.GetTimestamp();
        lastFrame = source.GetUtcNow();
    }

    /// <summary>The clock that was handed in; for work beside the stage.</summary>
    public TimeProvider Source { get; }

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
    public DateTimeOffset LocalTime => Source.GetLocalNow();

    /// <summary>Begins a frame; true if the computer has slept since the last one.</summary>
    internal bool Advance()
    {
        var now = Source.GetElapsedTime(start) - slept;
        if (now - Now > LongestFrame)
        {
            // Otherwise all that repeats itself would run for each time that it has missed.
            slept += now - Now;
            now = Now;
        }

        // Only the calendar goes on during sleep on every system.
        var last = lastFrame;
        lastFrame = Source.GetUtcNow();

        Delta = now - Now;
        Now = now;
        GameDelta = Delta * Scale;
        GameNow += GameDelta;
        Frame++;
        return lastFrame - last > LongestFrame;
    }
}
