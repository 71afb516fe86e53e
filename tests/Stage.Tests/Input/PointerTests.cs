using System.Globalization;
using System.Numerics;
using HoaDang.Stages.Input;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using Xunit;

namespace HoaDang.Stages.Tests.Input;

public sealed class PointerTests
{
    private readonly Stage stage = Stage.Headless(new ManualClock());
    private readonly List<string> told = [];

    /// <summary>What is done to "Above", which lies over "Below", and who is touched then.</summary>
    public static TheoryData<string, Action<Node>, string?> Hits => new()
    {
        { "nothing", static _ => { }, "Above" },
        { "hidden", static node => node.Active = false, "Below" },
        { "scale 0", static node => node.Scale = Vector2.Zero, "Below" },
        { "width 0 by scale", static node => node.Scale = new(0, 1), "Below" },
        { "parent's scale 0", static node => node.Parent!.Scale = Vector2.Zero, "Below" },
        { "clear", static node => node.Opacity = 0, "Below" },
        { "moved away", static node => node.Position = new(500, 0), "Below" },
        { "turned away", static node => { node.Pivot = new(0, 0); node.Position = new(-5, -5); node.Rotation = 135; }, "Below" },
        { "off", static node => node.Get<Button>().Interactable = false, "Above" },
        { "component off", static node => node.Get<Button>().Enabled = false, "Below" },
        { "moved below", static node => node.Parent!.MoveToFirst(), "Below" },
        { "clipped", static node => { node.Parent!.Size = new(10, 10); node.Parent.Position = new(200, 0); node.Position = new(-200, 0); node.Parent.Add<ClipArea>(); }, "Below" },
        { "veiled", static node => node.Stage.Root.AddChild("Veil").With(new Box { TakesTouches = true }, 1280, 720), "Veil" },
        { "under a picture", static node => node.Stage.Root.AddChild("Picture").With(new Image(), 1280, 720), "Above" },
    };

    [Theory]
    [InlineData(-100, "Flap")]
    [InlineData(-300, "Board")]
    [InlineData(100, "Board")]
    public void TheClearEdgeOfAPictureCoversNoButton(float x, string expected)
    {
        stage.Root.AddChild("Ground").With(new Box { TakesTouches = true }, 1280, 720);
        stage.Root.AddChild("Flap").With(new Button(), 300, 100);
        stage.Root.AddChild("Board").With(new Image { Sprite = HalfClear(), TakesTouches = true }, 640, 320);
        Assert.Equal(expected, HitTest.At(stage.Root, new(x, 0))?.Name);
    }

    /// <summary>When somebody clicks, in seconds, and which of these clicks reach what the first one uncovers.</summary>
    [Theory]
    [InlineData("0 0.13", "")]
    [InlineData("0 0.25 0.55", "")]
    [InlineData("0 0.65", "0.65")]
    [InlineData("0 0.65 0.8 0.95", "0.65 0.8 0.95")]
    [InlineData("0 0.3 0.6 0.9 1.2 1.5", "1.2 1.5")] // By now he has seen it.
    [InlineData("0 0.15", "", 14f)] // A finger comes down beside its first tap.
    [InlineData("0 0.15", "0.15", 40f)]
    [InlineData("0 0.65", "", 0f, 0.7)] // What takes so long to appear that both clicks wait for it.
    public void QuickClicksDontReachWhatAppears(string clicks, string expected, float aside = 0, double frame = 0.01)
    {
        Record("Below", 0);
        var above = stage.Root.AddChild("Above").With(new Button(), 100, 100);
        above.Get<Button>().Clicked += () => above.Active = false;

        Assert.Equal(expected, ClickAt(clicks, aside, frame));
    }

    [Theory]
    [InlineData("shown", "0.01", "")]
    [InlineData("shown", "0.4", "0.4")]
    [InlineData("shown", "0.1", "", 0.3)] // The first picture that shows it takes so long.
    [InlineData("uncovered", "0.1", "")]
    public void NobodyMeansWhatAppearsJustBeforeHisClick(string how, string click, string expected, double frame = 0.01)
    {
        var button = Record("Button", 0);
        button.Active = how == "uncovered";
        var above = stage.Root.AddChild("Above").With(new Button(), 100, 100);
        above.Active = how == "uncovered";
        stage.Pointer.Move(new(3, 0)); // A hand trembles.
        stage.Run(5.Seconds());
        Do(p => p.Move(new(300, 0)), p => p.Press(), p => p.Release(), p => p.Move(new(3, 0))); // Elsewhere, this is no double-click.
        (button.Active, above.Active) = (true, false);

        Assert.Equal(expected, ClickAt(click, frame: frame));
    }

