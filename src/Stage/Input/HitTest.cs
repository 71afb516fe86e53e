using System.Numerics;
using HoaDang.Stages.Nodes;

namespace HoaDang.Stages.Input;

/// <summary>Finds what lies under a point of the canvas.</summary>
public static class HitTest
{
    /// <summary>The topmost node that takes touches there; hidden, clear, squeezed and clipped ones take none.</summary>
    public static Node? At(Node root, Vector2 canvasPoint)
    {
        if (!root.Shown || root.Opacity <= 0 || root.Scale.X == 0 || root.Scale.Y == 0)
            return null;

        var components = root.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is IClip clip && components[i].Enabled && !clip.Lets(canvasPoint))
                return null;
        }

        var children = root.Children;
        for (var i = children.Count - 1; i >= 0; i--)
        {
            if (At(children[i], canvasPoint) is { } found)
                return found;
        }

        return TakesTouches(root) && root.Covers(canvasPoint) ? root : null;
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
