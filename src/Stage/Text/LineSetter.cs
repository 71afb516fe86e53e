using System.Numerics;
using System.Runtime.InteropServices;

namespace HoaDang.Stages.Text;

/// <summary>Breaks a text into lines at one size, and then puts the lines into their box.</summary>
internal sealed class LineSetter
{
    private readonly StyledText content;
    private readonly TextStyle style;
    private readonly float scale;
    private readonly float limit;
    private readonly List<PlacedGlyph> glyphs;
    private readonly List<Line> lines = new(1);
    private int lineStart;
    private int lineLetter;
    private float lineSize;
    private float pen;
    private float inked;

    public LineSetter(StyledText content, TextStyle style, float width, float scale)
    {
        (this.content, this.style, this.scale) = (content, style, scale);
        glyphs = new(content.Text.Length);
        limit = style.Wrap ? width + 0.01f : float.PositiveInfinity;
        Break();
    }

    private float Width
    {
        get
        {
            var width = 0f;
            foreach (var line in lines)
                width = Math.Max(width, line.Width);
            return width;
        }
    }

    private float Height
    {
        get
        {
            var height = 0f;
            foreach (var line in lines)
                height += line.Height;
            return height;
        }
    }

    /// <summary>The height without the air above the first and below the last line.</summary>
    private float InkedHeight => Height - (lines[0].Height / 2) - (lines[^1].Height / 2) + ((lines[0].Size + lines[^1].Size) / 2);

    public bool Fits(Vector2 box) => Width <= box.X + 0.01f && (lines.Count == 1 || InkedHeight <= box.Y + 0.01f);

    public float ShareThatFits(Vector2 box) =>
        Math.Min(Width > 0 ? box.X / Width : 1, lines.Count == 1 ? 1 : box.Y / InkedHeight);

    public (List<PlacedGlyph> Glyphs, List<Line> Lines, Vector2 Size) Place(Vector2 box)
    {
        var height = Height;
        var top = style.Stand switch
        {
            TextStand.Top => box.Y,
            TextStand.Bottom => height,
            _ => (box.Y + height) / 2,
        };
        var placed = CollectionsMarshal.AsSpan(glyphs);
        for (var i = 0; i < lines.Count; i++)
        {
            var line = lines[i];
            var left = style.Align switch
            {
                TextAlign.Left => 0,
                TextAlign.Right => box.X - line.Width,
                _ => (box.X - line.Width) / 2,
            };
            var middle = top - (line.Height / 2);
            var face = FontFace.Of(style.Weight);
            var baseline = middle - ((face.Ascent - face.Descent) / 2 * line.Size);
            foreach (ref var glyph in placed.Slice(line.FirstGlyph, line.GlyphCount))
                glyph = glyph with { X = glyph.X + left, Pen = glyph.Pen + left, Y = glyph.Y + baseline };
            lines[i] = line with { Middle = middle, End = left + line.End };
            top -= line.Height;
        }

        return (glyphs, lines, new(Width, height));
    }

    private void Break()
    {
        var text = content.Text.AsSpan();
        lineSize = content.Runs[0].Size * scale;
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
            if (pen > 0 && pen + Measure(i, end) > limit)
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

    private float Measure(int start, int end)
    {
        var width = 0f;
        for (var run = RunAt(start); start < end; run++)
        {
            var stop = StopOf(run, end);
            var size = content.Runs[run].Size * scale;
            foreach (var glyph in FontFace.Of(content.Runs[run].Weight).Shape(content.Text.AsSpan(start, stop - start)))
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
            foreach (var glyph in FontFace.Of(look.Weight).Shape(content.Text.AsSpan(start, stop - start)))
            {
                var advance = (glyph.Advance * size) + style.Spacing;
                // A word that is longer than a whole line breaks anywhere.
                if (breakable && pen > 0 && pen + advance - style.Spacing > limit)
                {
                    inked = pen;
                    EndLine(start + glyph.Index, start + glyph.Index);
                }

                lineSize = glyphs.Count == lineStart ? size : Math.Max(lineSize, size);
                glyphs.Add(new(
                    glyph.Glyph, look.Weight, size, pen + (glyph.X * size), glyph.Y * size, start + glyph.Index, pen, advance, look.Color));
                pen += advance;
            }

            start = stop;
        }
    }

    private void EndLine(int endLetter, int nextLetter)
    {
        var width = style.Wrap ? inked : pen;
        lines.Add(new(
            lineStart, glyphs.Count - lineStart, lineLetter, endLetter, width, lineSize * style.LineHeight, lineSize, End: pen));
        lineStart = glyphs.Count;
        lineLetter = nextLetter;
        pen = inked = 0;
        if (nextLetter < content.Text.Length)
            lineSize = content.Runs[RunAt(nextLetter)].Size * scale;
    }

    private int RunAt(int letter)
    {
        var run = content.Runs.Count - 1;
        while (content.Runs[run].Start > letter)
            run--;
        return run;
    }

    private int StopOf(int run, int end) => run + 1 < content.Runs.Count ? Math.Min(end, content.Runs[run + 1].Start) : end;
}
