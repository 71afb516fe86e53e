using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using Xunit;

namespace HoaDang.Stages.Tests.Nodes;

public sealed class LifeTests
{
    private readonly Stage stage = Stage.Headless(new ManualClock());
    private readonly List<string> calls = [];

    public static TheoryData<string, Action<Stage, Node>> WaysToHide => new()
    {
        { "itself", static (_, node) => node.Active = false },
        { "its parent", static (_, node) => node.Parent!.Active = false },
        { "its grandparent", static (_, node) => node.Parent!.Parent!.Active = false },
        { "a move below a hidden node", static (stage, node) =>
            {
                var hidden = stage.Root.AddChild();
                hidden.Active = false;
                node.MoveTo(hidden);
            }
        },
        { "destruction of a parent", static (_, node) => node.Parent!.DestroyNow() },
        { "its own destruction", static (stage, node) =>
            {
                node.Destroy();
                stage.Step();
            }
        },
    };

    [Fact]
    public void CallsComeInOrder()
    {
        var node = stage.Root.AddChild();
        node.Active = false;
        node.Add(new Recorder(calls));
        calls.Add("|");
        node.Active = true;
        calls.Add("|");
        stage.Run(0.02.Seconds(), frame: 0.02.Seconds());
        node.Active = false;
        node.Active = true;
        stage.Run(0.02.Seconds(), frame: 0.02.Seconds());
        node.DestroyNow();

        Assert.Equal(
            "created | enabled | started fixed frame disabled enabled fixed frame disabled destroyed",
            string.Join(' ', calls));
    }

    [Theory]
    [MemberData(nameof(WaysToHide), DisableDiscoveryEnumeration = true)]
    public void HidingIsToldOnceWhateverCausedIt(string cause, Action<Stage, Node> hide)
    {
        var node = stage.Root.AddChild().AddChild().AddChild();
        node.Add(new Recorder(calls));
        stage.Step();

        hide(stage, node);

        Assert.True(calls.Count(static call => call == "disabled") == 1, $"{cause}: {string.Join(' ', calls)}");
        Assert.False(node.Shown);
    }

    [Fact]
    public void ComponentThatIsHiddenBeforeItsFirstFrameStartsWhenItIsShownAgain()
    {
        var node = stage.Root.AddChild();
        node.Add(new Recorder(calls));
        node.Active = false;
        stage.Step();
        Assert.DoesNotContain("started", calls);

        node.Active = true;
        stage.Step();
        Assert.Single(calls, "started");
    }

    [Fact]
    public void ComponentThatAFixedStepShowsStartsBeforeItsOwnSteps()
    {
        var node = stage.Root.AddChild();
        node.Active = false;
        stage.Root.AddChild().Add(new Opener(node));
        node.Add(new Recorder(calls));

        stage.Run(0.04.Seconds(), frame: 0.04.Seconds());

        Assert.Equal("created enabled started fixed frame", string.Join(' ', calls));
    }

    [Fact]
    public void NodeThatGrowsWithItsParentTellsItsSizeUnderAnotherOne()
    {
        var wide = stage.Root.AddChild();
        wide.Size = new(400, 50);
        var node = stage.Root.AddChild().AddChild();
        node.Grow = new(1, 0);
        var label = node.Add<Label>();
        (label.Wrap, label.Text) = (true, "một hai ba bốn");
        var narrow = label.WrittenSize.X;

        node.MoveTo(wide);

        Assert.True(label.WrittenSize.X > narrow);
    }

    [Fact]
    public void ShowingInTheMiddleOfShowingEndsInTheLastState()
    {
        // A view may close itself in the very call that shows it.
        var node = stage.Root.AddChild();
        node.Active = false;
        var shy = node.Add(new Shy());
        var recorder = node.Add(new Recorder(calls));
        calls.Clear();

        node.Active = true;

        Assert.False(node.Shown);
        Assert.False(shy.Live);
        Assert.False(recorder.Live);
        Assert.Equal(calls.Count(static call => call == "enabled"), calls.Count(static call => call == "disabled"));
    }

    [Theory]
    [InlineData("A", true)]
    [InlineData("A/B c", true)]
    [InlineData("A/B c/2", true)]
    [InlineData("A/b c", false)]
    [InlineData("B c", false)]
    [InlineData("A//2", false)]
    public void PathsAreExactAndFindHiddenChildren(string path, bool exists)
    {
        var child = stage.Root.AddChild("A").AddChild("B c");
        child.AddChild("2");
        child.Active = false;

        Assert.Equal(exists, stage.Root.Find(path) is not null);
        if (!exists)
            Assert.Contains(path, Assert.Throws<MissingNodeException>(() => stage.Root.Get(path)).Message, StringComparison.Ordinal);
    }

