using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Screens;

/// <summary>The frame around the screens outside the games, with the news line.</summary>
public sealed class OutGameView(Node root, PortalContext portal) : View(root)
{
    public PortalContext Portal { get; } = portal;
}
