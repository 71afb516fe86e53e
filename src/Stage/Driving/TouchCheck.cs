using System.Numerics;
using HoaDang.Stages.Input;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Stages.Driving;

/// <summary>Finds controls that a player can't touch everywhere: something lies over them that nobody sees, or they hang out of the screen.</summary>
public static class TouchCheck
{
    /// <summary>In how many places a control is tried, across and down.</summary>
    private const int Places = 5;

    public static IEnumerable<string> Faults(Node root)
    {
        foreach (var control in root.AllBelow<Control>().Where(static control => control is { Interactable: true, Node.Shown: true }))
        {
            if (FindCover(root.Stage.Root, control.Node) is { } cover)
                yield return $"'{control.Node.Path}' is seen, but partly covered by '{cover.Path}'.";
            // Touches often count a little beside what is seen. What slides in from the side hangs out as a whole.
            if (!IsOnCanvas(control.Node, rim: 0.25f) && IsOnCanvas(control.Node.Parent!) && !CanBeMoved(control.Node))
                yield return $"'{control.Node.Path}' hangs out of the screen.";
        }
    }

    /// <param name="rim">The share at each side that doesn't matter.</param>
    private static bool IsOnCanvas(Node node, float rim = 0)
    {
        return IsIn(rim) && IsIn(1 - rim);

        bool IsIn(float share) => Vector2.Abs(Vector2.Transform(node.LowerLeft + (node.Size * share), node.ToCanvas)) is var far
            && far.X <= (Stage.CanvasSize.X / 2) + 1 && far.Y <= (Stage.CanvasSize.Y / 2) + 1;
    }

    /// <summary>Whether the player can bring it into sight: he has dragged what it belongs to, or scrolls a list.</summary>
    private static bool CanBeMoved(Node node)
    {
        for (var above = node.Parent; above is not null; above = above.Parent)
        {
            if (above.Find<Draggable>() is not null || above.Components.OfType<IClip>().Any(clip => !clip.Lets(node.CanvasMiddle)))
                return true;
        }

        return false;
    }

    // Boxes are covers on purpose, also clear ones: they keep touches off while the player waits.
    private static Node? FindCover(Node root, Node control)
    {
        for (var i = 0; i < Places * Places; i++)
        {
            var share = new Vector2(i % Places + 0.5f, i / Places + 0.5f) / Places;
            var point = Vector2.Transform(control.LowerLeft + (control.Size * share), control.ToCanvas);
            if (SeenAt(root, point)?.IsWithin(control) == true && HitTest.At(root, point) is { } hit && !hit.IsWithin(control) && hit.Find<Box>() is null)
                return hit;
        }

        return null;
    }

    /// <summary>The topmost node with a picture or a colour there.</summary>
    private static Node? SeenAt(Node node, Vector2 point)
    {
        if (!node.Shown || node.Opacity <= 0 || node.Scale.X == 0 || node.Components.OfType<IClip>().Any(clip => !clip.Lets(point)))
            return null;
        for (var i = node.Children.Count - 1; i >= 0; i--)
        {
            if (SeenAt(node.Children[i], point) is { } found)
                return found;
        }

        var shows = node.Find<Image>() is { Color.A: > 0 } image ? image.IsSeenAt(point) : node.Find<Box>() is { Color.A: > 0 };
        return shows && node.Covers(point) ? node : null;
    }
}
