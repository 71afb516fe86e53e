using System.Numerics;

namespace HoaDang.Stages.Drawing;

/// <summary>The way in which an image is filled as its amount grows.</summary>
public enum Fill
{
    LeftToRight,
    RightToLeft,
    BottomToTop,
    TopToBottom,

    /// <summary>About the middle, from the top.</summary>
    Clockwise,
    CounterClockwise,
}

/// <summary>The outlines of filled parts, as shares of the area.</summary>
internal static class Fills
{
    public const int MostPoints = 8;

    private static readonly Vector2[] Corners = [new(1, 1), new(1, 0), new(0, 0), new(0, 1)];

    public static int Shape(Span<Vector2> shape, Fill fill, float amount) => fill switch
    {
        Fill.LeftToRight => Box(shape, 0, 0, amount, 1),
        Fill.RightToLeft => Box(shape, 1 - amount, 0, 1, 1),
        Fill.BottomToTop => Box(shape, 0, 0, 1, amount),
        Fill.TopToBottom => Box(shape, 0, 1 - amount, 1, 1),
        _ => Turn(shape, 0, amount, fill == Fill.Clockwise),
    };

    /// <summary>The slice between two shares of a full turn, at most half a turn apart.</summary>
    public static int Turn(Span<Vector2> shape, float from, float to, bool clockwise)
    {
        var count = 0;
        shape[count++] = new(0.5f);
        shape[count++] = OnEdge(from);
        // The corners lie at 1/8, 3/8, 5/8 and 7/8 of a turn.
        for (var corner = 0; corner < 4; corner++)
        {
            var at = (corner * 0.25f) + 0.125f;
            if (at > from && at < to)
                shape[count++] = Corners[corner];
        }

        shape[count++] = OnEdge(to);
        if (!clockwise)
        {
            for (var i = 0; i < count; i++)
                shape[i].X = 1 - shape[i].X;
        }

        return count;
    }

    private static Vector2 OnEdge(float turn)
    {
        var (sin, cos) = MathF.SinCos(turn * MathF.Tau);
        var reach = 0.5f / MathF.Max(MathF.Abs(sin), MathF.Abs(cos));
        return new(0.5f + (sin * reach), 0.5f + (cos * reach));
    }

    private static int Box(Span<Vector2> shape, float left, float bottom, float right, float top)
    {
        shape[0] = new(left, top);
        shape[1] = new(right, top);
        shape[2] = new(right, bottom);
        shape[3] = new(left, bottom);
        return 4;
    }
}
