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
    /// <summary>Takes a request. A <see cref="BadReplyException"/> refuses it whole and keeps the connection.</summary>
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

    /// <summary>Breaks the connection off without a word, as a bad network does.</summary>
    void Cut();
}

public static class LinkSessions
{
    /// <summary>Hands a frame to a session.</summary>
    /// <exception cref="BadFrameException">The frame is no operation: whoever sent it speaks another language.</exception>
    public static void Receive(this ILinkSession session, ReadOnlyMemory<byte> frame)
    {
        var request = FrameFormat.Read(frame);
        try
        {
            session.Receive(request);
        }
        catch (BadReplyException problem)
        {
            Log.Warn("server", $"A request is refused. {problem.Message}");
        }
    }
}
