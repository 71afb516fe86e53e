using System.Drawing;

namespace HoaDang.Packer.Pictures;

/// <summary>
/// Finds places for rectangles on as few sheets as needed: each goes where it leaves the least room beside it
/// ("maximal rectangles, best short side").
/// </summary>
public static class SheetLayout
{
    public sealed record Sheet(Size Size, IReadOnlyList<(int Index, Point Place)> Places);

    public static IReadOnlyList<Sheet> Arrange(IReadOnlyList<Size> sizes, int largest)
    {
        var sheets = new List<Sheet>();
        var waiting = Enumerable.Range(0, sizes.Count)
            .OrderByDescending(i => Math.Max(sizes[i].Width, sizes[i].Height))
            .ThenByDescending(i => sizes[i].Width * sizes[i].Height).ThenBy(i => i).ToList();
        while (waiting.Count > 0)
        {
            var area = waiting.Sum(i => (long)sizes[i].Width * sizes[i].Height);
            var widest = waiting.Max(i => sizes[i].Width);
            if (widest > largest || waiting.Max(i => sizes[i].Height) > largest)
                throw new ArgumentException($"A picture is larger than a sheet of {largest} pixels.", nameof(sizes));

            // The last sheet is only as wide as its pictures need.
            var width = Math.Clamp((int)Math.Sqrt(area * 1.05), widest, largest);
            var sheet = Fill(sizes, waiting, new Size(width, largest));
            sheets.Add(sheet);
            var placed = sheet.Places.Select(p => p.Index).ToHashSet();
            waiting.RemoveAll(placed.Contains);
        }

        return sheets;
    }

    private static Sheet Fill(IReadOnlyList<Size> sizes, List<int> waiting, Size room)
    {
        var free = new List<Rectangle> { new(Point.Empty, room) };
        var places = new List<(int, Point)>();
        var used = Size.Empty;
        foreach (var index in waiting)
        {
            var size = sizes[index];
            var best = free.Where(f => f.Width >= size.Width && f.Height >= size.Height)
                .Select(f => (Rectangle?)f)
                .MinBy(f => (f!.Value.Y + size.Height, Math.Min(f.Value.Width - size.Width, f.Value.Height - size.Height)));
            if (best is not { } hole)
                continue;

            var taken = new Rectangle(hole.Location, size);
            places.Add((index, taken.Location));
            used = new Size(Math.Max(used.Width, taken.Right), Math.Max(used.Height, taken.Bottom));
            Take(free, taken);
        }

        return new Sheet(used, places);
    }

    private static void Take(List<Rectangle> free, Rectangle taken)
    {
        var parts = new List<Rectangle>();
        free.RemoveAll(f =>
        {
            if (!f.IntersectsWith(taken))
                return false;
            if (taken.Left > f.Left) parts.Add(Rectangle.FromLTRB(f.Left, f.Top, taken.Left, f.Bottom));
            if (taken.Right < f.Right) parts.Add(Rectangle.FromLTRB(taken.Right, f.Top, f.Right, f.Bottom));
            if (taken.Top > f.Top) parts.Add(Rectangle.FromLTRB(f.Left, f.Top, f.Right, taken.Top));
            if (taken.Bottom < f.Bottom) parts.Add(Rectangle.FromLTRB(f.Left, taken.Bottom, f.Right, f.Bottom));
            return true;
        });
        foreach (var part in parts)
        {
            if (free.Any(f => f.Contains(part)))
                continue;
            free.RemoveAll(f => part.Contains(f));
            free.Add(part);
        }
    }
}
