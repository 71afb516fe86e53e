using HoaDang.Protocol;
using HoaDang.Protocol.Serving;

namespace HoaDang.PracticeServers.Tests;

/// <summary>A client without a screen, connected in-process.</summary>
internal sealed class TestClient : ILinkClient
{
    private readonly ILinkSession session;
    private readonly List<ParameterTable> replies = [];

    public TestClient(ILinkServer server) => session = server.Open(this);

    /// <summary>Called with each message, at the moment when it comes.</summary>
    public Action<ParameterTable>? Heard { get; set; }

    public CloseReason? Ended { get; private set; }

    public static string Digest(char digit) => new(digit, 32);

    public static ParameterTable QuickLogin(string device) => new()
    {
        [1] = "",
        [2] = "",
        [3] = device,
        [4] = 3,
        [5] = 1,
        [6] = LOGIN_TYPE.QUICK,
        [7] = "2.0.14",
    };

    public static ParameterTable PasswordLogin(string name, string digest) => new()
    {
        [1] = name,
        [2] = digest,
        [3] = "a-device",
        [4] = 3,
        [5] = 1,
        [6] = LOGIN_TYPE.NORMAL,
        [7] = "2.0.14",
    };

    public void Send(Operation reply)
    {
        var table = FrameFormat.Read(FrameFormat.Write(reply)).Table;
        replies.Add(table);
        Heard?.Invoke(table);
    }

    public void Close(CloseReason reason) => Ended = reason;

    public void Cut() => session.Closed();

    public void Ask(HubRequestCode code, ParameterTable? request = null)
    {
        request ??= [];
        request[ProtocolTags.REQUEST_TAG] = code;
        request[ProtocolTags.CLIENT_ADDRESS_TAG] = "127.0.0.1";
        session.Receive(new(ProtocolTags.BC_REQUEST_CODE, request));
    }

    public void Ask<T>(T request)
        where T : IMessage<T, HubRequestCode> => Ask(T.Code, request.Write());

    public T Take<T>()
        where T : IMessage<T, HubServerCode> => T.Read(Take(T.Code));

    public void SendRaw(Operation operation) => session.Receive(operation);

    /// <summary>Takes the oldest message of a kind; the others stay.</summary>
    public ParameterTable Take(HubServerCode code) => TryTake(code)
        ?? throw new InvalidOperationException(
            $"There is no {code}, only {string.Join(", ", replies.Select(reply => (HubServerCode)reply.Int(127)))}.");

    public ParameterTable? TryTake(HubServerCode code)
    {
        var reply = replies.Find(reply => reply.Int(ProtocolTags.RESPONSE_TAG) == (int)code);
        if (reply is not null)
            replies.Remove(reply);
        return reply;
    }

    public ParameterTable Get(HubServerCode answer, HubRequestCode code, ParameterTable? request = null)
    {
        Ask(code, request);
        return Take(answer);
    }

    /// <summary>Sends a request that must be refused, and returns the text for the player.</summary>
    public string Refused(HubRequestCode code, ParameterTable? request = null) =>
        Get(HubServerCode.MST_SERVER_CONFIRM_MESSAGE, code, request).Text(1);
}
