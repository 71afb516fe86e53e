using System.Text.Json;
using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;

namespace HoaDang.Portal.Startup;

/// <summary>Finds the servers, brings in the first packages, and opens the login or the lobby.</summary>
public sealed class MainApplication(Node root, PortalContext portal, StartState state) : View(root)
{
    private static readonly string[] FirstPackages = ["Lobby", "Common", "InGame", "Slot", "TaiXiu"];

    public static MainApplication Begin(PortalContext portal, StartState state) =>
        new(portal.UI.Root.AddChild(nameof(MainApplication)), portal, state);

    protected override void OnStarted()
    {
        if (state.Started)
            ShowFirstScreen();
        else
            AskForServers();
    }

    private void AskForServers()
    {
        portal.MiniGames.ShowLoading(Fail);
        portal.Web.GetIpAdress(
            portal.Settings.LookupUrl ?? throw new InvalidOperationException("The settings name no address lookup."), TakeServers);
    }

    private void TakeServers(ResponseData reply)
    {
        try
        {
            if (reply.ErrorCode != 0)
                throw new InvalidDataException(reply.ErrorMessage);
            state.Servers = ServerAddresses.Read(ServerJson.Read<IpCustom>(reply.Data), portal.Settings);
        }
        catch (Exception problem) when (problem is InvalidDataException or JsonException)
        {
            Log.Warn("start", problem.Message);
            Fail();
            return;
        }

        portal.Hub.SetClientAddress(state.Servers.Client);
        portal.Hub.ChangeConnectString(state.Servers.Hub);
        portal.Packages.Source.Address = new(state.Servers.BundleBaseUrl);
        portal.MiniGames.HideLoading();
        Start(BringPackages());
    }

    private IEnumerable<Wait> BringPackages()
    {
        portal.UI.ProgressUI.SetTotalAssetDownload(FirstPackages.Length);
        var versions = portal.Packages.LoadVersions();
        yield return Wait.Until(() => versions.IsCompleted);
        if (!versions.IsCompletedSuccessfully)
        {
            Log.Warn("start", $"There is no list of packages: {versions.Exception?.InnerException?.Message}");
            Fail();
            yield break;
        }

        foreach (var name in FirstPackages)
        {
            if (!portal.Packages.IsLoaded(name))
            {
                var load = portal.Packages.Load(name);
                portal.UI.ProgressUI.Follow(load);
                yield return Wait.Until(() => load.IsDone);
                if (!load.Succeeded)
                {
                    Fail();
                    yield break;
                }
            }

            portal.UI.ProgressUI.LoadAssetSuccess();
        }

        state.Started = true;
        ShowFirstScreen();
    }

    private void ShowFirstScreen()
    {
        portal.UI.Clear();
        portal.Screens.ShowScreen(portal.Hub.IsConnecting ? SCREEN_TYPE.LOBBY : SCREEN_TYPE.LOGIN);
    }

    private void Fail()
    {
        portal.MiniGames.HideLoading();
        portal.MiniGames.ShowStartCommandPopup(
            portal.Texts.Get("Mạng của bạn có vấn đề, vui lòng thoát ra kiểm tra lại!"), portal.Platform.Quit, AskForServers);
    }
}
