using System.Globalization;
using HoaDang.Stages.Nodes;

namespace HoaDang.Stages.Driving;

/// <summary>Finds nodes by paths as a player sees them: what is shown goes before what is hidden.</summary>
internal static class NodePaths
{
    /// <summary>The node at a path that begins at the root or anywhere below; of several, the topmost one that is shown.</summary>
    public static Node? Find(Node root, string path)
    {
        var names = path.Split('/');
        return FindFrom(root, names, shown: true) ?? FindFrom(root, names, shown: false);
    }

    private static Node? FindFrom(Node start, ReadOnlySpan<string> names, bool shown)
    {
        if (Follow(start, names, shown) is { } here)
            return here;

        for (var i = start.Children.Count - 1; i >= 0; i--)
        {
            if (FindFrom(start.Children[i], names, shown) is { } below)
                return below;
        }

        return null;
    }

    private static Node? Follow(Node node, ReadOnlySpan<string> names, bool shown)
    {
        if (names.Length == 0)
            return node;

        var (name, number) = Split(names[0]);
        var children = node.Children.Where(child => child.Name == name && (child.Shown || !shown));
        if (number > 0)
            children = AsSeen(children).Skip(number - 1).Take(1);
        foreach (var child in children)
        {
            if (Follow(child, names[1..], shown) is { } found)
                return found;
        }

        return null;
    }

    /// <summary>Row by row from the top; lists that reuse their rows have them in any order.</summary>
    private static IEnumerable<Node> AsSeen(IEnumerable<Node> nodes) => nodes.Where(static node => node.Shown)
        .OrderByDescending(static node => MathF.Round(node.CanvasMiddle.Y)).ThenBy(static node => node.CanvasMiddle.X);

    /// <summary>"Row[3]" is the third "Row" that is shown, from the top.</summary>
    private static (string Name, int Number) Split(string part)
    {
        var bracket = part.LastIndexOf('[');
        return bracket > 0 && part[^1] == ']'
            && int.TryParse(part.AsSpan(bracket + 1, part.Length - bracket - 2), NumberStyles.None, CultureInfo.InvariantCulture, out var number)
            ? (part[..bracket], number)
            : (part, 0);
    }
}
