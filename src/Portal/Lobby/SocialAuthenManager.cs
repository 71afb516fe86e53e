using System.Text.Json;
using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Timing;

namespace HoaDang.Portal.Lobby;

/// <summary>Gets the social network's token from the login program, where the client has one.</summary>
public sealed class SocialAuthenManager(PortalContext portal)
{
    private const string Refusal = "0";
    private const string LogoutPage = "https://www.facebook.com/logout.php";
    private const string LogoutSuccessPage = "https://www.facebook.com/connect/login_success.html";

    private static readonly TimeSpan PollTime = TimeSpan.FromSeconds(1);

    private Call? polling;

    /// <param name="done">Takes the token, which opens the player's account at the hub and is empty if there is none.</param>
    public void LoginFb(Action<string> done)
    {
        if (portal.Platform.SocialLogin is not { } program)
        {
            done("");
            return;
        }

        if (!program.TryStart())
        {
            portal.MiniGames.ShowCommandPopup(portal.Texts.Get("Vui lòng cài đặt lại ứng dụng!") + program.Path);
            return;
        }

        polling?.Cancel();
        portal.MiniGames.ShowLoading();
        polling = portal.Stage.Every(PollTime, () => Poll(program, done));
    }

    public void LogoutAuthenFb()
    {
        if (portal.Session.LoginType != LOGIN_TYPE.FACEBOOK)
            return;
        var query = $"?access_token={Uri.EscapeDataString(portal.Session.LoginName)}&next={Uri.EscapeDataString(LogoutSuccessPage)}";
        portal.Web.GetNoParam(new(LogoutPage + query), static _ => { });
    }

    private void Poll(ISocialLoginProgram program, Action<string> done)
    {
        // The player may have found another way in.
        if (portal.Screens.CurrentScreen != SCREEN_TYPE.LOGIN)
        {
            polling?.Cancel();
            return;
        }

        if (!program.HasExited || program.Result is not { Length: > 0 } result)
            return;

        polling?.Cancel();
        portal.MiniGames.HideLoading();
        if (result == Refusal)
        {
            done("");
            return;
        }

        program.Result = ""; // Nobody else shall find the token there.
        done(Read(result));
    }

    private static string Read(string result)
    {
        try
        {
            return ServerJson.Read<SocialLoginResult>(result).AccessToken;
        }
        catch (JsonException)
        {
            Log.Warn("login", "The answer of the social login can't be read.");
            return "";
        }
    }
}
