using System.Numerics;
using HoaDang.Stages.Text;

namespace HoaDang.Stages.Drawing.Rendering;

/// <summary>One piece of a letter: two of its corners as in <see cref="Vertex"/>, seen from where its text begins.</summary>
internal readonly record struct GlyphQuad(uint Texture, Vector4 UpperLeft, Vector4 LowerRight, uint Upper, uint Lower);

/// <summary>The pictures of a text's letters at one size on the screen, ready to be copied to the place of the text.</summary>
internal sealed class PreparedText
{
    /// <summary>From here on, letters can stand on whole pixels without looking unevenly spaced.</summary>
    private const float LargeLetter = 40;

    private readonly GlyphSheet sheet;

    /// <summary>Those that each layer took last.</summary>
    private readonly GlyphPictures?[] pictures = new GlyphPictures?[3];
    private readonly TextLayout text;
    private GlyphQuad[] quads = [];
    private int count;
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

    public ReadOnlySpan<GlyphQuad> Quads => quads.AsSpan(0, count);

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
        count = 0;
        if (text.Runs.Length == 0)
            return;

        Start = text.Lines[text.Runs[0].Line].Start;
        var style = text.Style;
        var line = style.Outline is { } outline ? GlyphSheet.InSteps(outline.Width * scale) : 0;
        var pieces = text.Glyphs.Length * ((style.Shadow is null ? 0 : 1) + (line > 0 ? 1 : 0) + (style.Gradient?.Middle is null ? 1 : 2));
        if (quads.Length < pieces)
            quads = new GlyphQuad[Math.Max(pieces, 2 * quads.Length)];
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
        foreach (ref readonly var run in text.Runs)
        {
            ref readonly var own = ref text.Looks[run.Look];
            var size = run.Size * Scale;
            var look = new GlyphLook(own.Weight, GlyphSheet.InSteps(size), line, blur);
            var known = pictures[layer];
            if (known?.Look != look)
                pictures[layer] = known = sheet.Find(look);

            var start = ((text.Lines[run.Line].Start - Start) * new Vector2(Scale, -Scale)) + new Vector2(shift.X, -shift.Y);
            var fine = size < LargeLetter && blur == 0;
            var first = count;
            var ink = Inks.Of(color ?? own.Color ?? text.Style.Color, 1, Blend.Over);
            count += known.Place(text.Glyphs.Slice(run.First, run.Count), start, Scale, fine, ink, quads.AsSpan(count));
            if (color is null && own.Color is null && text.Style.Gradient is { } gradient)
                Paint(first, gradient, MathF.Round(start.Y), size);
        }
    }

    /// <summary>
    /// Gives the last pieces colours that run over the height of a line. A letter in which the middle one is reached is cut in two.
    /// </summary>
    private void Paint(int first, TextGradient colors, float baseline, float size)
    {
        var (upper, middle, lower) = (baseline - (0.85f * size), baseline - (0.4f * size), baseline + (0.11f * size));
        for (var (i, end) = (first, count); i < end; i++)
        {
            var (texture, upperLeft, lowerRight, _, _) = quads[i];
            if (colors.Middle is not null && middle > upperLeft.Y && middle < lowerRight.Y)
            {
                var cut = MathF.Round(middle - upperLeft.Y);
                var (y, onSheet) = (upperLeft.Y + cut, upperLeft.W + (cut / GlyphSheet.Side));
                quads[count++] = new(texture, upperLeft with { Y = y, W = onSheet }, lowerRight, At(y), At(lowerRight.Y));
                (lowerRight.Y, lowerRight.W) = (y, onSheet);
            }

            quads[i] = new(texture, upperLeft, lowerRight, At(upperLeft.Y), At(lowerRight.Y));
        }

        uint At(float y) => Inks.Of(ColorAt(y), 1, Blend.Over);

        Color ColorAt(float y) => colors.Middle is not { } between
            ? colors.Top.Towards(colors.Bottom, (y - upper) / (lower - upper))
            : y < middle
                ? colors.Top.Towards(between, (y - upper) / (middle - upper))
                : between.Towards(colors.Bottom, (y - middle) / (lower - middle));
    }
}
