using System.Numerics;
using System.Runtime.InteropServices;
using HoaDang.Stages.Text;
using Raylib_cs;
using SkiaSharp;

namespace HoaDang.Stages.Drawing.Rendering;

/// <summary>How letters of one kind are painted.</summary>
/// <param name="Size">The letters' size in sixteenths of a pixel.</param>
/// <param name="Line">Half the thickness of the line around them, in sixteenths; the letters themselves are filled too.</param>
/// <param name="Blur">In sixteenths of a pixel.</param>
internal readonly record struct GlyphLook(FontWeight Weight, int Size, int Line = 0, int Blur = 0);

/// <summary>Two corners of a letter's picture as in <see cref="Vertex"/>, seen from the start of its baseline.</summary>
/// <param name="Texture">Its sheet; 0 for a blank.</param>
internal readonly record struct GlyphPicture(uint Texture, Vector4 UpperLeft, Vector4 LowerRight);

/// <summary>The pictures of all letters that were shown in one look so far.</summary>
internal sealed class GlyphPictures(GlyphSheet sheet, GlyphLook look)
{
    /// <summary>A letter has a picture for each quarter of a pixel that it stands right of a whole one.</summary>
    private const int Shifts = 4;

    /// <summary>Which picture is whose; 0 as long as there is none. It grows with the first Khmer letters.</summary>
    private ushort[] numbers = new ushort[Khmer.FirstGlyph * Shifts];

    private GlyphPicture[] pictures = new GlyphPicture[16];
    private int count = 1;

    public GlyphLook Look { get; } = look;

    /// <summary>Puts the pictures of letters side by side.</summary>
    /// <param name="fine">Whether letters stand on quarters of pixels, or only on whole ones.</param>
    /// <returns>How many pictures there are: blanks have none.</returns>
    public int Place(ReadOnlySpan<PlacedGlyph> glyphs, Vector2 start, float scale, bool fine, uint ink, Span<GlyphQuad> quads)
    {
        // Nothing is called within the loop over the letters, which makes it twice as fast: numbers change all the time.
        int placed;
        while (!TryPlace(glyphs, start, scale, fine ? 2 : 0, ink, quads, out placed, out var missing))
            Paint(missing);
        return placed;
    }

    private bool TryPlace(
        ReadOnlySpan<PlacedGlyph> glyphs, Vector2 start, float scale, int bits, uint ink, Span<GlyphQuad> quads, out int placed, out int missing)
    {
        var (numbers, pictures) = (this.numbers, this.pictures);
        var (parts, mask) = ((float)(1 << bits), (1 << bits) - 1);
        (placed, missing) = (0, 0);
        var done = 0;
        foreach (ref readonly var glyph in glyphs)
        {
            var x = float.ConvertToIntegerNative<int>(MathF.Round((start.X + (glyph.X * scale)) * parts));
            var letter = (glyph.Glyph * Shifts) + (x & mask);
            if (letter >= numbers.Length || numbers[letter] is not (> 0 and var number))
            {
                missing = letter;
                return false;
            }

            ref readonly var picture = ref pictures[number];
            if (picture.Texture == 0)
                continue;

            var at = new Vector4(x >> bits, MathF.Round(start.Y - (glyph.Y * scale)), 0, 0);
            quads[done++] = new(picture.Texture, picture.UpperLeft + at, picture.LowerRight + at, ink, ink);
        }

        placed = done;
        return true;
    }

    private void Paint(int letter)
    {
        if (count == pictures.Length)
            Array.Resize(ref pictures, count * 2);
        if (letter >= numbers.Length)
            Array.Resize(ref numbers, Math.Max(letter + 1, 3 * numbers.Length / 2));
        pictures[count] = sheet.Paint(Look, letter / Shifts, letter % Shifts);
        numbers[letter] = (ushort)count++;
    }
}

/// <summary>
/// Draws letters once, in the very size in which they are shown, and keeps them side by side on textures.
/// </summary>
internal sealed unsafe class GlyphSheet
{
    public const int Side = 1024;

    /// <summary>A corner of each sheet is plain white, so that shapes need no other texture than texts.</summary>
    public const float WhitePlace = 2f / Side;

    /// <summary>Letters above this size, in pixels, are drawn smaller and stretched.</summary>
    public const float LargestLetter = 360;

    private const int MostSheets = 8;
    private const float Steps = 16;

    private readonly Dictionary<GlyphLook, GlyphPictures> known = [];
    private readonly List<uint> sheets = [];
    private int x;
    private int y;
    private int rowHeight;

    public GlyphSheet() => AddSheet();

    /// <summary>Grows when all pictures are thrown away, so that prepared texts know.</summary>
    public int Generation { get; private set; }

    /// <summary>A texture with a white corner.</summary>
    public uint White => sheets[^1];

    public static int InSteps(float pixels) => (int)MathF.Round(pixels * Steps);

    /// <summary>Begins anew when too much has gathered; only between frames.</summary>
    public void Tidy()
    {
        if (sheets.Count > MostSheets)
            Clear();
    }

