using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;

namespace HoaDang.Games.Slots;

/// <summary>A reel that turns: blurred symbols run down its area and fade at both ends.</summary>
/// <param name="still">The reel's standing symbols: the strip follows them out, and leaves them the room when they are back.</param>
internal sealed class TurningStrip(Node still, int reel) : Drawable
{
    private const float Step = 118;
    private const float Width = 122;
    private const float Height = 150;
    private const double PixelsPerSecond = 1_800;

    /// <summary>The share of the area over which symbols fade at each end.</summary>
    private const float Fade = 0.12f;

    private double way;
    private int speed;
    private bool ends;

    public IReadOnlyList<Sprite> Symbols { get; set; } = [];

    public void Begin(int times)
    {
        (way, speed, ends) = (0, times, false);
        Node.Active = true;
    }

    public void End() => ends = true;

    public override void Draw(Canvas canvas)
    {
        var area = Rect.Of(Node);
        var room = ends ? new Rect(area.Left, area.Bottom, area.Width, Math.Clamp(still.Offset.Y, 0, area.Height)) : area;
        canvas.BeginClip(room);

        // The first symbol stands on the upper edge when the way is 0, the others above it.
        for (var i = (long)(way / Step); i >= 0 && (i * Step) - way > -area.Height - Height; i--)
        {
            var bottom = area.Top + (float)((i * Step) - way);
            var place = new Rect(area.Middle.X - (Width / 2), bottom, Width, Height);
            var symbol = Symbols[(int)((i + (reel * 5)) * 3 % Symbols.Count)];
            canvas.DrawSprite(symbol, place, Tint.TopToBottom(Shade(area, place.Top), Shade(area, place.Bottom)));
        }

        canvas.EndClip();
    }

    protected override void OnFrame()
    {
        if (still.Active && !ends)
            way = Math.Max(0, -still.Offset.Y);
        else
            way += Clock.Delta.TotalSeconds * PixelsPerSecond * speed;
    }

    private static Color Shade(Rect area, float y)
    {
        var edge = Math.Min(y - area.Bottom, area.Top - y) / (area.Height * Fade);
        return Color.White.Fade(Math.Clamp(edge, 0, 1));
    }
}
