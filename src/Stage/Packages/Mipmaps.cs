using System.Runtime.InteropServices;

namespace HoaDang.Stages.Packages;

/// <summary>
/// Makes ever smaller copies of a picture, which are shown where it is drawn small. The graphics card could do it too, but
/// then the frame would wait.
/// </summary>
internal static class Mipmaps
{
    /// <summary>How many sizes there are, down to a single pixel.</summary>
    public static int Count(int width, int height) => int.Log2(Math.Max(width, height)) + 1;

    /// <summary>The room that a picture takes with its copies.</summary>
    public static int Bytes(int width, int height)
    {
        var total = 0;
        for (var level = Count(width, height); level > 0; level--)
        {
            total += width * height * 4;
            (width, height) = (Math.Max(1, width / 2), Math.Max(1, height / 2));
        }

        return total;
    }

    /// <summary>Puts the copies behind the picture, each half as wide and high as the one before.</summary>
    public static void Build(Span<byte> rgba, int width, int height)
    {
        var pixels = MemoryMarshal.Cast<byte, uint>(rgba);
        while (width > 1 || height > 1)
        {
            var (w, h) = (Math.Max(1, width / 2), Math.Max(1, height / 2));
            var rest = pixels[(width * height)..];
            Halve(pixels[..(width * height)], width, height, rest, w, h);
            pixels = rest;
            (width, height) = (w, h);
        }
    }

    private static void Halve(ReadOnlySpan<uint> from, int width, int height, Span<uint> to, int halfWidth, int halfHeight)
    {
        for (var y = 0; y < halfHeight; y++)
        {
            var upper = from.Slice(2 * y * width, width);
            var lower = from.Slice(Math.Min((2 * y) + 1, height - 1) * width, width);
            var row = to.Slice(y * halfWidth, halfWidth);
            for (var x = 0; x < row.Length; x++)
            {
                var next = Math.Min((2 * x) + 1, width - 1);
                row[x] = Average(upper[2 * x], upper[next], lower[2 * x], lower[next]);
            }
        }
    }

    /// <summary>Two of the four parts of a pixel at a time.</summary>
    private static uint Average(uint a, uint b, uint c, uint d)
    {
        const uint even = 0x00FF00FF;
        var low = (a & even) + (b & even) + (c & even) + (d & even) + 0x00020002;
        var high = ((a >> 8) & even) + ((b >> 8) & even) + ((c >> 8) & even) + ((d >> 8) & even) + 0x00020002;
        return ((low >> 2) & even) | (((high >> 2) & even) << 8);
    }
}
