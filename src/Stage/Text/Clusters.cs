using System.Globalization;

namespace HoaDang.Stages.Text;

/// <summary>
/// Finds what is read as one letter in a text: with all signs above, below and beside it. It is never torn apart, neither
/// by the end of a line nor by a caret, a colour or a cut.
/// </summary>
public static class Clusters
{
    /// <summary>Writes the Khmer letter after it below the one before.</summary>
    private const char LetterBelow = '\u17D2';

    /// <summary>Where the cluster ends that begins at an index.</summary>
    public static int EndOf(ReadOnlySpan<char> text, int start)
    {
        var end = start;
        do
            end += StringInfo.GetNextTextElementLength(text[end..]);
        while (end < text.Length && text[end - 1] == LetterBelow);
        return end;
    }

    /// <summary>Where the cluster begins that an index lies in; the index itself if one begins there.</summary>
    public static int StartOf(ReadOnlySpan<char> text, int index)
    {
        var start = 0;
        while (start < index && EndOf(text, start) is var end && end <= index)
            start = end;
        return start;
    }

    /// <summary>How many letters a reader counts; the unseen ends of words are none.</summary>
    public static int Count(ReadOnlySpan<char> text)
    {
        var count = 0;
        for (var start = 0; start < text.Length; start = EndOf(text, start))
            count += text[start] == Khmer.WordEnd ? 0 : 1;
        return count;
    }

    /// <summary>The beginning of a text, with at most so many letters.</summary>
    public static string Cut(string text, int most)
    {
        var end = 0;
        while (end < text.Length && (text[end] == Khmer.WordEnd || most-- > 0))
            end = EndOf(text, end);
        return text[..end];
    }
}
