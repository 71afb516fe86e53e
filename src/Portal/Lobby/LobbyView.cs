using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;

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
    public PortalContext Portal { get; } = portal;

    public LOBBY_VIEW_TYPE Mode { get; private set; }

    public void Show(LOBBY_VIEW_TYPE mode) => Mode = mode;

    /// <summary>The back key in the lobby.</summary>
    public void OnBack() => Portal.MiniGames.ShowConfirmPopup(
        Portal.Texts.Get("QUIT_GAME"), () => Portal.Screens.ShowScreen(SCREEN_TYPE.LOGIN));
}
