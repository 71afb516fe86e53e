using System.Net.WebSockets;
using System.Threading.Channels;
using HoaDang.Protocol;

namespace HoaDang.Portal.Net;

/// <summary>Connects to a server over the network, with TLS unless the server runs on this machine.</summary>
public sealed class WebSocketPeer : ILinkPeer
{
    private static readonly TimeSpan LongestConnecting = TimeSpan.FromSeconds(10);
    private static readonly TimeSpan LongestFarewell = TimeSpan.FromSeconds(2);

    private readonly Channel<byte[]> outgoing = Channel.CreateUnbounded<byte[]>();
    private readonly CancellationTokenSource dropped = new();

    public LinkInbox Inbox { get; } = new();

    /// <summary>After so long without a word, the server is asked whether it is there.</summary>
    public TimeSpan PingInterval { get; init; } = TimeSpan.FromSeconds(10);

    /// <summary>A server that doesn't answer that within this time is lost, as after a sleep or in another network.</summary>
    public TimeSpan LongestSilence { get; init; } = TimeSpan.FromSeconds(15);

    public static Uri ToUri(string address, string applicationName)
    {
        var plain = new Uri($"ws://{address}/{applicationName}");
        return plain.IsLoopback ? plain : new Uri($"wss://{address}/{applicationName}");
    }

    public void Connect(string address, LinkProfile profile) => Task.Run(() => Run(address, profile));

    public void Send(byte[] frame) => outgoing.Writer.TryWrite(frame);

    /// <summary>Lets what was sent go out, says goodbye and ends the connection.</summary>
    public void Dispose()
    {
        outgoing.Writer.TryComplete();
        dropped.CancelAfter(LongestFarewell);
    }

    private async Task Run(string address, LinkProfile profile)
    {
        using var socket = new ClientWebSocket();
        if (!await Open(socket, address, profile).ConfigureAwait(false))
            return;
        Inbox.Add(LinkStatus.Connected);
        var sending = SendQueued(socket);
        Inbox.Add(await ReceiveAll(socket).ConfigureAwait(false));
        outgoing.Writer.TryComplete();
        await sending.ConfigureAwait(false);
    }

    private async Task<bool> Open(ClientWebSocket socket, string address, LinkProfile profile)
    {
        try
        {
            var uri = ToUri(address, profile.ApplicationName);
            socket.Options.KeepAliveInterval = PingInterval;
            socket.Options.KeepAliveTimeout = LongestSilence;
            if (uri.IsLoopback)
                socket.Options.Proxy = null; // As WebHandler does.
            using var limit = CancellationTokenSource.CreateLinkedTokenSource(dropped.Token);
            limit.CancelAfter(LongestConnecting);
            await socket.ConnectAsync(uri, limit.Token).ConfigureAwait(false);
            return true;
        }
        catch (OperationCanceledException)
        {
            Inbox.Add(LinkStatus.TimedOut);
        }
        catch (Exception problem) when (problem is WebSocketException or UriFormatException)
        {
            Log.Warn(profile.Name, $"No connection to {address}. {problem.GetBaseException().Message}");
            Inbox.Add(LinkStatus.Disconnected);
        }

        return false;
    }

    private async Task SendQueued(ClientWebSocket socket)
    {
        try
        {
            await foreach (var frame in outgoing.Reader.ReadAllAsync(dropped.Token).ConfigureAwait(false))
                await socket.SendAsync(frame, WebSocketMessageType.Binary, true, dropped.Token).ConfigureAwait(false);
            await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, dropped.Token).ConfigureAwait(false);
        }
        catch (Exception problem) when (problem is WebSocketException or OperationCanceledException)
        {
            // The receiving side learns of the end, too.
        }
    }

    private async Task<LinkStatus> ReceiveAll(ClientWebSocket socket)
    {
        try
        {
            while (await FrameSocket.Receive(socket, FrameFormat.LargestReply, dropped.Token).ConfigureAwait(false)
                is { } frame)
            {
                Inbox.Add(frame);
            }

            return ((CloseReason)(socket.CloseStatus ?? WebSocketCloseStatus.NormalClosure)).ToStatus();
        }
        catch (Exception problem) when (problem is WebSocketException or OperationCanceledException or BadFrameException)
        {
            // Who has said goodbye needs no answer to it: a server that ends with the client doesn't wait to give one.
            if (!outgoing.Reader.Completion.IsCompleted)
                Log.Warn("link", $"The connection broke. {problem.Message}");
            return LinkStatus.ReceiveFailure;
        }
    }
}
