using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using HoaDang.Protocol;

namespace HoaDang.Portal.Net;

/// <summary>Keeps what the network's threads bring until the game's thread asks for it.</summary>
public sealed class LinkInbox
{
    private readonly ConcurrentQueue<object> arrived = [];

    public int Count => arrived.Count;

    public void Add(LinkStatus status) => arrived.Enqueue(status);

    /// <summary>Takes a frame whole, or refuses it with a line in the log.</summary>
    public void Add(ReadOnlyMemory<byte> frame)
    {
        try
        {
            arrived.Enqueue(FrameFormat.Read(frame));
        }
        catch (BadFrameException problem)
        {
            Log.Warn("link", $"A reply is refused. {problem.Message}");
        }
    }

    /// <summary>Takes the oldest <see cref="LinkStatus"/> or <see cref="Operation"/>.</summary>
    public bool TryTake([NotNullWhen(true)] out object? next) => arrived.TryDequeue(out next);
}
