using System.Text.RegularExpressions;
using HoaDang.Protocol;
using HoaDang.Protocol.Serving;

namespace HoaDang.PracticeServers;

/// <summary>Lets a test make the servers misbehave like real ones on a bad day, or say the same as others would.</summary>
public sealed partial class Mishaps(Hub hub)
{
    /// <summary>A key that no client knows, and a code.</summary>
    public const byte Unknown = 254;

    private readonly Lock gate = new();
    private readonly Dictionary<Enum, Queue<Action<Action>>> waiting = [];
    private readonly Queue<Action<ILinkSession, Action>> answers = [];
    private readonly Dictionary<ILinkSession, Queue<Action>> late = [];
    private readonly List<(ILinkSession Receiver, Enum Code, Action Send)> together = [];
    private (ILinkSession Asker, Action<ILinkSession, Action> Mishap)? answering;

    /// <summary>A name in a record, perhaps with a value that needn't be said, or with a number.</summary>
    [GeneratedRegex("""(?<!\\)"([A-Z])([^"\\]*)":(?:(?<nothing>0|false|""|\[\]|\{\}|"0001-01-01T00:00:00")(?<next>,|(?=\}))|(?<number>-?[0-9.]+)(?=[,}]))?""")]
    private static partial Regex Said { get; }

    /// <summary>Whether every new connection to the hub breaks at once.</summary>
    public bool IsUnreachable { get; set; }

    /// <summary>How long every message of the hub is on its way.</summary>
    public TimeSpan Latency { get; set; }

    /// <summary>
    /// Whether the servers speak as others may: what is empty isn't sent or is null, records have small first letters and numbers in texts,
    /// there are a key and a code that no client knows, no refusal names its request, a table announces its rounds, and what leaves together
    /// comes in the reverse order, where that is free.
    /// </summary>
    public bool HasAccent { get; set; }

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
    internal Action Sending(ILinkSession receiver, Enum code, ILinkClient client, Operation message)
    {
        Action deliver = () => Deliver(receiver, code, () => Say(client, code, message));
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

    /// <summary>The request that a refusal names.</summary>
    internal T? Refused<T>(T? request)
        where T : struct, Enum => HasAccent ? null : request;

    /// <summary>Sends what waits for others to overtake it.</summary>
    internal void SendTogether()
    {
        together.ForEach(static message => message.Send());
        together.Clear();
    }

    /// <summary>How the servers put a record that answers a call over HTTP.</summary>
    internal string SayOnWeb(string json) => HasAccent ? $$"""{"unknown":[null],{{PutOtherwise(json)[1..]}}""" : json;

    private void Deliver(ILinkSession receiver, Enum code, Action send)
    {
        if (Take(code) is { } mishap)
            mishap(send);
        else if (Latency > TimeSpan.Zero && code is HubServerCode)
            hub.After(Latency, send);
        else if (HasAccent)
            SendLast(receiver, code, send);
        else
            send();
    }

    /// <summary>Lets what leaves at the same moment overtake a message.</summary>
    private void SendLast(ILinkSession receiver, Enum code, Action send)
    {
        // Of two of a kind the later one holds; a room is there before what swims in it; only a new day's turns open the wheel; and a new
        // balance is newer than that of a spin.
        var isGround = code is FishServerCode.MST_SERVER_PLAYER_JOIN_ROOM
            or HubServerCode.MST_SERVER_VONG_QUAY_CURRENT_SPIN_INFO
            or HubServerCode.MSG_SERVER_UPDATE_ACCOUNT_BALANCE;
        if (isGround || together.Exists(earlier => earlier.Receiver == receiver && earlier.Code.Equals(code)))
            SendTogether();
        if (isGround)
        {
            send();
            return;
        }

        together.Insert(0, (receiver, code, send));
        hub.After(TimeSpan.Zero, SendTogether);
    }

    private void Say(ILinkClient client, Enum code, Operation message)
    {
        if (!HasAccent)
        {
            client.Send(message);
            return;
        }

        var values = new ParameterTable { [Unknown] = Unknown };
        foreach (var (key, value) in message.Table)
        {
            if (value is not ("" or "[]" or "{}" or Array { Length: 0 }))
                values[key] = value is string text ? PutOtherwise(text) : value is string[] all ? Array.ConvertAll(all, PutOtherwise) : value;
        }

        client.Send(new(message.Code, values));
        if (code is HubServerCode.MST_SERVER_LOGIN or FishServerCode.MST_SERVER_LOGIN)
            client.Send(new(message.Code, new() { [ProtocolTags.RESPONSE_TAG] = (int)Unknown, [ProtocolTags.CTP_TAG] = (int)Unknown }));
    }

    private static string PutOtherwise(string text) => text is not ['{' or '[', ..] ? text : Said.Replace(text, static said =>
    {
        var name = $"\"{said.Groups[1].Value.ToLowerInvariant()}{said.Groups[2].Value}\":";
        return said.Groups["next"].Value == "," ? ""
            : said.Groups["nothing"].Success ? $"{name}null"
            : said.Groups["number"] is { Success: true, Value: var number } ? $"{name}\"{number}\""
            : name;
    });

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
