using System.Numerics;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Text;
using HoaDang.Stages.Widgets;

namespace HoaDang.Stages.Driving;

/// <summary>Finds words that a player can't read: written beyond their place, or over each other.</summary>
public static class TextCheck
{
    // Letters such as "g" may reach a little out of their box.
    private const float Tolerance = 3;

    public static IEnumerable<string> Faults(Node root)
    {
        Label[] seen = [.. root.AllBelow<Label>().Where(label => label is { Enabled: true, Text.Length: > 0 } && IsSeen(label.Node))];
        foreach (var label in seen)
        {
            var (written, place) = (label.WrittenSize, label.Node.Size);
            if (!label.IsReadable)
                yield return $"\"{label.Text}\" ({label.Node.Path}) has a sign that can't be written.";
            if (!label.Fit && place.X > 0 && written.X > place.X + Tolerance)
                yield return $"\"{label.Text}\" ({label.Node.Path}) is {written.X:0} wide, its place {place.X:0}.";
            if (!label.Fit && place.Y > 0 && label.Wrap && written.Y > place.Y + Tolerance)
                yield return $"\"{label.Text}\" ({label.Node.Path}) is {written.Y:0} high, its place {place.Y:0}.";
        }

        foreach (var siblings in seen.GroupBy(label => label.Node.Parent))
        {
            Label[] together = [.. siblings];
            for (var i = 0; i < together.Length; i++)
            {
                for (var j = i + 1; j < together.Length; j++)
                {
                    if (Overlap(together[i], together[j]))
                        yield return $"\"{together[i].Text}\" and \"{together[j].Text}\" ({together[i].Node.Path}) lie on each other.";
                }
            }
        }
    }

    private static bool IsSeen(Node? node)
    {
        for (; node is not null; node = node.Parent)
        {
            if (!node.Active || node.Opacity <= 0 || node.Scale.X == 0)
                return false;
        }

        return true;
    }

    private static bool Overlap(Label one, Label other)
    {
        var ((left, bottom, right, top), (left2, bottom2, right2, top2)) = (WrittenArea(one), WrittenArea(other));
        return Math.Min(right, right2) - Math.Max(left, left2) > Tolerance && Math.Min(top, top2) - Math.Max(bottom, bottom2) > 2 * Tolerance;
    }

    private static (float Left, float Bottom, float Right, float Top) WrittenArea(Label label)
    {
        var node = label.Node;
        var (size, place) = (label.WrittenSize, node.Size);
        var left = node.LowerLeft.X + label.Align switch
        {
            TextAlign.Left => 0,
            TextAlign.Right => place.X - size.X,
            _ => (place.X - size.X) / 2,
        };
        var lower = Vector2.Transform(new(left, node.LowerLeft.Y + ((place.Y - size.Y) / 2)), node.ToCanvas);
        var upper = Vector2.Transform(new(left + size.X, node.LowerLeft.Y + ((place.Y + size.Y) / 2)), node.ToCanvas);
        return (lower.X, lower.Y, upper.X, upper.Y);
    }
}
