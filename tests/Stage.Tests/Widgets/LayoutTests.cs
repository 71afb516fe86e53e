using System.Numerics;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using Xunit;

namespace HoaDang.Stages.Tests.Widgets;

public sealed class LayoutTests
{
    private readonly Stage stage = Stage.Headless(new ManualClock());
    private readonly Node box;

    public LayoutTests()
    {
        box = stage.Root.AddChild("Box");
        box.Size = new(200, 100);
    }

    /// <summary>Children of 40×20, the second one hidden; where the middles of the shown ones lie.</summary>
    public static TheoryData<string, Layout, string> Layouts => new()
    {
        { "row", new RowLayout { Gap = 10 }, "-50,0 0,0 50,0" },
        { "row to the left", new RowLayout { Gap = 10, Align = new(0, 1) }, "-80,40 -30,40 20,40" },
        { "row with edges", new RowLayout { Align = new(0, 0.5f), Padding = new(20, 0, 0, 10) }, "-70,-10 -30,-10 10,-10" },
        { "column", new ColumnLayout { Gap = 5 }, "0,25 0,0 0,-25" },
        { "column from the top", new ColumnLayout { Align = new(0, 1) }, "-80,40 -80,20 -80,0" },
        { "grid of two columns", new GridLayout { Columns = 2, Gap = 10 }, "-25,15 25,15 -25,-15" },
        { "grid as wide as there is room", new GridLayout { Cell = new(90, 30), Gap = 10, RowGap = 0 }, "-50,15 50,15 -50,-15" },
    };

    [Theory]
    [MemberData(nameof(Layouts), DisableDiscoveryEnumeration = true)]
    public void HiddenChildrenLeaveNoGap(string name, Layout layout, string expected)
    {
        box.Add(layout);
        for (var i = 0; i < 4; i++)
        {
            var child = box.AddChild();
            child.Size = new(40, 20);
            child.Pivot = i == 2 ? Placement.TopLeft : Placement.Middle; // The pivot must not matter.
            child.Active = i != 1;
        }

        stage.Step();

        Assert.True(expected == Middles(), $"{name}: {Middles()}");
    }

    [Fact]
    public void ShowingSizingAndMovingPlaceAnewInTheSameFrame()
    {
        box.Add(new RowLayout());
        var first = box.AddChild();
        var second = box.AddChild();
        first.Size = second.Size = new(20, 20);
        second.Active = false;
        stage.Step();
        Assert.Equal("0,0", Middles());

        second.Active = true;
        stage.Step();
        Assert.Equal("-10,0 10,0", Middles());

        second.Width = 40;
        stage.Step();
        Assert.Equal("-20,0 10,0", Middles());

        second.MoveToFirst();
        stage.Step();
        Assert.Equal("-10,0 20,0", Middles());
    }

    [Fact]
    public void NestedContainersThatFitAreMeasuredFromTheInside()
    {
        var outer = box.Add(new ColumnLayout { Fit = true, Gap = 10 });
        for (var i = 1; i <= 2; i++)
        {
            var row = box.AddChild();
            row.Add(new RowLayout { Fit = true });
            for (var j = 0; j < i; j++)
                row.AddChild().Size = new(30, 20);
        }

        stage.Step();

        Assert.Equal(new Vector2(60, 50), outer.Node.Size);
    }

    [Fact]
    public void LabelThatFitsFollowsItsText()
    {
        box.Add(new RowLayout { Align = new(0, 0.5f) });
        var label = box.AddChild().Add(new Label { Fit = true, Text = "10" });
        var coin = box.AddChild();
        coin.Size = new(20, 20);
        stage.Step();
        var near = coin.CanvasMiddle.X;

        label.Text = "10.000.000";
        stage.Step();

        Assert.True(coin.CanvasMiddle.X > near + 20);
        Assert.Equal(label.WrittenSize.X, label.Node.Width, 1f);
    }

    [Fact]
    public void ABrokenNeighbourKeepsNobodyFromItsPlace()
    {
        stage.ErrorHandler = static (_, _) => { };
        var broken = stage.Root.AddChild();
        broken.Add(new RowLayout { Fit = true });
        broken.Add(new Broken());
        broken.AddChild().Size = new(40, 20);
        box.Add(new RowLayout());
        box.AddChild().Size = box.AddChild().Size = new(20, 20);

        stage.Step();

        Assert.Equal("-10,0 10,0", Middles());
    }

    private string Middles() => string.Join(' ', box.Children
        .Where(static child => child.Active)
        .Select(static child => FormattableString.Invariant($"{child.CanvasMiddle.X:0.#},{child.CanvasMiddle.Y:0.#}")));

    private sealed class Broken : Component
    {
        protected override void OnResized() => throw new InvalidOperationException("broken");
    }
}
