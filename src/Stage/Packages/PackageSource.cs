using System.Collections.Concurrent;
using System.Net;

namespace HoaDang.Stages.Packages;

/// <summary>Fetches packages and their version list from the package server, a few times if need be.</summary>
public sealed class PackageSource(HttpClient http, TimeProvider time)
{
    /// <summary>How often a file may arrive broken.</summary>
    private const int MostRounds = 3;

    /// <summary>How often a server may say no.</summary>
    private const int MostRefusals = 3;

    private static readonly TimeSpan[] Pauses = [.. new[] { 0.5, 2, 4, 8 }.Select(TimeSpan.FromSeconds)];

    /// <summary>A line that is down for so long ends no download.</summary>
    private static readonly TimeSpan LongestGap = TimeSpan.FromSeconds(20);

    /// <summary>What has come of files whose download has failed: whoever tries again goes on from there.</summary>
    private readonly ConcurrentDictionary<Uri, MemoryStream> begun = [];

    /// <summary>How long the server may say nothing. The network keeps real time, whatever the clock of the program does.</summary>
    public TimeSpan Patience { get; init; } = TimeSpan.FromSeconds(15);

    /// <summary>The folder on the server, with its closing slash.</summary>
    public Uri? Address { get; set; }

    /// <summary>The packages lie on this machine, and only have to be handed over.</summary>
    public bool IsHere => Address is { IsLoopback: true };

    /// <exception cref="HttpRequestException">The last attempt has failed.</exception>
    /// <exception cref="InvalidDataException">The last attempt brought something else.</exception>
    /// <exception cref="TimeoutException">The server has stopped answering.</exception>
    public async Task<T> Fetch<T>(string file, Func<byte[], T> read, Action<float>? progress, CancellationToken stop)
    {
        var address = new Uri(Address ?? throw new InvalidOperationException("Set the address of the package server first."), file);
        for (var round = 1; ; round++)
        {
            try
            {
                return read(await FetchWhole(address, progress, stop));
            }
            catch (InvalidDataException) when (round < MostRounds)
            {
                await Task.Delay(Pauses[round - 1], time, stop);
            }
        }
    }

    /// <summary>Fetches a file piece by piece: on a slow line with gaps, no attempt brings all of a large one.</summary>
    private async Task<byte[]> FetchWhole(Uri address, Action<float>? progress, CancellationToken stop)
    {
        var content = begun.TryRemove(address, out var kept) ? kept : new();
        var reached = content.Length;
        var (failures, gap) = (0, TimeSpan.Zero);
        while (true)
        {
            try
            {
                await Fetch(address, content, progress, stop);
                return content.ToArray();
            }
            catch (Exception e) when (e is HttpRequestException { StatusCode: not HttpStatusCode.NotFound } or IOException or TimeoutException)
            {
                if (content.Length > reached)
                    (failures, gap, reached) = (0, TimeSpan.Zero, content.Length);
                else if (e is TimeoutException)
                    gap += Patience;
                failures++;
                if (gap >= LongestGap || (failures >= MostRefusals && e is HttpRequestException { StatusCode: not null }))
                {
                    begun[address] = content;
                    throw;
                }

                var pause = Pauses[Math.Min(failures, Pauses.Length) - 1];
                gap += pause;
                await Task.Delay(pause, time, stop);
            }
        }
    }

    private async Task Fetch(Uri address, MemoryStream content, Action<float>? progress, CancellationToken stop)
    {
        using var silence = new CancellationTokenSource(Patience);
        using var either = CancellationTokenSource.CreateLinkedTokenSource(stop, silence.Token);
        try
        {
            await Fetch(address, content, progress, () => silence.CancelAfter(Patience), either.Token);
        }
        catch (OperationCanceledException) when (silence.IsCancellationRequested && !stop.IsCancellationRequested)
        {
            throw new TimeoutException($"{address} has stopped answering.");
        }
    }

    /// <summary>Adds what is missing; a server that can't begin in the middle sends all of it again.</summary>
    private async Task Fetch(Uri address, MemoryStream content, Action<float>? progress, Action heard, CancellationToken stop)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, address);
        if (content.Length > 0)
            request.Headers.Range = new(content.Length, null);
        using var reply = await http.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, stop);
        if (reply.StatusCode == HttpStatusCode.RequestedRangeNotSatisfiable)
            return; // Nothing is missing, or the file has changed: who reads it will see.
        reply.EnsureSuccessStatusCode();
        if (reply.StatusCode != HttpStatusCode.PartialContent || reply.Content.Headers.ContentRange?.From != content.Length)
            content.SetLength(0);
        var length = content.Length + reply.Content.Headers.ContentLength;
        if (length > Package.LargestSize)
            throw new InvalidDataException($"{address} is too large.");

        await using var stream = await reply.Content.ReadAsStreamAsync(stop);
        var part = new byte[64 << 10];
        while (await stream.ReadAsync(part, stop) is > 0 and var count)
        {
            heard();
            content.Write(part, 0, count);
            if (content.Length > Package.LargestSize)
                throw new InvalidDataException($"{address} is too large.");
            if (length > 0)
                progress?.Invoke(Math.Min(1, (float)content.Length / length.Value));
        }
    }
}
