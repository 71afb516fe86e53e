using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Portal.Popups;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Lobby;

/// <summary>Brings a player into the portal: connects, asks for the login, and remembers the account.</summary>
public sealed class LoginFlow
{
    private readonly PortalContext portal;
    private (string Name, string PasswordHash)? asked;
    private Action? wish;
    private bool lacksName;

    public LoginFlow(PortalContext portal)
    {
        this.portal = portal;
        Remembered = new(portal.Prefs);
        portal.Hub.Replies.On<LoggedIn>(TakeLogin);
        portal.Hub.Replies.On(HubServerCode.MSG_SERVER_NICK_NAME_REQUIRED, _ =>
        {
            // Each new login of the same player brings it again, perhaps before its answer.
            if (!portal.Session.IsLoggedIn)
                lacksName = true;
            else if (!portal.Session.Counters.NameAsked)
                AskForNickName();
        }, () => IsInPortal);
    }

    /// <summary>What the login form begins with. A client with a login of its own remembers another account.</summary>
    public RememberedLogin Remembered { get; set; }

    /// <summary>Whether the player has the lobby or the login before him, and no game.</summary>
    public bool IsInPortal => portal.Screens.CurrentScreen is SCREEN_TYPE.LOBBY or SCREEN_TYPE.LOGIN;

    /// <summary>
    /// Does something that needs the hub and its word on what is open; connects and asks first if need be. What the player
    /// wanted last counts.
    /// </summary>
    public void Connect(Action? then = null)
    {
        wish = then;
        if (portal.Hub.IsConnecting)
        {
            if (portal.Config.IsKnown)
                GoOn();
            else
                AskForConfiguration();
            return;
        }

        portal.MiniGames.ShowMiniLoading(() =>
        {
            wish = null;
            portal.MiniGames.ShowCommandPopup(portal.Texts.Get("FP_GET_DATA_FAIL"));
        });
        if (portal.Hub.IsReturning)
            return; // A player who is logged in comes back as himself first.
        portal.Hub.SetConnectCallback(() =>
        {
            portal.MiniGames.HideLoading();
            AskForConfiguration();
            if (portal.Config.IsKnown)
                GoOn();
        });
        portal.Hub.Connect();
    }

    /// <summary>Asks whether a login needs a captcha now.</summary>
    public void CheckLoginState(Component form, Action<bool> done, Waiting? waiting = null) =>
        portal.Hub.Ask(form, HubRequestCode.MSG_CLIENT_CHECK_LOGIN_STATE, (LoginState state) => done(state.NeedsCaptcha), waiting ?? ForLogin());

    /// <param name="captcha">The answered captcha, if one was needed.</param>
    /// <param name="refused">Runs when the server doesn't let the player in.</param>
    public void LogIn(string name, string passwordHash, CaptchaBox? captcha, Action refused)
    {
        var request = portal.Identity.LogIn(LOGIN_TYPE.NORMAL, name, passwordHash) with
        {
            CaptchaAnswer = captcha?.Answer,
            CaptchaToken = captcha?.SecondToken,
            CaptchaId = captcha?.FirstToken,
        };
        Ask(request, refused);
        portal.Session.SetSocialLogin(LOGIN_TYPE.NORMAL, name, passwordHash);
        Expect((name, passwordHash));
    }

    /// <summary>Logs in to the account of this device; the first time opens it.</summary>
    public void LogInQuickly() => Connect(() => LogInWithoutName(LOGIN_TYPE.QUICK, ""));

    /// <summary>Logs in with the account of a social network, if this device has a way to ask it.</summary>
    public void LogInSocially() => Connect(() =>
    {
        if (!portal.Checks.CheckFunction(portal.Config.FeatureConfig.LoginFBFeature))
            return;
        AskSocialNetwork(SendRequestLoginFacebook);
    });

    /// <summary>Gets the player's token from the social network, or tells him that there is none.</summary>
    public void AskSocialNetwork(Action<string> done) => portal.Lobby.SocialLogin.LoginFb(token =>
    {
        if (token.Length > 0)
            done(token);
        else
            portal.MiniGames.ShowCommandPopup(portal.Texts.Get("LOGIN_FACEBOOK_FAIL"));
    });

    /// <param name="token">The social network's access token.</param>
    public void SendRequestLoginFacebook(string token) => LogInWithoutName(LOGIN_TYPE.FACEBOOK, token);

