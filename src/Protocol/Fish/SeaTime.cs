namespace HoaDang.Protocol.Fish;

/// <summary>The time by which the fish of a room swim: the server's, but it stands still while ice lies. In seconds.</summary>
public sealed class SeaTime
{
    /// <summary>How long ice has lain before the latest.</summary>
    private double past;

    private double start;
    private double end;

    /// <summary>The latest ice.</summary>
    public (DateTime Start, DateTime End) Ice { get; private set; }

    /// <summary>Lays ice on the room. If some lies already, it gets another end. News of older ice, or of none, change nothing.</summary>
    public void Freeze(DateTime from, DateTime until)
    {
        if (until <= from || until <= Ice.Start)
            return;
        if (from >= Ice.End)
        {
            past += end - start;
            (Ice, start) = ((from, until), FishTime.ToSeconds(from));
        }

        Ice = (Ice.Start, until);
        end = FishTime.ToSeconds(until);
    }

    /// <summary>Goes on from where it is after the server's clock was set back.</summary>
    public void SetBack(double seconds)
    {
        if (Ice.End == default)
            return;
        Ice = (Ice.Start.AddSeconds(-seconds), Ice.End.AddSeconds(-seconds));
        (start, end) = (start - seconds, end - seconds);
    }

    public bool IsFrozen(double now) => start <= now && now < end;

    /// <summary>The time of the sea at one of the server.</summary>
    public double At(double now) => now - past - Math.Clamp(now - start, 0, end - start);

    /// <summary>How long ice has lain that is over. A server tells it with each fish.</summary>
    /// <param name="isFrozen">Whether the latest isn't over yet.</param>
    public double Skipped(bool isFrozen) => past + (isFrozen ? 0 : end - start);
}
