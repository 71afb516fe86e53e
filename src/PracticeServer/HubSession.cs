using HoaDang.PracticeServers.Accounts;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Serving;

namespace HoaDang.PracticeServers;

/// <summary>One client's connection to the hub.</summary>
public sealed class HubSession : ILinkSession
{
    private readonly Hub hub;
    private readonly ILinkClient client;

    internal HubSession(Hub hub, ILinkClient client) => (this.hub, this.client) = (hub, client);

    /// <summary>Who has logged in over this connection.</summary>
    public Player? Player { get; internal set; }

    /// <summary>Another device has logged in for the player who was here.</summary>
    internal bool IsReplaced { get; set; }

    /// <summary>Answers a request for which somebody has to be logged in.</summary>
    internal RefusedException LoginNeeded => IsReplaced ? new(Texts.LoggedInElsewhere, ConfirmAction.OUT_GAME) : new(Texts.LoginFirst);

    internal DateTimeOffset Now => hub.Clock.GetUtcNow();

    /// <summary>Whether the next login over this connection has to answer a captcha.</summary>
    internal bool NeedsCaptcha { get; set; }

    /// <summary>Whose forgotten password is being changed over this connection.</summary>
    internal Account? Recovering { get; set; }

    public void Receive(Operation request) => hub.Run(() => hub.Mishaps.Answer(this, () => Answer(request)));

    public void Closed() => hub.Run(() => hub.Forget(this));

    public void Send<T>(T message)
        where T : IMessage<T, HubServerCode> => Send(T.Code, message.Write());

    public void Send(HubServerCode code, ParameterTable values)
    {
        values[ProtocolTags.RESPONSE_TAG] = code;
        hub.Tell(() => Player?.Account, hub.Mishaps.Sending(this, code, client, new(ProtocolTags.OPERATION_CODE, values)));
    }

    /// <summary>Shows the player a text in a popup.</summary>
    /// <param name="refused">The request to which the text says no.</param>
    public void Tell(string text, ConfirmAction action, HubRequestCode? refused = null) =>
        Send(new ServerMessage(hub.Translate(text), action, refused));

    internal string Translate(string text) => hub.Translate(text);

    internal bool CanStore(Account account) => hub.Accounts.Prepare(account);

    internal void Close(CloseReason reason) => client.Close(reason);

    internal void Cut() => client.Cut();

    private void Answer(Operation request)
    {
        HubRequestCode? code = null;
        try
        {
            if (request.Code != ProtocolTags.BC_REQUEST_CODE)
                throw new RefusedException(Texts.BadRequest);
            code = (HubRequestCode)request.Table.Int(ProtocolTags.REQUEST_TAG);
            hub.Requests.Handle(this, code.Value, request.Table);
        }
        catch (RefusedException refusal)
        {
            if (refusal.Message == Texts.BadRequest)
                Log.Warn("hub", $"{code} makes no sense.");
            if (refusal.Message == Texts.NotEnoughMoney)
                Send(new TooFewCoins(hub.Translate(refusal.Message), hub.Mishaps.Refused(code))); // The client shows the way to more.
            else
                Tell(refusal.Message, refusal.Action, hub.Mishaps.Refused(code));
        }
        catch (BadReplyException problem)
        {
            Log.Warn("hub", $"A request is refused. {problem.Message}");
            Tell(Texts.BadRequest, ConfirmAction.HIDE_LOADING, hub.Mishaps.Refused(code));
        }
        catch (Exception fault) when (hub.Report(fault))
        {
            Tell(Texts.ServerFault, ConfirmAction.HIDE_LOADING); // It names no request: some of it may have been done.
            Player?.PushBalance();
        }

        Player?.HelpIfPoor();
    }
}
