using System.Drawing;
using HoaDang.Packer.Pictures;
using HoaDang.Stages.Packages;
using Xunit;

namespace HoaDang.Packer.Tests;

public sealed class PackingTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("packer").FullName;

    [Fact]
    public void TheSameAssetsMakeTheSamePackagesAndAChangeMakesOneAnew()
    {
        AddPicture("Lobby", "a", 20, 10, Rectangle(0, 0, 20, 10, "#ff0000"));
        AddPicture("Common", "b", 8, 8, Rectangle(2, 2, 4, 4, "#00ff00"));
        var first = Pack("first");
        Assert.Equal(first, Pack("second"));

        AddPicture("Lobby", "a", 20, 10, Rectangle(0, 0, 20, 10, "#0000ff"));
        var changed = Pack("first");
        Assert.NotEqual(first["android-Lobby"], changed["android-Lobby"]);
        Assert.Equal(first["android-Common"], changed["android-Common"]);

        var list = VersionList.Read(File.ReadAllBytes(Path.Combine(folder, "first", "Android.json")));
        Assert.True(list.TryGet("Lobby", out var hash));
        Assert.Equal(changed["android-Lobby"], hash);
    }

    [Fact]
    public void SeveralPackersAtOnceDoNotDisturbEachOther()
    {
        for (var package = 0; package < 4; package++)
            AddPicture($"P{package}", "a", 20, 10, Rectangle(0, 0, 20, 10, "#ff0000"));

        Parallel.For(0, 4, _ => Run("out"));
        Assert.Equal(Pack("alone"), Read("out"));
    }

    [Fact]
    public void PicturesKeepTheirSizeAndNeverShineIntoEachOther()
    {
        AddPicture("Lobby", "spot", 40, 40, Rectangle(10, 20, 8, 8, "#00ff00"));
        AddPicture("Lobby", "frame", 40, 40, Rectangle(0, 0, 40, 40, "#ff0000"));
        AddPicture("Lobby", "large", 200, 100, Rectangle(0, 0, 200, 100, "#0000ff"));
        Write("Lobby/pictures.txt", """
            frame       slice=12,6,8,4   # top, right, bottom, left
            large       width=20
            Popup/small = spot width=20
            """);
        Pack("out");

        var package = new Package("Lobby", File.ReadAllBytes(Path.Combine(folder, "out", "android-Lobby")));
        var spot = Get(package, "spot");
        Assert.Equal((40, 40), (spot.Width, spot.Height));
        // The drawn part, with one clear pixel of 2/3 unit on each side.
        Assert.Equal((9.333f, 19.333f, 9.333f), (spot.Left, spot.Top, spot.DrawnWidth));
        Assert.Equal((20, 20), (Get(package, "Popup/small").Width, Get(package, "Popup/small").Height));
        Assert.Equal((20, 10, 30), (Get(package, "large").Width, Get(package, "large").Height, Get(package, "large").PixelWidth));

        var frame = Get(package, "frame");
        Assert.Equal([12, 6, 8, 4], frame.Slice!);
        Assert.Equal((60, 60), (frame.PixelWidth, frame.PixelHeight));
        var sheet = Table(package).Sheets[frame.Sheet];
        var pixels = new byte[sheet.Width * sheet.Height * 4];
        Stages.Drawing.Pictures.Decode("sheet", package.Read(sheet.File), pixels);
        ReadOnlySpan<byte> red = [255, 0, 0, 255];
        foreach (var (x, y) in new[] { (-2, -2), (-1, 30), (61, 61), (30, 60) })
            Assert.Equal(red, pixels.AsSpan((((frame.Y + y) * sheet.Width) + frame.X + x) * 4, 4));
    }

    [Fact]
    public void AShadowGoesBeyondThePictureWithoutMakingItLarger()
    {
        AddPicture("Lobby", "coin", 40, 40, Rectangle(0, 0, 40, 40, "#ff0000"));
        Write("Lobby/pictures.txt", "coin shadow");
        Pack("out");

        var coin = Get(new Package("Lobby", File.ReadAllBytes(Path.Combine(folder, "out", "android-Lobby"))), "coin");
        Assert.Equal((40, 40), (coin.Width, coin.Height));
        Assert.True(coin.Left < 0 && coin.DrawnWidth > 40, $"It is drawn from {coin.Left}, {coin.DrawnWidth} wide.");
    }

    [Fact]
    public void APackageTakesPicturesAndSoundsFromAnotherUnderItsOwnNames()
    {
        AddPicture("Geek", "symbols/1", 20, 10, Rectangle(0, 0, 20, 10, "#ff0000"));
        AddPicture("Geek", "symbols/2", 20, 10, Rectangle(0, 0, 20, 10, "#00ff00"));
        Write("Geek/pictures.txt", "symbols/* width=10");
        Write("Geek/Sound/Music.ogg", "ogg");
        Write("TGC/pictures.txt", "TGC/Room1_* = Geek:symbols/*");
        Write("TGC/sounds.txt", "music_bg = Geek:Music");
        Pack("out");

        var package = new Package("TGC", File.ReadAllBytes(Path.Combine(folder, "out", "android-TGC")));
        Assert.Equal(["TGC/Room1_1", "TGC/Room1_2"], package.Sprites);
        Assert.Equal(10, Get(package, "TGC/Room1_2").Width);
        Assert.Equal("ogg"u8.ToArray(), package.Read("Sound/music_bg.ogg"));

        Write("TGC/sounds.txt", "music_bg = Geek:Musik");
        Assert.Contains("sounds.txt(1): no sound is called \"Geek:Musik\"", Assert.Throws<PackException>(() => Pack("out")).Message, StringComparison.Ordinal);
    }

    [Fact]
    public void APackageShowsTheTemplatesOfAnotherInItsOwnSkin()
    {
        Write("Geek/Popup/Help.xml", "<node><skin/></node>");
        Write("Geek/Popup/Rules.xml", "<node/>");
        Write("Geek/Look/skin.xml", "<look><piece name=\"skin\"><node name=\"Geek\"/></piece></look>");
        Write("TGC/Look/skin.xml", "<look><piece name=\"skin\"><node name=\"Temple\"/></piece></look>");
        Write("TGC/templates.txt", "Geek:*");
        Pack("out");

        var package = new Package("TGC", File.ReadAllBytes(Path.Combine(folder, "out", "android-TGC")));
        Assert.Equal("<node><skin/></node>"u8.ToArray(), package.Read("Popup/Help.xml"));
        Assert.Contains("Temple", System.Text.Encoding.UTF8.GetString(package.Read("Look/skin.xml")), StringComparison.Ordinal);

        Write("TGC/templates.txt", "Geek:Popop/*");
        Assert.Contains("templates.txt(1): no template is called \"Geek:Popop/*\"", Assert.Throws<PackException>(() => Pack("out")).Message, StringComparison.Ordinal);
    }

    [Fact]
    public void SheetsHoldEveryPictureOnceAndApart()
    {
        var random = new Random(5);
        var sizes = Enumerable.Range(0, 300).Select(_ => new Size(random.Next(5, 200), random.Next(5, 200))).ToList();

        var sheets = SheetLayout.Arrange(sizes, 1024);

        Assert.Equal(Enumerable.Range(0, 300), sheets.SelectMany(sheet => sheet.Places).Select(place => place.Index).Order());
        foreach (var sheet in sheets)
        {
            var areas = sheet.Places.Select(place => new Rectangle(place.Place, sizes[place.Index])).ToList();
            Assert.All(areas, area => Assert.True(new Rectangle(Point.Empty, sheet.Size).Contains(area)));
            Assert.DoesNotContain(areas, area => areas.Exists(other => other != area && other.IntersectsWith(area)));
        }

        Assert.True(sheets.Sum(sheet => (long)sheet.Size.Width * sheet.Size.Height) < 1.15 * sizes.Sum(size => (long)size.Width * size.Height));
    }

    [Fact]
    public void AMistakeIsToldWithItsPlaceAndLeavesThePackagesAsTheyWere()
    {
        AddPicture("Lobby", "a", 20, 10, Rectangle(0, 0, 20, 10, "#ff0000"));
        Write("Lobby/Window.xml", "<node>\n<image sprite=\"a\"/></node>");
        Write("Texts/vi.json", """{ "UI_LOGIN": "Đăng nhập" }""");
        var good = Pack("out");

        Write("Lobby/Look/signs.xml", """<look><piece name="sign" mark="a"><image sprite="{mark}"/></piece></look>""");
        Write("Lobby/Window.xml", "<node>\n<image sprite=\"b\"/>\n<text key=\"UI_LOGGIN\"/>\n<sign>\n<sign mark=\"c\"/></sign></node>");
        var mistake = Assert.Throws<PackException>(() => Pack("out"));

        var file = Path.Combine(folder, "assets", "Lobby", "Window.xml");
        Assert.Contains($"{file}(2): there is no sprite \"b\"", mistake.Message, StringComparison.Ordinal);
        Assert.Contains($"{file}(3): no text has the key \"UI_LOGGIN\"", mistake.Message, StringComparison.Ordinal);
        Assert.Contains($"Used by {file}(5).", mistake.Message, StringComparison.Ordinal);
        Assert.Equal(good, Read("out"));
    }

    [Theory]
    [InlineData("Lobby/Sprites/a.svg", "<svg>\n</svgg>", "(2): ")]
    [InlineData("Lobby/Sprites/a.svg", "coin", "(1): ")]
    [InlineData("Lobby/Sprites/a.svg", """<svg xmlns="http://www.w3.org/2000/svg" width="9000" height="9"/>""", "(1): the picture has 13500×14 pixels")]
    [InlineData("Texts/vi.json", "{\n", "(2): this isn't a table of texts")]
    [InlineData("My games/a.xml", "<node/>", ": packages are called by letters and digits only")]
    public void ABrokenFileIsNamed(string file, string content, string problem)
    {
        Write("Lobby/Window.xml", "<node/>");
        Write(file, content);
        var mistake = Assert.Throws<PackException>(() => Pack("out"));
        var named = Path.GetFullPath(Path.Combine(folder, "assets", file.StartsWith("My", StringComparison.Ordinal) ? "My games" : file));
        Assert.StartsWith(named + problem, mistake.Message, StringComparison.Ordinal);
    }

    [Theory]
    [InlineData("frame slice=1,2,3", "\"slice=1,2,3\" is unknown")]
    [InlineData("frame wide=5", "\"wide=5\" is unknown")]
    [InlineData("frme photo", "no picture is called \"frme\"")]
    [InlineData("other = frme", "no picture is called \"frme\"")]
    [InlineData("other = Geek:frame", "there is no package \"Geek\"")]
    [InlineData("frame", "expected a name and what holds for it")]
    public void RulesForPicturesAreChecked(string rule, string problem)
    {
        var mistake = Assert.Throws<PackException>(() =>
            new PictureRules("pictures.txt", ["", rule], new Dictionary<string, string> { ["frame"] = "frame.svg" })
                .Apply(new Dictionary<string, PictureRules>()).ToList());
        Assert.StartsWith("pictures.txt(2): " + problem, mistake.Message, StringComparison.Ordinal);
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    private static string Rectangle(int x, int y, int width, int height, string colour) =>
        $"""<rect x="{x}" y="{y}" width="{width}" height="{height}" fill="{colour}"/>""";

    private static SpriteTable Table(Package package) => SpriteTable.Read(package.Read(SpriteTable.FileName));

    private static SpriteEntry Get(Package package, string name) => Table(package).Sprites[name];

    private void AddPicture(string package, string name, int width, int height, string content) => Write(
        $"{package}/Sprites/{name}.svg",
        $"""<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}" viewBox="0 0 {width} {height}">{content}</svg>""");

    private void Write(string file, string text)
    {
        var path = Path.Combine(folder, "assets", file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    /// <summary>Packs into a folder with a cache of its own, so that nothing is taken from another one.</summary>
    private Dictionary<string, PackageHash> Pack(string output)
    {
        Run(output);
        return Read(output);
    }

    private void Run(string output) =>
        new Packing(Path.Combine(folder, "assets"), Path.Combine(folder, output), Path.Combine(folder, output + " cache"), _ => { }).Run();

    private Dictionary<string, PackageHash> Read(string output) =>
        Directory.GetFiles(Path.Combine(folder, output)).ToDictionary(file => Path.GetFileName(file)!, file => PackageHash.Of(File.ReadAllBytes(file)));
}
