using System.Diagnostics.CodeAnalysis;
using System.Threading.Channels;
using HoaDang.Protocol;

namespace HoaDang.Portal.Net;

/// <summary>Keeps what the network's threads bring until the game's thread asks for it.</summary>
public sealed class LinkInbox
{
    private readonly Channel<object> arrived = Channel.CreateUnbounded<object>();

    public int Count => arrived.Reader.Count;

    public void Add(LinkStatus status) => arrived.Writer.TryWrite(status);

    /// <summary>Takes a frame whole, or refuses it with a line in the log.</summary>
    public void Add(ReadOnlyMemory<byte> frame)
    {
        try
        {
            arrived.Writer.TryWrite(FrameFormat.Read(frame));
        }
        catch (BadFrameException problem)
        {
            Log.Warn("link", $"A reply is refused. {problem.Message}");
        }
    }

    /// <summary>Takes the oldest <see cref="LinkStatus"/> or <see cref="Operation"/>.</summary>
    public bool TryTake([NotNullWhen(true)] out object? next) => arrived.Reader.TryRead(out next);

    /// <summary>Waits for the next arrival, for programs that have no frames.</summary>
    public ValueTask<object> Take(CancellationToken stop) => arrived.Reader.ReadAsync(stop);
}
