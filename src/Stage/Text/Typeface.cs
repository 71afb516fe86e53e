using System.Diagnostics.CodeAnalysis;
using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace HoaDang.Stages.Text;

/// <summary>One piece of a shaped word. Distances are shares of the text's size, y up.</summary>
/// <param name="Index">Of the cluster that it belongs to, in the word.</param>
/// <param name="Advance">The room of the whole cluster; its other pieces take none.</param>
internal readonly record struct ShapedGlyph(int Glyph, int Index, float Advance, float X, float Y);

/// <summary>One of the built-in font files: shapes words and gives the outlines of letters.</summary>
[SuppressMessage("Design", "CA1001", Justification = "Typefaces live as long as the program.")]
internal sealed class Typeface
{
    private const char DottedCircle = '\u25CC';

    private readonly Font shaper;
    private readonly Feature[] features;

    /// <summary>The number that its first letter has in layouts.</summary>
    private readonly int first;

    /// <param name="size">Its letters grow by this, so that they look as large as those of others.</param>
    public Typeface(string name, int first, float size, params Feature[] features)
    {
        (this.first, this.features) = (first, features);
        using var stream = typeof(Typeface).Assembly.GetManifestResourceStream($"{name}.ttf")
            ?? throw new InvalidOperationException($"The program was built without its typeface {name}.");
        var file = new byte[stream.Length];
        stream.ReadExactly(file);

        // The library reads the file where it lies, for as long as the program runs.
        var pinned = GCHandle.Alloc(file, GCHandleType.Pinned).AddrOfPinnedObject();
        var face = new Face(new Blob(pinned, file.Length, MemoryMode.ReadOnly), 0);
        Units = face.UnitsPerEm / size;
        shaper = new Font(face);
        shaper.SetScale(face.UnitsPerEm, face.UnitsPerEm);
        shaper.SetFunctionsOpenType();
        _ = shaper.TryGetHorizontalFontExtents(out var line);
        Ascent = line.Ascender / Units;
        Descent = -line.Descender / Units;
    }

    /// <summary>The size that outlines are drawn in.</summary>
    public float Units { get; }

    /// <summary>From the baseline up to the top of a line, as a share of the size.</summary>
    public float Ascent { get; }

    public float Descent { get; }

    /// <summary>Whether a glyph only shows that something is wrong: a box for an unknown sign, or a dotted circle below one without its letter.</summary>
    public bool IsStopgap(int glyph) =>
        glyph == first || (shaper.TryGetGlyph(DottedCircle, out var circle) && glyph == first + (int)circle);

    public SKPath Outline(int glyph) => OutlinePen.Draw(shaper, glyph - first);

    /// <summary>Shapes a part of a word.</summary>
    public void Shape(ReadOnlySpan<char> word, int start, int end, List<ShapedGlyph> shaped)
    {
        using var buffer = new Buffer { ClusterLevel = ClusterLevel.MonotoneCharacters };
        buffer.AddUtf16(word, start, end - start);
        buffer.GuessSegmentProperties();
        buffer.Direction = Direction.LeftToRight;
        shaper.Shape(buffer, features);
        var infos = buffer.GetGlyphInfoSpan();
        var places = buffer.GetGlyphPositionSpan();
        for (var i = 0; i < infos.Length;)
        {
            var (pieces, next) = (i, Clusters.EndOf(word[..end], start));
            var advance = 0f;
            for (; i < infos.Length && infos[i].Cluster < next; i++)
                advance += places[i].XAdvance / Units;

            var pen = 0f;
            for (var piece = pieces; piece < i; piece++)
            {
                var (info, place, isFirst) = (infos[piece], places[piece], piece == pieces);
                if ((info.Codepoint == 0 || char.IsControl(word[start])) && Signs.TryFind(word[start], out var sign, out var signAdvance))
                    shaped.Add(new(sign, start, signAdvance, 0, 0));
                else
                    shaped.Add(new(first + (int)info.Codepoint, start, isFirst ? advance : 0, pen + (place.XOffset / Units), place.YOffset / Units));
                if (isFirst)
                    pen -= advance; // The others are placed from the end of the cluster.
                pen += place.XAdvance / Units;
            }

            start = next;
        }
    }
}
