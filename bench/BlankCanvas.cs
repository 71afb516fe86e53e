using System.Numerics;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Text;

namespace HoaDang.Bench;

/// <summary>Takes everything and draws nothing, so that a figure doesn't depend on the graphics card.</summary>
internal sealed class BlankCanvas : Canvas
{
    public override void DrawSprite(Sprite sprite, Rect area, in Tint tint)
    {
    }

    public override void DrawTiled(Sprite sprite, Rect area, in Tint tint)
    {
    }

    public override void DrawPart(Sprite sprite, Rect area, ReadOnlySpan<Vector2> shape, in Tint tint)
    {
    }

    public override void DrawText(TextLayout text, Vector2 lowerLeft, Color tint)
    {
    }

    public override void DrawRectangle(Rect area, in Tint tint, float radius = 0)
    {
    }

    public override void DrawLine(ReadOnlySpan<Vector2> points, float thickness, Color color, bool closed = false)
    {
    }

    public override void DrawPolygon(ReadOnlySpan<Vector2> points, Color color)
    {
    }

    public override void BeginClip(Rect area, float radius = 0)
    {
    }

    public override void EndClip()
    {
    }
}
