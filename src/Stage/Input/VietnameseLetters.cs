namespace HoaDang.Stages.Input;

/// <summary>
/// Joins letters with the marks that some keyboards send after them. The program runs without the system's language data,
/// so the framework's own normalisation does nothing here.
/// </summary>
public static class VietnameseLetters
{
    private const string Marks = "\u0300\u0301\u0309\u0303\u0323";

    private static readonly string[] Vowels =
    [
        "aăâeêioôơuưy",
        "àằầèềìòồờùừỳ",
        "áắấéếíóốớúứý",
        "ảẳẩẻểỉỏổởủửỷ",
        "ãẵẫẽễĩõỗỡũữỹ",
        "ạặậẹệịọộợụựỵ",
    ];

    /// <summary>The letter with the mark on it; false if there is no such letter.</summary>
    public static bool TryJoin(char letter, char mark, out char joined)
    {
        joined = default;
        var small = char.ToLowerInvariant(letter);
        var tone = Array.FindIndex(Vowels, row => row.Contains(small));
        if (tone < 0)
            return false;

        var vowel = Vowels[0][Vowels[tone].IndexOf(small)];
        if (Marks.IndexOf(mark) is >= 0 and var given)
            tone = given + 1;
        else if (Shaped(vowel, mark) is { } shaped)
            vowel = shaped;
        else
            return false;

        joined = Vowels[tone][Vowels[0].IndexOf(vowel)];
        if (small != letter)
            joined = char.ToUpperInvariant(joined);
        return true;
    }

    private static char? Shaped(char vowel, char mark) => (vowel, mark) switch
    {
        ('a', '\u0302') => 'â',
        ('e', '\u0302') => 'ê',
        ('o', '\u0302') => 'ô',
        ('a', '\u0306') => 'ă',
        ('o', '\u031b') => 'ơ',
        ('u', '\u031b') => 'ư',
        _ => null,
    };
}
