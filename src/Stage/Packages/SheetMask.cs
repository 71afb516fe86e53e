namespace HoaDang.Stages.Packages;

/// <summary>Tells roughly where a sheet shows anything. Pictures have clear edges and corners, and shadows, which nobody takes for the picture.</summary>
/// <param name="cells">A bit for each small square, row by row from the top.</param>
public sealed class SheetMask(int width, byte[] cells)
{
    private const int Cell = 8;

    private readonly int across = Across(width);

    /// <summary>Makes the cells of a sheet from its pixels.</summary>
    /// <param name="rgba">Rows from the top.</param>
    public static byte[] Make(ReadOnlySpan<byte> rgba, int width, int height)
    {
        var (across, down) = (Across(width), Across(height));
        var seen = new int[across * down];
        for (var y = 0; y < height; y++)
        {
            var row = seen.AsSpan(y / Cell * across, across);
            for (var x = 0; x < width; x++)
                row[x / Cell] += rgba[(((y * width) + x) * 4) + 3] >> 7; // Shadows are less than half solid.
        }

        var cells = new byte[(seen.Length + 7) / 8];
        for (var i = 0; i < seen.Length; i++)
        {
            if (seen[i] >= Cell * Cell / 4)
                cells[i / 8] |= (byte)(1 << (i % 8));
        }

        return cells;
    }

    /// <param name="x">A pixel of the sheet, from the upper left corner.</param>
    public bool IsSeen(int x, int y)
    {
        var cell = (y / Cell * across) + (x / Cell);
        return x < 0 || y < 0 || cell / 8 >= cells.Length || (cells[cell / 8] >> (cell % 8) & 1) != 0;
    }

    private static int Across(int pixels) => (pixels + Cell - 1) / Cell;
}
