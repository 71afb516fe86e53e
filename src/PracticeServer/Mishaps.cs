using HoaDang.Protocol;
using HoaDang.Protocol.Serving;

namespace HoaDang.PracticeServers;

/// <summary>Lets a test make the servers misbehave like real ones on a bad day.</summary>
public sealed class Mishaps(Hub hub)
{
    private readonly Lock gate = new();
    private readonly Dictionary<Enum, Queue<Action<Action>>> waiting = [];
    private readonly Queue<Action<ILinkSession, Action>> answers = [];
    private readonly Dictionary<ILinkSession, Queue<Action>> late = [];
    private (ILinkSession Asker, Action<ILinkSession, Action> Mishap)? answering;

    /// <summary>Whether every new connection to the hub breaks at once.</summary>
    public bool IsUnreachable { get; set; }

    /// <summary>How long every message of the hub is on its way.</summary>
    public TimeSpan Latency { get; set; }

    /// <summary>Breaks all connections to the hub off.</summary>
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

    /// <summary>The next request is done, whatever it asks of the hub or of a fish server, but its answer never arrives.</summary>
    public void LoseAnswer() => PlanAnswer(static (_, _) => { });

    /// <summary>The same, but the answer arrives late, and so does all that the asker is told after it: nothing overtakes.</summary>
    public void DelayAnswer(TimeSpan time) => PlanAnswer((asker, deliver) =>
    {
        late[asker] = new([deliver]);
        hub.After(time, () =>
        {
            if (late.Remove(asker, out var waiting))
                waiting.ToList().ForEach(static next => next());
        });
    });

    /// <summary>The day is over: nothing that was planned happens any more, and messages take no time.</summary>
    public void End()
    {
        lock (gate)
        {
            waiting.Clear();
            answers.Clear();
        }

        (Latency, IsUnreachable) = (TimeSpan.Zero, false);
    }

    /// <summary>Does what was asked for, under the hub's lock. What the asker hears meanwhile is the answer.</summary>
    internal void Answer(ILinkSession asker, Action work)
    {
        lock (gate)
            answering = answers.TryDequeue(out var mishap) ? (asker, mishap) : null;
        try
        {
            work();
        }
        finally
        {
            answering = null;
        }
    }

    /// <summary>How a message for somebody leaves, when its time has come.</summary>
    internal Action Sending(ILinkSession receiver, Enum code, Action send)
    {
        Action deliver = () => Deliver(code, send);
        var mishap = answering is var (asker, planned) && asker == receiver ? planned : null;
        return () =>
        {
            if (late.TryGetValue(receiver, out var before))
                before.Enqueue(deliver);
            else if (mishap is not null)
                mishap(receiver, deliver);
            else
                deliver();
        };
    }

    private void Deliver(Enum code, Action send)
    {
        if (Take(code) is { } mishap)
            mishap(send);
        else if (Latency > TimeSpan.Zero && code is HubServerCode)
            hub.After(Latency, send);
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

    private void PlanAnswer(Action<ILinkSession, Action> mishap)
    {
        lock (gate)
            answers.Enqueue(mishap);
    }
}
