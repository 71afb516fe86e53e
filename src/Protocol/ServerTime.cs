namespace HoaDang.Protocol;

/// <summary>The portal's own time, that of Vietnam, wherever a player is.</summary>
public static class ServerTime
{
    private static readonly TimeSpan Zone = TimeSpan.FromHours(7);

    /// <summary>The last midnight.</summary>
    public static DateTimeOffset DayOf(DateTimeOffset time) => new(time.ToOffset(Zone).Date, Zone);

    /// <summary>Whether a time lies between two that a record names, both included. Times without a zone are the portal's.</summary>
    public static bool IsWithin(DateTimeOffset time, DateTime start, DateTime end) => InZoneOf(start, time) >= start && InZoneOf(end, time) <= end;

    private static DateTime InZoneOf(DateTime other, DateTimeOffset time) => other.Kind switch
    {
        DateTimeKind.Utc => time.UtcDateTime,
        DateTimeKind.Local => time.LocalDateTime,
        _ => time.ToOffset(Zone).DateTime,
    };
}
