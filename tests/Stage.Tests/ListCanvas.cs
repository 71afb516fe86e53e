using System.Numerics;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Text;

namespace HoaDang.Stages.Tests;

/// <summary>Lists what is drawn, by name or text.</summary>
internal sealed class ListCanvas : Canvas
{
    private int clips;

    public List<string> Drawn { get; } = new(1_000);

    public override int Clips => clips;

    public override void DrawSprite(Sprite sprite, Rect area, in Tint tint) => Drawn.Add(sprite.Name);

    public override void DrawTiled(Sprite sprite, Rect area, in Tint tint) => Drawn.Add(sprite.Name);

    public override void DrawPart(Sprite sprite, Rect area, ReadOnlySpan<Vector2> shape, in Tint tint) => Drawn.Add(sprite.Name);

    public override void DrawText(TextLayout text, Vector2 lowerLeft, Color tint) => Drawn.Add(text.Text);

    public override void DrawRectangle(Rect area, in Tint tint, float radius = 0) => Drawn.Add("rectangle");

    public override void DrawLine(ReadOnlySpan<Vector2> points, float thickness, Color color, bool closed = false) => Drawn.Add("line");

    public override void DrawPolygon(ReadOnlySpan<Vector2> points, Color color) => Drawn.Add("polygon");

    public override void BeginClip(Rect area, float radius = 0)
    {
        clips++;
        Drawn.Add("clip");
    }

    public override void EndClip()
    {
        clips--;
        Drawn.Add("end");
    }
}
