namespace HoaDang.Protocol.Serving;

/// <summary>A server as its connections see it, whatever carries them.</summary>
public interface ILinkServer
{
    /// <summary>Called once for each client that connects.</summary>
    ILinkSession Open(ILinkClient client);
}

/// <summary>What a server keeps for one connection. Calls for one connection never overlap.</summary>
public interface ILinkSession
{
    void Receive(Operation request);

    /// <summary>Called once at the end, whichever side ended it.</summary>
    void Closed();
}

/// <summary>The client at the other end of a connection. Any thread may call it, at any time.</summary>
public interface ILinkClient
{
    /// <summary>Queues a reply; after the end of the connection it does nothing.</summary>
    void Send(Operation reply);

    /// <summary>Ends the connection when what was queued before has been sent.</summary>
    void Close(CloseReason reason);
}
