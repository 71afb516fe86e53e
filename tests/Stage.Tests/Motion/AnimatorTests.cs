using HoaDang.Stages.Motion;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Stages.Tests.Motion;

public sealed class AnimatorTests
{
    private readonly Stage stage = Stage.Headless(new ManualClock());
    private readonly List<string> told = [];
    private readonly Animator animator;

    public AnimatorTests()
    {
        animator = stage.Root.AddChild("Hat").Add<Animator>();
        animator.Node.AddChild("Lid");
        animator.Add(new Clip("Open", 1.Seconds(), Trigger: "open", Next: "Idle")
        {
            Tracks = [new Track("Lid", "rotation", [new Key(TimeSpan.Zero, 0), new Key(1.Seconds(), 40, Ease: Ease.Linear)])],
            Calls = [new ClipCall(TimeSpan.Zero, "Opening"), new ClipCall(0.5.Seconds(), "Half"), new ClipCall(1.Seconds(), "Opened")],
        });
        animator.Add(new Clip("Idle", 0.3.Seconds(), Loop: true) { Calls = [new ClipCall(0.1.Seconds(), "Tick")] });
        foreach (var call in new[] { "Opening", "Half", "Opened", "Tick" })
            animator.On(call, () => told.Add(call));
        animator.Ended += clip => told.Add($"{clip} ended");
    }

    [Theory]
    [InlineData(10)]
    [InlineData(300)]
    [InlineData(5_000)]
    public void CallsComeOnceAndInOrderAtAnyFrameRate(int frameMs)
    {
        animator.Trigger("open");
        stage.Run(1.05.Seconds(), frame: TimeSpan.FromMilliseconds(frameMs));

        Assert.Equal(["Opening", "Half", "Opened", "Open ended"], told);
        Assert.Equal(40, animator.Node.Get("Lid").Rotation);
        Assert.Equal("Idle", animator.Current);
    }

    [Theory]
    [InlineData(10)]
    [InlineData(700)]
    public void ClipThatACallReplacesCallsNoMore(int frameMs)
    {
        animator.On("Half", () => animator.Play("Idle"));
        animator.On("Tick", animator.Stop);
        animator.Play("Open");
        stage.Run(2.1.Seconds(), frame: TimeSpan.FromMilliseconds(frameMs));

        Assert.Equal(["Opening"], told);
        Assert.Null(animator.Current);
    }

    [Fact]
    public void ClipThatFollowsMissesNoCallOfALateFrame()
    {
        animator.Play("Open");
        stage.Run(1.2.Seconds(), frame: 1.2.Seconds());

        Assert.Equal(["Opening", "Half", "Opened", "Open ended", "Tick"], told);
    }

    [Fact]
    public void ClipWhoseEndDestroysItsNodeIsTheLast()
    {
        animator.Ended += _ => animator.Node.DestroyNow();
        animator.Play("Open");
        stage.Run(2.Seconds());

        Assert.Equal(["Opening", "Half", "Opened", "Open ended"], told);
        Assert.Null(animator.Current);
    }

    [Theory]
    [InlineData(0.4, true)]
    [InlineData(0.5, false)]
    public void ClipHidesANodeAtTheKeyAndNotOnTheWayThere(double at, bool active)
    {
        animator.Add(new Clip("Close", 1.Seconds())
        {
            Tracks = [new Track("Lid", "active", [new Key(TimeSpan.Zero, 1), new Key(0.5.Seconds(), 0)])],
        });
        animator.Play("Close");
        stage.Run(at.Seconds(), frame: 0.1.Seconds());

        Assert.Equal(active, animator.Node.Get("Lid").Active);
    }

    [Fact]
    public void SpeedAndFreezingRuleThePicture()
    {
        animator.Speed = 2;
        animator.Play("Open");
        stage.Run(0.25.Seconds());
        animator.Frozen = true;
        stage.Run(5.Seconds());

        Assert.Equal(20, animator.Node.Get("Lid").Rotation, 0.1f);
    }

    [Fact]
    public void UnknownNamesChangeNothing()
    {
        animator.Play("Open");
        animator.Play("Nothing");
        animator.Trigger("nothing");
        animator.Switch("nothing", on: true);

        Assert.Equal("Open", animator.Current);
    }
}
