using HoaDang.Protocol;
using HoaDang.Protocol.Serving;

namespace HoaDang.Portal.Net;

/// <summary>Connects to a server in the same process, frame by frame as over a network, but at once.</summary>
/// <param name="find">Names the server of a link.</param>
public sealed class InProcessPeer(Func<LinkProfile, ILinkServer> find) : ILinkPeer, ILinkClient
{
    private ILinkSession? session;

    public InProcessPeer(ILinkServer server)
        : this(_ => server)
    {
    }

    public LinkInbox Inbox { get; } = new();

    public void Connect(string address, LinkProfile profile)
    {
        Inbox.Add(LinkStatus.Connected);
        session = find(profile).Open(this);
    }

    public void Send(byte[] frame)
    {
        try
        {
            session?.Receive(frame);
        }
        catch (BadFrameException)
        {
            Close(CloseReason.Refused);
        }
    }

    public void Send(Operation reply) => Inbox.Add(FrameFormat.Write(reply));

    public void Close(CloseReason reason) => Inbox.Add(reason.ToStatus());

    public void Cut()
    {
        Inbox.Add(LinkStatus.ReceiveFailure);
        Dispose();
    }

    public void Dispose()
    {
        session?.Closed();
        session = null;
    }
}