    [Fact]
    public void MissingPathTellsWhatIsThereInstead()
    {
        var top = stage.Root.AddChild("Lobby").AddChild("Top");
        top.AddChild("btnVip").Add<Recorder>(new(calls));

        Assert.Equal(
            "'Lobby' has no child 'Top/btnVIP/Text'. 'Lobby/Top' has btnVip.",
            Assert.Throws<MissingNodeException>(() => stage.Root.Get("Lobby").Get("Top/btnVIP/Text")).Message);
        Assert.Equal(
            "'Lobby/Top' has no Broken on 'btnVip', only Recorder.",
            Assert.Throws<MissingNodeException>(() => top.Get<Broken>("btnVip")).Message);
    }

    [Fact]
    public void BrokenComponentKeepsNobodyElseFromBeingHidden()
    {
        var errors = new List<Exception>();
        stage.ErrorHandler = (error, _) => errors.Add(error);
        var node = stage.Root.AddChild();
        node.Add(new Broken());
        node.AddChild().Add(new Recorder(calls));

        node.DestroyNow();

        Assert.Single(errors);
        Assert.Equal("created enabled disabled destroyed", string.Join(' ', calls));
        Assert.Empty(stage.Root.Children);
    }

    [Fact]
    public void BrokenListenerKeepsNobodyElseFromTheFrame()
    {
        stage.ErrorHandler = (_, _) => calls.Add("reported");
        stage.FrameBegan += static () => throw new InvalidOperationException("broken");
        stage.FrameBegan += () => calls.Add("served");

        stage.Step();

        Assert.Equal(["reported", "served"], calls);
    }

    [Fact]
    public void BrokenDrawingLeavesTheRestOfThePicture()
    {
        stage.ErrorHandler = static (_, _) => { };
        stage.Root.AddChild().Add(new Broken());
        stage.Root.AddChild().With(new Box(), 10, 10);
        var canvas = new ListCanvas();

        TreePainter.Draw(stage.Root, canvas);

        Assert.Equal(["clip", "end", "rectangle"], canvas.Drawn);
    }

    [Theory]
    [InlineData(2, 2)]
    [InlineData(-2, 2)]
    [InlineData(2, -2)]
    public void MoveCanKeepThePlaceOnTheScreen(float scaleX, float scaleY)
    {
        var from = stage.Root.AddChild();
        from.Position = new(100, 50);
        from.Scale = new(scaleX, scaleY);
        from.Rotation = 30;
        var to = stage.Root.AddChild();
        to.Position = new(-200, 10);
        to.Scale = new(0.5f);
        var node = from.AddChild();
        node.Position = new(7, 9);
        node.Size = new(20, 10);
        var before = node.ToCanvas;

        node.MoveTo(to, keepPlace: true);

        Assert.Equal(before.Translation.X, node.CanvasPosition.X, 0.01f);
        Assert.Equal(before.Translation.Y, node.CanvasPosition.Y, 0.01f);
        Assert.Equal(before.M11, node.ToCanvas.M11, 0.001f);
        Assert.Equal(before.M12, node.ToCanvas.M12, 0.001f);
        Assert.Equal(before.M22, node.ToCanvas.M22, 0.001f);
    }

    [Fact]
    public void SceneOpensInALaterFrameAndKeptNodesOutliveIt()
    {
        stage.Scenes.Add("OutGame", static root => root.AddChild("Lobby"));
        stage.Root.AddChild("Old");
        stage.Root.AddChild("Kept").Kept = true;

        stage.Scenes.Load("OutGame");
        Assert.NotNull(stage.Root.Find("Old"));
        stage.Step();

        Assert.Equal(["Kept", "Lobby"], stage.Root.Children.Select(static child => child.Name));
    }

    [Fact]
    public void OfManyThatGoTogetherEachSeesThoseWhoAreLeft()
    {
        var group = stage.Root.AddChild();
        foreach (var name in (string[])["a", "b", "c", "d"])
            group.AddChild(name).Add(new LastLook(calls));
        foreach (var name in (string[])["a", "c", "d", "a"])
            group.Get(name).Destroy();
        stage.Step();

        Assert.Equal(["abcd", "bcd", "bd"], calls);
        Assert.Equal("b", Assert.Single(group.Children).Name);
    }

    private sealed class LastLook(List<string> seen) : Component
    {
        protected override void OnDisabled() => seen.Add(string.Concat(Node.Parent!.Children.Select(static child => child.Name)));
    }

    private sealed class Opener(Node other) : Component
    {
        protected override void OnFixedStep() => other.Active = true;
    }

    private sealed class Shy : Component
    {
        protected override void OnEnabled() => Node.Active = false;
    }

    private sealed class Broken : Drawable
    {
        public override void Draw(Canvas canvas)
        {
            canvas.BeginClip(default);
            throw new InvalidOperationException("broken");
        }

        protected override void OnDisabled() => throw new InvalidOperationException("broken");
    }

    private sealed class Recorder(List<string> calls) : Component
    {
        protected override void OnCreated() => calls.Add("created");

        protected override void OnEnabled() => calls.Add("enabled");

        protected override void OnStarted() => calls.Add("started");

        protected override void OnFrame() => calls.Add("frame");

        protected override void OnFixedStep() => calls.Add("fixed");

        protected override void OnDisabled() => calls.Add("disabled");

        protected override void OnDestroyed() => calls.Add("destroyed");
    }
}
