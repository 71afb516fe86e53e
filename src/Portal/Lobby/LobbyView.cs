using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Lobby;

/// <summary>What the lobby's panel shows.</summary>
public enum LOBBY_VIEW_TYPE
{
    NONE = 0,
    LOGIN = 1,
    REGISTER = 2,
    LOBBY = 3,
}

/// <summary>The lobby with its games, and the login forms over it.</summary>
public sealed class LobbyView(Node root, PortalContext portal) : View(root)
{
    private readonly Node lobbyPanel = root.Get("UILobby");
    private readonly Node loginPanel = root.Get("UILogin");
    private readonly LobbyMenu menu = new(root, portal);
    private readonly LoginForm loginForm = new(root.Get("UILogin/UILoginPopup"), portal);
    private readonly LobbyGames games = new(root.Get("Scroll View/Viewport/Content"), portal);
    private readonly RegisterForm registerForm = new(root.Get("UIRegis"), portal);
    private TabForgotPass? forgotPassword;
    private BannerCarousel? banners;
    private bool offersWheel;

    public LOBBY_VIEW_TYPE Mode { get; private set; }

    public void Show(LOBBY_VIEW_TYPE mode)
    {
        Mode = mode;
        menu.FoldMore();
        lobbyPanel.Active = mode == LOBBY_VIEW_TYPE.LOBBY;
        loginPanel.Active = mode is LOBBY_VIEW_TYPE.LOGIN or LOBBY_VIEW_TYPE.REGISTER;
        loginForm.Node.Active = false;
        registerForm.Node.Active = false;
        forgotPassword!.Node.Active = false;
        menu.CheckListFeature();

        switch (mode)
        {
            case LOBBY_VIEW_TYPE.LOBBY:
                portal.Lobby.AskForNews();
                break;
            case LOBBY_VIEW_TYPE.LOGIN:
                loginForm.Reset();
                portal.Lobby.Login.Connect();
                break;
            case LOBBY_VIEW_TYPE.REGISTER:
                registerForm.Show();
                break;
            case LOBBY_VIEW_TYPE.NONE:
            default:
                break;
        }
    }

    /// <summary>Answers the back key: closes the menu or a form, asks whether to log out, or ends the program.</summary>
    public void OnBack()
    {
        if (menu.FoldMore())
            return;
        if (Mode == LOBBY_VIEW_TYPE.LOBBY)
            AskToLogOut();
        else if (loginForm.Node.Active || registerForm.Node.Active || forgotPassword!.Node.Active)
            Show(LOBBY_VIEW_TYPE.LOGIN);
        else
            portal.Platform.Quit();
    }

    protected override void OnCreated()
    {
        _ = new TopBar(lobbyPanel, portal);
        forgotPassword = new(Node.Get("UIForgotPasswork"), portal, loginForm.Clear);
        _ = new NotifyUI(Node.Get("UILobby/boxNotifi"), portal);
        banners = new(Node.Get("Scroll View/BannerView"), portal, FollowBanner);

        // It lies above the games but must not cover the top bar and the forms.
        var panel = portal.Templates.Build(PrefabControl.ButonJackpot, Node);
        panel.MoveToIndex(lobbyPanel.SiblingIndex);
        _ = new ButtonJackpotLobby(panel, portal, games.Open);

        Node.Get<Label>("UILogin/version").Text = $"version: {portal.Settings.Version}";
        Node.Get<Button>("UILogin/btnLogin").Clicked += loginForm.Show;
        Node.Get<Button>("UILogin/btnRegis").Clicked += () => Show(LOBBY_VIEW_TYPE.REGISTER);
        Node.Get<Button>("UILogin/btnFastLogin").Clicked += portal.Lobby.Login.LogInQuickly;
        Node.Get<Button>("UILogin/btnFb").Clicked += portal.Lobby.Login.LogInSocially;
        Node.Get<Button>("UIRegis/BGRimTop/BtnLobby").Clicked += () => Show(LOBBY_VIEW_TYPE.LOGIN);
        Node.Get<Button>("UILobby/BGRimTop/BtnLobby").Clicked += AskToLogOut;
        Node.Get<Button>("UILogin/UILoginPopup/ListButton/btnForgotPass").Clicked += () =>
        {
            loginForm.Node.Active = false;
            forgotPassword.Show();
        };
        Follow(portal.Config.Known, known =>
        {
            menu.CheckListFeature();
            loginForm.Fit();
            banners.LoadListInfoBanner(known?.Banners ?? []);
        });
        portal.Hub.Replies.On<WheelTurns>(this, news =>
            offersWheel = news.Turns > 0 && portal.Session.WheelItems is not null && !portal.Popups.IsShown<WheelPopup>());
    }

    protected override void OnFrame()
    {
        // A new day may begin in the middle of a game or of a form.
        if (!offersWheel || !portal.ForGames.IsScreenFree)
            return;

        offersWheel = false;
        if (Mode == LOBBY_VIEW_TYPE.LOBBY && portal.Config.FeatureConfig.DaillySpinFeature == FEATURE_STATUS.Open)
            portal.Popups.ShowWheelPopup();
    }

    private void AskToLogOut() => portal.MiniGames.ShowConfirmPopup(portal.Texts.Get("QUIT_GAME"), () =>
    {
        portal.Lobby.SocialLogin.LogoutAuthenFb();
        portal.Screens.ShowScreen(SCREEN_TYPE.LOGIN);
    });

    private void FollowBanner(string link)
    {
        if (link.Length > 0 && portal.Games.FirstOrDefault(game => game.Row.Tag == link) is { } game)
            games.Open(game.Code);
        else if (!menu.Follow(link))
            portal.OpenLink(link);
    }
}
