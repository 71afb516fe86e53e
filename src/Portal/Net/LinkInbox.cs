using System.Diagnostics.CodeAnalysis;
using System.Threading.Channels;
using HoaDang.Protocol;

namespace HoaDang.Portal.Net;

/// <summary>Keeps what the network's threads bring until the game's thread asks for it.</summary>
public sealed class LinkInbox
{
    private readonly Channel<(object News, long Time)> arrived = Channel.CreateUnbounded<(object News, long Time)>();

    /// <summary>Stamps what arrives; set before anything does.</summary>
    public TimeProvider? Clock { get; set; }

    public int Count => arrived.Reader.Count;

    public void Add(LinkStatus status) => Add((object)status);

    /// <summary>Takes a frame whole, or refuses it with a line in the log.</summary>
    public void Add(ReadOnlyMemory<byte> frame)
    {
        try
        {
            Add(FrameFormat.Read(frame));
        }
        catch (BadFrameException problem)
        {
            Log.Warn("link", $"A reply is refused. {problem.Message}");
        }
    }

    /// <summary>Takes the oldest <see cref="LinkStatus"/> or <see cref="Operation"/>.</summary>
    /// <param name="waited">How long it has lain here.</param>
    public bool TryTake([NotNullWhen(true)] out object? next, out TimeSpan waited)
    {
        var isThere = arrived.Reader.TryRead(out var oldest);
        (next, waited) = isThere ? (oldest.News, Clock?.GetElapsedTime(oldest.Time) ?? default) : default;
        return isThere;
    }

    /// <summary>Waits for the next arrival, for programs that have no frames.</summary>
    public async ValueTask<object> Take(CancellationToken stop) => (await arrived.Reader.ReadAsync(stop).ConfigureAwait(false)).News;

    private void Add(object news) => arrived.Writer.TryWrite((news, Clock?.GetTimestamp() ?? 0));
}
