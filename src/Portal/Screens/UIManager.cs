using HoaDang.Portal.Core;
using HoaDang.Portal.Lobby;
using HoaDang.Portal.Popups;
using HoaDang.Portal.Startup;
using HoaDang.Stages;
using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Screens;

/// <summary>Holds the portal's panels, builds each when it is needed, and shows those that belong together.</summary>
public sealed class UIManager
{
    private readonly PortalContext portal;
    private readonly Panel<LobbyView> lobby;
    private readonly Panel<InGameView> inGame;
    private readonly Panel<PopupView> popups;
    private readonly Panel<ProgressUI> progress;
    private Node? root;
    private UI_SCREEN_TYPE? shown;

    public UIManager(PortalContext portal)
    {
        this.portal = portal;
        lobby = new(portal, PrefabControl.LobbyPanel, () => Root, static (node, portal) => new(node, portal));
        inGame = new(portal, PrefabControl.InGamePanel, () => Root, static (node, _) => new(node));
        popups = new(portal, PrefabControl.PopupPanel, () => Root, static (node, portal) => new(node, portal));
        progress = new(portal, PrefabControl.LoadBundle, () => Root, static (node, portal) => new(node, portal));
    }

    public LobbyView LobbyView => lobby.View;

    public InGameView InGameView => inGame.View;

    public PopupView PopupView => popups.View;

    public ProgressUI ProgressUI => progress.View;

    /// <summary>The node that holds the panels. Each scene brings a new one.</summary>
    public Node Root => root is { Destroyed: false } ? root : root = AddRoot();

    /// <summary>The popups if they are there; asking builds nothing.</summary>
    internal PopupView? ExistingPopups => popups.Existing;

    public void ShowScreen(UI_SCREEN_TYPE screen)
    {
        // After a lost connection the same screen is shown again: what the player was about stays open.
        if (screen != shown)
            popups.Destroy();
        shown = screen;
        if (screen == UI_SCREEN_TYPE.INGAME_SLOT)
        {
            lobby.Destroy();
            InGameView.Node.Active = true;
            return;
        }

        inGame.Destroy();
        if (screen == UI_SCREEN_TYPE.LOGIN)
            lobby.Destroy(); // It knows the last player.
        LobbyView.Node.Active = true;
        LobbyView.Show(screen == UI_SCREEN_TYPE.LOGIN ? LOBBY_VIEW_TYPE.LOGIN : LOBBY_VIEW_TYPE.LOBBY);
    }

    /// <summary>Removes every panel.</summary>
    public void Clear() => Root.DestroyChildren();

    private Node AddRoot()
    {
        var added = portal.Stage.Root.AddChild("UI");
        added.Size = Stage.CanvasSize;
        portal.MiniGames.Root.MoveToLast();
        return added;
    }
}
