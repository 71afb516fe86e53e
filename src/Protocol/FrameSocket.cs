using System.Buffers;
using System.Net.WebSockets;

namespace HoaDang.Protocol;

/// <summary>Receives whole frames from a WebSocket.</summary>
public static class FrameSocket
{
    /// <summary>Waits for the next frame; null when the other side has closed.</summary>
    /// <exception cref="BadFrameException">The frame is text or larger than allowed.</exception>
    /// <exception cref="WebSocketException">The connection is broken.</exception>
    public static async Task<byte[]?> Receive(WebSocket socket, int largest, CancellationToken stop)
    {
        var frame = new ArrayBufferWriter<byte>(4096);
        while (true)
        {
            var part = await socket.ReceiveAsync(frame.GetMemory(4096), stop).ConfigureAwait(false);
            if (part.MessageType == WebSocketMessageType.Close)
                return null;
            if (part.MessageType != WebSocketMessageType.Binary)
                throw new BadFrameException("The frame is text.");
            frame.Advance(part.Count);
            if (frame.WrittenCount > largest)
                throw new BadFrameException($"The frame is larger than {largest} bytes.");
            if (part.EndOfMessage)
                return frame.WrittenSpan.ToArray();
        }
    }
}
