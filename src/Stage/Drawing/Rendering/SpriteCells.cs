using System.Numerics;
using HoaDang.Stages.Packages;

namespace HoaDang.Stages.Drawing.Rendering;

/// <summary>A part of a sprite: where it goes (y up), and where it lies on its sheet, as shares, from its lower left corner.</summary>
internal readonly record struct SpriteCell(Rect Area, Vector2 From, Vector2 To)
{
    public Vector2 OnSheet(float x, float y) => new(
        From.X + ((To.X - From.X) * (x - Area.Left) / Area.Width),
        From.Y + ((To.Y - From.Y) * (y - Area.Bottom) / Area.Height));
}

internal static class SpriteCells
{
    public const int Most = 9;

    /// <summary>Cuts a sprite that is stretched over an area: into nine if it has edges that keep their size.</summary>
    public static int Cut(Sprite sprite, Rect area, Span<SpriteCell> cells)
    {
        var sheet = sprite.Sheet!;
        var pixel = new Vector2(1f / sheet.Width, 1f / sheet.Height);
        var source = sprite.Source;
        if (sprite.Slice.IsEmpty)
        {
            var (stretch, drawn) = (area.Size / sprite.Size, sprite.Drawn);
            cells[0] = new(
                new(area.Left + (drawn.X * stretch.X), area.Top - (drawn.Bottom * stretch.Y), drawn.Width * stretch.X, drawn.Height * stretch.Y),
                new Vector2(source.Left, source.Bottom) * pixel,
                new Vector2(source.Right, source.Top) * pixel);
            return 1;
        }

        // Where there is no room for both edges, they share it.
        var slice = sprite.Slice;
        var across = Math.Min(1, area.Width / Math.Max(slice.Left + slice.Right, 0.001f));
        var down = Math.Min(1, area.Height / Math.Max(slice.Top + slice.Bottom, 0.001f));
        var density = sprite.Density;
        Span<float> x = [area.Left, area.Left + (slice.Left * across), area.Right - (slice.Right * across), area.Right];
        Span<float> y = [area.Bottom, area.Bottom + (slice.Bottom * down), area.Top - (slice.Top * down), area.Top];
        Span<float> u = [source.Left, source.Left + (slice.Left * density), source.Right - (slice.Right * density), source.Right];
        Span<float> v = [source.Bottom, source.Bottom - (slice.Bottom * density), source.Top + (slice.Top * density), source.Top];
        var count = 0;
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                var cell = new Rect(x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]);
                if (cell.Width > 0.001f && cell.Height > 0.001f)
                    cells[count++] = new(cell, new Vector2(u[column], v[row]) * pixel, new Vector2(u[column + 1], v[row + 1]) * pixel);
            }
        }

        return count;
    }
}
