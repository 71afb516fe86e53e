using HoaDang.PracticeServers.Fish;
using HoaDang.PracticeServers.Web;
using HoaDang.Protocol.Serving;

namespace HoaDang.PracticeServers;

/// <summary>Every server that a client needs, in this process, for play coins.</summary>
public sealed class PracticeServer : IAsyncDisposable
{
    private readonly WebHost? web;

    private PracticeServer(Hub hub, FishServer fish2D, FishServer fish3D, WebHost? web) =>
        (Hub, Fish2D, Fish3D, this.web) = (hub, fish2D, fish3D, web);

    public Hub Hub { get; }

    public FishServer Fish2D { get; }

    public FishServer Fish3D { get; }

    /// <summary>Where a client asks for the addresses of all servers.</summary>
    /// <exception cref="InvalidOperationException">The server runs without sockets.</exception>
    public Uri LookupUrl => web?.LookupUrl
        ?? throw new InvalidOperationException("This server has no sockets; connect to Hub directly.");

    /// <summary>Starts all servers on free ports of this machine alone.</summary>
    /// <exception cref="FolderInUseException">Another server is using the data folder.</exception>
    /// <exception cref="IOException">The data folder can't be written to.</exception>
    /// <exception cref="UnauthorizedAccessException">The same, for want of rights.</exception>
    public static async Task<PracticeServer> StartAsync(
        PracticeServerOptions options, CancellationToken cancellation = default)
    {
        var server = StartWithoutSockets(options);
        try
        {
            var web = await WebHost
                .StartAsync(options, [server.Hub, server.Fish2D, server.Fish3D], server.Hub, cancellation).ConfigureAwait(false);
            server.Hub.WebAddress = web.Address;
            return new(server.Hub, server.Fish2D, server.Fish3D, web);
        }
        catch
        {
            server.Hub.Dispose();
            throw;
        }
    }

    /// <summary>Starts servers that only clients in this process can reach.</summary>
    /// <exception cref="FolderInUseException">Another server is using the data folder.</exception>
    /// <exception cref="IOException">The data folder can't be written to.</exception>
    /// <exception cref="UnauthorizedAccessException">The same, for want of rights.</exception>
    public static PracticeServer StartWithoutSockets(PracticeServerOptions options)
    {
        var hub = new Hub(options);
        try
        {
            return new(hub, new FishServer(hub, FishGameRules.Fish2D), new FishServer(hub, FishGameRules.Fish3D), web: null);
        }
        catch
        {
            hub.Dispose();
            throw;
        }
    }

    public async ValueTask DisposeAsync()
    {
        Hub.Dispose();
        if (web is not null)
            await web.DisposeAsync().ConfigureAwait(false);
    }
}
