using System.Numerics;
using HoaDang.Stages.Timing;

namespace HoaDang.Games.Fish.Core;

/// <summary>Why a shot of the player is due.</summary>
public enum ShotMode
{
    /// <summary>He holds the pointer pressed.</summary>
    NORMAL = 1,

    /// <summary>The gun shoots by itself.</summary>
    AUTO = 3,

    /// <summary>He has locked on a fish.</summary>
    TARGET = 4,
}

/// <summary>What the player does in a frame.</summary>
/// <param name="OnRoom">Whether the pointer is over the water, and not over a button or window.</param>
public readonly record struct AimInput(Vector2 Point, bool PressedNow, bool Held, bool OnRoom, bool Present = true);

/// <summary>Turns what the player does into shots, at the pace of the gun.</summary>
public sealed class AimControl(TimeSpan pace)
{
    /// <summary>Large fish can be shot when only a part of them is in sight.</summary>
    private const int FirstLargeFish = 11;

    private static readonly TimeSpan Quickest = 0.05.Seconds();

    private TimeSpan? lastShot;

    /// <summary>Whether the player may play now.</summary>
    public bool IsActive { get; set; } = true;

    /// <summary>Whether the gun shoots by itself.</summary>
    public bool IsAuto { get; set; }

    /// <summary>Whether shots go to the locked fish alone.</summary>
    public bool IsAutoTarget { get; set; }

    public bool IsFast { get; set; }

    public FishEntity? Target { get; set; }

    /// <summary>Whether the player holds a press that began on the water.</summary>
    public bool IsPressing { get; private set; }

    private TimeSpan Interval => TimeSpan.FromTicks(Math.Max(pace.Ticks / (IsFast ? 2 : 1), Quickest.Ticks));

    /// <summary>Takes a frame's input, and tells which shot is due, if any.</summary>
    /// <param name="now">Game time.</param>
    public ShotMode? Step(in AimInput input, TimeSpan now)
    {
        if (!input.Held)
            IsPressing = false;
        if (Target is { CanMove: false })
            Target = null;
        if (!IsActive)
            return null;
        if (input is { PressedNow: true, OnRoom: true })
            IsPressing = true;

        ShotMode? due = IsAutoTarget && Target is not null ? IsInSight(Target) ? ShotMode.TARGET : null
            : IsAuto ? ShotMode.AUTO
            : !IsAutoTarget && IsPressing && input.Present ? ShotMode.NORMAL
            : null;
        if (due is null || now < lastShot + Interval)
            return null;
        lastShot = now;
        return due;
    }

    /// <summary>Waits for the next press.</summary>
    public void EndPress() => IsPressing = false;

    private static bool IsInSight(FishEntity fish) => fish.Type < FirstLargeFish ? fish.IsWithin(600, 320) : fish.IsWithin(660, 380);
}
