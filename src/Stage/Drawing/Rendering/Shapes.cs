using System.Numerics;

namespace HoaDang.Stages.Drawing.Rendering;

/// <summary>Outlines and their cuts.</summary>
internal static class Shapes
{
    public const int MostRoundedPoints = 4 * (MostCornerSteps + 1);

    private const int MostCornerSteps = 12;

    /// <summary>The outline of a rectangle with rounded corners, clockwise from its upper left.</summary>
    /// <param name="pixels">For one unit, so that larger corners get more points.</param>
    public static int Rounded(Rect area, float radius, float pixels, Span<Vector2> points)
    {
        radius = Math.Min(radius, Math.Min(area.Width, area.Height) / 2);
        var steps = Math.Clamp((int)MathF.Sqrt(radius * pixels * 2), 2, MostCornerSteps);
        var count = 0;
        for (var corner = 0; corner < 4; corner++)
        {
            var middle = new Vector2(
                corner is 0 or 3 ? area.Left + radius : area.Right - radius,
                corner is 0 or 1 ? area.Top - radius : area.Bottom + radius);
            for (var step = 0; step <= steps; step++)
            {
                var (sin, cos) = MathF.SinCos((corner + (step / (float)steps)) * MathF.PI / 2);
                points[count++] = middle + (new Vector2(-cos, sin) * radius);
            }
        }

        return count;
    }

    /// <summary>What lies of a convex shape within an upright rectangle.</summary>
    /// <param name="points">The shape; it has room for four points more, and holds the result.</param>
    public static int Within(Rect area, Span<Vector2> points, int count)
    {
        Span<Vector2> before = stackalloc Vector2[points.Length];
        for (var side = 0; side < 4 && count > 0; side++)
        {
            points[..count].CopyTo(before);
            var kept = 0;
            for (var i = 0; i < count; i++)
            {
                var (from, to) = (before[i], before[(i + 1) % count]);
                var (a, b) = (Inside(from, area, side), Inside(to, area, side));
                if (a >= 0)
                    points[kept++] = from;
                if (a * b < 0)
                    points[kept++] = Vector2.Lerp(from, to, a / (a - b));
            }

            count = kept;
        }

        return count;
    }

    private static float Inside(Vector2 point, Rect area, int side) => side switch
    {
        0 => point.X - area.Left,
        1 => area.Right - point.X,
        2 => point.Y - area.Bottom,
        _ => area.Top - point.Y,
    };
}
