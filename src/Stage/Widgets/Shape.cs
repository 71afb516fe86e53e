using System.Numerics;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Templates;

namespace HoaDang.Stages.Widgets;

/// <summary>Draws a line through points, or fills the convex area between them. The points lie in the node's own space.</summary>
[Template("shape")]
public sealed class Shape : Drawable
{
    private Vector2[] points = [];

    [FromTemplate]
    public Color Color { get; set; } = Color.White;

    [FromTemplate]
    public float Thickness { get; set; } = 2;

    /// <summary>Whether the line returns to its first point.</summary>
    [FromTemplate]
    public bool Closed { get; set; }

    /// <summary>Whether the area is filled; it must be convex.</summary>
    [FromTemplate]
    public bool Filled { get; set; }

    public ReadOnlySpan<Vector2> Points => points;

    public void SetPoints(params ReadOnlySpan<Vector2> value)
    {
        if (value.Length != points.Length)
            points = new Vector2[value.Length];
        value.CopyTo(points);
    }

    public override void Draw(Canvas canvas)
    {
        if (Filled && points.Length >= 3)
            canvas.DrawPolygon(points, Color);
        else if (!Filled && points.Length >= 2)
            canvas.DrawLine(points, Thickness, Color, Closed);
    }
}
