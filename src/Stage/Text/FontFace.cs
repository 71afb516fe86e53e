using System.Diagnostics.CodeAnalysis;
using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace HoaDang.Stages.Text;

/// <summary>One letter of a shaped word. Distances are shares of the text's size, y up.</summary>
/// <param name="Index">Of the letter that it stands for, in the word.</param>
internal readonly record struct ShapedGlyph(int Glyph, int Index, float Advance, float X, float Y);

/// <summary>One weight of the built-in typeface: shapes words and gives the outlines of letters.</summary>
[SuppressMessage("Design", "CA1001", Justification = "Typefaces live as long as the program.")]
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

    // Letters stay apart, so that a caret or a colour can begin at each of them.
    private static readonly Feature[] Features = [new(new Tag('l', 'i', 'g', 'a'), 0)];

    private readonly Font shaper;
    private readonly float units;
    private readonly Dictionary<string, ShapedGlyph[]> words = [];
    private readonly Lock shaping = new();

    /// <summary>Each sign as it stands before each other one, and in the last column, at the end.</summary>
    private readonly ShapedGlyph[] numbers;

    [ThreadStatic]
    private static ShapedGlyph[]? number;

    private FontFace(FontWeight weight)
    {
        using var stream = typeof(FontFace).Assembly.GetManifestResourceStream($"BeVietnamPro-{weight}.ttf")
            ?? throw new InvalidOperationException($"The program was built without its typeface in {weight}.");
        var file = new byte[stream.Length];
        stream.ReadExactly(file);

        // The library reads the file where it lies, for as long as the program runs.
        var pinned = GCHandle.Alloc(file, GCHandleType.Pinned).AddrOfPinnedObject();
        var face = new Face(new Blob(pinned, file.Length, MemoryMode.ReadOnly), 0);
        units = face.UnitsPerEm;
        shaper = new Font(face);
        shaper.SetScale((int)units, (int)units);
        shaper.SetFunctionsOpenType();
        _ = shaper.TryGetHorizontalFontExtents(out var line);
        Ascent = line.Ascender / units;
        Descent = -line.Descender / units;
        numbers = ShapeNumbers();
    }

    /// <summary>From the baseline up to the top of a line, as a share of the size.</summary>
    public float Ascent { get; }

    public float Descent { get; }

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
    public (SKPath Path, float Units) Outline(int glyph) => glyph >= Signs.FirstGlyph
        ? (Signs.Outline(glyph), Signs.Units)
        : (OutlinePen.Draw(shaper, glyph), units);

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
        using var buffer = new Buffer { ClusterLevel = ClusterLevel.MonotoneCharacters };
        buffer.AddUtf16(word);
        buffer.GuessSegmentProperties();
        buffer.Direction = Direction.LeftToRight;
        shaper.Shape(buffer, Features);
        var infos = buffer.GetGlyphInfoSpan();
        var places = buffer.GetGlyphPositionSpan();
        var shaped = new ShapedGlyph[infos.Length];
        for (var i = 0; i < infos.Length; i++)
        {
            var index = (int)infos[i].Cluster;
            shaped[i] = (infos[i].Codepoint == 0 || char.IsControl(word[index])) && Signs.TryFind(word[index], out var sign, out var advance)
                ? new(sign, index, advance, 0, 0)
                : new((int)infos[i].Codepoint, index, places[i].XAdvance / units, places[i].XOffset / units, places[i].YOffset / units);
        }

        return shaped;
    }
}
