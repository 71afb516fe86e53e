using System.Drawing;
using System.Globalization;
using System.Text;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Storage;
using SkiaSharp;

namespace HoaDang.Packer.Pictures;

/// <summary>Puts the pictures of a package onto sheets and compresses these.</summary>
public sealed class SheetBuilder(string cache)
{
    /// <summary>Border pixels are repeated round each picture, so that a neighbour never shines in when it is scaled.</summary>
    private const int Bleed = 2;

    /// <summary>The most pixels that a picture can have either way.</summary>
    public const int LargestPicture = SpriteTable.LargestSheet - (2 * Bleed);

    /// <summary>The quality that changes nothing; others go up to 100.</summary>
    private const int Exact = 101;

    private const string Version = "2";

    public sealed record Picture(string Name, DrawnPicture Drawn, PictureRule Rule);

    public sealed record Result(SpriteTable Table, IReadOnlyList<(string File, byte[] Content)> Files);

    public Result Build(IReadOnlyList<Picture> pictures)
    {
        // Equal pictures share one place. What is stretched keeps every pixel as it is: a speck would become a streak.
        var distinct = pictures.DistinctBy(p => p.Drawn.Key).ToList();
        var groups = distinct.Where(p => p.Rule.Photo).Select(p => (Quality: 92, Bleed: 0, Pictures: new List<Picture> { p }))
            .Append((Exact, Bleed, distinct.Where(p => !p.Rule.Photo && p.Rule.Whole).ToList()))
            .Append((95, Bleed, distinct.Where(p => !p.Rule.Photo && !p.Rule.Whole).ToList()));

        var sheets = new List<SheetEntry>();
        var jobs = new List<(string File, Func<byte[]> Encode)>();
        var places = new Dictionary<string, (int Sheet, Point Place)>();
        foreach (var (quality, bleed, group) in groups)
        {
            var sizes = group.Select(p => p.Drawn.Part.Size + new Size(2 * bleed, 2 * bleed)).ToList();
            foreach (var sheet in SheetLayout.Arrange(sizes, SpriteTable.LargestSheet))
            {
                var file = string.Create(CultureInfo.InvariantCulture, $"sheets/{sheets.Count}.webp");
                var content = sheet.Places.Select(p => (group[p.Index].Drawn, Place: p.Place + new Size(bleed, bleed))).ToList();
                foreach (var (drawn, place) in content)
                    places.Add(drawn.Key, (sheets.Count, place));
                sheets.Add(new SheetEntry(file, sheet.Size.Width, sheet.Size.Height));
                jobs.Add((file, () => Encode(sheet.Size, content, bleed, quality)));
            }
        }

        var sprites = new SortedDictionary<string, SpriteEntry>(StringComparer.Ordinal);
        foreach (var picture in pictures)
            sprites.Add(picture.Name, Entry(picture, places[picture.Drawn.Key]));
        var files = jobs.Zip(sheets).AsParallel().AsOrdered().SelectMany(static pair =>
        {
            var ((file, encode), sheet) = pair;
            var content = encode();
            var pixels = new byte[sheet.Width * sheet.Height * 4];
            Stages.Drawing.Pictures.Decode(file, content, pixels);
            return new[] { (file, content), (SpriteTable.MaskOf(file), SheetMask.Make(pixels, sheet.Width, sheet.Height)) };
        }).ToList();
        return new Result(new SpriteTable(sheets, sprites), files);
    }

    private static SpriteEntry Entry(Picture picture, (int Sheet, Point Place) at)
    {
        var (full, part) = (picture.Drawn.Full, picture.Drawn.Part);
        float Units(int pixels) => MathF.Round(pixels / (PictureDrawer.Density * picture.Rule.Detail), 3);
        return new SpriteEntry(
            at.Sheet, at.Place.X, at.Place.Y, part.Width, part.Height,
            Units(full.Width), Units(full.Height), Units(part.X), Units(part.Y), Units(part.Width), Units(part.Height),
            picture.Rule.Slice is { } slice ? [.. slice] : null);
    }

    private byte[] Encode(Size size, List<(DrawnPicture Drawn, Point Place)> content, int bleed, int quality)
    {
        var list = new StringBuilder();
        foreach (var (drawn, place) in content)
            list.Append(CultureInfo.InvariantCulture, $"{drawn.Key} {place.X} {place.Y}\n");
        var key = PictureDrawer.Key(Encoding.UTF8.GetBytes(list.ToString()),
            string.Create(CultureInfo.InvariantCulture, $"{Version} {size} {bleed} {quality}"));
        var cached = Path.Combine(cache, "sheets", key);
        CacheFile.Make(cached, () =>
        {
            var pixels = new byte[size.Width * size.Height * 4];
            foreach (var (drawn, place) in content)
                Paste(pixels, size.Width, drawn, place, bleed);
            var encoded = Encode(pixels, size, quality);
            CacheFile.Write(cached, file => file.Write(encoded));
        });
        return SharedFile.Read(cached);
    }

    private static void Paste(byte[] sheet, int stride, DrawnPicture picture, Point place, int bleed)
    {
        var (width, height) = (picture.Part.Width, picture.Part.Height);
        var pixels = picture.ReadPixels();
        for (var y = -bleed; y < height + bleed; y++)
        {
            var from = pixels.AsSpan(Math.Clamp(y, 0, height - 1) * width * 4, width * 4);
            var to = sheet.AsSpan(((place.Y + y) * stride + place.X - bleed) * 4, (width + 2 * bleed) * 4);
            from.CopyTo(to[(bleed * 4)..]);
            for (var x = 0; x < bleed; x++)
            {
                from[..4].CopyTo(to[(x * 4)..]);
                from[^4..].CopyTo(to[((bleed + width + x) * 4)..]);
            }
        }
    }

    private static unsafe byte[] Encode(byte[] pixels, Size size, int quality)
    {
        fixed (byte* start = pixels)
        {
            var info = new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
            using var pixmap = new SKPixmap(info, (nint)start);
            var how = quality == Exact
                ? new SKWebpEncoderOptions(SKWebpEncoderCompression.Lossless, 60)
                : new SKWebpEncoderOptions(SKWebpEncoderCompression.Lossy, quality);
            using var data = pixmap.Encode(how) ?? throw new InvalidOperationException("A sheet can't be compressed.");
            return data.ToArray();
        }
    }
}
