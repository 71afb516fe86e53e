using System.Globalization;
using HoaDang.Protocol.Fish;

namespace HoaDang.Games.Fish.Core;

/// <summary>Tells the time of a fish server, by which all fish swim.</summary>
public sealed class FishClock(TimeProvider time)
{
    /// <summary>The server may have stamped its answer at any moment of the trip, so a long one tells the time badly.</summary>
    private const double LongTrip = 0.05;

    private const int MostTries = 4;

    private readonly long start = time.GetTimestamp();
    private DateTime answered;
    private double answeredSeconds;
    private double answeredAt;
    private double shortestTrip = double.PositiveInfinity;
    private int tries;

    /// <summary>Whether the server has told its time.</summary>
    public bool IsSet => answered != default;

    /// <summary>The server's time in seconds.</summary>
    public double Now => Local - answeredAt + answeredSeconds;

    /// <summary>The server's time as a date.</summary>
    public DateTime Date => answered.AddSeconds(Local - answeredAt);

    /// <summary>Seconds since the clock was made, whatever the servers say.</summary>
    public double Local => time.GetElapsedTime(start).TotalSeconds;

    /// <summary>The question for the time.</summary>
    public PingFishServer Ask()
    {
        (tries, shortestTrip) = (1, double.PositiveInfinity);
        return Ping();
    }

    /// <summary>Sets the clock by an answer, unless it agrees with that already.</summary>
    /// <param name="waited">How long it has waited, after it had arrived, until somebody looked at it.</param>
    /// <returns>The question to put again, after an answer that was long on its way.</returns>
    public PingFishServer? Take(FishPing answer, TimeSpan waited = default)
    {
        if (!double.TryParse(answer.SentAt, NumberStyles.Float, CultureInfo.InvariantCulture, out var sent) || !FishTime.TryRead(answer.Time, out var date))
            return null;

        var arrived = Local - waited.TotalSeconds;
        var trip = arrived - sent;
        shortestTrip = Math.Min(shortestTrip, trip);

        // The server has stamped it at some moment of the trip. No fish shall jump because of an answer that says no more than we know.
        var told = FishTime.ToSeconds(date);
        var known = Now - waited.TotalSeconds;
        if (!IsSet || known < told || known > told + trip)
            (answered, answeredSeconds, answeredAt) = (date, told + (trip / 2), arrived);
        return shortestTrip > LongTrip && tries++ < MostTries ? Ping() : null;
    }

    private PingFishServer Ping() => new(Local.ToString("0.####", CultureInfo.InvariantCulture));
}
