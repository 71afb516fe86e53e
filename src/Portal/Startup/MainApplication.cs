using System.Text.Json;
using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Timing;

namespace HoaDang.Portal.Startup;

/// <summary>Finds the servers, brings in the first packages, and opens the login or the lobby.</summary>
public sealed class MainApplication(PortalContext portal)
{
    private const string NetworkTrouble = "Mạng của bạn có vấn đề, vui lòng thoát ra kiểm tra lại!";

    private static readonly string[] FirstPackages = ["Lobby", "Common", "InGame", "Slot", "TaiXiu"];

    private bool started;
    private Call? returning;

    /// <summary>Fills the scene outside the games. Who comes back to it has the packages, but the servers may have moved.</summary>
    public void Begin()
    {
        returning?.Cancel();
        if (started)
        {
            // The last screen is gone: neither replies nor the back key may reach it while the lookup takes its time.
            portal.Screens.ShowScreen(SCREEN_TYPE.NONE);
            if (portal.Screens.Alone is null)
                portal.Background.ShowScreen(UI_SCREEN_TYPE.LOBBY);
        }
        else
        {
            portal.UI.ProgressUI.Show(0);
        }

        AskForServers();
    }

    private void AskForServers()
    {
        if (started)
            portal.MiniGames.ShowLoading(portal.HubHost.ShowDisconnected);

        if (portal.Settings.LookupUrl is { } lookup)
            AskLookup(lookup);
        else
            AskPracticeServer(portal.Platform.OpenPracticeServer());
    }

    private void AskLookup(Uri lookup)
    {
        portal.GameService.ConfigUrl = GameServiceClient.ConfigUrlOf(portal.Settings, lookup);
        portal.Web.GetIpAdress(lookup, TakeServers);
    }

    private void AskPracticeServer(Task<Uri> opening)
    {
        // Frames go on while it starts.
        if (!opening.IsCompleted)
        {
            portal.Stage.After(TimeSpan.Zero, () => AskPracticeServer(opening));
            return;
        }

        try
        {
            AskLookup(opening.GetAwaiter().GetResult());
        }
        catch (StartException problem)
        {
            Fail($"The practice server didn't start. {problem.Message}", problem.TextKey);
        }
        catch (Exception problem)
        {
            // Without a word about it, the bar would stand still for ever.
            Fail($"The practice server didn't start. {problem}", "FP_GET_DATA_FAIL");
        }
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
            if (!started)
            {
                Fail($"The address lookup failed. {problem.Message}");
                return;
            }

            // The servers known so far may well be there.
            Log.Warn("start", $"The address lookup failed. {problem.Message}");
        }

        if (started)
            ShowFirstScreen();
        else
            portal.UI.ProgressUI.Start(BringPackages());
    }

    private IEnumerable<Wait> BringPackages()
    {
        var versions = portal.Packages.LoadVersions();
        yield return Wait.Until(() => versions.IsCompleted);
        if (!versions.IsCompletedSuccessfully)
        {
            Fail($"There is no list of packages. {versions.Exception?.InnerException?.Message}");
            yield break;
        }

        string[] packages = portal.Screens.Alone is { } game ? [.. FirstPackages, game.Row.Package] : FirstPackages;
        for (var i = 0; i < packages.Length; i++)
        {
            if (portal.Packages.IsLoaded(packages[i]))
                continue;
            var load = portal.Packages.Load(packages[i]);
            while (!load.IsDone)
            {
                if (load.Progress > 0) // Until then the bar stays: a download that has failed may go on where it was.
                    portal.UI.ProgressUI.Show((i + load.Progress) / packages.Length);
                yield return Wait.NextFrame;
            }

            if (!load.Succeeded)
            {
                Fail($"The package {load.Name} didn't come. {load.Error?.Message}", load.Error is InvalidDataException ? "PACKAGE_DAMAGED" : NetworkTrouble);
                yield break;
            }
        }

        started = true;
        ShowFirstScreen();
    }

    private void ShowFirstScreen()
    {
        var isLoggedIn = portal.Session.IsLoggedIn; // The login screen is connected, too.
        if (isLoggedIn && portal.Hub.IsReturning)
        {
            returning = portal.Stage.After(TimeSpan.Zero, ShowFirstScreen); // The player is about to be let in again.
            return;
        }

        portal.MiniGames.HideLoading();
        portal.UI.Clear();
        portal.Screens.ShowScreen(isLoggedIn && portal.Hub.IsConnecting ? SCREEN_TYPE.LOBBY : SCREEN_TYPE.LOGIN);
    }

    private void Fail(string reason, string textKey = NetworkTrouble)
    {
        Log.Warn("start", reason);
        portal.MiniGames.HideLoading();
        portal.MiniGames.ShowStartCommandPopup(portal.Texts.Get(textKey), portal.Platform.Quit, AskForServers);
    }
}
