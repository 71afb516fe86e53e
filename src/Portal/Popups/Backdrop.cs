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

    private readonly List<Node> popups = [];
    private Node? veil;

    /// <summary>Whether a popup is open that rests on the backdrop.</summary>
    public bool Shown => popups.Count > 0;

    /// <summary>Puts the backdrop behind a popup that is being shown.</summary>
    public void Show(Node popup)
    {
        var first = popups.Count == 0;
        popups.Remove(popup);
        popups.Add(popup);
        var node = PutBehind(popup);
        if (!first)
            return;
        node.Opacity = 0;
        node.TweenOpacity(1, FadeTime);
    }

    /// <summary>Hides the backdrop, or puts it behind the popup that is the uppermost one now.</summary>
    public void Hide(Node popup)
    {
        popups.Remove(popup);
        popups.RemoveAll(static other => other.Destroyed);
        if (popups.Count > 0)
            PutBehind(popups[^1]);
        else if (veil is { Destroyed: false })
            veil.Active = false;
    }

    private Node PutBehind(Node popup)
    {
        var parent = popup.Parent!;
        if (veil is not { Destroyed: false })
            veil = Make(parent);
        if (veil.Parent != parent)
            veil.MoveTo(parent);
        veil.MoveToLast();
        veil.MoveToIndex(popup.SiblingIndex);
        veil.Active = true;
        return veil;
    }

    private static Node Make(Node parent)
    {
        var node = parent.AddChild("backgroundMark");
        // A window of another shape shows more than the canvas.
        node.Size = Stage.CanvasSize * 3;
        node.Add(new Box { Color = new Color(4, 6, 28, 184), TakesTouches = true });
        return node;
    }
}
