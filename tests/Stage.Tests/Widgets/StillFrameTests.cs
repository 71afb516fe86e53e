using System.Numerics;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using Xunit;

namespace HoaDang.Stages.Tests.Widgets;

[Collection(nameof(Alone))]
public sealed class StillFrameTests
{
    [Fact]
    public void StillStageAllocatesNothing()
    {
        var clock = new ManualClock();
        var stage = Stage.Headless(clock);
        stage.Sprites = new NamedSprites("card");
        var canvas = new ListCanvas();
        Build(stage);
        stage.Pointer.Move(Vector2.Zero);
        for (var i = 0; i < 200; i++) // Long enough for the compiler to settle, too.
            Frame();

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            Frame();

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.True(canvas.Drawn.Count > 15);

        void Frame()
        {
            canvas.Drawn.Clear();
            clock.Advance(TimeSpan.FromMilliseconds(16));
            stage.Step();
            TreePainter.Draw(stage.Root, canvas);
        }
    }

    private static void Build(Stage stage)
    {
        var sprite = stage.Sprites.Get("card");
        var column = stage.Root.AddChild().With(new ColumnLayout(), 600, 600);
        column.AddChild().With(new Image { Sprite = sprite, Radius = 4 }, 50, 20);
        column.AddChild().With(new Image { Sprite = sprite, Amount = 0.7f, Fill = Fill.Clockwise }, 50, 20);
        column.AddChild().With(new Label { Markup = "<b>Xin</b> chào", Fit = true }, 50, 20);
        column.AddChild().With(new Label { Key = "UI_LOGIN" }, 50, 20);
        var shape = column.AddChild().With(new Shape(), 50, 20).Get<Shape>();
        shape.SetPoints(new(0, 0), new(10, 10), new(20, 0));

        var button = column.AddChild();
        button.Add(new Image { Sprite = sprite });
        button.With(new Button { HoverZoom = 1.1f }, 300, 100);

        var field = column.AddChild().With(new InputField { Text = "mật khẩu", Kind = InputKind.Password }, 200, 30).Get<InputField>();
        field.Focus();
        column.AddChild().With(new InputField { Hint = "Tên" }, 200, 30);

        var listNode = column.AddChild();
        listNode.Size = new(200, 100);
        listNode.Add<ClipArea>();
        listNode.Add<ScrollView>();
        var list = listNode.Add(new ListView { RowHeight = 20 });
        listNode.AddChild("Content").Size = new(200, 0);
        list.SetRows(static row => row.Add<Label>(), static (label, index) => label.Text = $"{index}");
        list.Reload(100);

        stage.Root.AddChild().With(new Particles { Sprite = sprite, Rate = 100 }, 10, 10).Get<Particles>().Seed(1);
    }
}
