using HoaDang.Stages.Motion;

namespace HoaDang.Stages.Timing;

/// <summary>What a routine waits for before its next step.</summary>
public readonly struct Wait
{
    internal enum Kind
    {
        NextFrame,
        EndOfFrame,
        RealTime,
        GameTime,
        Condition,
        Steps,
    }

    private Wait(Kind kind, TimeSpan time = default, Func<bool>? condition = null, IEnumerable<Wait>? steps = null)
    {
        How = kind;
        Time = time;
        Condition = condition;
        Steps = steps;
    }

    public static Wait NextFrame => default;

    /// <summary>After every frame step, tween and animator of this frame.</summary>
    public static Wait EndOfFrame => new(Kind.EndOfFrame);

    internal Kind How { get; }

    internal TimeSpan Time { get; }

    internal Func<bool>? Condition { get; }

    internal IEnumerable<Wait>? Steps { get; }

    /// <summary>Waits in real time, whatever the speed of the game.</summary>
    public static Wait For(TimeSpan time) => time > TimeSpan.Zero ? new(Kind.RealTime, time) : NextFrame;

    /// <summary>Waits in game time, which can be slowed or stopped.</summary>
    public static Wait ForGame(TimeSpan time) => time > TimeSpan.Zero ? new(Kind.GameTime, time) : NextFrame;

    /// <summary>Waits until the other routine has finished or was stopped.</summary>
    public static Wait For(Routine routine) => Until(() => !routine.Running);

    /// <summary>Takes these steps with their waits first, as if they stood here.</summary>
    public static Wait For(IEnumerable<Wait> steps) => new(Kind.Steps, steps: steps);

    /// <summary>Waits until the tween has finished or was stopped.</summary>
    public static Wait For(Tween tween) => Until(() => !tween.Running);

    /// <summary>Waits until the condition holds; it is asked once a frame.</summary>
    public static Wait Until(Func<bool> condition) => new(Kind.Condition, condition: condition);
}
