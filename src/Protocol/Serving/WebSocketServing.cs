using System.Net.WebSockets;
using System.Threading.Channels;

namespace HoaDang.Protocol.Serving;

/// <summary>Serves one client over a WebSocket that has been accepted.</summary>
public static class WebSocketServing
{
    // A client that doesn't read is let go before its replies fill the memory.
    private const int LongestQueue = 4096;

    private static readonly TimeSpan ClosingTime = TimeSpan.FromSeconds(5);

    /// <summary>Runs the connection until either side ends it.</summary>
    public static async Task Serve(WebSocket socket, ILinkServer server, CancellationToken stop)
    {
        var client = new Client(socket);
        var receiving = Receive(socket, client, server.Open(client), stop);
        var sending = client.SendQueued(stop);
        await Task.WhenAny(receiving, sending).ConfigureAwait(false);

        client.Close(CloseReason.Closed);
        var both = Task.WhenAll(receiving, sending);
        if (await Task.WhenAny(both, Task.Delay(ClosingTime, CancellationToken.None)).ConfigureAwait(false) != both)
            socket.Abort();
        await both.ConfigureAwait(false);
    }

    private static async Task Receive(WebSocket socket, Client client, ILinkSession session, CancellationToken stop)
    {
        try
        {
            while (await FrameSocket.Receive(socket, FrameFormat.LargestRequest, stop).ConfigureAwait(false) is { } frame)
                session.Receive(frame);
        }
        catch (BadFrameException problem)
        {
            Log.Warn("server", $"A client is let go. {problem.Message}");
            client.Close(CloseReason.Refused);
        }
        catch (Exception problem) when (problem is WebSocketException or OperationCanceledException)
        {
            // The client is gone without a word, or the server stops.
        }
        finally
        {
            session.Closed();
        }
    }

    private sealed class Client(WebSocket socket) : ILinkClient
    {
        private readonly Channel<byte[]> queue = Channel.CreateBounded<byte[]>(LongestQueue);
        private int closing;

        public void Send(Operation reply)
        {
            if (queue.Writer.TryWrite(FrameFormat.Write(reply)) || closing != 0)
                return;
            Log.Warn("server", "A client that doesn't read its replies is let go.");
            socket.Abort();
        }

        public void Close(CloseReason reason)
        {
            if (Interlocked.CompareExchange(ref closing, (int)reason, 0) == 0)
                queue.Writer.Complete();
        }

        public void Cut() => socket.Abort();

        public async Task SendQueued(CancellationToken stop)
        {
            try
            {
                await foreach (var frame in queue.Reader.ReadAllAsync(stop).ConfigureAwait(false))
                    await socket.SendAsync(frame, WebSocketMessageType.Binary, true, stop).ConfigureAwait(false);
                await socket.CloseOutputAsync((WebSocketCloseStatus)closing, null, stop).ConfigureAwait(false);
            }
            catch (Exception problem) when (problem is WebSocketException or OperationCanceledException)
            {
                // The receiving side learns of the end, too.
            }
        }
    }
}
