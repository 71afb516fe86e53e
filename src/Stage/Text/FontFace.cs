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

    private static readonly Lazy<FontFace>[] Faces =
        [.. Enum.GetValues<FontWeight>().Select(static weight => new Lazy<FontFace>(() => new FontFace(weight)))];

    // Letters stay apart, so that a caret or a colour can begin at each of them.
    private static readonly Feature[] Features = [new(new Tag('l', 'i', 'g', 'a'), 0)];

    private readonly SKFont outlines;
    private readonly Font shaper;
    private readonly float units;
    private readonly Dictionary<string, ShapedGlyph[]> words = [];
    private readonly Lock shaping = new();

    private FontFace(FontWeight weight)
    {
        using var stream = typeof(FontFace).Assembly.GetManifestResourceStream($"BeVietnamPro-{weight}.ttf")
            ?? throw new InvalidOperationException($"The program was built without its typeface in {weight}.");
        var file = new byte[stream.Length];
        stream.ReadExactly(file);

        // Both libraries read the file where it lies, for as long as the program runs.
        var pinned = GCHandle.Alloc(file, GCHandleType.Pinned).AddrOfPinnedObject();
        var face = new Face(new Blob(pinned, file.Length, MemoryMode.ReadOnly), 0);
        units = face.UnitsPerEm;
        shaper = new Font(face);
        shaper.SetScale((int)units, (int)units);
        shaper.SetFunctionsOpenType();
        outlines = new SKFont(SKTypeface.FromData(SKData.Create(pinned, file.Length)), units)
        {
            Hinting = SKFontHinting.None,
            LinearMetrics = true,
            Subpixel = true,
        };
        var metrics = outlines.Metrics;
        Ascent = -metrics.Ascent / units;
        Descent = metrics.Descent / units;
    }

    /// <summary>From the baseline up to the top of a line, as a share of the size.</summary>
    public float Ascent { get; }

    public float Descent { get; }

    public static FontFace Of(FontWeight weight) => Faces[(int)weight].Value;

    public ShapedGlyph[] Shape(ReadOnlySpan<char> word)
    {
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
        : (outlines.GetGlyphPath((ushort)glyph) ?? new SKPath(), units);

    private ShapedGlyph[] ShapeNew(ReadOnlySpan<char> word)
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
