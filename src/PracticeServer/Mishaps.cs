using HoaDang.Protocol;

namespace HoaDang.PracticeServers;

/// <summary>Lets a test make the hub misbehave like a real one on a bad day.</summary>
public sealed class Mishaps(Hub hub)
{
    private readonly Lock gate = new();
    private readonly Dictionary<Enum, Queue<Action<Action>>> waiting = [];

    /// <summary>Whether every new connection breaks at once.</summary>
    public bool IsUnreachable { get; set; }

    /// <summary>How long every message is on its way.</summary>
    public TimeSpan Latency { get; set; }

    /// <summary>Breaks all connections off.</summary>
    public void CutLinks() => hub.Run(() =>
    {
        foreach (var session in hub.Sessions.ToArray())
            session.Cut();
    });

    /// <summary>The next message of this kind never arrives.</summary>
    /// <param name="code">One of the hub or of the fish servers.</param>
    public void Lose(Enum code) => Plan(code, _ => { });

    /// <summary>The next message of this kind arrives twice.</summary>
    public void Repeat(HubServerCode code) => Plan(code, send =>
    {
        send();
        send();
    });

    /// <summary>The next message of this kind arrives late, while others overtake it.</summary>
    public void Delay(HubServerCode code, TimeSpan time) => Plan(code, send => hub.After(time, send));

    internal void Deliver(HubServerCode code, Action send)
    {
        if (Take(code) is { } mishap)
            mishap(send);
        else if (Latency > TimeSpan.Zero)
            hub.After(Latency, send);
        else
            send();
    }

    /// <summary>The same for a message of a fish server, which knows no general delay.</summary>
    internal void Deliver(FishServerCode code, Action send)
    {
        if (Take(code) is { } mishap)
            mishap(send);
        else
            send();
    }

    private Action<Action>? Take(Enum code)
    {
        lock (gate)
            return waiting.TryGetValue(code, out var planned) && planned.TryDequeue(out var mishap) ? mishap : null;
    }

    private void Plan(Enum code, Action<Action> mishap)
    {
        lock (gate)
        {
            if (!waiting.TryGetValue(code, out var planned))
                waiting[code] = planned = new();
            planned.Enqueue(mishap);
        }
    }
}
