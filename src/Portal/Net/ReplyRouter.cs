using HoaDang.Protocol;
using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Net;

/// <summary>Hands each reply of a server to the handlers of its code.</summary>
/// <param name="name">The server's name in the log.</param>
/// <param name="codeKey">The key under which a reply carries its code.</param>
public sealed class ReplyRouter<TCode>(string name, byte codeKey)
    where TCode : struct, Enum
{
    private readonly Dictionary<int, Row[]> rows = [];

    /// <summary>Raised when a reply has gone through all handlers.</summary>
    internal event Action<int, ParameterTable>? Handled;

    /// <summary>Whether a code that nobody handles is worth a line in the log.</summary>
    public bool ReportsUnknown { get; init; }

    /// <summary>Adds a handler of what a server says by itself, or to everybody.</summary>
    /// <param name="when">Asked at each reply; when it says no, the handler is passed over.</param>
    public void On<T>(Action<T> handler, Func<bool>? when = null)
        where T : IMessage<T, TCode> => On(T.Code, handler, when);

    /// <summary>Adds the handler of a message that serves several codes.</summary>
    public void On<T>(TCode code, Action<T> handler, Func<bool>? when = null)
        where T : IMessage<T> => On(code, reply => handler(T.Read(reply)), when);

    /// <summary>Adds a handler for the bare table.</summary>
    public void On(TCode code, Action<ParameterTable> handler, Func<bool>? when = null) => Add(code, new(handler, when));

    /// <summary>Adds the handler of a view. It runs while the view is shown, after those without one, and goes with it.</summary>
    public void On<T>(Component view, Action<T> handler)
        where T : IMessage<T, TCode> => On(T.Code, view, handler);

    public void On<T>(TCode code, Component view, Action<T> handler)
        where T : IMessage<T> => On(code, view, reply => handler(T.Read(reply)));

    public void On(TCode code, Component view, Action<ParameterTable> handler) => Add(code, new(handler, () => view.Live, view));

    /// <summary>Names codes that need no work.</summary>
    public void Ignore(params ReadOnlySpan<TCode> codes)
    {
        foreach (var code in codes)
            rows.TryAdd(Convert.ToInt32(code, null), []);
    }

    /// <summary>Runs the handlers of a reply. What goes wrong in one is logged and stops neither the others nor later replies.</summary>
    public void Handle(ParameterTable reply)
    {
        if (ReadCode(reply) is not { } code)
            return;
        Run(code, reply);
        Handled?.Invoke(code, reply);
    }

    private void Run(int code, ParameterTable reply)
    {
        if (!rows.TryGetValue(code, out var handlers))
        {
            if (ReportsUnknown)
                Log.Warn(name, $"Nobody handles reply {code}.");
            return;
        }

        foreach (var row in handlers)
        {
            if (row.When is null || row.When())
                Run(row.Handler, code, reply);
        }
    }

    private int? ReadCode(ParameterTable reply)
    {
        try
        {
            return reply.Int(codeKey);
        }
        catch (BadReplyException problem)
        {
            Log.Warn(name, $"A reply without a code is dropped. {problem.Message}");
            return null;
        }
    }

    private void Run(Action<ParameterTable> handler, int code, ParameterTable reply)
    {
        try
        {
            handler(reply);
        }
        catch (BadReplyException problem)
        {
            Log.Warn(name, $"Reply {code} is refused. {problem.Message}");
        }
        catch (Exception problem)
        {
            // One reply that a handler can't cope with must not end the game for the player.
            Log.Warn(name, $"The handler of reply {code} failed. {problem}");
        }
    }

    // A new array each time: a handler may open a view that adds its own.
    private void Add(TCode code, Row row)
    {
        var value = Convert.ToInt32(code, null);
        rows[value] =
        [
            .. rows.GetValueOrDefault(value, []).Append(row).Where(static old => old.View is not { Destroyed: true }).OrderBy(static old => old.View is not null),
        ];
    }

    private readonly record struct Row(Action<ParameterTable> Handler, Func<bool>? When, Component? View = null);
}
