using System.Numerics;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Space;
using HoaDang.Stages.Text;

namespace HoaDang.Stages.Drawing;

/// <summary>How new colours join those below them.</summary>
public enum Blend
{
    Over,

    /// <summary>Light that is added, for glows and sparks.</summary>
    Add,
}

/// <summary>
/// What drawables draw on, in the space that <see cref="Place"/> leads to the canvas. Nothing here needs a window, so
/// tests can hand in a canvas of their own.
/// </summary>
/// <remarks>Sprites whose package isn't there yet are left out.</remarks>
public abstract class Canvas
{
    /// <summary>Leads from the space that is drawn in to the canvas; that of the node, unless a drawable changes it.</summary>
    public Matrix3x2 Place { get; set; } = Matrix3x2.Identity;

    /// <summary>Multiplies the opacity of all that is drawn: that of the node and its parents.</summary>
    public float Opacity { get; set; } = 1;

    public Blend Blend { get; set; }

    /// <summary>Draws a sprite over the whole area; its sliced edges, if it has them, keep their size.</summary>
    public abstract void DrawSprite(Sprite sprite, Rect area, in Tint tint);

    /// <summary>Draws a sprite again and again in its natural size, from the area's lower left corner on.</summary>
    public abstract void DrawTiled(Sprite sprite, Rect area, in Tint tint);

    /// <summary>Draws the part of a sprite that lies within a convex shape, its points given as shares of the area.</summary>
    public abstract void DrawPart(Sprite sprite, Rect area, ReadOnlySpan<Vector2> shape, in Tint tint);

    /// <summary>Draws a text that was laid out for a box, whose lower left corner is given.</summary>
    public abstract void DrawText(TextLayout text, Vector2 lowerLeft, Color tint);

    public abstract void DrawRectangle(Rect area, in Tint tint, float radius = 0);

    /// <summary>Draws a line of a thickness through all points, with smooth edges and joined corners.</summary>
    public abstract void DrawLine(ReadOnlySpan<Vector2> points, float thickness, Color color, bool closed = false);

    /// <summary>Fills a convex shape.</summary>
    public abstract void DrawPolygon(ReadOnlySpan<Vector2> points, Color color);

    /// <summary>
    /// Hides what is drawn outside of the area until <see cref="EndClip"/>. Areas can be nested; a turned area counts as
    /// the upright rectangle around it.
    /// </summary>
    /// <param name="radius">Of rounded corners.</param>
    public abstract void BeginClip(Rect area, float radius = 0);

    public abstract void EndClip();

    /// <summary>How many clip areas have begun and not ended; none where they aren't kept.</summary>
    public virtual int Clips => 0;

    /// <summary>Whether all pictures are there that something draws; those that aren't are brought meanwhile. Nothing of it is seen.</summary>
    public virtual bool IsReadyFor(Action draw) => true;

    /// <summary>Runs what was drawn until now through a program; a canvas without a window leaves it as it is.</summary>
    public virtual void Apply(ScreenPass pass)
    {
    }

    /// <summary>Draws models with depth; a canvas without a window leaves them out.</summary>
    public virtual void DrawSpace(SpaceView space)
    {
    }

    /// <summary>Draws the filled share of a sprite, from 0 to 1.</summary>
    public void DrawFilled(Sprite sprite, Rect area, Fill fill, float amount, in Tint tint)
    {
        if (amount >= 1)
        {
            DrawSprite(sprite, area, tint);
            return;
        }

        if (amount <= 0)
            return;

        Span<Vector2> shape = stackalloc Vector2[Fills.MostPoints];
        if (fill is Fill.Clockwise or Fill.CounterClockwise && amount > 0.5f)
        {
            // More than half a turn isn't convex: two shapes that meet.
            DrawPart(sprite, area, shape[..Fills.Turn(shape, 0, 0.5f, fill == Fill.Clockwise)], tint);
            DrawPart(sprite, area, shape[..Fills.Turn(shape, 0.5f, amount, fill == Fill.Clockwise)], tint);
            return;
        }

        DrawPart(sprite, area, shape[..Fills.Shape(shape, fill, amount)], tint);
    }
}
