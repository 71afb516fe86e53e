using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Slots;

/// <summary>The panel in which the slot games run.</summary>
public sealed class InGameView(Node root, PortalContext portal) : View(root)
{
    /// <summary>The back key in a slot game.</summary>
    public void OnBack() => portal.Screens.LoadScreenLobby();
}
