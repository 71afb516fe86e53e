using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using Xunit;

namespace HoaDang.Stages.Tests.Widgets;

public sealed class ToggleTests
{
    private readonly Stage stage = Stage.Headless(new ManualClock());
    private readonly List<string> told = [];
    private readonly ToggleGroup group;
    private readonly Toggle a;
    private readonly Toggle b;

    public ToggleTests()
    {
        var row = stage.Root.AddChild("Rooms");
        group = row.Add<ToggleGroup>();
        (a, b) = (Add("a"), Add("b"));
        group.Changed += current => told.Add($"group {current?.Node.Name ?? "none"}");

        Toggle Add(string name)
        {
            var toggle = row.AddChild(name).Add<Toggle>();
            toggle.Changed += on => told.Add(on ? $"+{name}" : $"-{name}");
            return toggle;
        }
    }

    public static TheoryData<string, Action<Toggle, Toggle>> Courses => new()
    {
        { "+a group a", static (a, _) => a.IsOn = true },
        { "", static (a, _) => a.IsOn = false },
        { "+a group a", static (a, _) => { a.IsOn = true; a.IsOn = true; } },
        { "+a group a -a +b group b", static (a, b) => { a.IsOn = true; b.IsOn = true; } },
        { "+a group a", static (a, _) => { a.IsOn = true; a.IsOn = false; } }, // One stays on.
    };

    [Theory]
    [MemberData(nameof(Courses), DisableDiscoveryEnumeration = true)]
    public void ChangesAreToldOnceWhenCodeMakesThem(string expected, Action<Toggle, Toggle> change)
    {
        change(a, b);
        Assert.Equal(expected, string.Join(' ', told));
    }

    [Fact]
    public void GroupThatAllowsNoneCanBeEmptied()
    {
        group.AllowNone = true;
        a.IsOn = true;
        a.IsOn = false;
        Assert.Equal("+a group a -a group none", string.Join(' ', told));
    }

    [Fact]
    public void ListenerMaySwitchBack()
    {
        b.IsOn = true;
        told.Clear();
        a.Changed += on => b.IsOn |= on;
        a.IsOn = true;

        Assert.Equal(b, group.Current);
        Assert.True(b.IsOn);
        Assert.False(a.IsOn);
    }

    [Fact]
    public void ListenerOfTheOneThatGoesOffMaySwitchItBackOn()
    {
        a.IsOn = true;
        a.Changed += on => a.IsOn |= !on;
        told.Clear();
        b.IsOn = true;

        Assert.Equal((a, false), (group.Current, b.IsOn));
        Assert.Equal("-b", told.Last(static change => change.EndsWith('b')));
    }

    [Fact]
    public void HiddenTogglesKeepTheRule()
    {
        group.Node.Active = false;
        a.IsOn = true;
        b.IsOn = true;
        Assert.Equal((false, true), (a.IsOn, b.IsOn));
    }

    [Fact]
    public void MarkIsThereWhileItIsOn()
    {
        a.Mark = a.Node.AddChild("Mark");
        Assert.False(a.Mark.Active);
        a.IsOn = true;
        Assert.True(a.Mark.Active);
    }
}
