using HoaDang.Games;
using HoaDang.Portal;
using HoaDang.Portal.Core;
using HoaDang.Portal.Lobby;
using HoaDang.Portal.Net;
using HoaDang.Portal.Popups;
using HoaDang.Portal.Screens;
using HoaDang.Portal.Shop;
using HoaDang.Portal.Startup;
using HoaDang.PracticeServers;
using HoaDang.Protocol;
using HoaDang.Stages;
using HoaDang.Stages.Timing;

namespace HoaDang.Desktop;

/// <summary>The whole client on a stage, with the practice server if it has one.</summary>
public sealed class ClientApp : IAsyncDisposable
{
    public ClientApp(ClientSettings settings, Platform platform, PracticeServer? server = null, ClientKind kind = ClientKind.Portal)
    {
        Server = server;
        Portal = new(settings, platform, AllGames.Make(kind));
        if (kind == ClientKind.Temple)
            Stage.FrameBegan += OpenSecondClient;
        Host = new(Portal);
        server?.Hub.Translate = Portal.Texts.Get;
        var start = new MainApplication(Portal);
        Stage.Scenes.Add(ScreenManager.OutGame, _ => start.Begin());
        Stage.Scenes.Load(ScreenManager.OutGame);
    }

    public PortalContext Portal { get; }

    /// <summary>What a page or program that hosts the client may ask of it.</summary>
    public ConfigScene Host { get; }

    public Stage Stage => Portal.Stage;

    public PracticeServer? Server { get; }

    /// <summary>A client without a window that plays against a practice server of its own, in this process and thread.</summary>
    /// <param name="web">Answers the calls of the start, if not as usual.</param>
    public static ClientApp Headless(Func<Platform, Platform>? change = null, HttpMessageHandler? web = null)
    {
        var clock = new ManualClock();
        var server = PracticeServer.StartWithoutSockets(new() { Clock = clock, Seed = 7 });
        web ??= new InProcessWeb(server.Hub.GameService);
        var platform = Platform.Headless(clock, () => MakePeer(server), web) with { MakeStore = static portal => new PracticeStore(portal) };
        PackageFolder.AddAll(PackageFolder.Find(), platform.Packages);
        return new(new() { LookupUrl = InProcessWeb.LookupUrl }, change?.Invoke(platform) ?? platform, server);
    }

    /// <summary>Connects to the servers in this process.</summary>
    public static ILinkPeer MakePeer(PracticeServer server) => new InProcessPeer(link =>
        link == LinkProfile.Fish2D ? server.Fish2D : link == LinkProfile.Fish3D ? server.Fish3D : server.Hub);

    private void OpenSecondClient()
    {
        // A new player chooses a name first.
        if (Portal.Screens.CurrentScreen != SCREEN_TYPE.LOBBY || Portal.Popups.IsShown<SetNamePopup>())
            return;

        Stage.FrameBegan -= OpenSecondClient;
        Portal.Games.Find(GAME_CODE.KING_SLOT)!.Open();
    }

    public async ValueTask DisposeAsync()
    {
        Portal.Dispose();
        if (Server is not null)
            await Server.DisposeAsync();
    }
}
