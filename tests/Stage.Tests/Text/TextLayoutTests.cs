using System.Numerics;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Text;
using Xunit;

namespace HoaDang.Stages.Tests.Text;

public sealed class TextLayoutTests
{
    private static readonly TextStyle Plain = new() { Size = 20, Align = TextAlign.Left };

    [Theory]
    [InlineData("Thắng <color=#ff0000>lớn</color>!", "Thắng lớn!")]
    [InlineData("<size=30>A<b>B</b></size>\nC", "AB\nC")]
    [InlineData("a < b và c > d", "a < b và c > d")]
    [InlineData("<i>x</i>", "<i>x</i>")]
    [InlineData("<color=red>x</color>", "<color=red>x</color>")]
    [InlineData("<b>x</color></b>", "x</color>")]
    [InlineData("<b", "<b")]
    public void TagsGoAndAnythingElseStays(string markup, string shown) => Assert.Equal(shown, Markup.Strip(markup));

    [Theory]
    [InlineData("<color=#ff0000>Bạn trúng</color>")]
    [InlineData("<<b>>")]
    [InlineData("</color><size=900>")]
    public void EscapedTextIsShownLiterally(string name) =>
        Assert.Equal($"Chào {name}!", Markup.Strip($"<b>Chào {Markup.Escape(name)}!</b>"));

    [Fact]
    public void NestedTagsEndWhereTheyAreClosed()
    {
        var layout = TextLayout.OfMarkup("a<color=#ff000080>b<color=#00ff00>c</color>d<size=40>e</size></color>f", Plain, new(500, 40));

        Assert.Equal(
            [null, "#ff000080", "#00ff00", "#ff000080", "#ff000080", null],
            layout.Runs.ToArray().Select(run => layout.Looks[run.Look].Color?.ToString()));
        Assert.Equal([20f, 20, 20, 20, 40, 20], layout.Runs.ToArray().Select(run => run.Size));
    }

    [Theory]
    [InlineData("một hai ba bốn", 1000, 1)]
    [InlineData("một hai ba bốn", 90, 2)]
    [InlineData("một hai ba bốn", 45, 4)]
    [InlineData("một\n\nhai", 1000, 3)]
    [InlineData("mộthaibabốnnămsáubảytám", 100, 4)]
    [InlineData("", 100, 1)]
    public void LinesBreakAtTheEdgeOfTheBox(string text, float width, int lines)
    {
        var layout = TextLayout.OfPlain(text, Plain with { Wrap = true }, new(width, 200));

        Assert.Equal(lines, layout.LineCount);
        Assert.True(layout.Size.X <= width);
    }

    [Theory]
    [InlineData(false, 100, 20, true)]
    [InlineData(true, 100, 60, true)]
    [InlineData(true, 60, 10, false)]
    public void LettersShrinkToFitTheirBoxButNotTooMuch(bool wrap, float width, float height, bool fits)
    {
        var layout = TextLayout.OfPlain(
            "Chúc mừng bạn đã thắng", Plain with { Wrap = wrap, Shrink = 0.4f }, new(width, height));

        var size = layout.Runs[0].Size;
        Assert.InRange(size, 8, 19.99f);
        if (fits)
            Assert.True(layout.Size.X <= width + 0.1f);
        else
            Assert.Equal(8, size, 0.01f);
    }

    [Fact]
    public void EveryVietnameseLetterAndSuitHasAPicture()
    {
        const string vowels = "aăâeêioôơuưy";
        const string marks = "\u0300\u0301\u0303\u0309\u0323";
        var letters = string.Concat(vowels.SelectMany(vowel => marks.Select(mark => $"{vowel}{mark}")));
        letters = (letters + "đ₫").Normalize() + "♠♣♦♥";

        foreach (var weight in Enum.GetValues<FontWeight>())
        {
            var layout = TextLayout.OfPlain(letters + letters.ToUpperInvariant(), Plain with { Weight = weight }, new(9000, 40));
            Assert.DoesNotContain(layout.Glyphs.ToArray(), glyph => glyph.Glyph == 0 || glyph.Advance <= 0);
        }
    }

