using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using Xunit;

namespace HoaDang.Stages.Tests.Widgets;

public sealed class ListViewTests
{
    private readonly Stage stage = Stage.Headless(new ManualClock());
    private readonly ListView list;
    private int made;

    public ListViewTests()
    {
        var node = stage.Root.AddChild("List");
        node.Size = new(200, 100);
        node.Add<ClipArea>();
        node.Add<ScrollView>();
        list = node.Add(new ListView { RowHeight = 18, Gap = 2 });
        node.AddChild("Content").Size = new(200, 0);
        list.SetRows(
            row =>
            {
                made++;
                row.Size = new(200, 18);
                return row.Add<Label>();
            },
            static (label, index) => label.Text = $"{index}");
    }

    [Theory]
    [InlineData(0, "0 1 2 3 4")]
    [InlineData(30, "1 2 3 4 5 6")]
    [InlineData(18, "1 2 3 4 5")] // The first row has just left; the gap below it is seen.
    [InlineData(1e9f, "995 996 997 998 999")]
    public void OnlyTheRowsInSightExist(float offset, string expected)
    {
        list.Reload(1_000);
        stage.Step();
        list.Scroll.Offset = new(0, offset);

        Assert.Equal(expected, Shown());
    }

    [Fact]
    public void ScrollingThroughEverythingMakesNoMoreRows()
    {
        list.Reload(1_000);
        for (var offset = 0; offset < 19_900; offset += 7)
            list.Scroll.Offset = new(0, offset);

        Assert.InRange(made, 5, 7);
    }

    [Fact]
    public void RowsOfDifferentHeightsStandBelowEachOther()
    {
        list.HeightOf = static index => 10 * (index + 1);
        list.Reload(6);
        stage.Step();
        Assert.Equal("0 1 2 3", Shown());
        Assert.Equal([45, 28, 1, -36], Rows().Select(static row => row.CanvasMiddle.Y));

        list.JumpTo(5, atEnd: true);
        Assert.Equal("4 5", Shown());
        Assert.Equal(1, list.Scroll.Position);
    }

    [Theory]
    [InlineData(50, false, "50 51 52 53 54")]
    [InlineData(50, true, "46 47 48 49 50")]
    [InlineData(99, false, "95 96 97 98 99")]
    [InlineData(-4, false, "0 1 2 3 4")]
    public void JumpsToARow(int index, bool atEnd, string expected)
    {
        list.Reload(100);
        list.JumpTo(index, atEnd);
        Assert.Equal(expected, Shown());
    }

    [Fact]
    public void ReloadWithFewerEntriesGoesBackToTheNewEnd()
    {
        list.Reload(100);
        list.JumpTo(99, atEnd: true);
        list.Reload(7);
        Assert.Equal("2 3 4 5 6", Shown());

        list.Reload(0);
        Assert.Equal("", Shown());
    }

    private IEnumerable<Node> Rows() => list.Scroll.Content!.Children
        .Where(static row => row.Active).OrderByDescending(static row => row.CanvasMiddle.Y);

    private string Shown() => string.Join(' ', Rows().Select(static row => row.Get<Label>().Text));
}
