namespace HoaDang.Stages.Timing;

/// <summary>Writes a time as it is spoken: <c>0.2.Seconds()</c>.</summary>
public static class Spans
{
    public static TimeSpan Seconds(this double amount) => TimeSpan.FromSeconds(amount);

    public static TimeSpan Seconds(this int amount) => TimeSpan.FromSeconds(amount);
}
