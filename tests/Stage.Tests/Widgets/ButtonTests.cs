using System.Numerics;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using Xunit;

namespace HoaDang.Stages.Tests.Widgets;

public sealed class ButtonTests
{
    private readonly Stage stage = Stage.Headless(new ManualClock());
    private readonly List<string> told = [];
    private readonly Button button;

    public ButtonTests()
    {
        stage.Sprites = new NamedSprites("card", "card_hover", "card_down", "card_off", "plain", "check_off", "check_on");
        stage.Pointer.Move(new(500, 300));
        var node = stage.Root.AddChild("Spin");
        node.Size = new(100, 100);
        node.Add<Image>();
        button = node.Add<Button>();
        button.Clicked += () => told.Add("click");
    }

    [Theory]
    [InlineData(300, "click")]
    [InlineData(600, "hold")]
    public void LongPressIsAHoldAndNoClick(int pressMs, string expected)
    {
        button.HeldLong += () => told.Add("hold");
        for (var i = 0; i < 2; i++)
        {
            told.Clear();
            Press();
            stage.Run(TimeSpan.FromMilliseconds(pressMs));
            Release();
            Assert.Equal([expected], told);
        }
    }

    [Fact]
    public void LongPressIsAClickWhereNobodyWaitsForHolds()
    {
        Press();
        stage.Run(2.Seconds());
        Release();
        Assert.Equal(["click"], told);
    }

    [Fact]
    public void ButtonThatGoesOffWhileItIsPressedDoesntClick()
    {
        Press();
        button.Interactable = false;
        button.Interactable = true;
        Release();
        Assert.Empty(told);
    }

    [Fact]
    public void ReplacingTheListenersLeavesOnlyTheNewOne()
    {
        button.SetClicked(() => told.Add("new"));
        Press();
        Release();
        Assert.Equal(["new"], told);
    }

    [Theory]
    [InlineData("card", "card", "card_hover", "card_down", "card_off", 1)]
    [InlineData("plain", "plain", "plain", "plain", "plain", 0.4)]
    public void PictureShowsTheState(string sprite, string idle, string hover, string down, string off, float offDim)
    {
        var image = button.Node.Get<Image>();
        image.Show(sprite);
        Assert.Equal(idle, Shown(image));
        stage.Pointer.Move(Vector2.Zero);
        stage.Step();
        Assert.Equal(hover, Shown(image));
        Press();
        Assert.Equal(down, Shown(image));
        Release();
        button.Interactable = false;
        Assert.Equal(off, Shown(image));
        Assert.Equal(offDim, button.Node.Dim);
        button.Interactable = true;
        Assert.Equal(hover, Shown(image));
    }

    [Fact]
    public void SwitchShowsItsPictureForOn()
    {
        var node = stage.Root.AddChild();
        var image = node.Add<Image>();
        image.Show("check_off");
        var toggle = node.Add<Toggle>();
        Assert.Equal("check_off", Shown(image));
        toggle.IsOn = true;
        Assert.Equal("check_on", Shown(image));
        toggle.Interactable = false;
        Assert.Equal("check_on", Shown(image));
    }

    [Fact]
    public void ButtonThatComesBackUnderTheRestingPointerLooksTouched()
    {
        stage.Pointer.Move(Vector2.Zero);
        stage.Step();
        Assert.True(button.Hovered);

        button.Node.Active = false;
        button.Node.Active = true;
        stage.Step();
        Assert.True(button.Hovered);
    }

    [Fact]
    public void ZoomUnderThePointerNeverAddsUp()
    {
        button.HoverZoom = 1.1f;
        button.Node.Scale = new(2);
        for (var i = 0; i < 5; i++)
        {
            stage.Pointer.Move(Vector2.Zero);
            stage.Run(0.03.Seconds());
            stage.Pointer.Move(new(500, 300));
            stage.Run(0.03.Seconds());
        }

        stage.Pointer.Move(Vector2.Zero);
        stage.Run(0.3.Seconds());
        Assert.Equal(1.1f, button.Node.Zoom, 0.0001f);
        Assert.Equal(new(2), button.Node.Scale);
    }

    [Fact]
    public void ClicksAtTheEdgeOfAButtonThatShrinksCount()
    {
        button.PressZoom = 0.9f;
        stage.Pointer.Move(new(49, 0));
        for (var i = 0; i < 2; i++)
        {
            stage.Pointer.Press();
            stage.Run(0.2.Seconds());
            Release();
            stage.Run(0.2.Seconds());
        }

        Assert.Equal(["click", "click"], told);
    }

    [Fact]
    public void ListenerThatStopsTheNodesTweensLeavesTheZoomItsWay()
    {
        button.PressZoom = 0.9f;
        button.Clicked += () => button.Node.StopTweens();
        Press();
        stage.Run(0.3.Seconds());
        Release();
        stage.Run(0.3.Seconds());
        Assert.Equal(1, button.Node.Zoom);
    }

    private static string Shown(Image image)
    {
        var canvas = new ListCanvas();
        image.Draw(canvas);
        return Assert.Single(canvas.Drawn);
    }

    private void Press()
    {
        stage.Pointer.Move(Vector2.Zero);
        stage.Pointer.Press();
        stage.Step();
    }

    private void Release()
    {
        stage.Pointer.Release();
        stage.Step();
    }
}

/// <summary>Has a picture for each of the names.</summary>
internal sealed class NamedSprites(params string[] names) : ISpriteSource
{
    private readonly Dictionary<string, Sprite> sprites = names.ToDictionary(static name => name, Make);

    public Sprite Get(string name) => sprites[name];

    public Sprite? Sibling(Sprite like, string name) => sprites.GetValueOrDefault(name);

    private static Sprite Make(string name)
    {
        var sprite = new Sprite(name);
        sprite.Fill(new SpriteSheet(name, 64, 32, static _ => { }), new(0, 0, 64, 32), new(64, 32), new(0, 0, 64, 32));
        return sprite;
    }
}
