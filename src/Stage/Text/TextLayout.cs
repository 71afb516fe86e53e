using System.Numerics;

namespace HoaDang.Stages.Text;

/// <summary>A text with each of its letters in its place within a box. It needs no window.</summary>
public sealed class TextLayout
{
    private readonly StyledText content = new();
    private readonly LineSetter setter;
    private string? text;

    internal TextLayout() => setter = new(content);

    /// <summary>What is shown, without tags.</summary>
    public string Text => text ??= new(content.Letters);

    public TextStyle Style { get; private set; } = TextStyle.Default;

    public Vector2 Box { get; private set; }

    /// <summary>The size of what is written, which may be more than the box.</summary>
    public Vector2 Size { get; private set; }

    public int LineCount => setter.Lines.Length;

    /// <summary>Whether every sign has its letter: none is unknown, or stands where no letter can carry it.</summary>
    public bool IsReadable
    {
        get
        {
            foreach (ref readonly var run in Runs)
            {
                var face = FontFace.Of(Looks[run.Look].Weight);
                foreach (ref readonly var glyph in Glyphs.Slice(run.First, run.Count))
                {
                    if (face.IsStopgap(glyph.Glyph))
                        return false;
                }
            }

            return true;
        }
    }

    internal ReadOnlySpan<PlacedGlyph> Glyphs => setter.Glyphs;

    internal ReadOnlySpan<GlyphRun> Runs => setter.Runs;

    internal ReadOnlySpan<TextRun> Looks => content.Runs;

    internal ReadOnlySpan<Line> Lines => setter.Lines;

    /// <summary>Grows with each text that was laid out here.</summary>
    internal int Version { get; private set; }

    /// <summary>What the renderer prepared for this text.</summary>
    internal object? Prepared { get; set; }

    /// <summary>Lays out a text with tags, see <see cref="Markup"/>.</summary>
    public static TextLayout OfMarkup(string markup, TextStyle style, Vector2 box)
    {
        var layout = new TextLayout();
        layout.Set(markup, tags: true, style, box);
        return layout;
    }

    /// <summary>Lays out a text in which every sign stands for itself.</summary>
    public static TextLayout OfPlain(string text, TextStyle style, Vector2 box)
    {
        var layout = new TextLayout();
        layout.Set(text, tags: false, style, box);
        return layout;
    }

    /// <summary>Lays out another text in the room of the one before.</summary>
    internal void Set(ReadOnlySpan<char> text, bool tags, TextStyle style, Vector2 box)
    {
        if (tags)
            content.ReadMarkup(text, style);
        else
            content.ReadPlain(text, style);
        (this.text, Style, Box) = (null, style, box);
        Version++;

        setter.Break(style, box.X, 1);
        if (style.Shrink < 1 && !setter.Fits(box))
            Shrink();
        Size = setter.Place(box);
    }

    /// <summary>
    /// The place of the caret before the letter with this index (or after the last): its middle, from the box's lower left
    /// corner.
    /// </summary>
    public Vector2 CaretAt(int index)
    {
        var lines = setter.Lines;
        var line = lines[^1];
        for (var i = 0; i < lines.Length - 1; i++)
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
                return new(line.Start.X + glyph.Pen, line.Middle);
        }

        return new(line.Start.X + line.End, line.Middle);
    }

    /// <summary>The index that a click at a point of the box puts the caret at.</summary>
    public int IndexAt(Vector2 point)
    {
        var line = setter.Lines[0];
        foreach (var other in setter.Lines)
        {
            if (MathF.Abs(other.Middle - point.Y) < MathF.Abs(line.Middle - point.Y))
                line = other;
        }

        foreach (ref readonly var glyph in GlyphsOf(line))
        {
            if (glyph.Advance > 0 && point.X < line.Start.X + glyph.Pen + (glyph.Advance / 2))
                return glyph.Index;
        }

        return line.EndLetter;
    }

    private void Shrink()
    {
        if (!Style.Wrap)
        {
            setter.Break(Style, Box.X, Math.Max(Style.Shrink, setter.ShareThatFits(Box)));
            return;
        }

        // Smaller letters also break into other lines, so the largest size that fits is searched for.
        var (small, large, tried) = (Style.Shrink, 1f, Style.Shrink);
        setter.Break(Style, Box.X, small);
        if (!setter.Fits(Box))
            return;

        for (var step = 0; step < 6; step++)
        {
            tried = (small + large) / 2;
            setter.Break(Style, Box.X, tried);
            if (setter.Fits(Box))
                small = tried;
            else
                large = tried;
        }

        if (tried != small)
            setter.Break(Style, Box.X, small);
    }

    private ReadOnlySpan<PlacedGlyph> GlyphsOf(Line line) => Glyphs.Slice(line.FirstGlyph, line.GlyphCount);
}
