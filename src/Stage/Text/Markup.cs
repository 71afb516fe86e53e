using System.Globalization;
using System.Text;
using HoaDang.Stages.Drawing;

namespace HoaDang.Stages.Text;

/// <summary>
/// Tags in texts: <c>&lt;color=#rrggbb[aa]&gt;</c>, <c>&lt;size=n&gt;</c> and <c>&lt;b&gt;</c>, closed by
/// <c>&lt;/color&gt;</c> and so on, and nested at will. Anything else is shown as it stands.
/// </summary>
public static class Markup
{
    /// <summary>Follows a sign that doesn't begin a tag; it has no width and is never shown.</summary>
    private const char Literal = '\u2060';

    private enum Tag
    {
        Color,
        Size,
        Bold,
    }

    /// <summary>Makes a text from players or servers harmless inside a text with tags: it is shown letter by letter.</summary>
    public static string Escape(string text) => text.Replace("<", $"<{Literal}", StringComparison.Ordinal);

    /// <summary>What is left to read when the tags are gone.</summary>
    public static string Strip(string markup) => Read(markup, TextStyle.Default).Text;

    /// <summary>Takes the tags out of a text and says how each part of the rest looks.</summary>
    internal static StyledText Read(string markup, TextStyle style)
    {
        var plain = new TextRun(0, style.Size, style.Weight, null);
        if (!markup.Contains('<', StringComparison.Ordinal) && !markup.Contains(Literal, StringComparison.Ordinal))
            return new(markup, [plain]);

        var text = new StringBuilder(markup.Length);
        var runs = new List<TextRun> { plain };
        var open = new Stack<(Tag Tag, TextRun Before)>();
        for (var i = 0; i < markup.Length;)
        {
            if (markup[i] == '<' && ReadTag(markup.AsSpan(i), runs[^1], open) is var (length, run))
            {
                i += length;
                run = run with { Start = text.Length };
                if (runs[^1].Start == text.Length)
                    runs[^1] = run;
                else
                    runs.Add(run);
                continue;
            }

            if (markup[i] != Literal)
                text.Append(markup[i]);
            i++;
        }

        return new(text.ToString(), runs);
    }

    private static (int Length, TextRun Run)? ReadTag(ReadOnlySpan<char> from, TextRun now, Stack<(Tag Tag, TextRun Before)> open)
    {
        var end = from.IndexOf('>');
        if (end < 0)
            return null;

        var tag = from[1..end];
        var length = end + 1;
        if (tag.StartsWith("/"))
            return Close(tag[1..], open) is { } before ? (length, before) : null;

        if (tag.Equals("b", StringComparison.OrdinalIgnoreCase))
        {
            open.Push((Tag.Bold, now));
            return (length, now with { Weight = now.Weight < FontWeight.Bold ? FontWeight.Bold : FontWeight.ExtraBold });
        }

        if (tag.StartsWith("color=", StringComparison.OrdinalIgnoreCase) && Color.TryParse(tag[6..].Trim('"'), out var color))
        {
            open.Push((Tag.Color, now));
            return (length, now with { Color = color });
        }

        if (tag.StartsWith("size=", StringComparison.OrdinalIgnoreCase)
            && float.TryParse(tag[5..].Trim('"'), NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out var size)
            && size is > 0 and < 1000)
        {
            open.Push((Tag.Size, now));
            return (length, now with { Size = size });
        }

        return null;
    }

    /// <summary>Ends the innermost open tag, if it is this one; a wrong order is shown as it stands.</summary>
    private static TextRun? Close(ReadOnlySpan<char> name, Stack<(Tag Tag, TextRun Before)> open)
    {
        Tag? tag = name switch
        {
            _ when name.Equals("b", StringComparison.OrdinalIgnoreCase) => Tag.Bold,
            _ when name.Equals("color", StringComparison.OrdinalIgnoreCase) => Tag.Color,
            _ when name.Equals("size", StringComparison.OrdinalIgnoreCase) => Tag.Size,
            _ => null,
        };
        return open.TryPeek(out var last) && last.Tag == tag ? open.Pop().Before : null;
    }
}

/// <summary>A text without tags, and the looks of its parts.</summary>
internal readonly record struct StyledText(string Text, IReadOnlyList<TextRun> Runs);

/// <summary>The look of a text from one index to the start of the next run.</summary>
/// <param name="Color">The colour of a tag; none means that of the style.</param>
internal readonly record struct TextRun(int Start, float Size, FontWeight Weight, Color? Color);
