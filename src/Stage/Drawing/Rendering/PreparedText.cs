using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using System.Runtime.InteropServices;
using HoaDang.Stages.Text;

namespace HoaDang.Stages.Drawing.Rendering;

/// <summary>One piece of a letter: corners in pixels from the text's first letter, y down, and its colours.</summary>
internal readonly record struct GlyphQuad(
    uint Texture, float Left, float Top, float Right, float Bottom, float U0, float V0, float U1, float V1, uint Upper, uint Lower);

/// <summary>The pictures of a text's letters at one size on the screen, ready to be copied to the place of the text.</summary>
internal sealed class PreparedText
{
    /// <summary>From here on, letters can stand on whole pixels without looking unevenly spaced.</summary>
    private const float LargeLetter = 40;

    /// <summary>A letter's shadow, its outline and its two halves.</summary>
    private const int MostPieces = 4;

    private readonly List<GlyphQuad> quads = [];
    private readonly GlyphSheet sheet;
    private TextLayout text;

    public PreparedText(TextLayout text, GlyphSheet sheet, float scale)
    {
        this.sheet = sheet;
        Prepare(text, scale);
    }

    public int Generation { get; private set; }

    /// <summary>Pixels for one unit of the text.</summary>
    public float Scale { get; private set; }

    /// <summary>Where the first letter's baseline begins in the text's box.</summary>
    public Vector2 Start { get; private set; }

    public ReadOnlySpan<GlyphQuad> Quads => CollectionsMarshal.AsSpan(quads);

    /// <summary>Where the text stood when it was drawn last; while it moves, it isn't put on whole pixels.</summary>
    public Matrix3x2 LastPlace { get; set; }

    /// <summary>Whether this was made for the text, and not for the one that stood in its place before.</summary>
    public bool IsOf(TextLayout other) => text == other;

    /// <summary>Takes the pictures of a text, in place of those that were here: a number that counts needs no new room.</summary>
    [MemberNotNull(nameof(text))]
    public void Prepare(TextLayout text, float scale)
    {
        this.text = text;
        Scale = scale;
        Generation = sheet.Generation;
        quads.Clear();
        quads.EnsureCapacity(text.Glyphs.Length * MostPieces);
        if (text.Glyphs.Length == 0)
            return;

        var first = text.Glyphs[0];
        Start = new(first.X, first.Y);
        var style = text.Style;
        var line = style.Outline is { } outline ? GlyphSheet.InSteps(outline.Width * scale) : 0;
        if (style.Shadow is { } shadow)
            AddAll(line + GlyphSheet.InSteps(shadow.Spread * scale), GlyphSheet.InSteps(shadow.Blur * scale), shadow.Offset * scale, shadow.Color);
        if (line > 0)
            AddAll(line, 0, default, style.Outline!.Value.Color);
        AddAll(0, 0, default, null);
    }

    private void AddAll(int line, int blur, Vector2 shift, Color? color)
    {
        foreach (ref readonly var glyph in text.Glyphs)
        {
            var x = ((glyph.X - Start.X) * Scale) + shift.X;
            var y = MathF.Round(((Start.Y - glyph.Y) * Scale) - shift.Y);
            var size = glyph.Size * Scale;
            var quarters = (int)MathF.Round(x * 4);
            if (size >= LargeLetter || blur > 0)
                quarters = (int)MathF.Round(x) * 4;

            var whole = quarters >> 2;
            var picture = sheet.Find(new(glyph.Glyph, glyph.Weight, GlyphSheet.InSteps(size), quarters & 3, line, blur));
            if (picture.Width == 0)
                continue;

            var (left, top) = (whole + picture.Left, y + picture.Top);
            if (color is { } plain)
                Add(picture, left, top, plain, plain);
            else if (glyph.Color is null && text.Style.Gradient is { } gradient)
                AddGradient(picture, left, top, gradient, y, size);
            else
                Add(picture, left, top, glyph.Color ?? text.Style.Color, glyph.Color ?? text.Style.Color);
        }
    }

    /// <summary>The colours run over the height of a line; where a middle one is reached, the letter is cut in two.</summary>
    private void AddGradient(in GlyphPicture picture, float left, float top, TextGradient colors, float baseline, float size)
    {
        var (upper, lower) = (baseline - (0.85f * size), baseline + (0.11f * size));
        var middle = baseline - (0.4f * size);
        var bottom = top + picture.Height;
        if (colors.Middle is null || middle <= top || middle >= bottom)
        {
            Add(picture, left, top, At(top), At(bottom));
            return;
        }

        var cut = (int)MathF.Round(middle - top);
        Add(picture with { Height = cut }, left, top, At(top), At(top + cut));
        Add(picture with { Y = picture.Y + cut, Height = picture.Height - cut }, left, top + cut, At(top + cut), At(bottom));

        Color At(float y) => colors.Middle is not { } between
            ? colors.Top.Towards(colors.Bottom, (y - upper) / (lower - upper))
            : y < middle
                ? colors.Top.Towards(between, (y - upper) / (middle - upper))
                : between.Towards(colors.Bottom, (y - middle) / (lower - middle));
    }

    private void Add(in GlyphPicture picture, float left, float top, Color upper, Color lower)
    {
        const float pixel = 1f / GlyphSheet.Side;
        quads.Add(new(
            picture.Texture, left, top, left + picture.Width, top + picture.Height,
            picture.X * pixel, picture.Y * pixel, (picture.X + picture.Width) * pixel, (picture.Y + picture.Height) * pixel,
            Inks.Of(upper, 1, Blend.Over), Inks.Of(lower, 1, Blend.Over)));
    }
}
