using HarfBuzzSharp;
using SkiaSharp;

namespace HoaDang.Stages.Text;

/// <summary>One weight of all built-in letters: shapes words and gives the outlines of letters.</summary>
internal sealed class FontFace
{
    private const int MostWords = 4000;

    /// <summary>Words of the signs between these two alone are put together from a table: amounts and times change all the time.</summary>
    private const char FirstNumberSign = '%';
    private const char LastNumberSign = ':';
    private const int NumberSigns = LastNumberSign - FirstNumberSign + 1;

    private const int LongestNumber = 32;

    private static readonly Lazy<FontFace>[] Faces =
        [.. Enum.GetValues<FontWeight>().Select(static weight => new Lazy<FontFace>(() => new FontFace(weight)))];

    private readonly Typeface latin;
    private readonly Lazy<Typeface> khmer;
    private readonly Dictionary<string, ShapedGlyph[]> words = [];
    private readonly Lock shaping = new();

    /// <summary>Each sign as it stands before each other one, and in the last column, at the end.</summary>
    private readonly ShapedGlyph[] numbers;

    [ThreadStatic]
    private static ShapedGlyph[]? number;

    private FontFace(FontWeight weight)
    {
        // Letters stay apart, so that a caret or a colour can begin at each of them.
        latin = new($"BeVietnamPro-{weight}", 0, 1, new Feature(new Tag('l', 'i', 'g', 'a'), 0));
        khmer = new(() => new($"NotoSansKhmer-{weight}", Khmer.FirstGlyph, Khmer.Size));
        numbers = ShapeNumbers();
    }

    /// <summary>From the baseline up to the top of a line, as a share of the size.</summary>
    public float Ascent => latin.Ascent;

    public float Descent => latin.Descent;

    public static FontFace Of(FontWeight weight) => Faces[(int)weight].Value;

    /// <summary>The letters of a word; read them before the next call.</summary>
    public ReadOnlySpan<ShapedGlyph> Shape(ReadOnlySpan<char> word)
    {
        if (TryShapeNumber(word, out var count))
            return number.AsSpan(0, count);
        lock (shaping)
        {
            var known = words.GetAlternateLookup<ReadOnlySpan<char>>();
            if (known.TryGetValue(word, out var shaped))
                return shaped;

            // Amounts that count up pass by only once.
            if (words.Count >= MostWords)
                words.Clear();
            return words[word.ToString()] = ShapeNew(word);
        }
    }

    /// <summary>The outline of a letter, and the size that it is drawn in.</summary>
    public (SKPath Path, float Units) Outline(int glyph) => glyph switch
    {
        >= Khmer.FirstGlyph => (khmer.Value.Outline(glyph), khmer.Value.Units),
        >= Signs.FirstGlyph => (Signs.Outline(glyph), Signs.Units),
        _ => (latin.Outline(glyph), latin.Units),
    };

    /// <summary>Whether a glyph stands for a sign that can't be written.</summary>
    public bool IsStopgap(int glyph) => glyph >= Khmer.FirstGlyph ? khmer.Value.IsStopgap(glyph) : glyph < Signs.FirstGlyph && latin.IsStopgap(glyph);

    private static bool IsNumberSign(char letter) => letter is >= FirstNumberSign and <= LastNumberSign;

    private bool TryShapeNumber(ReadOnlySpan<char> word, out int count)
    {
        count = word.Length;
        if (count is 0 or > LongestNumber || !IsNumberSign(word[0]))
            return false;

        var (shaped, all) = (number ??= new ShapedGlyph[LongestNumber], numbers);
        for (var i = 0; i < word.Length; i++)
        {
            var next = NumberSigns;
            if (i + 1 < word.Length)
            {
                if (!IsNumberSign(word[i + 1]))
                    return false;
                next = word[i + 1] - FirstNumberSign;
            }

            ref readonly var sign = ref all[((word[i] - FirstNumberSign) * (NumberSigns + 1)) + next];
            shaped[i] = new(sign.Glyph, i, sign.Advance, sign.X, sign.Y);
        }

        return true;
    }

    /// <summary>How far apart two letters stand depends on these two alone, so one word with every pair tells all.</summary>
    private ShapedGlyph[] ShapeNumbers()
    {
        var signs = Enumerable.Range(FirstNumberSign, NumberSigns).Select(static sign => (char)sign).ToList();
        var pairs = ShapeNew(string.Concat(signs.SelectMany(first => signs.Select(next => $"{first}{next}"))));
        return [.. signs.SelectMany((last, row) => Enumerable.Range(0, NumberSigns)
            .Select(column => pairs[((row * NumberSigns) + column) * 2])
            .Append(ShapeNew([last])[0]))];
    }

    internal ShapedGlyph[] ShapeNew(ReadOnlySpan<char> word)
    {
        var shaped = new List<ShapedGlyph>(word.Length);
        for (var start = 0; start < word.Length;)
        {
            var end = Khmer.EndOfPart(word, start);
            (Khmer.IsLetter(word[start]) ? khmer.Value : latin).Shape(word, start, end, shaped);
            start = end;
        }

        return [.. shaped];
    }
}
