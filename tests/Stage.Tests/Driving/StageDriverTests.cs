using HoaDang.Stages.Driving;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using Xunit;

namespace HoaDang.Stages.Tests.Driving;

public sealed class StageDriverTests
{
    private readonly Stage stage = Stage.Headless(new ManualClock());
    private readonly StageDriver driver;
    private readonly Node button;
    private int clicks;

    public StageDriverTests()
    {
        driver = new StageDriver(stage);
        button = stage.Root.AddChild("Screens").AddChild("UILobby").AddChild("btnVip").With(new Button(), 100, 40);
        button.Get<Button>().Clicked += () => clicks++;
    }

    public static TheoryData<string, Action<Stage, Node>, string> Obstacles => new()
    {
        { "UILobby/btnVip", static (_, node) => node.Parent!.Active = false, "'UILobby/btnVip' is hidden, because 'Screens/UILobby' isn't active." },
        { "UILobby/btnVip", static (_, node) => node.Get<Button>().Interactable = false, "'UILobby/btnVip' is off." },
        { "UILobby/btnVip", static (stage, _) => stage.Root.AddChild("Popup").With(new Box { TakesTouches = true }, 1280, 720), "'UILobby/btnVip' is covered by 'Popup'." },
        { "UILobby/btnVIP", static (_, _) => { }, "'Screens/UILobby' has no child 'btnVIP', only btnVip." },
        { "UILogin/btnVip", static (_, _) => { }, "There is no 'UILogin/btnVip'; on the stage are Screens." },
        { "UILobby", static (_, node) => node.Parent!.Size = new(10, 10), "'UILobby' takes no touches, or lies outside of what is seen." },
    };

    [Theory]
    [MemberData(nameof(Obstacles), DisableDiscoveryEnumeration = true)]
    public void SaysWhatStandsInTheWay(string path, Action<Stage, Node> place, string message)
    {
        place(stage, button);
        if (path == "UILobby")
            button.Active = false;
        Assert.Equal(message, Assert.Throws<DrivingException>(() => driver.Click(path)).Message);
        Assert.Equal(0, clicks);
    }

    [Fact]
    public void WaitsForWhatIsOnItsWay()
    {
        button.Scale = new(0);
        button.TweenScale(1, 1.Seconds()).Delay(1.Seconds());
        driver.Click("UILobby/btnVip");
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void FindsButtonsUnderWhatNobodySees()
    {
        button.Add<Image>().Show("button");
        Assert.Empty(TouchCheck.Faults(stage.Root));
        var list = stage.Root.AddChild("List").With(new ScrollView(), 30, 30);
        Assert.Equal(["'Screens/UILobby/btnVip' is seen, but partly covered by 'List'."], TouchCheck.Faults(stage.Root));
        list.Add<Box>();
        Assert.Empty(TouchCheck.Faults(stage.Root));
    }

    [Fact]
    public void FindsButtonsThatHangOutOfTheScreenByThemselves()
    {
        button.Position = new(650, 0);
        Assert.Equal(["'Screens/UILobby/btnVip' hangs out of the screen."], TouchCheck.Faults(stage.Root));
        (button.Position, button.Parent!.Position) = (default, new(1280, 0));
        Assert.Empty(TouchCheck.Faults(stage.Root)); // It slides in with its screen.
    }

    [Fact]
    public void ClicksBesideWhatCoversTheMiddle()
    {
        stage.Root.AddChild("Icon").With(new Box { TakesTouches = true }, 30, 30);
        driver.Click("UILobby/btnVip");
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void TypesInPlaceOfTheOldText()
    {
        var field = stage.Root.AddChild("usernameIF").With(new InputField { Text = "old" }, 200, 40);
        field.Position = new(0, 200);
        driver.Type("usernameIF", "Hoa Đăng");
        Assert.Equal("Hoa Đăng", driver.TextOf("usernameIF"));
        driver.Type("usernameIF", "");
        Assert.Equal("", driver.TextOf("usernameIF"));
    }

    [Fact]
    public void DragsAndWaits()
    {
        var window = stage.Root.AddChild("Window").With(new Draggable(), 100, 100);
        window.Position = new(300, 0);
        driver.Drag("Window", new(-50, 20));
        Assert.Equal(new(250, 20), window.Position);

        stage.After(1.Seconds(), () => window.Active = false);
        driver.WaitUntilHidden("Window");
        Assert.False(window.Active);
    }
}
