using System.Net;

namespace HoaDang.Stages.Packages;

/// <summary>Fetches packages and their version list from the package server, a few times if need be.</summary>
public sealed class PackageSource(HttpClient http, TimeProvider time)
{
    private static readonly TimeSpan[] Pauses = [TimeSpan.FromSeconds(0.5), TimeSpan.FromSeconds(2)];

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
        for (var attempt = 0; ; attempt++)
        {
            try
            {
                return read(await Fetch(address, progress, stop));
            }
            catch (Exception e) when (e is HttpRequestException or IOException or InvalidDataException
                && attempt < Pauses.Length && e is not HttpRequestException { StatusCode: HttpStatusCode.NotFound })
            {
                await Task.Delay(Pauses[attempt], time, stop);
            }
        }
    }

    private async Task<byte[]> Fetch(Uri address, Action<float>? progress, CancellationToken stop)
    {
        using var silence = new CancellationTokenSource(Patience);
        using var either = CancellationTokenSource.CreateLinkedTokenSource(stop, silence.Token);
        try
        {
            return await Fetch(address, progress, () => silence.CancelAfter(Patience), either.Token);
        }
        catch (OperationCanceledException) when (silence.IsCancellationRequested && !stop.IsCancellationRequested)
        {
            throw new TimeoutException($"{address} has stopped answering.");
        }
    }

    private async Task<byte[]> Fetch(Uri address, Action<float>? progress, Action heard, CancellationToken stop)
    {
        using var reply = await http.GetAsync(address, HttpCompletionOption.ResponseHeadersRead, stop);
        reply.EnsureSuccessStatusCode();
        var length = reply.Content.Headers.ContentLength;
        if (length > Package.LargestSize)
            throw new InvalidDataException($"{address} is too large.");

        await using var stream = await reply.Content.ReadAsStreamAsync(stop);
        var content = new MemoryStream((int)(length ?? 0));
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

        return content.ToArray();
    }
}