    [Theory]
    [InlineData("ប្រាក់\u200Bរបស់\u200Bអ្នក", 1000, "ប្រាក់\u200Bរបស់\u200Bអ្នក")]
    [InlineData("ប្រាក់\u200Bរបស់\u200Bអ្នក", 90, "ប្រាក់\u200Bរបស់\u200B|អ្នក")]
    [InlineData("នេះជា 500 កាក់", 70, "នេះជា |500 |កាក់")]
    [InlineData("ខ្ញុំស្រ្តី", 15, "ខ្ញុំ|ស្រ្តី")]
    public void KhmerBreaksBetweenWordsAndNeverWithinAnyLetter(string text, float width, string lines)
    {
        var layout = TextLayout.OfPlain(text, Plain with { Wrap = true }, new(width, 200));

        Assert.Equal(lines.Split('|'), layout.Lines.ToArray().Select((line, i) =>
            text[line.FirstLetter..(i + 1 < layout.LineCount ? layout.Lines[i + 1].FirstLetter : text.Length)]));
        Assert.All(layout.Lines.ToArray(), line => Assert.True(line.Height >= 30)); // Signs stand above and below the letters.
    }

    [Fact]
    public void CaretsAndColoursKeepKhmerLettersWhole()
    {
        var layout = TextLayout.OfMarkup("ខ្ញ<color=#ff0000>ុំស្រ្តី", Plain, new(200, 40));

        Assert.Equal([0, 5], layout.Glyphs.ToArray().Select(glyph => glyph.Index).Distinct());
        Assert.Equal([0], layout.Runs.ToArray().Select(run => run.First));
        var end = layout.CaretAt(5).X;
        Assert.Equal([0, 5, 5, 11], new[] { 1, end - 1, end + 1, 199 }.Select(x => layout.IndexAt(new(x, 20))));
    }

    [Theory]
    [InlineData("ខ្ញុំ 10 ♠ Thắng", true)]
    [InlineData("ុំខ្ញ", false)] // Signs without a letter.
    [InlineData("漢", false)]
    public void SignsThatCannotBeWrittenAreFound(string text, bool readable) =>
        Assert.Equal(readable, TextLayout.OfPlain(text, Plain, new(200, 40)).IsReadable);

    [Fact]
    public void LatinLettersKeepTheirTypefaceWithinKhmer()
    {
        var alone = TextLayout.OfPlain("VIP", Plain, new(200, 40)).Glyphs.ToArray().Select(glyph => glyph.Glyph);

        Assert.Equal(alone, TextLayout.OfPlain("ខែVIPខែ", Plain, new(200, 40)).Glyphs.ToArray().Where(glyph => glyph.Index is >= 2 and < 5).Select(glyph => glyph.Glyph));
    }

    [Fact]
    public void TabsAndLineEndsOfAnySystemLeaveOnlyRoom()
    {
        var layout = TextLayout.OfPlain("\tA\r\nB", Plain, new(200, 100));

        var glyphs = layout.Glyphs.ToArray();
        Assert.Equal([true, false, true, false], glyphs.Select(static glyph => FontFace.Of(Plain.Weight).Outline(glyph.Glyph).Path.IsEmpty));
        Assert.Equal([32f, 0], [glyphs[0].Advance, glyphs[2].Advance]);
    }

    [Fact]
    public void NumbersStandAsTheTypefaceWantsThem()
    {
        var random = new Random(1);
        foreach (var face in Enum.GetValues<FontWeight>().Select(FontFace.Of))
        {
            for (var i = 0; i < 300; i++)
            {
                var number = random.GetString("0123456789.,:+-%()/*&'", random.Next(1, 30));
                Assert.Equal(face.ShapeNew(number), face.Shape(number).ToArray());
            }
        }
    }

    [Theory]
    [InlineData("")]
    [InlineData("\n\n")]
    public void EmptyLinesFitInNoRoomAtAll(string text) =>
        Assert.Equal(0, TextLayout.OfPlain(text, Plain with { Shrink = 0.5f }, Vector2.Zero).Size.X);

    [Fact]
    public void ClickPutsTheCaretBetweenLetters()
    {
        var layout = TextLayout.OfPlain("một hai\nba", Plain, new(200, 100));

        foreach (var index in (int[])[0, 3, 4, 7, 8, 10])
            Assert.Equal(index, layout.IndexAt(layout.CaretAt(index) + new Vector2(0.5f, 0)));
        Assert.Equal(7, layout.IndexAt(new(199, 99)));
    }

    [Theory]
    [InlineData("#102030", true, "#102030")]
    [InlineData("#10203040", true, "#10203040")]
    [InlineData("102030", false, "#00000000")]
    [InlineData("#1020", false, "#00000000")]
    [InlineData("#+12345", false, "#00000000")]
    public void ColorsAreReadStrictly(string text, bool right, string color)
    {
        Assert.Equal(right, Color.TryParse(text, out var read));
        Assert.Equal(color, read.ToString());
    }
}
