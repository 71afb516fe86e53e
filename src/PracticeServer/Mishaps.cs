using HoaDang.Protocol;

namespace HoaDang.PracticeServers;

/// <summary>Lets a test make the hub misbehave like a real one on a bad day.</summary>
public sealed class Mishaps(Hub hub)
{
    private readonly Lock gate = new();
    private readonly Dictionary<HubServerCode, Queue<Action<Action>>> waiting = [];

    // A timer that nothing refers to may be collected before it is due.
    private readonly HashSet<ITimer> delays = [];

    /// <summary>Whether every new connection breaks at once.</summary>
    public bool IsUnreachable { get; set; }

    /// <summary>Breaks all connections off.</summary>
    public void CutLinks() => hub.Run(() =>
    {
        foreach (var session in hub.Sessions.ToArray())
            session.Cut();
    });

    /// <summary>The next message of this kind never arrives.</summary>
    public void Lose(HubServerCode code) => Plan(code, _ => { });

    /// <summary>The next message of this kind arrives twice.</summary>
    public void Repeat(HubServerCode code) => Plan(code, send =>
    {
        send();
        send();
    });

    /// <summary>The next message of this kind arrives late, while others overtake it.</summary>
    public void Delay(HubServerCode code, TimeSpan time) => Plan(code, send => SendLater(send, time));

    internal void Deliver(HubServerCode code, Action send)
    {
        Action<Action>? mishap = null;
        lock (gate)
        {
            if (waiting.TryGetValue(code, out var planned))
                planned.TryDequeue(out mishap);
        }

        if (mishap is null)
            send();
        else
            mishap(send);
    }

    private void Plan(HubServerCode code, Action<Action> mishap)
    {
        lock (gate)
        {
            if (!waiting.TryGetValue(code, out var planned))
                waiting[code] = planned = new();
            planned.Enqueue(mishap);
        }
    }

    private void SendLater(Action send, TimeSpan time)
    {
        lock (gate)
            delays.Add(hub.Clock.CreateTimer(_ => send(), null, time, Timeout.InfiniteTimeSpan));
    }
}