    /// <summary>Logs in a player whom the web service has let in.</summary>
    /// <param name="cookie">Its session.</param>
    /// <param name="account">The name and the password's digest, if he came with them.</param>
    public void LogInFromWeb(string cookie, (string Name, string PasswordHash)? account) => Connect(() =>
    {
        portal.Hub.Ask<LogInFromWeb, LoggedIn>(null, portal.Identity.LogInFromWeb(cookie), waiting: ForLogin());
        portal.Session.SetWebLogin(cookie);
        Expect(account);
    });

    public void Register(string name, string passwordHash, CaptchaBox captcha)
    {
        var identity = portal.Identity;
        var request = new Register(
            name, passwordHash, identity.ProviderId, identity.DeviceId, ClientIdentity.PlatformId, identity.Version,
            captcha.Answer, captcha.SecondToken, captcha.FirstToken);
        portal.Hub.Ask<Register, LoggedIn>(null, request, waiting: ForLogin());
        portal.Session.SetSocialLogin(LOGIN_TYPE.NORMAL, name, passwordHash);
        Expect((name, passwordHash));
    }

    /// <summary>The server has let the player in, also after a lost connection.</summary>
    private void TakeLogin(LoggedIn news)
    {
        // A hosting page may log somebody else in without a login screen.
        var isAnother = portal.Session.IsLoggedIn && portal.Session.AccountId != news.Account.AccountId;
        if (isAnother)
        {
            portal.MiniGames.Clear();
            portal.BeginSession();
        }

        portal.Session.LoadFromUserProperties(news.Account);
        portal.Wallet.ResetFromSession();
        if (!Remembered.Wanted)
            Remembered.Forget();
        else if (asked is { } login)
            Remembered.Keep(login.Name, login.PasswordHash);
        asked = null;
        if (isAnother)
        {
            portal.Screens.LoadScreenLobby();
            return;
        }

        // The game that has the screen asks first, then the floating windows.
        if (portal.Screens.Game is { } game && portal.ForGames.HasScreen(game))
            game.OnLoggedIn();
        portal.MiniGames.Windows.Resume();
        if (wish is not null)
        {
            portal.MiniGames.HideMiniLoading();
            portal.Stage.After(TimeSpan.Zero, GoOn); // When the covers of the return are gone.
        }

        if (!IsInPortal)
            return;

        portal.MiniGames.HideLoading();
        portal.Screens.ShowScreen(SCREEN_TYPE.LOBBY);
        if (news.IsNew || lacksName)
            AskForNickName();
        lacksName = false;
        portal.Lobby.News.Clear();
    }

    /// <summary>Lets the player choose the name that others see.</summary>
    private void AskForNickName()
    {
        portal.Session.Counters.NameAsked = true;
        portal.MiniGames.HideLoading();
        portal.Popups.ShowSetNamePopup();
    }

    /// <summary>Goes on with what waited for the connection and the first configuration.</summary>
    private void GoOn()
    {
        var next = wish;
        wish = null;
        next?.Invoke();
    }

    private void AskForConfiguration()
    {
        portal.Hub.Ask(
            null,
            portal.Identity.GetConfiguration(),
            (Configuration _) => GoOn(),
            Waiting.Usual with { Failure = "FP_GET_DATA_FAIL", Ended = _ => wish = null });
        portal.Hub.SendOperation(HubRequestCode.MSG_CLIENT_GET_EVENTS);
        // The lists before the login show them too.
        portal.Lobby.Jackpots.Ask();
    }

    private void LogInWithoutName(LOGIN_TYPE type, string token)
    {
        Ask(portal.Identity.LogIn(type, token, ""));
        portal.Session.SetSocialLogin(type, token, "");
        Expect(null);
    }

    /// <summary>A login is on its way; what the server has said to an earlier one doesn't concern it.</summary>
    /// <param name="account">What is remembered if it succeeds.</param>
    private void Expect((string Name, string PasswordHash)? account) => (asked, lacksName) = (account, false);

    private void Ask(LogIn login, Action? refused = null) => portal.Hub.Ask<LogIn, LoggedIn>(null, login, waiting: ForLogin(refused));

    private Waiting ForLogin(Action? refused = null) => Waiting.Large with
    {
        Failure = "LOGIN_FAIL",
        Ended = how =>
        {
            // A late answer would let in who has read that it didn't work, and perhaps tries another account.
            if (how == NoAnswer.Unknown)
                portal.Hub.Disconnect();
            else
                refused?.Invoke();
        },
    };
}
