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
        using var ended = CancellationTokenSource.CreateLinkedTokenSource(stop);
        var client = new Client(ended);
        var sending = client.SendQueued(socket, ended.Token);
        var session = server.Open(client);
        try
        {
            while (await FrameSocket.Receive(socket, FrameFormat.LargestRequest, ended.Token).ConfigureAwait(false)
                is { } frame)
            {
                session.Receive(FrameFormat.Read(frame));
            }

            client.Close(CloseReason.Closed);
        }
        catch (BadFrameException problem)
        {
            Log.Warn("server", $"A client is let go. {problem.Message}");
            client.Close(CloseReason.Refused);
        }
        catch (Exception problem) when (problem is WebSocketException or OperationCanceledException)
        {
            // The client is gone, or the server stops.
            await ended.CancelAsync().ConfigureAwait(false);
        }
        finally
        {
            session.Closed();
            ended.CancelAfter(ClosingTime);
            await sending.ConfigureAwait(false);
        }
    }

    private sealed class Client(CancellationTokenSource ended) : ILinkClient
    {
        private readonly Channel<byte[]> queue = Channel.CreateBounded<byte[]>(LongestQueue);
        private CloseReason closing = CloseReason.Closed;

        public void Send(Operation reply)
        {
            if (queue.Writer.TryWrite(FrameFormat.Write(reply)) || queue.Reader.Completion.IsCompleted)
                return;
            if (queue.Reader.Count >= LongestQueue)
                Abandon();
        }

        public void Close(CloseReason reason)
        {
            closing = reason;
            queue.Writer.TryComplete();
        }

        public async Task SendQueued(WebSocket socket, CancellationToken stop)
        {
            try
            {
                await foreach (var frame in queue.Reader.ReadAllAsync(stop).ConfigureAwait(false))
                    await socket.SendAsync(frame, WebSocketMessageType.Binary, true, stop).ConfigureAwait(false);
                await socket.CloseOutputAsync((WebSocketCloseStatus)closing, null, stop).ConfigureAwait(false);
            }
            catch (Exception problem) when (problem is WebSocketException or OperationCanceledException)
            {
                queue.Writer.TryComplete();
            }
        }

        private void Abandon()
        {
            Log.Warn("server", "A client that doesn't read its replies is let go.");
            ended.Cancel();
        }
    }
}
