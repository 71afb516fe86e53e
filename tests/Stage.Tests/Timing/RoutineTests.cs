using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Stages.Tests.Timing;

public sealed class RoutineTests
{
    private readonly Stage stage = Stage.Headless(new ManualClock());
    private readonly List<string> told = [];
    private readonly Owner owner;

    public RoutineTests() => owner = stage.Root.AddChild().Add<Owner>();

    [Fact]
    public void FirstStepRunsInsideTheStart()
    {
        owner.Start(Tell());
        Assert.Equal(["first"], told);

        stage.Step();
        Assert.Equal(["first", "second"], told);
    }

    [Theory]
    [InlineData(16)]
    [InlineData(33)]
    [InlineData(250)]
    [InlineData(1_000)]
    public void WaitsCarryTheirRemainderOver(int frameMs)
    {
        var steps = 0;
        owner.Start(Count());

        stage.Run(10.Seconds(), frame: TimeSpan.FromMilliseconds(frameMs));

        Assert.Equal(100, steps);

        IEnumerable<Wait> Count()
        {
            while (true)
            {
                yield return Wait.For(0.1.Seconds());
                steps++;
            }
        }
    }

    [Fact]
    public void StepThatHidesItsOwnerRunsToItsEndAndIsTheLast()
    {
        owner.Start(Hide());
        stage.Run(1.Seconds());
        owner.Node.Active = true;
        stage.Run(1.Seconds());

        Assert.Equal(["hidden", "and still told"], told);

        IEnumerable<Wait> Hide()
        {
            yield return Wait.NextFrame;
            owner.Node.Active = false;
            told.Add("hidden");
            told.Add("and still told");
            yield return Wait.NextFrame;
            told.Add("never");
        }
    }

    [Fact]
    public void FirstStepMayHideItsOwnerToo()
    {
        var routine = owner.Start(Hide());
        stage.Run(1.Seconds());

        Assert.False(routine.Running);
        Assert.Equal(["hidden"], told);

        IEnumerable<Wait> Hide()
        {
            owner.Node.Parent!.Active = false;
            told.Add("hidden");
            yield return Wait.NextFrame;
            told.Add("never");
        }
    }

    [Fact]
    public void EndOfAHiddenOnesRoutineMayStartAnother()
    {
        var other = stage.Root.AddChild().Add<Owner>();
        owner.Start(HandOn());
        owner.Node.Active = false;
        stage.Step();

        Assert.Equal(["first", "second"], told);

        IEnumerable<Wait> HandOn()
        {
            try
            {
                yield return Wait.For(1.Seconds());
            }
            finally
            {
                other.Start(Tell());
            }
        }
    }

    [Fact]
    public void HiddenOwnerCantStartOne()
    {
        owner.Node.Active = false;
        Assert.Throws<InvalidOperationException>(() => owner.Start(Tell()));
    }

    [Fact]
    public void RealWaitsGoOnWhileGameTimeStands()
    {
        stage.Clock.Scale = 0;
        owner.Start(After(Wait.For(0.5.Seconds()), "real"));
        owner.Start(After(Wait.ForGame(0.5.Seconds()), "game"));

        stage.Run(1.Seconds());
        Assert.Equal(["real"], told);

        stage.Clock.Scale = 2;
        stage.Run(0.26.Seconds());
        Assert.Equal(["real", "game"], told);
    }

    [Fact]
    public void RoutineWaitsForTweensAndOtherRoutines()
    {
        var tween = owner.Node.TweenPosition(new(10, 0), 0.2.Seconds());
        var other = owner.Start(After(Wait.For(tween), "tween"));
        owner.Start(After(Wait.For(other), "routine"));

        stage.Run(0.15.Seconds());
        Assert.Empty(told);

        stage.Run(0.15.Seconds());
        Assert.Equal(["tween", "routine"], told);
    }

    [Theory]
    [InlineData(10)]
    [InlineData(350)]
    public void StepsInsideStepsCostNoTimeOfTheirOwn(int frameMs)
    {
        owner.Start(Outer());
        stage.Run(0.7.Seconds(), frame: TimeSpan.FromMilliseconds(frameMs));
        Assert.Equal(["inner", "inner", "outer"], told);

        IEnumerable<Wait> Outer()
        {
            yield return Wait.For(Inner());
            yield return Wait.For(Inner());
            yield return Wait.For(0.1.Seconds());
            told.Add("outer");
        }

        IEnumerable<Wait> Inner()
        {
            yield return Wait.For(0.3.Seconds());
            told.Add("inner");
        }
    }

    [Fact]
    public void StepsInsideStepsEndWithTheirRoutineFromTheInside()
    {
        owner.Start(Closing("outer", Wait.For(Closing("inner", Wait.For(1.Seconds())))));
        owner.Node.Active = false;
        stage.Run(2.Seconds());
        Assert.Equal(["inner", "outer"], told);

        IEnumerable<Wait> Closing(string what, Wait wait)
        {
            try
            {
                yield return wait;
                told.Add("never");
            }
            finally
            {
                told.Add(what);
            }
        }
    }

    [Fact]
    public void EndOfFrameComesAfterEveryFrameStepAndTween()
    {
        owner.Node.TweenPosition(new(10, 0), 0.1.Seconds());
        var seen = 0f;
        owner.Start(Look());
        stage.Run(0.1.Seconds(), frame: 0.1.Seconds());

        Assert.Equal(10, seen);

        IEnumerable<Wait> Look()
        {
            yield return Wait.NextFrame;
            yield return Wait.EndOfFrame;
            seen = owner.Node.Position.X;
        }
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(100, 6)]
    public void DelayedCallsNeverRunInsideTheCall(int delayMs, int frames)
    {
        stage.After(TimeSpan.FromMilliseconds(delayMs), () => told.Add("called"));
        var cancelled = stage.After(TimeSpan.FromMilliseconds(delayMs), () => told.Add("cancelled"));
        cancelled.Cancel();
        Assert.Empty(told);

        for (var i = 0; i < frames; i++)
        {
            Assert.Empty(told);
            stage.Run(0.0167.Seconds(), frame: 0.0167.Seconds());
        }

        Assert.Equal(["called"], told);
    }

    [Fact]
    public void RepeatedCallOutlivesAnError()
    {
        var errors = 0;
        stage.ErrorHandler = (_, _) => errors++;
        stage.Every(0.1.Seconds(), static () => throw new IOException("The disk is full."));
        stage.Run(0.35.Seconds());

        Assert.Equal(3, errors);
    }

    [Fact]
    public void TimeOfSleepIsToldButNotMadeUpFor()
    {
        var clock = new ManualClock();
        var sleeper = Stage.Headless(clock);
        sleeper.Resumed += () => told.Add("resumed");
        sleeper.Every(5.Seconds(), () => told.Add("poll"));
        sleeper.Run(6.Seconds());
        clock.Advance(TimeSpan.FromHours(8));
        sleeper.Run(5.Seconds());

        Assert.Equal(["poll", "resumed", "poll"], told);
    }

    private IEnumerable<Wait> Tell()
    {
        told.Add("first");
        yield return Wait.NextFrame;
        told.Add("second");
    }

    private IEnumerable<Wait> After(Wait wait, string what)
    {
        yield return wait;
        told.Add(what);
    }

    private sealed class Owner : Component;
}
