using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Screens;

/// <summary>The panel in which a game with a screen of its own is built.</summary>
public sealed class InGameView(Node root) : View(root);
