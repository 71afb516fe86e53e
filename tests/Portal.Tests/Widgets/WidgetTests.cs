using HoaDang.Desktop;
using HoaDang.Portal.Widgets;
using HoaDang.Stages;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Templates;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using Xunit;

namespace HoaDang.Portal.Tests.Widgets;

public sealed class WidgetTests
{
    private readonly Stage stage = Stage.Headless(new ManualClock());

    [Theory]
    [InlineData(0, 1, "")]
    [InlineData(1, 1, "")]
    [InlineData(2, 2, "1 [2]")]
    [InlineData(3, 1, "[1] 2 3")]
    [InlineData(10, 1, "[1] 2 3 > >>")]
    [InlineData(10, 5, "<< < 4 [5] 6 > >>")]
    [InlineData(10, 10, "<< < 8 9 [10]")]
    public void PagesAroundThePresentOneCanBeChosen(int total, int page, string seen)
    {
        var pager = MakePager();
        pager.Show(page, total);
        Assert.Equal(seen, string.Join(' ', pager.Node.Children.Where(static node => node.Active).Select(Name)));
    }

    [Fact]
    public void APageLightsUpOnlyWhenItIsThere()
    {
        var pager = MakePager();
        var asked = new List<int>();
        pager.Asked += asked.Add;
        pager.Show(4, 10);
        var player = new StageDriver(stage);

        player.Click("btnThird");
        player.Click("btnNext"); // The server hasn't answered yet.
        Assert.Equal([5, 5], asked);
        Assert.Equal("[4]", Name(pager.Node.Get("btnSecond")));

        pager.Show(5, 10);
        player.Click("btnEnd");
        Assert.Equal([5, 5, 10], asked);
    }

    [Fact]
    public void ANewMessageTakesThePlaceOfTheLast()
    {
        var root = stage.Root.AddChild();
        var label = root.AddChild("Text").Add<Label>();
        root.Active = false;
        var banner = new FlashBanner(root);

        banner.ShowMessage("", 3.Seconds());
        Assert.False(root.Active);
        banner.ShowMessage("Đặt cược", 3.Seconds());
        stage.Run(2.Seconds());
        Assert.Equal(1, label.Node.Opacity);
        banner.ShowMessage("Mở bát", 2.Seconds(), hold: 1.Seconds());
        stage.Run(2.4.Seconds());
        Assert.Equal(("Mở bát", 1), (label.Text, label.Node.Opacity));
        stage.Run(0.7.Seconds());
        Assert.False(root.Active);

        banner.ShowMessageNotEffect("Chờ ván mới");
        stage.Run(60.Seconds());
        Assert.Equal((true, "Chờ ván mới", 1), (root.Active, label.Text, label.Node.Opacity));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AShockWaveRemovesItself(bool closing)
    {
        var wave = ShockWave.Begin(stage, static () => default, speed: 2, closing: closing);
        stage.Run(0.5.Seconds());
        wave.Paused = true;
        stage.Run(10.Seconds());
        Assert.False(wave.Destroyed);
        wave.Paused = false;
        stage.Run(5.Seconds());
        Assert.True(wave.Destroyed);
    }

    private static string Name(Node button) => button.Name switch
    {
        "btnStart" => "<<",
        "btnBack" => "<",
        "btnNext" => ">",
        "btnEnd" => ">>",
        _ => button.Get<Toggle>().IsOn ? $"[{button.Get<Label>("Text").Text}]" : button.Get<Label>("Text").Text,
    };

    private PageManager MakePager()
    {
        var packages = new PackageStore(new(new(), TimeProvider.System), new(""));
        PackageFolder.AddAll(PackageFolder.Find(), packages);
        return new(new TemplateStore(packages).Build("Common/Controls", stage.Root).Get("pages"));
    }
}
