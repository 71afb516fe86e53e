using HoaDang.Portal.Net;

namespace HoaDang.Portal.Tests.Net;

/// <summary>A peer whose news the test writes.</summary>
internal sealed class ScriptedPeer : ILinkPeer
{
    public LinkInbox Inbox { get; } = new();

    public bool Dropped { get; private set; }

    public void Connect(string address, LinkProfile profile)
    {
    }

    public void Send(byte[] frame)
    {
    }

    public void Dispose() => Dropped = true;
}
