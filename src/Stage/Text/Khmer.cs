namespace HoaDang.Stages.Text;

/// <summary>What Khmer asks of a text: letters of its own, high lines, and words without blanks between them.</summary>
internal static class Khmer
{
    /// <summary>The numbers of its letters follow those of <see cref="Signs"/>.</summary>
    public const int FirstGlyph = 1100;

    /// <summary>Stands between words, unseen; a line may end there.</summary>
    public const char WordEnd = '\u200B';

    /// <summary>Its letters are low and full of detail: in the size of Latin ones they would look smaller.</summary>
    public const float Size = 1.1f;

    /// <summary>The least distance from line to line, so that the signs above one don't touch those below the other.</summary>
    public const float LineHeight = 1.65f;

    /// <summary>From the highest sign of a line to its lowest; letters of other languages take 1.</summary>
    public const float InkHeight = 1.4f;

    /// <summary>Its signs hang lower than any Latin letter, so it stands in the middle when it is raised by this share of its size.</summary>
    public const float Lift = 0.09f;

    public static bool IsLetter(char sign) => sign is (>= '\u1780' and <= '\u17FF') or (>= '\u19E0' and <= '\u19FF');

    public static bool IsIn(ReadOnlySpan<char> text)
    {
        foreach (var sign in text)
        {
            if (sign is >= '\u1780' and <= '\u17FF')
                return true;
        }

        return false;
    }

    /// <summary>Where the language changes after an index, or the text ends.</summary>
    public static int EndOfPart(ReadOnlySpan<char> text, int start)
    {
        var isKhmer = IsLetter(text[start]);
        var end = start + 1;
        while (end < text.Length && (IsLetter(text[end]) == isKhmer || IsJoiner(text[end])))
            end++;
        return end;
    }

    /// <summary>Unseen signs that tell how the letters beside them join.</summary>
    private static bool IsJoiner(char sign) => sign is '\u200C' or '\u200D';
}
