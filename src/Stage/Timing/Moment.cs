namespace HoaDang.Stages.Timing;

/// <summary>A moment from which time is measured, also while the machine sleeps or somebody sets its clock back.</summary>
public readonly struct Moment
{
    private readonly TimeProvider clock;
    private readonly DateTimeOffset date;
    private readonly long timestamp;

    /// <summary>Takes the present moment.</summary>
    public Moment(TimeProvider clock) => (this.clock, date, timestamp) = (clock, clock.GetUtcNow(), clock.GetTimestamp());

    public TimeSpan Ago
    {
        get
        {
            // The calendar may be set back, and timestamps stand still while the machine sleeps: the longer time is right.
            var (calendar, elapsed) = (clock.GetUtcNow() - date, clock.GetElapsedTime(timestamp));
            return calendar > elapsed ? calendar : elapsed;
        }
    }
}
