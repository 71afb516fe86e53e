using System.Numerics;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Stages.Tests.Motion;

public sealed class TweenTests
{
    private readonly Stage stage = Stage.Headless(new ManualClock());
    private readonly Node node;

    public TweenTests() => node = stage.Root.AddChild();

    [Theory]
    [InlineData(1, LoopKind.Restart, 500, 50)]
    [InlineData(1, LoopKind.Restart, 2_000, 100)]
    [InlineData(3, LoopKind.Restart, 2_250, 25)]
    [InlineData(2, LoopKind.Yoyo, 1_250, 75)]
    [InlineData(2, LoopKind.Yoyo, 9_000, 0)]
    [InlineData(3, LoopKind.Incremental, 2_500, 250)]
    [InlineData(3, LoopKind.Incremental, 9_000, 300)]
    [InlineData(-1, LoopKind.Yoyo, 101_250, 75)]
    public void PlaceFollowsTheTimeAndTheLoops(int loops, LoopKind kind, int atMs, float expected)
    {
        node.TweenPosition(new(100, 0), 1.Seconds()).Ease(Ease.Linear).Loop(loops, kind);
        stage.Run(TimeSpan.FromMilliseconds(atMs), frame: 0.125.Seconds());

        Assert.Equal(expected, node.Position.X, 0.01f);
    }

    [Theory]
    [InlineData(1_000, 200, 0)]
    [InlineData(1_000, 200, 500)]
    [InlineData(200, 1_000, 100)]
    [InlineData(600, 600, 0)]
    public void OfTwoOnOnePropertyTheLaterOneWins(int firstMs, int secondMs, int secondStartsMs)
    {
        var completed = 0;
        node.TweenPosition(new(100, 0), TimeSpan.FromMilliseconds(firstMs)).OnCompleted(() => completed++);
        stage.Run(TimeSpan.FromMilliseconds(secondStartsMs));
        node.TweenPosition(new(0, -50), TimeSpan.FromMilliseconds(secondMs)).OnCompleted(() => completed++);
        stage.Run(3.Seconds());

        Assert.Equal(new(0, -50), node.Position);
        Assert.Equal(2, completed);
    }

    [Fact]
    public void LaterOneThatStillWaitsLeavesTheEarlierOneAlone()
    {
        node.TweenPosition(new(100, 0), 1.Seconds()).Ease(Ease.Linear);
        node.TweenPosition(new(0, 0), 1.Seconds()).Delay(2.Seconds());
        stage.Run(0.5.Seconds());

        Assert.Equal(50, node.Position.X, 0.01f);
    }

    [Theory]
    [InlineData(50, 0.9f)]
    [InlineData(150, 0.5f)]
    [InlineData(300, 0)]
    public void PathReachesEachPointAfterItsOwnTime(int atMs, float expected)
    {
        node.Scale = new(1, 0.8f);
        node.TweenScalePath((new(1, 1), 0.1.Seconds()), (Vector2.Zero, 0.1.Seconds()));
        stage.Run(TimeSpan.FromMilliseconds(atMs), frame: TimeSpan.FromMilliseconds(25));

        Assert.Equal(expected, node.Scale.Y, 0.001f);
    }

    [Fact]
    public void StoppedOneNeverCallsBack()
    {
        var completed = 0;
        var tween = node.TweenScale(2, 0.2.Seconds()).OnCompleted(() => completed++);
        node.TweenOpacity(0, 0.2.Seconds()).OnCompleted(() => completed++);
        stage.Run(0.1.Seconds());
        node.StopTweens();
        stage.Run(1.Seconds());
        tween.Complete();

        Assert.Equal(0, completed);
        Assert.InRange(node.Opacity, 0.1f, 0.9f);
    }

    [Fact]
    public void CompletionCallMayStartTheNext()
    {
        node.TweenPosition(new(10, 0), 0.1.Seconds())
            .OnCompleted(() => node.TweenPosition(new(10, 20), 0.1.Seconds()));
        stage.Run(0.5.Seconds());

        Assert.Equal(new(10, 20), node.Position);
    }

    [Theory]
    [InlineData(350, 10, 20)]
    [InlineData(10, 350, -20)]
    [InlineData(0, 90, 90)]
    public void TurnsTheShortestWay(float from, float to, float expectedTurn)
    {
        node.Rotation = from;
        node.TweenRotation(to, 1.Seconds()).Ease(Ease.Linear);
        stage.Run(0.5.Seconds());

        Assert.Equal(from + (expectedTurn / 2), node.Rotation, 0.01f);
    }

    [Fact]
    public void EveryEasingLeadsFromStartToEnd()
    {
        foreach (var ease in Enum.GetValues<Ease>())
        {
            Assert.Equal(0, ease.At(0), 0.002f);
            Assert.Equal(1, ease.At(1), 0.002f);
            Assert.InRange(ease.At(0.5f), -0.5f, 1.5f);
        }
    }

    [Fact]
    public void SequenceRunsOneAfterTheOther()
    {
        var runner = node.Add<Runner>();
        runner.Start(NodeTweens.Sequence(
            () => node.TweenPosition(new(10, 0), 0.1.Seconds()),
            () => node.TweenPositionBy(new(0, 5), 0.1.Seconds())));
        stage.Run(0.1.Seconds());
        Assert.Equal(0, node.Position.Y);

        stage.Run(0.2.Seconds());
        Assert.Equal(new(10, 5), node.Position);
    }

    [Fact]
    public void PlaceOutlastsAMinimizedParent()
    {
        var window = stage.Root.AddChild();
        node.MoveTo(window);
        window.Scale = Vector2.Zero;
        node.TweenCanvasPosition(new(50, 0), 0.1.Seconds());
        stage.Run(0.2.Seconds());
        window.Scale = Vector2.One;

        Assert.Equal(Vector2.Zero, node.CanvasPosition);
    }

    private sealed class Runner : Component;
}
