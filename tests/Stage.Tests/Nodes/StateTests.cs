using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Stages.Tests.Nodes;

public sealed class StateTests
{
    private readonly Stage stage = Stage.Headless(new ManualClock());
    private readonly State<int> state = new(1);
    private readonly Signal<int> signal = new();
    private readonly List<int> seen = [];

    [Fact]
    public void AComponentFollowsWhileItIsShown()
    {
        var node = stage.Root.AddChild();
        node.Active = false;
        node.Add(new Follower(this));
        state.Value = 2;
        node.Active = true;
        state.Value = 3;
        state.Value = 3;
        signal.Raise(30);
        node.Active = false;
        state.Value = 4;
        signal.Raise(40);
        node.Active = true;
        node.DestroyNow();
        state.Value = 5;

        Assert.Equal([2, 3, 30, 4], seen);
    }

    [Fact]
    public void WhoHidesItselfWhileItFollowsHearsEachChangeOnce()
    {
        var node = stage.Root.AddChild();
        node.Add(new Follower(this) { Shown = value => node.Active = value != 2 });
        state.Value = 2;
        state.Value = 3;
        node.Active = true;
        state.Value = 4;

        Assert.Equal([1, 2, 3, 4], seen);
    }

    [Fact]
    public void WhoHidesAndShowsItselfWhileItFollowsIsEnabledOnce()
    {
        var node = stage.Root.AddChild();
        node.Active = false;
        var follower = node.Add(new Follower(this)
        {
            Shown = _ =>
            {
                if (seen.Count > 1)
                    return;
                node.Active = false;
                node.Active = true;
            },
        });

        node.Active = true;
        signal.Raise(30);

        Assert.Equal([1, 1, 30], seen);
        Assert.Equal(1, follower.TimesEnabled);
    }

    [Fact]
    public void ABrokenFollowerIsNobodyElsesTrouble()
    {
        var errors = new List<Exception>();
        stage.ErrorHandler = (error, _) => errors.Add(error);
        stage.Root.Add(new Follower(this) { Shown = static _ => throw new InvalidOperationException("broken") });
        stage.Root.Add(new Follower(this));

        state.Value = 2;
        signal.Raise(30);

        Assert.Equal([1, 1, 2, 2, 30, 30], seen);
        Assert.Equal(2, errors.Count);
    }

    private sealed class Follower(StateTests test) : Component
    {
        public Action<int>? Shown { get; init; }

        public int TimesEnabled { get; private set; }

        protected override void OnEnabled() => TimesEnabled++;

        protected override void OnCreated()
        {
            Follow(test.state, value =>
            {
                test.seen.Add(value);
                Shown?.Invoke(value);
            });
            Hear(test.signal, test.seen.Add);
        }
    }
}
