using System.Numerics;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using Xunit;

namespace HoaDang.Stages.Tests.Widgets;

public sealed class ScrollTests
{
    private readonly Stage stage = Stage.Headless(new ManualClock());
    private readonly Node view;
    private readonly Node content;
    private readonly ScrollView scroll;

    public ScrollTests()
    {
        view = stage.Root.AddChild("List");
        view.Size = new(200, 100);
        view.Add<ClipArea>();
        scroll = view.Add<ScrollView>();
        content = view.AddChild("Content");
        content.Size = new(200, 400);
        stage.Step();
    }

    [Fact]
    public void ContentBeginsAtTheTopAndReachesItsEnd()
    {
        Assert.Equal(50, Top);
        scroll.Position = 1;
        Assert.Equal(350, Top);
        scroll.Position = 2;
        Assert.Equal(1, scroll.Position);

        content.Height = 150; // There is less now: back from beyond the end.
        stage.Step();
        Assert.Equal(100, Top);

        content.Height = 80;
        stage.Step();
        Assert.Equal((50, 0), (Top, scroll.Position));
    }

    [Fact]
    public void WhatOnlyRoundingMakesTooLongDoesNotScroll()
    {
        content.Height = 100.00003f;
        stage.Step();

        Assert.Equal(Vector2.Zero, scroll.Reach);
    }

    [Fact]
    public void DragMovesTheContentWithThePointerAndLetsItGlideOn()
    {
        stage.Pointer.Move(Vector2.Zero);
        stage.Pointer.Press();
        stage.Step();
        for (var y = 10; y <= 100; y += 10)
        {
            stage.Pointer.Move(new(0, y));
            stage.Run(0.016.Seconds());
        }

        Assert.Equal(150, Top);
        stage.Pointer.Release();
        stage.Run(0.1.Seconds());
        Assert.True(Top > 160);

        stage.Run(5.Seconds());
        var rest = Top;
        stage.Run(1.Seconds());
        Assert.Equal(rest, Top);
    }

    [Fact]
    public void HoldingStillBeforeLettingGoStopsTheGlide()
    {
        stage.Pointer.Move(Vector2.Zero);
        stage.Pointer.Press();
        stage.Pointer.Move(new(0, 60));
        stage.Run(0.25.Seconds());
        var rest = Top;
        stage.Pointer.Release();
        stage.Run(1.Seconds());
        Assert.Equal(rest, Top, 3f);
    }

    [Fact]
    public void PressHoldsWhatGlides()
    {
        stage.Pointer.Move(Vector2.Zero);
        stage.Pointer.Press();
        stage.Pointer.Move(new(0, 30));
        stage.Pointer.Release();
        stage.Run(0.05.Seconds());
        stage.Pointer.Press();
        stage.Step();
        var held = Top;
        Assert.True(held > 85);
        stage.Run(0.5.Seconds());
        Assert.Equal(held, Top);
    }

    [Fact]
    public void WheelGoesToTheInnermostViewThatCanMove()
    {
        var inner = content.AddChild().With(new ScrollView(), 200, 400);
        inner.AddChild("Content").Size = new(200, 100); // Nothing to scroll.
        stage.Step();
        stage.Pointer.Move(Vector2.Zero);
        stage.Pointer.Scroll(-1);
        stage.Step();

        Assert.Equal(110, Top);
        Assert.Equal(0, stage.Pointer.Wheel);
    }

    [Fact]
    public void BarShowsThePartInSightAndMovesIt()
    {
        var bar = stage.Root.AddChild("Bar");
        bar.Position = new(300, 0);
        bar.Size = new(12, 100);
        bar.AddChild("Thumb").Size = new(12, 10);
        scroll.Bar = bar.Add<ScrollBar>();
        stage.Step();
        var thumb = bar.Get("Thumb");
        Assert.Equal((30, 35), (thumb.Height, thumb.CanvasMiddle.Y));

        stage.Pointer.Move(new(300, 35));
        stage.Pointer.Press();
        stage.Pointer.Move(new(300, 0));
        stage.Step();
        Assert.Equal(0.5f, scroll.Position, 0.001f);

        content.Height = 50;
        stage.Step();
        Assert.False(bar.Active);
    }

    private float Top => Vector2.Transform(content.LowerLeft + content.Size, content.ToCanvas).Y;
}
