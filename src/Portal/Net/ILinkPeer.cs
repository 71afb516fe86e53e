namespace HoaDang.Portal.Net;

/// <summary>Carries the frames of one connection attempt. Disposing it ends the connection.</summary>
public interface ILinkPeer : IDisposable
{
    /// <summary>What has arrived and waits for the next frame of the stage.</summary>
    LinkInbox Inbox { get; }

    /// <summary>Starts connecting; the inbox tells the outcome.</summary>
    /// <param name="address">A host and a port, such as "127.0.0.1:4530".</param>
    void Connect(string address, LinkProfile profile);

    void Send(byte[] frame);
}
