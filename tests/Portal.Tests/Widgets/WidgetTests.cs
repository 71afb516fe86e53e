using HoaDang.Desktop;
using HoaDang.Portal.Core;
using HoaDang.Portal.Widgets;
using HoaDang.Stages;
using HoaDang.Stages.Drawing;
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
        player.Click("BtnNextPage"); // The server hasn't answered yet.
        Assert.Equal([5, 5], asked);
        Assert.Equal("[4]", Name(pager.Node.Get("btnSecond")));

        pager.Show(5, 10);
        player.Click("btnEnd");
        Assert.Equal([5, 5, 10], asked);
    }

    [Theory]
    [InlineData(30_000_000, 29_920_000)]
    [InlineData(299_999, 299_999)]
    public void AFreshJackpotBeginsCloseToItsAmountAndASmallOneAtIt(long amount, long first)
    {
        var text = stage.Root.AddChild();
        text.Add<Label>();
        var counter = text.Add<RollingNumber>();
        counter.RollTo(amount, 20.Seconds());
        Assert.Equal(first, counter.Value);

        stage.Run(20.5.Seconds());
        Assert.Equal(amount, counter.Value);
    }

    [Fact]
    public void AJackpotThatGrewOutOfSightIsCaughtUpWith()
    {
        var text = stage.Root.AddChild();
        text.Add<Label>();
        var counter = text.Add<RollingNumber>();
        counter.SetTo(30_000_000);
        text.Active = false;
        text.Active = true;
        counter.RollTo(33_000_000, 20.Seconds());
        Assert.Equal(32_912_000, counter.Value);

        // Whoever sees it already sees it count.
        text.Active = false;
        text.Active = true;
        counter.RollTo(33_000_000, 20.Seconds());
        counter.RollTo(34_000_000, 20.Seconds());
        Assert.Equal(33_000_000, counter.Value);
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
        Assert.Equal(1, root.Opacity);
        banner.ShowMessage("Mở bát", 2.Seconds(), hold: 1.Seconds());
        stage.Run(2.4.Seconds());
        Assert.Equal(("Mở bát", 1), (label.Text, root.Opacity));
        stage.Run(0.7.Seconds());
        Assert.False(root.Active);

        banner.ShowMessageNotEffect("Chờ ván mới");
        stage.Run(60.Seconds());
        Assert.Equal((true, "Chờ ván mới", 1), (root.Active, label.Text, root.Opacity));
    }

    [Fact]
    public void NewsCrossesAGameOneAfterAnother()
    {
        var line = Build("Common/Rankings").Get("News");
        var news = new NotifyInGameUI(line);
        var text = line.Get<Label>("Content/description");
        Assert.False(line.Active);

        news.Show("Máy chủ bảo trì lúc 3 giờ");
        stage.Run(5.Seconds());
        news.Show(new string('W', 200));
        Assert.Equal("Máy chủ bảo trì lúc 3 giờ", text.Text);
        stage.Run(14.9.Seconds());
        Assert.Equal((true, 'W'), (line.Active, text.Text[0]));
        Assert.InRange(text.Node.Position.X + text.WrittenSize.X, -line.Width / 2, 0); // Nearly all of it has been in sight.
        stage.Run(0.2.Seconds());
        Assert.False(line.Active);

        for (var i = 0; i < 1000; i++)
            news.Show($"Tin {i}");
        stage.Run(300.Seconds());
        Assert.False(line.Active); // Nobody reads news of hours ago.
    }

    [Fact]
    public void TheTurnsOfAShortListStandBesideItsNumbersAndMoveNone()
    {
        var bar = Build("Common/Rankings").Get("Table/Pages");
        var pages = new PageManager(bar);

        pages.Show(1, 3);
        stage.Run(0.1.Seconds());
        var numbers = NumbersAt();
        Assert.Equal(42, bar.Get("BtnNextPage").CanvasMiddle.X - numbers[2]);

        pages.Show(3, 3);
        stage.Run(0.1.Seconds());
        Assert.Equal(numbers, NumbersAt());
        Assert.Equal(42, numbers[0] - bar.Get("BtnPreviousPage").CanvasMiddle.X);

        float[] NumbersAt() => [.. Enumerable.Range(1, 3).Select(number => bar.Get($"ContentPage/ButtonPage{number}").CanvasMiddle.X)];
    }

    [Fact]
    public void EveryOtherLineOfARankingHasItsGround()
    {
        var template = Build("Common/Rankings");
        foreach (var look in new[] { RankLook.TopWin, RankLook.RankGame })
        {
            var panel = template.Get(look == RankLook.TopWin ? "TopWin" : "RankGame");
            for (var i = 0; i < 2; i++)
            {
                var row = panel.Get($"row{i}");
                new RankRow(row, look).SetInfo(i, "1", "<b>thuyen_truong", "52.400.000");
                Assert.Equal("<b>thuyen_tr...", row.Get<Label>(look.Name).Text);
                Assert.Equal(i == 0 ? look.Stripe : Color.Clear, row.Get<Box>().Color);
            }
        }
    }

    [Theory]
    [InlineData("curves", 1)]
    [InlineData("spreading", 5.5)]
    [InlineData("closing", 2.6)]
    public void AShockWaveRemovesItself(string kind, double end)
    {
        var wave = kind switch
        {
            "curves" => ShockWave.StartIt(stage, static () => default, speed: 1, radius: static way => way * way),
            "spreading" => ShockWave.StartIt(stage, static () => default, speed: 1, maxRadius: 1, maxAmplitude: 1, waveSize: 0.2f),
            _ => ShockWave.ReverseIt(stage, static () => default, speed: 1, maxRadius: 1, maxAmplitude: 1, waveSize: 0.2f),
        };
        stage.Run((end / 2).Seconds());
        wave.Paused = true;
        stage.Run(10.Seconds());
        wave.Paused = false;
        stage.Run(((end / 2) - 0.1).Seconds());
        Assert.False(wave.Destroyed);
        stage.Run(0.2.Seconds());
        Assert.True(wave.Destroyed);
    }

    private static string Name(Node button) => button.Name switch
    {
        "btnStart" => "<<",
        "BtnPreviousPage" => "<",
        "BtnNextPage" => ">",
        "btnEnd" => ">>",
        _ => button.Get<Toggle>().IsOn ? $"[{button.Get<Label>("Text").Text}]" : button.Get<Label>("Text").Text,
    };

    private PageManager MakePager() => new(Build("Common/Controls").Get("pages"));

    private Node Build(string template)
    {
        var packages = new PackageStore(new(new(), new ManualClock()), new(""));
        PackageFolder.AddAll(PackageFolder.Find(), packages);
        stage.Sprites = packages;
        return new TemplateStore(packages).Build(template, stage.Root);
    }
}
