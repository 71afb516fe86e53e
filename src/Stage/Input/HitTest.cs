using System.Numerics;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Stages.Input;

/// <summary>Finds what lies under a point of the canvas.</summary>
public static class HitTest
{
    /// <summary>The topmost node that takes touches there; hidden, clear, squeezed and clipped ones take none.</summary>
    /// <remarks>
    /// The clear edge of a picture leaves a control below it free, for the player sees that one. Nothing else is reached through
    /// it, so that a touch close beside a picture still belongs to it.
    /// </remarks>
    public static Node? At(Node root, Vector2 canvasPoint)
    {
        Node? edge = null;
        var seen = Find(root, canvasPoint, ref edge);
        return edge is null || seen?.Find<Control>() is not null ? seen : edge;
    }

    /// <summary>The topmost node that takes touches and shows something there.</summary>
    /// <param name="edge">Becomes the topmost one above it that is clear there.</param>
    private static Node? Find(Node root, Vector2 canvasPoint, ref Node? edge)
    {
        if (!root.Shown || root.Opacity <= 0 || root.Scale.X == 0 || root.Scale.Y == 0)
            return null;

        if (!Lets(root, canvasPoint))
            return null;

        var children = root.Children;
        for (var i = children.Count - 1; i >= 0; i--)
        {
            if (Find(children[i], canvasPoint, ref edge) is { } found)
                return found;
        }

        if (!TakesTouches(root) || !root.Covers(canvasPoint))
            return null;
        if (Shows(root, canvasPoint) != false)
            return root;
        edge ??= root;
        return null;
    }

    /// <summary>Whether one of the node's pictures, or of those that stand on it, shows something there; null if it has none.</summary>
    private static bool? Shows(Node node, Vector2 canvasPoint)
    {
        var shows = node.Find<Image>() is { Color.A: > 0 } image ? image.IsSeenAt(canvasPoint) : (bool?)null;
        var children = node.Children;
        for (var i = 0; i < children.Count && shows != true; i++)
        {
            if (children[i] is { Shown: true, Opacity: > 0 } && Lets(children[i], canvasPoint))
                shows = Shows(children[i], canvasPoint) ?? shows;
        }

        return shows;
    }

    /// <summary>Whether what hangs below a node can be seen there.</summary>
    private static bool Lets(Node node, Vector2 canvasPoint)
    {
        var components = node.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is IClip clip && components[i].Enabled && !clip.Lets(canvasPoint))
                return false;
        }

        return true;
    }

    private static bool TakesTouches(Node node)
    {
        var components = node.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is ITouchable { TakesTouches: true } && components[i].Enabled)
                return true;
        }

        return false;
    }
}