    /// <summary>What was seen all the time can be pressed as soon as it lies under the pointer, unless it takes another one's place.</summary>
    [Theory]
    [InlineData("a menu slides in", "pressed clicked released")]
    [InlineData("a cover goes", "pressed clicked released")]
    [InlineData("a cover goes, like what was pressed", "")]
    [InlineData("what was pressed slides away", "")]
    public void WhatWasSeenComingIsPressed(string what, string expected)
    {
        var button = Record("Button", what == "a menu slides in" ? 600 : 300);
        var opener = stage.Root.AddChild("Opener").With(new Button(), 100, 100);
        opener.Position = new(what == "what was pressed slides away" ? 300 : 0, 0);
        var cover = stage.Root.AddChild("Cover").With(new Box { TakesTouches = true }, 1280, 720);
        cover.Active = false;
        opener.Get<Button>().Clicked += () =>
        {
            cover.Active = what.StartsWith("a cover", StringComparison.Ordinal);
            opener.Active = what != "a cover goes, like what was pressed";
        };
        Do(p => p.Move(opener.Position), p => p.Press(), p => p.Release(), p => p.Move(new(300, 0)));
        if (cover.Active)
            Do(p => p.Press(), p => p.Release());
        stage.Run(0.3.Seconds());
        (button.Position, opener.Position) = (new(300, 0), Vector2.Zero);
        cover.Active = false;

        Do(p => p.Press(), p => p.Release());
        Assert.Equal(expected, string.Join(' ', told));
    }

    /// <summary>Quick hands that mean what they do lose no click.</summary>
    [Theory]
    [InlineData("the same button", "0 0.1 0.2 0.3")]
    [InlineData("the button beside it", "0 0.1 0.2 0.3")]
    [InlineData("after a cover", "0 0.1 0.3")]
    [InlineData("opened anew", "0")] // What a dialog asks next is another question.
    public void QuickClicksReachWhatIsKnown(string what, string expected)
    {
        var button = Record("Button", 0);
        button.Size = new(20, 20);
        var cover = stage.Root.AddChild("Cover").With(new Box { TakesTouches = true }, 1280, 720);
        cover.Active = false;
        button.Get<Button>().Clicked += () =>
        {
            if (what == "opened anew")
                button.Active = !(button.Active = false);
            if (what == "after a cover" && told.Count(static word => word == "clicked") == 2)
            {
                cover.Active = true;
                stage.After(0.15.Seconds(), () => cover.Active = false);
            }
        };
        if (what == "the button beside it")
            Record("Other", 20).Size = new(20, 20);

        Assert.Equal(expected, ClickAt("0 0.1 0.2 0.3", what == "the button beside it" ? 15 : 0));
    }

    [Theory]
    [MemberData(nameof(Hits), DisableDiscoveryEnumeration = true)]
    public void TopmostNodeThatTakesTouchesIsHit(string change, Action<Node> apply, string? expected)
    {
        stage.Root.AddChild("Below").With(new Button(), 100, 100);
        var above = stage.Root.AddChild("Holder").AddChild("Above").With(new Button(), 100, 100);
        apply(above);
        stage.Pointer.Move(Vector2.Zero);
        stage.Step();

        Assert.True(stage.Pointer.Over?.Name == expected, $"{change}: {stage.Pointer.Over?.Name}");
    }

    [Theory]
    [InlineData(0, 0, "pressed clicked released")]
    [InlineData(20, 0, "pressed clicked released")] // Still on the button, which nothing drags.
    [InlineData(300, 0, "pressed released")]
    public void ClickEndsWhereItBegan(float x, float y, string expected)
    {
        Record("Button", 0);
        Do(p => p.Move(Vector2.Zero), p => p.Press(), p => p.Move(new(x, y)), p => p.Release());
        Assert.Equal(expected, string.Join(' ', told));
    }

    [Fact]
    public void PressAndReleaseWithinOneFrameIsAClick()
    {
        Record("Button", 0);
        stage.Pointer.Move(Vector2.Zero);
        stage.Pointer.Press();
        stage.Pointer.Release();
        stage.Step();

        Assert.Equal("pressed clicked released", string.Join(' ', told));
        Assert.True(stage.Pointer is { PressedNow: true, ReleasedNow: true, Held: false });
        stage.Step();
        Assert.True(stage.Pointer is { PressedNow: false, ReleasedNow: false });
    }

    [Theory]
    [InlineData(5, "pressed clicked released", 0)]
    [InlineData(40, "pressed released", 40)]
    public void DragOfAWindowByItsButtonIsNoClick(float way, string expected, float moved)
    {
        var window = stage.Root.AddChild("Window").With(new Draggable(), 400, 300);
        Record("Button", 0).MoveTo(window);
        Do(p => p.Move(new(10, 0)), p => p.Press(), p => p.Move(new(10 + way, 0)), p => p.Release());

        Assert.Equal(expected, string.Join(' ', told));
        Assert.Equal(moved, window.Position.X);
    }

