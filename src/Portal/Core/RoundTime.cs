using HoaDang.Protocol;

namespace HoaDang.Portal.Core;

/// <summary>When the present round of a timed table ends, by the stage's real time.</summary>
public readonly record struct RoundTime(RoundStatus Status, TimeSpan End)
{
    private const long Longest = 3_600;

    public static RoundTime Of(RoundStatus status, long seconds, TimeSpan now) =>
        new(status, now + TimeSpan.FromSeconds(Math.Clamp(seconds, 0, Longest)));

    /// <summary>The seconds left as players count them: the last one counts to its end.</summary>
    public int SecondsLeft(TimeSpan now) => Math.Max(0, (int)Math.Ceiling((End - now).TotalSeconds));
}
