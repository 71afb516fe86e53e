namespace HoaDang.Portal.Net;

/// <summary>Calls servers elsewhere through the system's proxy, and those on this machine without: it may be named for them, too.</summary>
/// <remarks>The proxy itself stays the system's: only then is the next one tried where it names several.</remarks>
public sealed class WebHandler : HttpMessageHandler
{
    private readonly HttpMessageInvoker here = new(new SocketsHttpHandler { UseCookies = false, UseProxy = false });
    private readonly HttpMessageInvoker elsewhere = new(new SocketsHttpHandler { UseCookies = false });

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken) =>
        (request.RequestUri is { IsLoopback: true } ? here : elsewhere).SendAsync(request, cancellationToken);

    protected override void Dispose(bool disposing)
    {
        here.Dispose();
        elsewhere.Dispose();
        base.Dispose(disposing);
    }
}
