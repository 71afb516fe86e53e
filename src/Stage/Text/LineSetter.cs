using System.Numerics;
using System.Runtime.InteropServices;

namespace HoaDang.Stages.Text;

/// <summary>Breaks a text into lines at one size, and then puts the lines into their box.</summary>
internal sealed class LineSetter(StyledText content)
{
    private PlacedGlyph[] glyphs = [];
    private int count;
    private readonly List<GlyphRun> runs = [];
    private readonly List<Line> lines = [];
    private TextStyle style = TextStyle.Default;
    private float scale;
    private float limit;
    private float lineHeight;
    private float inkHeight;
    private float lift;
    private int lineStart;
    private int lineLetter;
    private float lineSize;
    private float pen;
    private float inked;

    public ReadOnlySpan<PlacedGlyph> Glyphs => glyphs.AsSpan(0, count);

    /// <summary>All letters, in their order.</summary>
    public ReadOnlySpan<GlyphRun> Runs => CollectionsMarshal.AsSpan(runs);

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

    /// <summary>From the top of the first line to the bottom of the last.</summary>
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
    private float InkedHeight => Height - (lines[0].Height / 2) - (lines[^1].Height / 2) + ((lines[0].Size + lines[^1].Size) / 2 * inkHeight);

    /// <summary>High lines need their air between each other, but not above the first and below the last.</summary>
    private float Spare => lineHeight > style.LineHeight ? Height - InkedHeight : 0;

    /// <summary>Sets a text anew, in place of the one before.</summary>
    public void Break(TextStyle style, float width, float scale)
    {
        (this.style, this.scale) = (style, scale);
        limit = style.Wrap ? width + 0.01f : float.PositiveInfinity;
        lines.Clear();
        runs.Clear();
        count = lineStart = lineLetter = 0;
        pen = inked = 0;
        lineSize = content.Runs[0].Size * scale;
        var text = content.Letters;
        (lineHeight, inkHeight, lift) = Khmer.IsIn(text)
            ? (Math.Max(style.LineHeight, Khmer.LineHeight), Khmer.InkHeight, Khmer.Lift)
            : (style.LineHeight, 1, 0);
        for (var i = 0; i < text.Length;)
        {
            if (text[i] == '\n')
            {
                i++;
                EndLine(i - 1, i);
                continue;
            }

            var end = i;
            while (end < text.Length && text[end] is not (' ' or Khmer.WordEnd or '\n'))
                end++;
            if (style.Wrap && pen > 0 && pen + Measure(i, end) > limit)
                EndLine(i, i);
            Add(i, end, breakable: true);
            inked = pen;

            // Blanks at the end of a line hang over its edge.
            var next = end;
            while (next < text.Length && text[next] is ' ' or Khmer.WordEnd)
                next++;
            if (next > end)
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
        var (height, spare) = (Height, Spare);
        var top = style.Stand switch
        {
            TextStand.Top => box.Y + (spare / 2),
            TextStand.Bottom => height - (spare / 2),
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
            line.Start = new(left, middle - ((((face.Ascent - face.Descent) / 2) - lift) * line.Size));
            line.Middle = middle;
            top -= line.Height;
        }

        return new(Width, height - spare);
    }

    private float Measure(int start, int end)
    {
        var (width, spacing) = (0f, style.Spacing);
        for (var run = RunAt(start); start < end; run++)
        {
            var stop = StopOf(run, end);
            var size = content.Runs[run].Size * scale;
            foreach (ref readonly var glyph in FontFace.Of(content.Runs[run].Weight).Shape(content.Letters[start..stop]))
                width += RoomOf(glyph, size, spacing);
            start = stop;
        }

        return width - spacing;
    }

    private void Add(int start, int end, bool breakable)
    {
        // A word that is longer than a whole line breaks anywhere.
        var edge = breakable ? limit : float.PositiveInfinity;
        for (var run = RunAt(start); start < end; run++)
        {
            var stop = StopOf(run, end);
            var word = FontFace.Of(content.Runs[run].Weight).Shape(content.Letters[start..stop]);
            if (count + word.Length > glyphs.Length)
                Array.Resize(ref glyphs, Math.Max(2 * glyphs.Length, count + Math.Max(word.Length, content.Letters.Length)));
            while (word.Length > 0)
                word = word[Add(word, start, run, edge)..];
            start = stop;
        }
    }

    /// <summary>Puts letters of one look into the line, until it is full.</summary>
    /// <returns>How many have found room.</returns>
    private int Add(ReadOnlySpan<ShapedGlyph> word, int start, int look, float edge)
    {
        var (size, spacing, at) = (content.Runs[look].Size * scale, style.Spacing, pen);
        var room = glyphs.AsSpan(count, word.Length);
        var added = 0;
        for (; added < word.Length; added++)
        {
            ref readonly var glyph = ref word[added];
            var width = RoomOf(glyph, size, spacing);
            if (at + width - spacing > edge && at > 0 && width > 0)
                break;

            room[added] = new(glyph.Glyph, start + glyph.Index, at, at + (glyph.X * size), glyph.Y * size, width);
            at += width;
        }

        pen = at;
        if (added > 0)
        {
            lineSize = count == lineStart ? size : Math.Max(lineSize, size);
            runs.Add(new(count, added, lines.Count, look, size));
            count += added;
        }

        if (added < word.Length)
        {
            inked = pen;
            EndLine(start + word[added].Index, start + word[added].Index);
        }

        return added;
    }

    private void EndLine(int endLetter, int nextLetter)
    {
        var width = style.Wrap ? inked : pen;
        lines.Add(new(
            lineStart, count - lineStart, lineLetter, endLetter, width, lineSize * lineHeight, lineSize, pen));
        lineStart = count;
        lineLetter = nextLetter;
        pen = inked = 0;
        if (nextLetter < content.Letters.Length)
            lineSize = content.Runs[RunAt(nextLetter)].Size * scale;
    }

    /// <summary>How far a letter takes the pen; the signs above and below it take no room.</summary>
    private static float RoomOf(in ShapedGlyph glyph, float size, float spacing) => glyph.Advance > 0 ? (glyph.Advance * size) + spacing : 0;

    private int RunAt(int letter)
    {
        var run = content.Runs.Length - 1;
        while (content.Runs[run].Start > letter)
            run--;
        return run;
    }

    private int StopOf(int run, int end) => run + 1 < content.Runs.Length ? Math.Min(end, content.Runs[run + 1].Start) : end;
}

/// <summary>A letter in its line.</summary>
/// <param name="Index">Of the letter in the text.</param>
/// <param name="Pen">Where the letter's own room begins.</param>
/// <param name="X">Where it is drawn, from the beginning of the line's baseline, y up.</param>
internal readonly record struct PlacedGlyph(int Glyph, int Index, float Pen, float X, float Y, float Advance);

/// <summary>Letters that follow each other in one line and look alike.</summary>
/// <param name="Look">The number of their <see cref="TextRun"/>.</param>
/// <param name="Size">They may have shrunk.</param>
internal readonly record struct GlyphRun(int First, int Count, int Line, int Look, float Size);

/// <param name="End">Where its last letter's room ends, from its beginning.</param>
/// <param name="Start">Where its baseline begins, from the box's lower left corner, y up.</param>
internal record struct Line(
    int FirstGlyph, int GlyphCount, int FirstLetter, int EndLetter, float Width, float Height, float Size, float End,
    Vector2 Start = default, float Middle = 0);
