using System.Text.Json;
using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Timing;

namespace HoaDang.Portal.Startup;

/// <summary>Finds the servers, brings in the first packages, and opens the login or the lobby.</summary>
public sealed class MainApplication(PortalContext portal)
{
    private static readonly string[] FirstPackages = ["Lobby", "Common", "InGame", "Slot", "TaiXiu"];

    private bool started;

    /// <summary>Fills the scene outside the games. Coming back to it, the player goes on at once.</summary>
    public void Begin()
    {
        if (started)
            ShowFirstScreen();
        else
            AskForServers();
    }

    private void AskForServers()
    {
        portal.UI.ProgressUI.Follow([]);
        if ((portal.Settings.LookupUrl ?? portal.Platform.OpenPracticeServer()) is { } lookup)
            portal.Web.GetIpAdress(lookup, TakeServers);
        else
            portal.MiniGames.ShowStartCommandPopup(portal.Texts.Get("NO_PRACTICE_SERVER"), portal.Platform.Quit, AskForServers);
    }

    private void TakeServers(ResponseData reply)
    {
        try
        {
            if (reply.ErrorCode != 0)
                throw new InvalidDataException(reply.ErrorMessage);
            var servers = ServerAddresses.Read(ServerJson.Read<IpCustom>(reply.Data), portal.Settings);
            portal.Hub.SetClientAddress(servers.Client);
            portal.Hub.ChangeConnectString(servers.Hub);
            portal.Packages.Source.Address = new(servers.BundleBaseUrl);
            portal.Servers = servers;
        }
        catch (Exception problem) when (problem is InvalidDataException or JsonException or UriFormatException)
        {
            Fail($"The address lookup failed. {problem.Message}");
            return;
        }

        portal.UI.ProgressUI.Start(BringPackages());
    }

    private IEnumerable<Wait> BringPackages()
    {
        var progress = portal.UI.ProgressUI;
        var versions = portal.Packages.LoadVersions();
        yield return Wait.Until(() => versions.IsCompleted);
        if (!versions.IsCompletedSuccessfully)
        {
            Fail($"There is no list of packages. {versions.Exception?.InnerException?.Message}");
            yield break;
        }

        PackageLoad[] loads = [.. FirstPackages.Where(name => !portal.Packages.IsLoaded(name)).Select(portal.Packages.Load)];
        progress.Follow(loads);
        yield return Wait.Until(() => loads.All(static load => load.IsDone));
        if (loads.FirstOrDefault(static load => !load.Succeeded) is { } missing)
        {
            Fail($"The package {missing.Name} didn't come. {missing.Error?.Message}");
            yield break;
        }

        started = true;
        ShowFirstScreen();
    }

    private void ShowFirstScreen()
    {
        portal.UI.Clear();
        // The login screen is connected, too.
        var loggedIn = portal.Hub.IsConnecting && portal.Screens.CurrentScreen is not (SCREEN_TYPE.NONE or SCREEN_TYPE.LOGIN);
        portal.Screens.ShowScreen(loggedIn ? SCREEN_TYPE.LOBBY : SCREEN_TYPE.LOGIN);
    }

    private void Fail(string reason)
    {
        Log.Warn("start", reason);
        portal.MiniGames.ShowStartCommandPopup(
            portal.Texts.Get("Mạng của bạn có vấn đề, vui lòng thoát ra kiểm tra lại!"), portal.Platform.Quit, AskForServers);
    }
}
