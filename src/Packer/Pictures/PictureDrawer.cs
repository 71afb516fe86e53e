using System.Drawing;
using System.Globalization;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using System.Xml;
using SkiaSharp;
using Svg.Skia;

namespace HoaDang.Packer.Pictures;

/// <summary>Draws vector pictures at the size of use. What was drawn once is kept in the cache folder.</summary>
public sealed class PictureDrawer(string cache)
{
    /// <summary>Pixels for one canvas unit: sharp in a window of 1920×1080.</summary>
    public const float Density = 1.5f;

    /// <summary>Raise it when pictures come out differently, so that nothing old is taken from the cache.</summary>
    private const string Version = "1";

    /// <summary>How far a shadow falls and how soft it is, in canvas units.</summary>
    private const float ShadowFall = 4;
    private const float ShadowBlur = 3;

    private static readonly SKColor ShadowColor = new(4, 3, 20, 140);

    public DrawnPicture Draw(string file, PictureRule rule)
    {
        var source = File.ReadAllBytes(file);
        var key = Key(source, string.Create(CultureInfo.InvariantCulture, $"{Version} {Density} {rule.Width} {rule.Detail} {rule.Whole}{(rule.Blur == default ? "" : $" blur {rule.Blur.X} {rule.Blur.Y}")}{(rule.Shadow ? " shadow" : "")}"));
        var cached = Path.Combine(cache, "pictures", key);
        CacheFile.Make(cached, () => Draw(file, source, rule, cached));
        return DrawnPicture.Load(key, cached);
    }

    public static string Key(ReadOnlySpan<byte> content, string how)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(Encoding.UTF8.GetBytes(how + "\n"));
        hash.AppendData(content);
        return Convert.ToHexStringLower(hash.GetHashAndReset().AsSpan(0, 16));
    }

    private static void Draw(string file, byte[] source, PictureRule rule, string to)
    {
        using var svg = new SKSvg();
        var drawing = Read(svg, file, source);
        var bounds = drawing.CullRect;
        if (bounds.Width < 1 || bounds.Height < 1)
            throw new PackException(file, 1, "the picture has no size.");

        var scale = Density * rule.Detail * (rule.Width > 0 ? rule.Width / bounds.Width : 1);
        var size = new Size(
            (int)MathF.Ceiling(bounds.Width * scale - 0.01f), (int)MathF.Ceiling(bounds.Height * scale - 0.01f));
        var spread = rule.Slice is null ? Spread(rule) : Size.Empty;
        var room = size + spread + spread;
        if (Math.Max(room.Width, room.Height) > SheetBuilder.LargestPicture)
        {
            throw new PackException(file, 1,
                $"the picture has {room.Width}×{room.Height} pixels, but at most {SheetBuilder.LargestPicture} each way fit in; give it a smaller width or detail in {PictureRules.FileName}.");
        }

        using var bitmap = new SKBitmap(new SKImageInfo(room.Width, room.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear(SKColors.Transparent);
            canvas.Translate(spread.Width, spread.Height);
            // A stretched picture fills its pixels to the edge; others keep their exact scale.
            if (rule.Whole)
                canvas.Scale(size.Width / bounds.Width, size.Height / bounds.Height);
            else
                canvas.Scale(scale);
            canvas.Translate(-bounds.Left, -bounds.Top);
            using var filter = Filter(rule, Density * rule.Detail / scale);
            using var paint = filter is null ? null : new SKPaint { ImageFilter = filter };
            canvas.DrawPicture(drawing, paint);
        }

        var pixels = bitmap.GetPixelSpan();
        var part = rule.Whole ? new Rectangle(Point.Empty, room) : Visible(pixels, room);
        DrawnPicture.Save(to, size, part with { X = part.X - spread.Width, Y = part.Y - spread.Height }, Cut(pixels, room.Width, part));
    }

    private static SKPicture Read(SKSvg svg, string file, byte[] source)
    {
        try
        {
            return svg.Load(new MemoryStream(source)) ?? throw new PackException(file, 1, "this isn't a readable SVG picture.");
        }
        catch (XmlException e)
        {
            throw new PackException(file, Math.Max(e.LineNumber, 1), e.Message);
        }
    }

    /// <param name="unit">A canvas unit in the picture's own units, in which filters count.</param>
    private static SKImageFilter? Filter(PictureRule rule, float unit) =>
        rule.Blur != default ? SKImageFilter.CreateBlur(rule.Blur.X * unit, rule.Blur.Y * unit)
        : rule.Shadow ? SKImageFilter.CreateDropShadow(0, ShadowFall * unit, ShadowBlur * unit, ShadowBlur * unit, ShadowColor)
        : null;

    /// <summary>How many pixels a blur or a shadow goes beyond the picture's edges.</summary>
    private static Size Spread(PictureRule rule)
    {
        const float Reach = 2.5f; // There, hardly anything is left of a blur.
        var (across, upright) = rule.Blur != default ? (rule.Blur.X * Reach, rule.Blur.Y * Reach)
            : rule.Shadow ? (ShadowBlur * Reach, ShadowFall + (ShadowBlur * Reach))
            : (0, 0);
        var pixels = Density * rule.Detail;
        return new((int)MathF.Ceiling(across * pixels), (int)MathF.Ceiling(upright * pixels));
    }

    /// <summary>The part that isn't clear, with one clear pixel round it where there is one.</summary>
    private static Rectangle Visible(ReadOnlySpan<byte> pixels, Size size)
    {
        int left = size.Width, top = size.Height, right = -1, bottom = -1;
        var colours = MemoryMarshal.Cast<byte, uint>(pixels);
        for (var y = 0; y < size.Height; y++)
        {
            var row = colours.Slice(y * size.Width, size.Width);
            var first = row.IndexOfAnyExcept(0u);
            if (first < 0)
                continue;
            left = Math.Min(left, first);
            right = Math.Max(right, row.LastIndexOfAnyExcept(0u));
            top = Math.Min(top, y);
            bottom = y;
        }

        if (right < 0)
            return new Rectangle(0, 0, 1, 1);
        return Rectangle.Intersect(Rectangle.FromLTRB(left - 1, top - 1, right + 2, bottom + 2), new Rectangle(Point.Empty, size));
    }

    private static byte[] Cut(ReadOnlySpan<byte> pixels, int stride, Rectangle part)
    {
        var result = new byte[part.Width * part.Height * 4];
        for (var y = 0; y < part.Height; y++)
            pixels.Slice(((part.Y + y) * stride + part.X) * 4, part.Width * 4).CopyTo(result.AsSpan(y * part.Width * 4));
        return result;
    }
}
