using System.Numerics;
using System.Runtime.InteropServices;
using HoaDang.Stages.Drawing;

namespace HoaDang.Stages.Text;

/// <summary>
/// A text with each of its letters in its place within a box. It never changes: make a new one for another text, style or
/// box. It needs no window.
/// </summary>
public sealed class TextLayout
{
    private readonly List<Line> lines;
    private readonly List<PlacedGlyph> glyphs;

    private TextLayout(StyledText content, TextStyle style, Vector2 box)
    {
        Text = content.Text;
        Style = style;
        Box = box;

        var setter = new LineSetter(content, style, box.X, 1);
        if (style.Shrink < 1 && !setter.Fits(box))
            setter = Shrink(content, style, box, setter);

        (glyphs, lines, Size) = setter.Place(box);
    }

    /// <summary>What is shown, without tags.</summary>
    public string Text { get; }

    public TextStyle Style { get; }

    public Vector2 Box { get; }

    /// <summary>The size of what is written, which may be more than the box.</summary>
    public Vector2 Size { get; }

    public int LineCount => lines.Count;

    internal ReadOnlySpan<PlacedGlyph> Glyphs => CollectionsMarshal.AsSpan(glyphs);

    /// <summary>What the renderer prepared for this text.</summary>
    internal object? Prepared { get; set; }

    /// <summary>Lays out a text with tags, see <see cref="Markup"/>.</summary>
    public static TextLayout OfMarkup(string markup, TextStyle style, Vector2 box) => new(Markup.Read(markup, style), style, box);

    /// <summary>Lays out a text in which every sign stands for itself.</summary>
    public static TextLayout OfPlain(string text, TextStyle style, Vector2 box) =>
        new(new(text, [new TextRun(0, style.Size, style.Weight, null)]), style, box);

    /// <summary>
    /// The place of the caret before the letter with this index (or after the last): its middle, from the box's lower left
    /// corner.
    /// </summary>
    public Vector2 CaretAt(int index)
    {
        var line = lines[^1];
        for (var i = 0; i < lines.Count - 1; i++)
        {
            if (index < lines[i + 1].FirstLetter)
            {
                line = lines[i];
                break;
            }
        }

        foreach (ref readonly var glyph in GlyphsOf(line))
        {
            if (glyph.Index >= index)
                return new(glyph.Pen, line.Middle);
        }

        return new(line.End, line.Middle);
    }

    /// <summary>The index that a click at a point of the box puts the caret at.</summary>
    public int IndexAt(Vector2 point)
    {
        var line = lines[0];
        foreach (var other in lines)
        {
            if (MathF.Abs(other.Middle - point.Y) < MathF.Abs(line.Middle - point.Y))
                line = other;
        }

        foreach (ref readonly var glyph in GlyphsOf(line))
        {
            if (point.X < glyph.Pen + (glyph.Advance / 2))
                return glyph.Index;
        }

        return line.EndLetter;
    }

    private static LineSetter Shrink(StyledText content, TextStyle style, Vector2 box, LineSetter full)
    {
        if (!style.Wrap)
            return new(content, style, box.X, Math.Max(style.Shrink, full.ShareThatFits(box)));

        // Smaller letters also break into other lines, so the largest size that fits is searched for.
        var (small, large) = (style.Shrink, 1f);
        var best = new LineSetter(content, style, box.X, small);
        for (var step = 0; step < 6 && best.Fits(box); step++)
        {
            var middle = (small + large) / 2;
            var next = new LineSetter(content, style, box.X, middle);
            if (next.Fits(box))
                (small, best) = (middle, next);
            else
                large = middle;
        }

        return best;
    }

    private ReadOnlySpan<PlacedGlyph> GlyphsOf(Line line) => Glyphs.Slice(line.FirstGlyph, line.GlyphCount);
}

/// <summary>A letter in its place: the start of its baseline, from the box's lower left corner, y up.</summary>
/// <param name="Index">Of the letter in the text.</param>
/// <param name="Pen">Where the letter's own room begins.</param>
/// <param name="Color">The colour of a tag; none means that of the style.</param>
internal readonly record struct PlacedGlyph(
    int Glyph, FontWeight Weight, float Size, float X, float Y, int Index, float Pen, float Advance, Color? Color);

internal readonly record struct Line(
    int FirstGlyph, int GlyphCount, int FirstLetter, int EndLetter, float Width, float Height, float Size, float Middle = 0, float End = 0);
