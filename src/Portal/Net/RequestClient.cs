using HoaDang.Protocol;
using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Net;

/// <summary>Speaks with one server: sends its requests and hands its replies on.</summary>
public abstract class RequestClient<TRequest, TReply> : IDisposable
    where TRequest : struct, Enum
    where TReply : struct, Enum
{
    private readonly ServerLink link;
    private readonly ILinkHost host;
    private readonly Questions questions;
    private string? clientAddress;

    protected RequestClient(ServerLink link, ReplyRouter<TReply> replies, ILinkHost host, TimeProvider clock)
    {
        (this.link, this.host) = (link, host);
        Replies = replies;
        questions = new(link, host, clock, "answers");
        replies.Handled += questions.Answer;
        link.Dropped += questions.Clear;
    }

    /// <summary>Where the handlers of the server's replies are listed.</summary>
    public ReplyRouter<TReply> Replies { get; }

    /// <summary>Whether the client is connected, so that requests reach the server.</summary>
    public bool IsConnecting => link is { IsConnected: true, AwaitsLogin: false };

    /// <summary>Whether a lost connection is about to come back.</summary>
    public bool IsReturning => link.IsReturning;

    /// <summary>How long the reply that is handled now has waited for its frame.</summary>
    public TimeSpan Waited => link.Waited;

    /// <summary>Sets the address by which the server knows this client; it goes with every request.</summary>
    public void SetClientAddress(string address) => clientAddress = address;

    /// <summary>Sets the server's host and port for the next connection.</summary>
    public void ChangeConnectString(string address) => link.Address = address;

    /// <summary>Runs an action once after the next connecting. While one waits, others are ignored.</summary>
    public void SetConnectCallback(Action action) => link.SetConnectCallback(action);

    public void Connect() => link.Connect();

    public void Disconnect() => link.Disconnect();

    /// <summary>Gives the connection up, gets another and logs in again; does nothing without one.</summary>
    public void Renew()
    {
        if (IsConnecting)
            link.Renew();
    }

    /// <summary>Delivers what has arrived; called once a frame.</summary>
    public void Service()
    {
        link.Service();
        questions.Step();
    }

    public void Dispose()
    {
        link.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>Sends a message that expects no answer; while the server can't take it, it is lost.</summary>
    public void Send<T>(T message)
        where T : IMessage<T, TRequest> => SendOperation(T.Code, message.Write());

    /// <summary>Sends a message that serves several codes.</summary>
    public void Send<T>(TRequest code, T message)
        where T : IMessage<T> => SendOperation(code, message.Write());

    /// <summary>
    /// Asks for what a view shows, such as a list. That changes nothing, so the view also gets its answer when the connection is lost
    /// meanwhile and comes back.
    /// </summary>
    public void Load<T, TAnswer>(Component view, T question, Action<TAnswer>? answered = null, Waiting? waiting = null)
        where T : IMessage<T, TRequest>
        where TAnswer : IMessage<TAnswer, TReply> => Ask(view, question, answered, Again(waiting));

    /// <summary>Loads with a request that has no values.</summary>
    public void Load<TAnswer>(Component view, TRequest code, Action<TAnswer>? answered = null, Waiting? waiting = null)
        where TAnswer : IMessage<TAnswer, TReply> => Ask(view, code, answered, Again(waiting));

    /// <summary>Loads with messages that serve several codes.</summary>
    public void Load<TAnswer>(
        Component view, TRequest code, ParameterTable table, TReply answer, Action<TAnswer>? answered = null, Waiting? waiting = null)
        where TAnswer : IMessage<TAnswer> => Ask(view, code, table, answer, answered, Again(waiting));

    /// <summary>Sends a request, waits, and hands the answer to whoever asked, if he is still there.</summary>
    /// <param name="asker">The view that shows the answer; null if the answer counts wherever the player is then.</param>
    /// <param name="answered">Takes the answer, after the handlers of <see cref="Replies"/>; null if these do all.</param>
    public void Ask<T, TAnswer>(Component? asker, T question, Action<TAnswer>? answered = null, Waiting? waiting = null)
        where T : IMessage<T, TRequest>
        where TAnswer : IMessage<TAnswer, TReply> => Ask(asker, T.Code, question.Write(), TAnswer.Code, answered, waiting);

    /// <summary>Asks with a request that has no values.</summary>
    public void Ask<TAnswer>(Component? asker, TRequest code, Action<TAnswer>? answered = null, Waiting? waiting = null)
        where TAnswer : IMessage<TAnswer, TReply> => Ask(asker, code, [], TAnswer.Code, answered, waiting);

    /// <summary>Asks with messages that serve several codes.</summary>
    public void Ask<TAnswer>(
        Component? asker, TRequest code, ParameterTable table, TReply answer, Action<TAnswer>? answered = null, Waiting? waiting = null)
        where TAnswer : IMessage<TAnswer> => Ask(
            asker,
            code,
            table,
            answer,
            reply =>
            {
                // Who leaves all to the handlers has to hear, too, when they can't read it.
                var read = TAnswer.Read(reply);
                answered?.Invoke(read);
            },
            waiting);

    /// <summary>Asks for an answer that the asker reads himself.</summary>
    public void Ask(
        Component? asker, TRequest code, ParameterTable table, TReply answer, Action<ParameterTable> answered, Waiting? waiting = null)
    {
        waiting ??= Waiting.Usual;
        if (!IsConnecting && !(IsReturning && waiting.AsksAgain))
        {
            if (waiting.Failure is not null)
                host.Tell("CONNECTION_LOST");
            waiting.Ended?.Invoke(NoAnswer.Refused);
            return;
        }

        Replies.Ignore(answer);
        questions.Add(asker, Convert.ToInt32(code, null), Convert.ToInt32(answer, null), answered, waiting, () => SendOperation(code, table));
    }

    /// <summary>Sends a request; while the server can't take it, it is lost.</summary>
    public void SendOperation(TRequest code, ParameterTable table)
    {
        if (!IsConnecting)
            return;
        if (Log.IsDetailed)
            Log.Write("request", $"--{code}");
        table[ProtocolTags.CLIENT_ADDRESS_TAG] = clientAddress;
        link.Send(Convert.ToInt32(code, null), table);
    }

    /// <summary>Sends a request that needs no values.</summary>
    public void SendOperation(TRequest code) => SendOperation(code, []);

    /// <summary>A game's server has said something in its own way, which is its no to the oldest of these requests that waits.</summary>
    public void HearRefusal(params IEnumerable<TRequest> requests) =>
        questions.Refuse([.. requests.Select(static request => Convert.ToInt32(request, null))]);

    /// <summary>The connection is back, and the player logged in again: what waited for that is asked now.</summary>
    protected void AskAgain() => questions.AskAgain();

    /// <summary>The player has too few coins for what he has asked for.</summary>
    protected void HearTooFewCoins() => questions.RefuseStake();

    /// <summary>The server tells the player something.</summary>
    /// <param name="message">The message's code.</param>
    /// <param name="refused">The request to which it says no, if it names that.</param>
    /// <param name="action">What follows when the player has read it.</param>
    protected void HearMessage(TReply message, TRequest? refused, ConfirmAction action)
    {
        if (refused is { } request)
            HearRefusal(request);
        else
            questions.HearMessage(
                Convert.ToInt32(message, null),
                leadsOn: action is not (ConfirmAction.DEFAULT or ConfirmAction.HIDE_LOADING or ConfirmAction.HIDE_MINILOADING));
    }

    private static Waiting Again(Waiting? waiting) => (waiting ?? Waiting.Usual) with { AsksAgain = true };
}
