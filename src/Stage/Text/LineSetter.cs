using System.Numerics;
using System.Runtime.InteropServices;

namespace HoaDang.Stages.Text;

/// <summary>Breaks a text into lines at one size, and then puts the lines into their box.</summary>
internal sealed class LineSetter
{
    private PlacedGlyph[] glyphs = [];
    private int count;
    private readonly List<Line> lines = [];
    private StyledText content = new();
    private TextStyle style = TextStyle.Default;
    private float scale;
    private float limit;
    private int lineStart;
    private int lineLetter;
    private float lineSize;
    private float pen;
    private float inked;

    public ReadOnlySpan<PlacedGlyph> Glyphs => glyphs.AsSpan(0, count);

    public ReadOnlySpan<Line> Lines => CollectionsMarshal.AsSpan(lines);

    private float Width
    {
        get
        {
            var width = 0f;
            foreach (ref readonly var line in Lines)
                width = Math.Max(width, line.Width);
            return width;
        }
    }

    private float Height
    {
        get
        {
            var height = 0f;
            foreach (ref readonly var line in Lines)
                height += line.Height;
            return height;
        }
    }

    /// <summary>The height without the air above the first and below the last line.</summary>
    private float InkedHeight => Height - (lines[0].Height / 2) - (lines[^1].Height / 2) + ((lines[0].Size + lines[^1].Size) / 2);

    /// <summary>Sets a text anew, in place of the one before.</summary>
    public void Break(StyledText content, TextStyle style, float width, float scale)
    {
        (this.content, this.style, this.scale) = (content, style, scale);
        limit = style.Wrap ? width + 0.01f : float.PositiveInfinity;
        lines.Clear();
        count = lineStart = lineLetter = 0;
        pen = inked = 0;
        lineSize = content.Runs[0].Size * scale;
        var text = content.Letters;
        for (var i = 0; i < text.Length;)
        {
            if (text[i] == '\n')
            {
                i++;
                EndLine(i - 1, i);
                continue;
            }

            var end = i;
            while (end < text.Length && text[end] is not (' ' or '\n'))
                end++;
            if (style.Wrap && pen > 0 && pen + Measure(i, end) > limit)
                EndLine(i, i);
            Add(i, end, breakable: true);
            inked = pen;

            // Blanks at the end of a line hang over its edge.
            var next = end;
            while (next < text.Length && text[next] == ' ')
                next++;
            Add(end, next, breakable: false);
            i = next;
        }

        EndLine(text.Length, text.Length);
    }

    public bool Fits(Vector2 box) => Width <= box.X + 0.01f && (lines.Count == 1 || InkedHeight <= box.Y + 0.01f);

    public float ShareThatFits(Vector2 box) =>
        Math.Min(Width > 0 ? box.X / Width : 1, lines.Count == 1 ? 1 : box.Y / InkedHeight);

    /// <summary>Moves the lines to their places.</summary>
    /// <returns>The size of all.</returns>
    public Vector2 Place(Vector2 box)
    {
        var height = Height;
        var top = style.Stand switch
        {
            TextStand.Top => box.Y,
            TextStand.Bottom => height,
            _ => (box.Y + height) / 2,
        };
        var face = FontFace.Of(style.Weight);
        foreach (ref var line in CollectionsMarshal.AsSpan(lines))
        {
            var left = style.Align switch
            {
                TextAlign.Left => 0,
                TextAlign.Right => box.X - line.Width,
                _ => (box.X - line.Width) / 2,
            };
            var middle = top - (line.Height / 2);
            var baseline = middle - ((face.Ascent - face.Descent) / 2 * line.Size);
            foreach (ref var glyph in glyphs.AsSpan(line.FirstGlyph, line.GlyphCount))
            {
                glyph.X += left;
                glyph.Pen += left;
                glyph.Y += baseline;
            }

            line = line with { Middle = middle, End = left + line.End };
            top -= line.Height;
        }

        return new(Width, height);
    }

    private float Measure(int start, int end)
    {
        var width = 0f;
        for (var run = RunAt(start); start < end; run++)
        {
            var stop = StopOf(run, end);
            var size = content.Runs[run].Size * scale;
            foreach (ref readonly var glyph in FontFace.Of(content.Runs[run].Weight).Shape(content.Letters[start..stop]))
                width += (glyph.Advance * size) + style.Spacing;
            start = stop;
        }

        return width - style.Spacing;
    }

    private void Add(int start, int end, bool breakable)
    {
        for (var run = RunAt(start); start < end; run++)
        {
            var stop = StopOf(run, end);
            var look = content.Runs[run];
            var size = look.Size * scale;
            var word = FontFace.Of(look.Weight).Shape(content.Letters[start..stop]);
            if (count + word.Length > glyphs.Length)
                Array.Resize(ref glyphs, Math.Max(2 * glyphs.Length, count + Math.Max(word.Length, content.Letters.Length)));
            foreach (ref readonly var glyph in word)
            {
                var advance = (glyph.Advance * size) + style.Spacing;
                // A word that is longer than a whole line breaks anywhere.
                if (breakable && pen > 0 && pen + advance - style.Spacing > limit)
                {
                    inked = pen;
                    EndLine(start + glyph.Index, start + glyph.Index);
                }

                lineSize = count == lineStart ? size : Math.Max(lineSize, size);
                ref var placed = ref glyphs[count++];
                placed.Glyph = glyph.Glyph;
                placed.Weight = look.Weight;
                placed.Size = size;
                placed.X = pen + (glyph.X * size);
                placed.Y = glyph.Y * size;
                placed.Index = start + glyph.Index;
                placed.Pen = pen;
                placed.Advance = advance;
                placed.Color = look.Color;
                pen += advance;
            }

            start = stop;
        }
    }

    private void EndLine(int endLetter, int nextLetter)
    {
        var width = style.Wrap ? inked : pen;
        lines.Add(new(
            lineStart, count - lineStart, lineLetter, endLetter, width, lineSize * style.LineHeight, lineSize, End: pen));
        lineStart = count;
        lineLetter = nextLetter;
        pen = inked = 0;
        if (nextLetter < content.Letters.Length)
            lineSize = content.Runs[RunAt(nextLetter)].Size * scale;
    }

    private int RunAt(int letter)
    {
        var run = content.Runs.Length - 1;
        while (content.Runs[run].Start > letter)
            run--;
        return run;
    }

    private int StopOf(int run, int end) => run + 1 < content.Runs.Length ? Math.Min(end, content.Runs[run + 1].Start) : end;
}

/// <summary>A letter in its place.</summary>
internal struct PlacedGlyph
{
    public int Glyph;
    public FontWeight Weight;
    public float Size;

    /// <summary>The start of its baseline, from the box's lower left corner, y up.</summary>
    public float X;
    public float Y;

    /// <summary>Of the letter in the text.</summary>
    public int Index;

    /// <summary>Where the letter's own room begins.</summary>
    public float Pen;
    public float Advance;

    /// <summary>The colour of a tag; none means that of the style.</summary>
    public Drawing.Color? Color;
}

internal readonly record struct Line(
    int FirstGlyph, int GlyphCount, int FirstLetter, int EndLetter, float Width, float Height, float Size, float Middle = 0, float End = 0);
