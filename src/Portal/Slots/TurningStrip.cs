using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;

namespace HoaDang.Portal.Slots;

/// <summary>A reel that turns: blurred symbols run down its area and fade at both ends.</summary>
public sealed class TurningStrip(IReadOnlyList<Sprite> symbols, int reel) : Drawable
{
    private const float Step = 118;
    private const float Width = 122;
    private const float Height = 150;

    /// <summary>The share of the area over which symbols fade at each end.</summary>
    private const float Fade = 0.12f;

    private static readonly TimeSpan RunUp = TimeSpan.FromSeconds(0.18);

    private TimeSpan started;
    private double way;

    /// <summary>1 for the usual speed.</summary>
    public float Speed { get; set; } = 1;

    public override void Draw(Canvas canvas)
    {
        var area = Rect.Of(Node);
        canvas.BeginClip(area);
        // Symbol 0 passes the upper edge when the way is 0, symbol 1 a step later.
        for (var i = (long)(way / Step) + 1; (i * Step) - way > -area.Height - Height; i--)
        {
            var top = area.Top + (float)((i * Step) - way);
            var place = new Rect(area.Middle.X - (Width / 2), top - Height, Width, Height);
            var symbol = symbols[(int)((i + (reel * 5) + 100) * 3 % symbols.Count)];
            canvas.DrawSprite(symbol, place, Tint.TopToBottom(Shade(area, place.Top), Shade(area, place.Bottom)));
        }

        canvas.EndClip();
    }

    protected override void OnEnabled() => started = Clock.Now;

    protected override void OnFrame()
    {
        // It gathers way before it runs at full speed.
        var part = Math.Min((Clock.Now - started) / RunUp, 1);
        way += Clock.Delta.TotalSeconds * 1_500 * Speed * part * part;
    }

    private static Color Shade(Rect area, float y)
    {
        var edge = Math.Min(y - area.Bottom, area.Top - y) / (area.Height * Fade);
        return Color.White.Fade(Math.Clamp(edge, 0, 1));
    }
}
