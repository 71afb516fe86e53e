using System.Numerics;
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

public sealed class RecordListTests
{
    private readonly Stage stage = Stage.Headless(new ManualClock());
    private readonly StageDriver player;
    private readonly List<int> asked = [];
    private readonly Node table;

    public RecordListTests()
    {
        var packages = new PackageStore(new(new(), new ManualClock()), new(""));
        PackageFolder.AddAll(PackageFolder.Find(), packages);
        stage.Sprites = packages;
        table = new TemplateStore(packages).Build("Common/Rankings", stage.Root).Get("Table");
        player = new(stage);
    }

    [Fact]
    public void AListThatCameAtOnceTurnsItsOwnPages()
    {
        var list = new RecordList<int>(table, Fill) { PageSize = 3 };
        list.Show([]);
        player.WaitUntilShown("Table/record-table/Empty");

        list.Show([.. Enumerable.Range(1, 7)]);
        Assert.Equal("1 2 3", Seen());
        player.Click("BtnNextPage");
        Assert.Equal("4 5 6", Seen());
        player.Click("ButtonPage3");
        Assert.Equal("7", Seen());
        player.WaitUntilHidden("BtnNextPage");

        list.Update([.. Enumerable.Range(1, 6)]); // The last page is gone.
        Assert.Equal("4 5 6", Seen());
        list.Update([.. Enumerable.Range(0, 7)]);
        Assert.Equal("3 4 5", Seen());
    }

    [Fact]
    public void APageOfTheServerIsTurnedWhenItIsThere()
    {
        var list = new RecordList<int>(table, Fill) { PageSize = 3, Load = asked.Add };
        list.Open();
        Assert.False(player.Find("Table/record-table/Empty")?.Shown); // Nobody knows yet.
        list.Show(1, [1, 2, 3]);
        player.Click("BtnNextPage");
        player.Click("BtnNextPage"); // The first answer got lost.
        Assert.Equal([1, 2, 2], asked);
        Assert.Equal("1 2 3", Seen());

        list.Show(2, [4]);
        Assert.Equal("4", Seen());
        player.WaitUntilHidden("BtnNextPage");
    }

    [Fact]
    public void AListWithoutPagesLoadsOnNearItsEnd()
    {
        table.Get("Pages").DestroyNow();
        var list = new RecordList<int>(table, Fill) { PageSize = 10, Most = 30, Load = asked.Add, KeepTime = 30.Seconds() };
        list.Open();
        list.Show(1, [.. Enumerable.Range(1, 10)]);
        player.Scroll("Scroller", -1);
        player.Scroll("Scroller", -1);
        Assert.Equal([1, 2], asked); // Once, as long as the answer may still come.

        player.Run(20.Seconds());
        player.Scroll("Scroller", -1);
        Assert.Equal([1, 2, 2], asked);
        list.Show(2, [.. Enumerable.Range(11, 10)]);
        list.Show(2, [.. Enumerable.Range(11, 10)]); // The late answer to the first question.
        Assert.Equal("9 10 11", Seen());

        list.Show(3, [.. Enumerable.Range(21, 10)]);
        player.Scroll("Scroller", -20);
        Assert.Equal("28 29 30", Seen());
        list.Open(); // They are still young.
        Assert.Equal([1, 2, 2], asked);
        player.Run(30.Seconds());
        list.Open();
        Assert.Equal([1, 2, 2, 1], asked);
    }

    [Fact]
    public void AFlingLoadsOnBeforeItRests()
    {
        table.Get("Pages").DestroyNow();
        var list = new RecordList<int>(table, Fill) { PageSize = 40, Load = asked.Add };
        list.Open();
        list.Show(1, [.. Enumerable.Range(1, 40)]);
        var scroll = table.AllBelow<ScrollView>().First();
        var place = scroll.Node.CanvasMiddle;
        stage.Pointer.Move(place);
        stage.Pointer.Press();
        stage.Run(0.025.Seconds());
        for (var i = 1; i <= 9; i++)
        {
            stage.Pointer.Move(place + new Vector2(0, 100 * i));
            stage.Run(0.025.Seconds());
        }

        stage.Pointer.Release();
        stage.Run(0.05.Seconds());
        var (before, end) = (scroll.Offset.Y, scroll.Reach.Y);
        Assert.Equal([1, 2], asked);
        Assert.True(before < end - 400, $"{before} of {end}");

        list.Show(2, [.. Enumerable.Range(41, 40)]);
        Assert.Equal(before, scroll.Offset.Y); // It goes on as if there had always been more.
        stage.Run(2.Seconds());
        Assert.True(scroll.Offset.Y > end, $"{scroll.Offset.Y} of {end}");
    }

    private static void Fill(Node row, int number) => row.Get<Label>("Player").Text = $"{number}";

    private string Seen() => string.Join(' ', table.AllBelow<ListView>().Single().RowsInSight
        .OrderBy(static row => row.Key).Select(static row => row.Value.Get<Label>("Player").Text));
}
