using System.Numerics;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Templates;

namespace HoaDang.Stages.Widgets;

/// <summary>Fills its area with a repeated picture that moves on and on, in game time.</summary>
[Template("rolling")]
public sealed class RollingBackground : Drawable
{
    [FromTemplate]
    public Sprite? Sprite { get; set; }

    [FromTemplate("color")]
    public Tint Tint { get; set; } = Tint.None;

    /// <summary>Canvas units a second, to the right and upwards.</summary>
    [FromTemplate]
    public Vector2 Speed { get; set; }

    public override void Draw(Canvas canvas)
    {
        if (Sprite is not { Sheet: not null, Size: { X: > 0, Y: > 0 } size })
            return;

        var way = Clock.GameNow.TotalSeconds;
        canvas.DrawTiled(Sprite, Rect.Of(Node), new(Within(Speed.X * way, size.X), Within(Speed.Y * way, size.Y)), Tint);
    }

    /// <summary>A place from minus one picture to zero, so that no gap opens at the lower left edges.</summary>
    private static float Within(double way, float size)
    {
        var rest = (float)(way % size);
        return rest > 0 ? rest - size : rest;
    }
}
