using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;

namespace HoaDang.Portal.Lobby;

/// <summary>Brings a player into the portal: connects, asks for the login, and remembers the account.</summary>
public sealed class LoginFlow(PortalContext portal)
{
    private (string Name, string PasswordHash)? asked;
    private Action? wish;

    public RememberedLogin Remembered { get; } = new(portal.Prefs);

    /// <summary>
    /// Does something that needs the hub and its word on what is open; connects and asks first if need be. What the player
    /// wanted last counts.
    /// </summary>
    public void Connect(Action? then = null)
    {
        wish = then;
        if (portal.Hub.IsConnecting && portal.Config.IsKnown)
        {
            GoOn();
            return;
        }

        portal.MiniGames.ShowMiniLoading(() =>
        {
            wish = null;
            Tell("FP_GET_DATA_FAIL");
        });
        if (portal.Hub.IsConnecting)
        {
            AskForConfiguration();
            return;
        }

        portal.Hub.SetConnectCallback(() =>
        {
            AskForConfiguration();
            if (portal.Config.IsKnown)
                GoOn();
        });
        portal.Hub.Connect();
    }

    /// <summary>Goes on with what waited for the connection and the first configuration.</summary>
    public void GoOn()
    {
        portal.MiniGames.HideLoading();
        var next = wish;
        wish = null;
        next?.Invoke();
    }

    /// <summary>Asks whether a login needs a captcha now.</summary>
    public void CheckLoginState()
    {
        ShowLoading();
        portal.Hub.SendOperation(HubRequestCode.MSG_CLIENT_CHECK_LOGIN_STATE);
    }

    /// <param name="captcha">The answered captcha, if one was needed.</param>
    public void LogIn(string name, string passwordHash, CaptchaBox? captcha = null)
    {
        ShowLoading();
        var request = portal.Identity.LoginTable(LOGIN_TYPE.NORMAL, name, passwordHash);
        captcha?.AddAnswer(request);
        portal.Hub.SendOperation(HubRequestCode.MST_CLIENT_LOGIN, request);
        portal.Session.SetSocialLogin(LOGIN_TYPE.NORMAL, name, passwordHash);
        asked = (name, passwordHash);
    }

    /// <summary>Logs in to the account of this device; the first time opens it.</summary>
    public void LogInQuickly() => Connect(() => LogInWithoutName(LOGIN_TYPE.QUICK, ""));

    /// <summary>Logs in with the account of a social network, if this device has a way to ask it.</summary>
    public void LogInSocially() => Connect(() =>
    {
        if (!portal.Checks.CheckFunction(portal.Config.FeatureConfig.LoginFBFeature))
            return;
        portal.Lobby.SocialLogin.LoginFb(token =>
        {
            if (token.Length > 0)
                SendRequestLoginFacebook(token);
            else
                Tell("LOGIN_FACEBOOK_FAIL");
        });
    });

    /// <param name="token">The social network's access token.</param>
    public void SendRequestLoginFacebook(string token) => LogInWithoutName(LOGIN_TYPE.FACEBOOK, token);

    public void Register(string name, string passwordHash, CaptchaBox captcha)
    {
        portal.MiniGames.ShowLoading();
        // Provider and platform stand the other way round than in a login.
        var request = new ParameterTable
        {
            [1] = name,
            [3] = passwordHash,
            [4] = portal.Identity.ProviderId,
            [5] = portal.Identity.DeviceId,
            [6] = ClientIdentity.PlatformId,
            [7] = portal.Identity.Version,
        };
        captcha.AddAnswer(request);
        portal.Hub.SendOperation(HubRequestCode.MST_CLIENT_REGISTER, request);
        portal.Session.SetSocialLogin(LOGIN_TYPE.NORMAL, name, passwordHash);
        asked = (name, passwordHash);
    }

    /// <summary>The server has let the player in, also after a lost connection.</summary>
    public void Accepted(UserProperties account)
    {
        portal.Session.LoadFromUserProperties(account);
        portal.Wallet.ResetFromSession();

        if (!Remembered.Wanted)
            Remembered.Forget();
        else if (asked is { } login)
            Remembered.Keep(login.Name, login.PasswordHash);
        asked = null;
    }

    /// <summary>Lets the player choose the name that others see.</summary>
    public void AskForNickName()
    {
        portal.MiniGames.HideLoading();
        portal.Popups.ShowSetNamePopup(name =>
        {
            portal.MiniGames.ShowLoading();
            portal.Hub.SendOperation(HubRequestCode.MSG_CLIENT_SET_NICK_NAME, new() { [1] = name });
        });
    }

    private void AskForConfiguration()
    {
        portal.Hub.SendOperation(HubRequestCode.MSG_CLIENT_GET_CONFIGS, new()
        {
            [1] = portal.Identity.Version,
            [2] = ClientIdentity.PlatformId,
            [3] = portal.Identity.ProviderId,
            [4] = portal.Identity.DeviceId,
        });
        portal.Hub.SendOperation(HubRequestCode.MSG_CLIENT_GET_EVENTS);
        // The lists before the login show them too.
        portal.Lobby.Jackpots.Ask();
    }

    private void LogInWithoutName(LOGIN_TYPE type, string token)
    {
        ShowLoading();
        portal.Hub.SendOperation(HubRequestCode.MST_CLIENT_LOGIN, portal.Identity.LoginTable(type, token, ""));
        portal.Session.SetSocialLogin(type, "", "");
        asked = null;
    }

    private void ShowLoading() => portal.MiniGames.ShowLoading(() => Tell("LOGIN_FAIL"));

    private void Tell(string key) => portal.MiniGames.ShowCommandPopup(portal.Texts.Get(key));
}
