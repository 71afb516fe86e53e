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

    /// <summary>Those that each layer took last.</summary>
    private readonly GlyphPictures?[] pictures = new GlyphPictures?[3];
    private readonly TextLayout text;
    private int generation;
    private int version;

    public PreparedText(TextLayout text, GlyphSheet sheet, float scale)
    {
        (this.text, this.sheet) = (text, sheet);
        Prepare(scale);
    }

    /// <summary>Pixels for one unit of the text.</summary>
    public float Scale { get; private set; }

    /// <summary>Where the first letter's baseline begins in the text's box.</summary>
    public Vector2 Start { get; private set; }

    public ReadOnlySpan<GlyphQuad> Quads => CollectionsMarshal.AsSpan(quads);

    /// <summary>Where the text stood when it was drawn last; while it moves, it isn't put on whole pixels.</summary>
    public Matrix3x2 LastPlace { get; set; }

    /// <summary>Whether this was made for the text that stands there now, with pictures that are still there.</summary>
    public bool IsCurrent => version == text.Version && generation == sheet.Generation;

    /// <summary>Takes the pictures of the text, in place of those that were here: a number that counts needs no new room.</summary>
    public void Prepare(float scale)
    {
        if (generation != sheet.Generation)
            Array.Clear(pictures);
        Scale = scale;
        (version, generation) = (text.Version, sheet.Generation);
        quads.Clear();
        quads.EnsureCapacity(text.Glyphs.Length * MostPieces);
        if (text.Glyphs.Length == 0)
            return;

        var first = text.Glyphs[0];
        Start = new(first.X, first.Y);
        var style = text.Style;
        var line = style.Outline is { } outline ? GlyphSheet.InSteps(outline.Width * scale) : 0;
        if (style.Shadow is { } shadow)
            AddAll(0, line + GlyphSheet.InSteps(shadow.Spread * scale), GlyphSheet.InSteps(shadow.Blur * scale), shadow.Offset * scale, shadow.Color);
        if (line > 0)
            AddAll(1, line, 0, default, style.Outline!.Value.Color);
        AddAll(2, 0, 0, default, null);
    }

    /// <param name="layer">0 to 2: the shadow, the line around the letters and their face.</param>
    /// <param name="color">Of all letters; none for their own.</param>
    private void AddAll(int layer, int line, int blur, Vector2 shift, Color? color)
    {
        var plain = color ?? text.Style.Color;
        var ink = Inks.Of(plain, 1, Blend.Over);
        var known = pictures[layer];
        var (size, weight) = (0f, default(FontWeight));
        foreach (ref readonly var glyph in text.Glyphs)
        {
            if (size != glyph.Size * Scale || weight != glyph.Weight || known is null)
            {
                (size, weight) = (glyph.Size * Scale, glyph.Weight);
                var look = new GlyphLook(weight, GlyphSheet.InSteps(size), line, blur);
                if (known?.Look != look)
                    pictures[layer] = known = sheet.Find(look);
            }

            var x = ((glyph.X - Start.X) * Scale) + shift.X;
            var y = MathF.Round(((Start.Y - glyph.Y) * Scale) - shift.Y);
            var quarters = size >= LargeLetter || blur > 0 ? (int)MathF.Round(x) * 4 : (int)MathF.Round(x * 4);
            ref readonly var picture = ref known.Find(glyph.Glyph, quarters & 3);
            if (picture.Width == 0)
                continue;

            var (left, top) = ((quarters >> 2) + picture.Left, y + picture.Top);
            if (color is null && glyph.Color is { } own)
                Add(picture, left, top, Inks.Of(own, 1, Blend.Over), Inks.Of(own, 1, Blend.Over));
            else if (color is null && text.Style.Gradient is { } gradient)
                AddGradient(picture, left, top, gradient, y, size);
            else
                Add(picture, left, top, ink, ink);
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

        uint At(float y) => Inks.Of(ColorAt(y), 1, Blend.Over);

        Color ColorAt(float y) => colors.Middle is not { } between
            ? colors.Top.Towards(colors.Bottom, (y - upper) / (lower - upper))
            : y < middle
                ? colors.Top.Towards(between, (y - upper) / (middle - upper))
                : between.Towards(colors.Bottom, (y - middle) / (lower - middle));
    }

    private void Add(in GlyphPicture picture, float left, float top, uint upper, uint lower)
    {
        const float pixel = 1f / GlyphSheet.Side;
        quads.Add(new(
            picture.Texture, left, top, left + picture.Width, top + picture.Height,
            picture.X * pixel, picture.Y * pixel, (picture.X + picture.Width) * pixel, (picture.Y + picture.Height) * pixel,
            upper, lower));
    }
}
