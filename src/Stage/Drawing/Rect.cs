using System.Numerics;
using HoaDang.Stages.Nodes;

namespace HoaDang.Stages.Drawing;

/// <summary>An upright rectangle, y up, from its lower left corner.</summary>
public readonly record struct Rect(float Left, float Bottom, float Width, float Height)
{
    public Rect(Vector2 lowerLeft, Vector2 size)
        : this(lowerLeft.X, lowerLeft.Y, size.X, size.Y)
    {
    }

    public float Right => Left + Width;

    public float Top => Bottom + Height;

    public Vector2 LowerLeft => new(Left, Bottom);

    public Vector2 Size => new(Width, Height);

    public Vector2 Middle => new(Left + (Width / 2), Bottom + (Height / 2));

    /// <summary>The node's rectangle in its own space.</summary>
    public static Rect Of(Node node) => new(node.LowerLeft, node.Size);

    /// <summary>The rectangle made smaller by the same distance on each side.</summary>
    public Rect Inset(float by) => new(Left + by, Bottom + by, Width - (2 * by), Height - (2 * by));

    public bool Holds(Vector2 point) => point.X >= Left && point.X <= Right && point.Y >= Bottom && point.Y <= Top;

    /// <summary>A point, given as a share of the width and of the height.</summary>
    public Vector2 At(float x, float y) => new(Left + (Width * x), Bottom + (Height * y));

    public Vector2 At(Vector2 share) => At(share.X, share.Y);
}
