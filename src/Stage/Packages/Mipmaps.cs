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

    /// <summary>The picture with its copies behind it, each half as wide and high as the one before.</summary>
    /// <exception cref="InvalidDataException">There are more or fewer pixels than the size tells.</exception>
    public static byte[] Build(byte[] picture, int width, int height)
    {
        if (picture.Length != width * height * 4)
            throw new InvalidDataException($"{picture.Length} bytes aren't a picture of {width}×{height} pixels.");

        var total = 0;
        for (var (w, h, level) = (width, height, Count(width, height)); level > 0; level--)
        {
            total += w * h;
            (w, h) = (Math.Max(1, w / 2), Math.Max(1, h / 2));
        }

        var all = new byte[total * 4];
        picture.CopyTo(all, 0);
        var pixels = MemoryMarshal.Cast<byte, uint>(all.AsSpan());
        while (width > 1 || height > 1)
        {
            var (w, h) = (Math.Max(1, width / 2), Math.Max(1, height / 2));
            var rest = pixels[(width * height)..];
            Halve(pixels[..(width * height)], width, height, rest, w, h);
            pixels = rest;
            (width, height) = (w, h);
        }

        return all;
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