    [Fact]
    public void DragKeepsThePointThatWasGrabbedAndEndsOnce()
    {
        var ends = 0;
        var window = stage.Root.AddChild().With(new Draggable(), 400, 300);
        window.Position = new(30, 20);
        window.Get<Draggable>().Ended += () => ends++;
        Do(p => p.Move(new(-100, -50)), p => p.Press(), p => p.Move(new(-50, -50)), p => p.Move(new(100, 100)), p => p.Release());

        Assert.Equal(new(230, 170), window.Position);
        Assert.Equal(1, ends);
    }

    [Fact]
    public void HidingWhatIsDraggedEndsTheDrag()
    {
        var ends = 0;
        var window = stage.Root.AddChild().With(new Draggable(), 400, 300);
        window.Get<Draggable>().Ended += () => ends++;
        Do(p => p.Move(Vector2.Zero), p => p.Press(), p => p.Move(new(50, 0)));
        window.Active = false;
        Do(p => p.Move(new(90, 0)), p => p.Release());

        Assert.Equal(50, window.Position.X);
        Assert.Equal(1, ends);
    }

    [Fact]
    public void EnterAndLeaveFollowThePointerAndTheNodes()
    {
        var row = stage.Root.AddChild("Row").With(new Button(), 300, 50);
        var inner = row.AddChild("Inner").With(new Button(), 50, 50);
        foreach (var button in new[] { row.Get<Button>(), inner.Get<Button>() })
        {
            button.Entered += () => told.Add($"+{button.Node.Name}");
            button.Left += () => told.Add($"-{button.Node.Name}");
        }

        Do(p => p.Move(new(100, 0)), p => p.Move(Vector2.Zero), p => p.Move(new(100, 0)), p => p.Move(Vector2.Zero));
        Assert.Equal("+Row +Inner -Inner +Inner", string.Join(' ', told));

        told.Clear();
        row.Position = new(0, 300); // The pointer rests; the nodes go.
        stage.Run(0.2.Seconds());
        Assert.Equal("-Inner -Row", string.Join(' ', told));

        told.Clear();
        Do(p => p.Move(new(0, 300)), p => p.Leave());
        Assert.Equal("+Inner +Row -Row -Inner", string.Join(' ', told));
    }

    [Fact]
    public void BrokenListenerStopsNeitherTheFrameNorTheOthers()
    {
        var errors = new List<Exception>();
        stage.ErrorHandler = (error, _) => errors.Add(error);
        var button = stage.Root.AddChild().With(new Button(), 10, 10).Get<Button>();
        button.Clicked += static () => throw new InvalidOperationException("broken");
        var steps = 0;
        stage.FrameEnding += () => steps++;
        Do(p => p.Move(Vector2.Zero), p => p.Press(), p => p.Release());

        Assert.Single(errors);
        Assert.Equal(3, steps);
    }

    private Node Record(string name, float x)
    {
        var node = stage.Root.AddChild(name).With(new Button(), 100, 40);
        node.Position = new(x, 0);
        var button = node.Get<Button>();
        button.Pressed += () => told.Add("pressed");
        button.Clicked += () => told.Add("clicked");
        button.Released += () => told.Add("released");
        return node;
    }

    /// <summary>Clicks at these times, in seconds.</summary>
    /// <param name="aside">How far from the first click the others are.</param>
    /// <returns>The clicks that a recorded button has heard.</returns>
    private string ClickAt(string times, float aside = 0, double frame = 0.01)
    {
        var (now, heard) = (0.0, new List<string>());
        foreach (var time in times.Split(' '))
        {
            for (; now < double.Parse(time, CultureInfo.InvariantCulture); now += frame)
                stage.Run(frame.Seconds(), frame.Seconds());
            var before = told.Count(static word => word == "clicked");
            Do(p => { p.Move(new(time == times.Split(' ')[0] ? 0 : aside, 0)); p.Press(); p.Release(); });
            if (told.Count(static word => word == "clicked") > before)
                heard.Add(time);
        }

        return string.Join(' ', heard);
    }

    private void Do(params ReadOnlySpan<Action<Pointer>> steps)
    {
        foreach (var step in steps)
        {
            step(stage.Pointer);
            stage.Step();
        }
    }

    /// <summary>A picture whose left half shows only a shadow.</summary>
    private static Sprite HalfClear()
    {
        const int Width = 64, Height = 32;
        var pixels = new byte[Width * Height * 4];
        for (var i = 0; i < Width * Height; i++)
            pixels[(i * 4) + 3] = i % Width < Width / 2 ? (byte)90 : (byte)255;
        var sheet = new SpriteSheet("board", Width, Height, static _ => { }) { Mask = new(Width, SheetMask.Make(pixels, Width, Height)) };
        var sprite = new Sprite("board");
        sprite.Fill(sheet, new(0, 0, Width, Height), new(Width, Height), new(0, 0, Width, Height));
        return sprite;
    }
}