    public void Clear()
    {
        foreach (var sheet in sheets)
            Rlgl.UnloadTexture(sheet);
        sheets.Clear();
        known.Clear();
        Generation++;
        AddSheet();
    }

    public GlyphPictures Find(in GlyphLook look) => known.TryGetValue(look, out var pictures) ? pictures : known[look] = new(this, look);

    /// <summary>
    /// Loads the typeface and the libraries behind it, for which the first text would have to wait. Any thread can do it.
    /// </summary>
    public static void WarmUp()
    {
        foreach (var weight in Enum.GetValues<FontWeight>())
        {
            var glyph = TextLayout.OfPlain("Đ", TextStyle.Default with { Weight = weight }, default).Glyphs[0];
            Rasterize(new(weight, InSteps(16), Line: 16, Blur: 16), glyph.Glyph, shift: 0, out _, out _)?.Dispose();
        }
    }

    internal GlyphPicture Paint(in GlyphLook look, int glyph, int shift)
    {
        using var bitmap = Rasterize(look, glyph, shift / 4f, out var left, out var top);
        return bitmap is null ? default : Keep(bitmap, left, top);
    }

    private static SKBitmap? Rasterize(in GlyphLook look, int glyph, float shift, out int left, out int top)
    {
        var (outline, units) = FontFace.Of(look.Weight).Outline(glyph);
        var scale = look.Size / Steps / units;
        var line = look.Line / Steps;
        var blur = look.Blur / Steps;
        var box = outline.TightBounds;
        (left, top) = (0, 0);
        if (box.Width <= 0 || box.Height <= 0)
            return null;

        var around = line + (blur * 1.5f) + 1;
        left = (int)MathF.Floor((box.Left * scale) + shift - around);
        top = (int)MathF.Floor((box.Top * scale) - around);
        var width = (int)MathF.Ceiling((box.Right * scale) + shift + around) - left;
        var height = (int)MathF.Ceiling((box.Bottom * scale) + around) - top;

        var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Alpha8, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
        if (line > 0)
        {
            paint.Style = SKPaintStyle.StrokeAndFill;
            paint.StrokeWidth = 2 * line / scale;
            paint.StrokeJoin = SKStrokeJoin.Round;
        }

        using var softener = blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur / 2 / scale) : null;
        paint.MaskFilter = softener;
        canvas.Clear(SKColors.Transparent);
        canvas.Translate(shift - left, -top);
        canvas.Scale(scale);
        canvas.DrawPath(outline, paint);
        canvas.Flush();
        return bitmap;
    }

    private GlyphPicture Keep(SKBitmap bitmap, int left, int top)
    {
        var (width, height) = (bitmap.Width, bitmap.Height);
        if (x + width + 1 > Side)
            (x, y, rowHeight) = (0, y + rowHeight + 1, 0);
        if (y + height + 1 > Side)
            AddSheet();

        var rows = bitmap.RowBytes;
        var pixels = new byte[width * height * 2];
        var from = bitmap.GetPixelSpan();
        for (var row = 0; row < height; row++)
        {
            for (var column = 0; column < width; column++)
            {
                var at = ((row * width) + column) * 2;
                pixels[at] = pixels[at + 1] = from[(row * rows) + column];
            }
        }

        fixed (byte* data = pixels)
            Rlgl.UpdateTexture(sheets[^1], x, y, width, height, PixelFormat.UncompressedGrayAlpha, data);
        const float pixel = 1f / Side;
        var picture = new GlyphPicture(
            sheets[^1], new(left, top, x * pixel, y * pixel), new(left + width, top + height, (x + width) * pixel, (y + height) * pixel));
        x += width + 1;
        rowHeight = Math.Max(rowHeight, height);
        return picture;
    }

    private void AddSheet()
    {
        // Red, green and blue follow the grey, so a letter's pixel is white multiplied by how much it is covered.
        var pixels = new byte[Side * Side * 2];
        for (var row = 0; row < 4; row++)
            pixels.AsSpan(row * Side * 2, 8).Fill(255);
        uint sheet;
        fixed (byte* data = pixels)
            sheet = Rlgl.LoadTexture(data, Side, Side, PixelFormat.UncompressedGrayAlpha, 1);
        Rlgl.TextureParameters(sheet, TextureSetting.MagnifyFilter, TextureSetting.Linear);
        Rlgl.TextureParameters(sheet, TextureSetting.MinifyFilter, TextureSetting.Linear);
        sheets.Add(sheet);
        (x, y, rowHeight) = (6, 0, 4);
    }
}

/// <summary>Names that the graphics library gives to a texture's settings.</summary>
internal static class TextureSetting
{
    public const int MagnifyFilter = 0x2800;
    public const int MinifyFilter = 0x2801;
    public const int WrapAcross = 0x2802;
    public const int WrapDown = 0x2803;
    public const int MipmapBias = 0x4000;
    public const int Linear = 0x2601;
    public const int LinearOfNearestMipmap = 0x2701;
    public const int Clamp = 0x812F;
}
