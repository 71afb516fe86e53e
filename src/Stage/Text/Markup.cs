using System.Globalization;
using System.Text.RegularExpressions;
using HoaDang.Stages.Drawing;

namespace HoaDang.Stages.Text;

/// <summary>
/// Tags in texts: <c>&lt;color=#rrggbb[aa]&gt;</c>, <c>&lt;size=n&gt;</c> and <c>&lt;b&gt;</c>, closed by
/// <c>&lt;/color&gt;</c> and so on, and nested at will. Anything else is shown as it stands.
/// </summary>
public static partial class Markup
{
    /// <summary>Follows a sign that doesn't begin a tag; it has no width and is never shown.</summary>
    private const char Literal = '\u2060';

    internal enum Tag
    {
        Color,
        Size,
        Bold,
    }

    /// <summary>Makes a text from players or servers harmless inside a text with tags: it is shown letter by letter.</summary>
    public static string Escape(string text) => text.Replace("<", $"<{Literal}", StringComparison.Ordinal);

    /// <summary>The same for what a server wrote: its colours are shown as colours, all other tags as they stand.</summary>
    public static string KeepColors(string text) => OtherTag().Replace(text, $"<{Literal}");

    /// <summary>What is left to read when the tags are gone.</summary>
    public static string Strip(string markup)
    {
        var text = new StyledText();
        text.ReadMarkup(markup, TextStyle.Default);
        return new(text.Letters);
    }

    /// <summary>Takes the tags out of a text and says how each part of the rest looks.</summary>
    internal static void Read(ReadOnlySpan<char> markup, StyledText text)
    {
        text.Open.Clear();
        for (var i = 0; i < markup.Length;)
        {
            if (markup[i] == '<' && ReadTag(markup[i..], text.Runs[^1], text.Open) is var (length, run))
            {
                i += length;
                text.Turn(run);
                continue;
            }

            if (markup[i] != Literal)
                text.Add(markup[i]);
            i++;
        }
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

    [GeneratedRegex("<(?!/?color\\b)", RegexOptions.IgnoreCase)]
    private static partial Regex OtherTag();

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
