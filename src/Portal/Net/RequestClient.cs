using HoaDang.Protocol;

namespace HoaDang.Portal.Net;

/// <summary>Speaks with one server: sends its requests and hands its replies on.</summary>
public abstract class RequestClient<TRequest, TReply>(ServerLink link, ReplyRouter<TReply> replies) : IDisposable
    where TRequest : struct, Enum
    where TReply : struct, Enum
{
    private string? clientAddress;

    /// <summary>Where the handlers of the server's replies are listed.</summary>
    public ReplyRouter<TReply> Replies => replies;

    /// <summary>Whether requests reach the server now.</summary>
    public bool IsConnecting => link is { IsConnected: true, AwaitsLogin: false };

    /// <summary>Sets the address by which the server knows this client; it goes with every request.</summary>
    public void SetClientAddress(string address) => clientAddress = address;

    /// <summary>Sets the server's host and port for the next connection.</summary>
    public void ChangeConnectString(string address) => link.Address = address;

    /// <summary>Runs an action once after the next connecting. While one waits, others are ignored.</summary>
    public void SetConnectCallback(Action action) => link.SetConnectCallback(action);

    public void Connect() => link.Connect();

    public void Disconnect() => link.Disconnect();

    /// <summary>Delivers what has arrived; called once a frame.</summary>
    public void Service() => link.Service();

    public void Dispose()
    {
        link.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>Sends a request; while the server can't take it, it is lost.</summary>
    public void SendOperation(TRequest code, ParameterTable table)
    {
        if (!IsConnecting)
            return;
        Log.Write("request", $"--{code}");
        table[ProtocolTags.CLIENT_ADDRESS_TAG] = clientAddress;
        link.Send(Convert.ToInt32(code, null), table);
    }

    /// <summary>Sends a request that needs no values.</summary>
    public void SendOperation(TRequest code) => SendOperation(code, []);
}
