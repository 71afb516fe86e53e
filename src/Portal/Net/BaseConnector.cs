using System.Net;
using System.Net.Http.Headers;
using HoaDang.Stages.Timing;

namespace HoaDang.Portal.Net;

/// <summary>Makes HTTP calls with the client's headers and keeps the session cookie.</summary>
/// <remarks>Each call ends with exactly one result, which <see cref="Service"/> delivers on the game's thread.</remarks>
public abstract class BaseConnector(ClientIdentity identity, TimeProvider clock, HttpMessageHandler? handler = null) : IDisposable
{
    private const int LargestBody = 4 * 1024 * 1024;

    private static readonly TimeSpan LongestCall = TimeSpan.FromSeconds(10);

    private readonly List<Call> calls = [];
    private (DateTimeOffset Date, Moment Told) server = (clock.GetUtcNow(), new(clock));

    // The session cookie is ours to keep and send. The time limit is, too: it follows the game's clock.
    private readonly HttpClient http = new(handler ?? new WebHandler())
    {
        MaxResponseContentBufferSize = LargestBody,
        Timeout = Timeout.InfiniteTimeSpan,
    };

    /// <summary>The value of the session cookie last received.</summary>
    public string Cookies { get; set; } = "";

    public string CookieName { get; set; } = "";

    public string DomainName { get; set; } = "";

    /// <summary>The language in which the server should answer.</summary>
    public string Language { get; set; } = "vni";

    /// <summary>The time by the servers' clock, as far as their answers have told it; a player's own clock may be wrong.</summary>
    public DateTimeOffset ServerNow => server.Date + server.Told.Ago;

    protected ClientIdentity Identity => identity;

    /// <summary>Delivers the results that are there, and gives up calls without an answer.</summary>
    public void Service()
    {
        foreach (var call in calls.ToArray())
        {
            if (call.Answer.IsCompleted)
                Finish(call, Take(call));
            else if (clock.GetElapsedTime(call.Started) >= LongestCall)
                Finish(call, ResponseData.Failure(ResponseData.ConnectionLost));
        }
    }

    public void Dispose()
    {
        foreach (var call in calls)
            call.Stop.Cancel();
        http.Dispose();
        GC.SuppressFinalize(this);
    }

    protected void Post(Uri url, bool sendCookie, Action<ResponseData> done, params (string Name, string Value)[] fields)
    {
        var request = new HttpRequestMessage(HttpMethod.Post, url)
        {
            Content = new FormUrlEncodedContent(fields.Select(field => KeyValuePair.Create(field.Name, field.Value))),
        };
        Add(request.Headers, "client-version", identity.Version);
        Add(request.Headers, "language", Language);
        Add(request.Headers, "os-type", $"{ClientIdentity.PlatformId}");
        Add(request.Headers, "device-client-id", identity.DeviceId);
        Add(request.Headers, "domain", DomainName);
        if (sendCookie)
            Add(request.Headers, "Cookie", $"{CookieName}={Cookies}");
        Start(request, done);
    }

    /// <summary>Fetches a file, such as a picture; nothing if that fails.</summary>
    public void GetFile(Uri url, Action<byte[]?> done) =>
        Start(new(HttpMethod.Get, url), result => done(result.ErrorCode == 0 ? result.File : null));

    protected void Get(Uri url, Action<ResponseData> done) => Start(new(HttpMethod.Get, url), done);

    private static void Add(HttpRequestHeaders headers, string name, string value) =>
        headers.TryAddWithoutValidation(name, value);

    private void Start(HttpRequestMessage request, Action<ResponseData> done)
    {
        var stop = new CancellationTokenSource();
        calls.Add(new(request.RequestUri!, Ask(request, stop.Token), clock.GetTimestamp(), stop, done));
    }

    private async Task<Answer> Ask(HttpRequestMessage request, CancellationToken stop)
    {
        using (request)
        {
            using var response = await http.SendAsync(request, stop).ConfigureAwait(false);
            var cookies = response.Headers.TryGetValues("Set-Cookie", out var values) ? values.ToArray() : [];
            return new(response.StatusCode, await response.Content.ReadAsByteArrayAsync(stop).ConfigureAwait(false), cookies, response.Headers.Date);
        }
    }

    private ResponseData Take(Call call)
    {
        if (!call.Answer.IsCompletedSuccessfully)
            return Fail(call, call.Answer.Exception?.InnerException?.Message ?? ResponseData.ConnectionLost);

        var answer = call.Answer.Result;
        if (answer.Date is { } date)
            server = (date, new(clock));
        Cookies = CookieReader.Read(answer.SetCookies, CookieName) ?? Cookies;
        return (int)answer.Status is >= 200 and < 300
            ? new() { File = answer.Body }
            : Fail(call, $"{(int)answer.Status} {answer.Status}");
    }

    private static ResponseData Fail(Call call, string problem)
    {
        // What follows the path may hold a token.
        Log.Warn("http", $"{call.Url.GetComponents(UriComponents.SchemeAndServer | UriComponents.Path, UriFormat.UriEscaped)}__{problem}");
        return ResponseData.Failure(problem);
    }

    private void Finish(Call call, ResponseData result)
    {
        calls.Remove(call);
        call.Stop.Cancel();
        call.Stop.Dispose();
        call.Done(result);
    }

    private sealed record Call(
        Uri Url, Task<Answer> Answer, long Started, CancellationTokenSource Stop, Action<ResponseData> Done);

    private sealed record Answer(HttpStatusCode Status, byte[] Body, string[] SetCookies, DateTimeOffset? Date);
}
