namespace HoaDang.Protocol;

/// <summary>The portal's own time, that of Vietnam, wherever a player is.</summary>
public static class ServerTime
{
    private static readonly TimeSpan Zone = TimeSpan.FromHours(7);

    /// <summary>What the portal's calendar and clock show at a time.</summary>
    public static DateTimeOffset At(DateTimeOffset time) => time.ToOffset(Zone);

    /// <summary>The day by which rankings, free turns and events go.</summary>
    public static DateOnly DayOf(DateTimeOffset time) => DateOnly.FromDateTime(At(time).DateTime);

    /// <summary>When a day begins.</summary>
    public static DateTimeOffset StartOf(DateOnly day) => new(day, TimeOnly.MinValue, Zone);

    /// <summary>Whether a time lies between two that a record names, both included. Times without a zone are the portal's.</summary>
    public static bool IsWithin(DateTimeOffset time, DateTime start, DateTime end) => InZoneOf(start, time) >= start && InZoneOf(end, time) <= end;

    private static DateTime InZoneOf(DateTime other, DateTimeOffset time) => other.Kind switch
    {
        DateTimeKind.Utc => time.UtcDateTime,
        DateTimeKind.Local => time.LocalDateTime,
        _ => At(time).DateTime,
    };
}
