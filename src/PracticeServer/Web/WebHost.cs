using System.Net;
using System.Reflection;
using HoaDang.PracticeServers.Shop;
using HoaDang.Protocol;
using HoaDang.Protocol.Serving;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace HoaDang.PracticeServers.Web;

/// <summary>Opens one port for the lookup and the packages, and one for each game server.</summary>
internal sealed class WebHost : IAsyncDisposable
{
    private const string LookupPath = "/api/myip/get";
    private const string PackagePath = "/packages";
    private const string BannerPath = "/banners";

    // Forms and handshakes are short; larger bodies are refused before they are read.
    private const int LargestBody = 64 * 1024;
    private const int MostLinks = 200;

    private readonly PracticeServerOptions options;
    private readonly WebApplication app;
    private readonly ListenOptions?[] ports = new ListenOptions?[4];
    private readonly ILinkServer[] links;
    private readonly Hub hub;

    private WebHost(PracticeServerOptions options, ILinkServer[] links, Hub hub)
    {
        this.options = options;
        this.links = links;
        this.hub = hub;
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.Services.AddSingleton<IHostLifetime, ClientsLifetime>();
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = LargestBody;
            kestrel.Limits.MaxConcurrentUpgradedConnections = MostLinks;
            for (var at = 0; at < ports.Length; at++)
            {
                var index = at;
                kestrel.Listen(IPAddress.Loopback, 0, port => ports[index] = port);
            }
        });
        app = builder.Build();
        app.UseWebSockets();
        app.Run(Answer);
    }

    public Uri Address => new($"http://{AddressOf(0)}/");

    public Uri LookupUrl => new(Address, LookupPath);

    /// <param name="links">The hub, the 2D and the 3D fish server.</param>
    public static async Task<WebHost> StartAsync(
        PracticeServerOptions options, ILinkServer[] links, Hub hub, CancellationToken cancellation)
    {
        var host = new WebHost(options, links, hub);
        await host.app.StartAsync(cancellation).ConfigureAwait(false);
        return host;
    }

    public ValueTask DisposeAsync() => app.DisposeAsync();

    private string AddressOf(int port) => ports[port]!.IPEndPoint!.ToString();

    private Task Answer(HttpContext context)
    {
        // A page in the player's browser may not talk to a server on the player's machine.
        if (context.Request.Headers.Origin.Count > 0)
            return Refuse(context, StatusCodes.Status403Forbidden);

        var port = Array.FindIndex(ports, port => port!.IPEndPoint!.Port == context.Connection.LocalPort);
        if (port > 0)
            return ServeLink(context, links[port - 1]);

        var path = context.Request.Path;
        if (path == LookupPath)
            return AnswerLookup(context);
        if (path.StartsWithSegments(PackagePath, out var package))
            return SendPackage(context, package);
        if (path.StartsWithSegments(BannerPath, out var banner))
            return SendBanner(context, banner);
        if (path.StartsWithSegments(Agents.PagePath, out var agent) && Agents.WritePage(agent.Value?.TrimStart('/') ?? "") is { } page)
        {
            context.Response.ContentType = "text/html; charset=utf-8";
            return context.Response.WriteAsync(page);
        }

        return AnswerGame(context);
    }

    /// <summary>Answers a call to the game's web service.</summary>
    private async Task AnswerGame(HttpContext context)
    {
        var request = context.Request;
        if (!HttpMethods.IsPost(request.Method) || !request.HasFormContentType)
        {
            await Refuse(context, StatusCodes.Status404NotFound).ConfigureAwait(false);
            return;
        }

        IFormCollection form;
        try
        {
            form = await request.ReadFormAsync().ConfigureAwait(false);
        }
        catch (InvalidDataException)
        {
            await Refuse(context, StatusCodes.Status400BadRequest).ConfigureAwait(false);
            return;
        }

        var answer = hub.GameService.Answer(new(
            new(Address, request.Path.Value),
            form.ToDictionary(static field => field.Key, static field => field.Value.ToString()),
            request.Headers.Cookie.ToString(),
            request.Headers["device-client-id"].ToString(),
            request.Headers["domain"].ToString()));
        if (hub.GameService.IsSilent)
            await Task.Delay(Timeout.InfiniteTimeSpan, context.RequestAborted).ConfigureAwait(false);
        if (answer is null)
        {
            await Refuse(context, StatusCodes.Status404NotFound).ConfigureAwait(false);
            return;
        }

        if (answer.SetCookie is { } cookie)
            context.Response.Headers.SetCookie = cookie;
        context.Response.ContentType = "application/json; charset=utf-8";
        await context.Response.WriteAsync(answer.Json).ConfigureAwait(false);
    }

    private static Task Refuse(HttpContext context, int status)
    {
        context.Response.StatusCode = status;
        return Task.CompletedTask;
    }

    private async Task ServeLink(HttpContext context, ILinkServer server)
    {
        if (!context.WebSockets.IsWebSocketRequest)
        {
            await Refuse(context, StatusCodes.Status400BadRequest).ConfigureAwait(false);
            return;
        }

        using var socket = await context.WebSockets.AcceptWebSocketAsync().ConfigureAwait(false);
        try
        {
            await WebSocketServing.Serve(socket, server, app.Lifetime.ApplicationStopping).ConfigureAwait(false);
        }
        catch (Exception fault)
        {
            // The player's client comes back by itself; whoever looks after the server needs to know why it had to.
            Log.Warn("server", $"A connection ended on a fault. {fault}");
            throw;
        }
    }

    private Task AnswerLookup(HttpContext context)
    {
        if (!HttpMethods.IsPost(context.Request.Method))
            return Refuse(context, StatusCodes.Status405MethodNotAllowed);

        var reply = new LookupReply(
            context.Connection.RemoteIpAddress?.ToString() ?? "",
            Seal(AddressOf(1)),
            Seal(new Uri(Address, PackagePath + "/").ToString()),
            Seal(AddressOf(2)),
            Seal(AddressOf(3)));
        context.Response.ContentType = "application/json; charset=utf-8";
        return context.Response.WriteAsync(hub.Mishaps.SayOnWeb(ServerJson.Write(reply)));
    }

    private string Seal(string text) => TextCipher.Encrypt(text, options.PassPhrase, options.CipherSalt);

    // There is one set of packages, whatever folder the client names for its version.
    private Task SendPackage(HttpContext context, PathString path)
    {
        var name = path.Value?.Split('/').LastOrDefault() ?? "";
        if (options.PackageFolder is not { } folder || name.Length == 0 || name != Path.GetFileName(name))
            return Refuse(context, StatusCodes.Status404NotFound);

        options.MendPackage(name);
        var file = Path.Combine(folder, name);
        return File.Exists(file) ? context.Response.SendFileAsync(file) : Refuse(context, StatusCodes.Status404NotFound);
    }

    private static async Task SendBanner(HttpContext context, PathString path)
    {
        var name = $"{nameof(HoaDang)}.PracticeServers.Banners.banner_{path.Value?.TrimStart('/')}";
        var picture = Assembly.GetExecutingAssembly().GetManifestResourceStream(name);
        if (picture is null)
        {
            await Refuse(context, StatusCodes.Status404NotFound).ConfigureAwait(false);
            return;
        }

        await using (picture.ConfigureAwait(false))
        {
            context.Response.ContentType = "image/webp";
            context.Response.ContentLength = picture.Length;
            await picture.CopyToAsync(context.Response.Body).ConfigureAwait(false);
        }
    }
}
