using HoaDang.Stages;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Popups;

/// <summary>Darkens what lies behind the uppermost popup, and keeps touches from it.</summary>
public sealed class Backdrop
{
    private static readonly TimeSpan FadeTime = TimeSpan.FromSeconds(0.2);

    private readonly HashSet<Node> popups = [];
    private Box? veil;

    /// <summary>Whether a popup is open that rests on the backdrop.</summary>
    public bool Shown => popups.Count > 0;

    /// <summary>A popup is being shown; a message may lie above it already.</summary>
    public void Show(Node popup)
    {
        popups.Add(popup);
        PutBehindUppermost();
    }

    /// <summary>Hides the backdrop, or puts it behind the popup that is the uppermost one now.</summary>
    public void Hide(Node popup)
    {
        popups.Remove(popup);
        popups.RemoveWhere(static other => other.Destroyed);
        if (popups.Count > 0)
            PutBehindUppermost();
        else if (veil is { Node: { Destroyed: false } node })
            FadeAway(node);
    }

    /// <summary>What lies behind can be used at once.</summary>
    private void FadeAway(Node node)
    {
        veil!.TakesTouches = false;
        node.TweenOpacity(0, FadeTime).OnCompleted(() => node.Active = false);
    }

    private void PutBehindUppermost()
    {
        var popup = popups.MaxBy(PlaceOf, StringComparer.Ordinal)!;
        var parent = popup.Parent!;
        if (veil is not { Node.Destroyed: false })
            veil = Make(parent);
        var node = veil.Node;
        if (node.Parent != parent)
            node.MoveTo(parent);
        node.MoveToLast();
        node.MoveToIndex(popup.SiblingIndex);
        node.Active = true;
        veil.TakesTouches = true;
        node.StopTweens(); // It may still be fading away from behind another popup.
        node.TweenOpacity(1, FadeTime);
    }

    /// <summary>Where a node is drawn: what comes later is above.</summary>
    private static string PlaceOf(Node node) => node.Parent is { } parent ? $"{PlaceOf(parent)}{(char)node.SiblingIndex}" : "";

    private static Box Make(Node parent)
    {
        var node = parent.AddChild("backgroundMark");
        // A window of another shape shows more than the canvas.
        node.Size = Stage.CanvasSize * 3;
        node.Opacity = 0;
        return node.Add(new Box { Color = new Color(4, 6, 28, 184) });
    }
}
