using HoaDang.Protocol;
using HoaDang.Protocol.Serving;

namespace HoaDang.PracticeServers.Tests;

/// <summary>A client of a fish server without a screen, connected in-process.</summary>
internal sealed class FishTestClient : ILinkClient
{
    private readonly ILinkSession session;
    private readonly List<ParameterTable> replies = [];

    public FishTestClient(ILinkServer server) => session = server.Open(this);

    public void Send(Operation reply) => replies.Add(FrameFormat.Read(FrameFormat.Write(reply)).Table);

    public void Close(CloseReason reason)
    {
    }

    public void Cut() => session.Closed();

    public void Clear() => replies.Clear();

    public void Ask(FishRequestCode code, ParameterTable? request = null)
    {
        request ??= [];
        request[ProtocolTags.REQUEST_TAG] = code;
        session.Receive(new(ProtocolTags.BC_REQUEST_CODE, request));
    }

    public void Ask<T>(T request)
        where T : IMessage<T, FishRequestCode> => Ask(T.Code, request.Write());

    /// <summary>Takes the oldest message of a kind; the others stay.</summary>
    public T Take<T>()
        where T : IMessage<T, FishServerCode> => T.Read(TryTake(T.Code) ?? throw new InvalidOperationException(
            $"There is no {T.Code}, only {string.Join(", ", replies.Select(static reply => (FishServerCode)reply.Int(ProtocolTags.CTP_TAG)))}."));

    public ParameterTable? TryTake(FishServerCode code)
    {
        var reply = replies.Find(reply => reply.Int(ProtocolTags.CTP_TAG) == (int)code);
        if (reply is not null)
            replies.Remove(reply);
        return reply;
    }
}
