using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Popups;

/// <summary>A popup of the portal itself.</summary>
public abstract class BasePopup(Node root, PortalContext portal) : Popup(root, portal.MiniGames.Backdrop)
{
    protected PortalContext Portal => portal;
}
