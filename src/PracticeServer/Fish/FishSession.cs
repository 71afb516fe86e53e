using HoaDang.PracticeServers.Accounts;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Protocol.Serving;

namespace HoaDang.PracticeServers.Fish;

/// <summary>One client's connection to a fish server.</summary>
internal sealed class FishSession(FishServer server, ILinkClient client) : ILinkSession
{
    /// <summary>Who has logged in over this connection.</summary>
    public Account? Account { get; set; }

    public FishRoom? Room { get; set; }

    public FishSeat? Seat { get; set; }

    /// <summary>When he came to the lobby last.</summary>
    public DateTime InLobbySince { get; set; }

    public FishPurse Purse => Account?.Keep<FishPurse>(server.Rules.PurseName) ?? throw new RefusedException(Texts.LoginFirst);

    /// <summary>Writes into the player's history what has changed his coins just now. Those for trying out don't count.</summary>
    public void Note(string text, params object[] values)
    {
        if (Room?.Type != FishRoomType.OFFLINE)
            Purse.Note(Account!.NickName, server.Hub.Say(text, values), server.Hub.LocalTime(server.Hub.Clock.GetUtcNow()));
    }

    public void Receive(Operation request) => server.Hub.Run(() =>
    {
        FishRequestCode? code = null;
        try
        {
            code = (FishRequestCode)request.Table.Int(ProtocolTags.REQUEST_TAG);
            if (GoesOneWay(code.Value))
            {
                server.Hub.Mishaps.SendTogether(); // A hit never overtakes its shot: each has the balance after it.
                server.Handle(this, code.Value, request);
            }
            else
            {
                server.Hub.Mishaps.Answer(this, () => server.Handle(this, code.Value, request));
            }
        }
        catch (RefusedException refusal)
        {
            Send(new FishServerMessage(server.Hub.Translate(refusal.Message), refusal.Action, server.Hub.Mishaps.Refused(code)));
        }
        catch (Exception problem) when (problem is BadReplyException or FormatException)
        {
            Log.Warn("fish", $"A request is refused. {problem.Message}");
        }
        catch (Exception fault) when (server.Hub.Report(fault))
        {
            Send(new FishServerMessage(server.Hub.Translate(Texts.ServerFault), ConfirmAction.HIDE_LOADING));
        }

        if (Account is not null)
            server.Hub.PlayerOf(Account)?.HelpIfPoor();
    });

    public void Closed() => server.Hub.Run(() => server.Forget(this));

    public void Send<T>(T message)
        where T : IMessage<T, FishServerCode> => Send(T.Code, message.Write());

    public void Send(FishServerCode code, ParameterTable values)
    {
        values[ProtocolTags.CTP_TAG] = code;
        server.Hub.Tell(() => Account, server.Hub.Mishaps.Sending(this, code, client, new(ProtocolTags.OPERATION_CODE_FISH, values)));
    }

    public void Close(CloseReason reason) => client.Close(reason);

    public void Cut() => client.Cut();

    /// <summary>What players do in the water is told to all of them, and answered to nobody: it gets lost only with the link.</summary>
    private static bool GoesOneWay(FishRequestCode code) => code is
        FishRequestCode.MST_CLIENT_SHOOTING or FishRequestCode.MST_CLIENT_FISH_COLLISION or FishRequestCode.MST_CLIENT_SHOOTING_JACKPOT
        or FishRequestCode.MST_CLIENT_KILL_ELECTRIC_FISH or FishRequestCode.MST_CLIENT_USING_ITEM or FishRequestCode.MST_CLIENT_CHANGE_GUN;
}
