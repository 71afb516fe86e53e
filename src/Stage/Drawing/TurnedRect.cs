using System.Numerics;
using HoaDang.Stages.Nodes;

namespace HoaDang.Stages.Drawing;

/// <summary>A rectangle at any angle, to find out what meets what: bullets and fish, a touch and a fish.</summary>
/// <param name="Rotation">Degrees against the clock, about the middle.</param>
public readonly record struct TurnedRect(Vector2 Middle, Vector2 Size, float Rotation = 0)
{
    /// <summary>The node's rectangle as it lies on the canvas.</summary>
    public static TurnedRect Of(Node node)
    {
        var place = node.ToCanvas;
        var (right, up) = (new Vector2(place.M11, place.M12), new Vector2(place.M21, place.M22));
        return new(node.CanvasMiddle, node.Size * new Vector2(right.Length(), up.Length()), Degrees(right));
    }

    /// <summary>
    /// What something of a width passes over between two points. Fast things are tested with it, for they can jump over
    /// small ones between two frames.
    /// </summary>
    public static TurnedRect Between(Vector2 from, Vector2 to, float width) =>
        new((from + to) / 2, new(Vector2.Distance(from, to) + width, width), Degrees(to - from));

    public bool Covers(Vector2 point)
    {
        var (right, up) = Axes;
        var way = point - Middle;
        return MathF.Abs(Vector2.Dot(way, right)) <= Size.X / 2 && MathF.Abs(Vector2.Dot(way, up)) <= Size.Y / 2;
    }

    /// <summary>Whether the two have a point in common.</summary>
    public bool Meets(in TurnedRect other) => !IsApart(other) && !other.IsApart(this);

    private (Vector2 Right, Vector2 Up) Axes
    {
        get
        {
            var (sin, cos) = MathF.SinCos(Rotation * MathF.PI / 180);
            return (new(cos, sin), new(-sin, cos));
        }
    }

    private static float Degrees(Vector2 direction) => MathF.Atan2(direction.Y, direction.X) * 180 / MathF.PI;

    /// <summary>Whether a line along one of this rectangle's own sides parts the two.</summary>
    private bool IsApart(in TurnedRect other)
    {
        var (right, up) = Axes;
        return other.LiesBeyond(Middle, right, Size.X / 2) || other.LiesBeyond(Middle, up, Size.Y / 2);
    }

    private bool LiesBeyond(Vector2 middle, Vector2 axis, float reach)
    {
        var (right, up) = Axes;
        var own = (MathF.Abs(Vector2.Dot(right, axis)) * Size.X / 2) + (MathF.Abs(Vector2.Dot(up, axis)) * Size.Y / 2);
        return MathF.Abs(Vector2.Dot(Middle - middle, axis)) > own + reach;
    }
}
