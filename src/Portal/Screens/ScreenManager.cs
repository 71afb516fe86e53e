using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Stages.Input;

namespace HoaDang.Portal.Screens;

/// <summary>Shows one screen at a time, loads the scenes they stand in, and answers the back key.</summary>
public sealed class ScreenManager
{
    public const string OutGame = "OutGame";
    public const string InGame = "InGame";

    private readonly PortalContext portal;
    private readonly Dictionary<SCREEN_TYPE, (Action Show, Action Back)> screens = [];

    public ScreenManager(PortalContext portal)
    {
        this.portal = portal;
        portal.Stage.FrameEnding += CheckBackKey;
        Add(SCREEN_TYPE.LOGIN, ShowLogin, () => portal.UI.LobbyView.OnBack());
        Add(SCREEN_TYPE.LOBBY, ShowLobby, () => portal.UI.LobbyView.OnBack());
        Add(SCREEN_TYPE.INGAME_SLOT, ShowSlot, () =>
        {
            if (Game?.OnBack() != true)
                LoadScreenLobby();
        });
        portal.Stage.Scenes.Add(InGame, _ => Game?.Begin());
    }

    public SCREEN_TYPE CurrentScreen { get; private set; }

    /// <summary>The game that was given the screen last.</summary>
    public GameModule? Game { get; private set; }

    /// <summary>The game that has the place of the portal's login and lobby; null as a rule.</summary>
    public GameModule? Alone { get; private set; }

    /// <summary>Tells how a screen is shown and what the back key does there.</summary>
    public void Add(SCREEN_TYPE screen, Action show, Action back) => screens[screen] = (show, back);

    public void ShowScreen(SCREEN_TYPE screen)
    {
        CurrentScreen = screen;
        if (screens.TryGetValue(screen, out var actions))
            actions.Show();
    }

    /// <summary>The back key: closes the uppermost popup, else leaves the screen. While a cover waits for the server it rests.</summary>
    public void OnBack()
    {
        // Messages and questions lie above the account popups.
        if (portal.MiniGames.IsLoading || portal.MiniGames.CheckHidePopup() || portal.UI.ExistingPopups?.CheckHidePopup() == true
            || portal.MiniGames.Windows.HidePage())
        {
            return;
        }

        if (screens.TryGetValue(CurrentScreen, out var actions))
            actions.Back();
    }

    /// <summary>Gives the screen to a game that brings its own music and background, and answers the back key.</summary>
    public void ShowGame(SCREEN_TYPE screen, Action back)
    {
        Add(
            screen,
            () =>
            {
                portal.Background.ShowScreen(UI_SCREEN_TYPE.INGAME_SLOT);
                ShowPanels(UI_SCREEN_TYPE.INGAME_SLOT);
            },
            back);
        ShowScreen(screen);
    }

    /// <summary>Puts a game in the place of the portal's login and lobby.</summary>
    /// <param name="showLogin">Builds its login on the panel for games.</param>
    /// <param name="back">Answers the back key there.</param>
    public void StandAlone(GameModule game, Action showLogin, Action back)
    {
        Alone = game;
        Add(
            SCREEN_TYPE.LOGIN,
            () =>
            {
                LogOut();
                portal.UI.ShowScreen(UI_SCREEN_TYPE.INGAME_SLOT);
                showLogin();
            },
            back);
        Add(
            SCREEN_TYPE.LOBBY,
            () =>
            {
                portal.Lobby.AskForNews();
                Load(game);
            },
            static () => { });
    }

    public void LoadScreenLobby()
    {
        portal.MiniGames.Windows.MoveTo(null);
        portal.MiniGames.HideAllCommand();
        portal.Stage.Scenes.Load(OutGame);
    }

    /// <summary>Opens the scene of a game.</summary>
    public void Load(GameModule game)
    {
        Game = game;
        portal.MiniGames.Windows.MoveTo(null);
        portal.Stage.Scenes.Load(InGame);
    }

    private void CheckBackKey()
    {
        if (portal.Stage.Keyboard.WasStruck(Shortcut.Back))
            OnBack();
    }

    private void LogOut()
    {
        // Else the next player would order packs in this one's name. What a hosting page has given before the login stays.
        if (portal.Session.IsLoggedIn)
            portal.Web.Cookies = "";
        portal.MiniGames.Clear();
        portal.Hub.Disconnect();
        portal.BeginSession();
    }

    private void ShowLogin()
    {
        LogOut();
        portal.Background.ShowScreen(UI_SCREEN_TYPE.LOGIN);
        portal.UI.ShowScreen(UI_SCREEN_TYPE.LOGIN);
        portal.Audio.PlayMusicLogin();
    }

    private void ShowLobby()
    {
        portal.Background.ShowScreen(UI_SCREEN_TYPE.LOBBY);
        ShowPanels(UI_SCREEN_TYPE.LOBBY);
        if (portal.Config.EventSpecial is not null)
            portal.MiniGames.ShowButtonEvent();
        portal.Audio.PlayMusicLobby();
    }

    private void ShowSlot()
    {
        portal.Audio.PlayMusicInGameSlot();
        portal.Background.ShowScreen(UI_SCREEN_TYPE.INGAME_SLOT);
        ShowPanels(UI_SCREEN_TYPE.INGAME_SLOT);
    }

    private void ShowPanels(UI_SCREEN_TYPE panels)
    {
        // The floating windows hang under the popups, which go now.
        portal.MiniGames.Windows.MoveTo(null);
        portal.UI.ShowScreen(panels);
        if (panels == UI_SCREEN_TYPE.INGAME_SLOT)
            portal.MiniGames.HideButtonEvent(); // It would hang over the close buttons of the games' windows.
        portal.MiniGames.Windows.MoveTo(portal.Popups.Node);
        portal.MiniGames.CheckShowMiniGame();
    }
}
