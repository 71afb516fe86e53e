using System.Drawing;
using System.Numerics;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Drawing.Rendering;
using HoaDang.Stages.Input;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Space;
using HoaDang.Stages.Tests.Windows;
using HoaDang.Stages.Text;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Windows;
using SkiaSharp;
using Xunit;
using Color = HoaDang.Stages.Drawing.Color;
using Raylib = Raylib_cs.Raylib;

namespace HoaDang.Stages.Tests.Drawing;

/// <summary>
/// Draws into a real window of 1600×720 pixels, in which the canvas has a black bar of 160 on either side. A small screen leaves less.
/// </summary>
public sealed class DrawnTests(DrawnTests.Window window) : IClassFixture<DrawnTests.Window>
{
    private static readonly Color Red = Color.Parse("#ff0000");
    private static readonly Color Blue = Color.Parse("#0000ff");

    [Fact]
    public void CanvasKeepsItsProportionsAndItsMiddle()
    {
        using var picture = window.Draw(canvas => canvas.DrawRectangle(new(-2000, -2000, 4000, 4000), Red));

        AssertColor("#000000", picture, -645, 0);
        AssertColor("#ff0000", picture, -635, 0);
        AssertColor("#ff0000", picture, 635, 355);
        AssertColor("#000000", picture, 645, 0);
    }

    [Fact]
    public void SpritesStandUprightAndTheirClearPartsDarkenNothing()
    {
        // Two by two pixels: red and half clear white above, blue and clear below.
        var sprite = Sprite(2, 2, default, 255, 0, 0, 255, 128, 128, 128, 128, 0, 0, 255, 255, 0, 0, 0, 0);

        using var picture = window.Draw(canvas =>
        {
            canvas.DrawRectangle(new(-100, -100, 200, 200), Color.White);
            canvas.DrawSprite(sprite, new(-100, -100, 200, 200), Color.White);
        }, sprite.Sheet!);

        AssertColor("#ff0000", picture, -90, 90);
        AssertColor("#ffffff", picture, 90, 90);
        AssertColor("#0000ff", picture, -90, -90);
        AssertColor("#ffffff", picture, 90, -90);
    }

    [Fact]
    public void SlicedEdgesKeepTheirSize()
    {
        // A red edge of four pixels around blue.
        var pixels = new byte[20 * 20 * 4];
        for (var i = 0; i < 400; i++)
        {
            var isEdge = i % 20 is < 4 or > 15 || i / 20 is < 4 or > 15;
            (pixels[i * 4], pixels[(i * 4) + 2], pixels[(i * 4) + 3]) = isEdge ? ((byte)255, (byte)0, (byte)255) : ((byte)0, (byte)255, (byte)255);
        }

        var sprite = Sprite(20, 20, new(8, 8, 8, 8), pixels);

        using var picture = window.Draw(canvas => canvas.DrawSprite(sprite, new(0, 0, 200, 100), Color.White), sprite.Sheet!);

        AssertColor("#ff0000", picture, 0, 50);
        AssertColor("#0000ff", picture, 6, 50);
        AssertColor("#0000ff", picture, 100, 6);
        AssertColor("#ff0000", picture, 199, 50);
    }

    [Fact]
    public void LinesKeepTheirWidthAtSharpCorners()
    {
        using var picture = window.Draw(canvas => canvas.DrawLine([new(-20, -100), new(0, 100), new(20, -100)], 10, Red));

        AssertColor("#ff0000", picture, -10 - 3, 0);
        AssertColor("#ff0000", picture, -10 + 3, 0);
        AssertColor("#ff0000", picture, 0, 103);
        AssertColor("#000000", picture, 0, 108);
    }

    [Theory]
    [InlineData(Fill.LeftToRight, 0.3f, true, false, true, false)]
    [InlineData(Fill.TopToBottom, 0.3f, true, true, false, false)]
    [InlineData(Fill.Clockwise, 0.25f, false, true, false, false)]
    [InlineData(Fill.Clockwise, 0.75f, false, true, true, true)]
    [InlineData(Fill.CounterClockwise, 0.5f, true, false, true, false)]
    public void FilledShareShowsThesePartsOfASprite(
        Fill fill, float amount, bool upperLeft, bool upperRight, bool lowerLeft, bool lowerRight)
    {
        var sprite = Sprite(1, 1, default, 255, 0, 0, 255);

        using var picture = window.Draw(canvas => canvas.DrawFilled(sprite, new(-100, -100, 200, 200), fill, amount, Color.White), sprite.Sheet!);

        Assert.Equal(
            (upperLeft, upperRight, lowerLeft, lowerRight),
            (IsRed(-80, 80), IsRed(80, 80), IsRed(-80, -80), IsRed(80, -80)));

        bool IsRed(int x, int y) => At(picture, x, y).Red > 200;
    }

    [Fact]
    public void ClipsAreNestedAndRounded()
    {
        using var picture = window.Draw(canvas =>
        {
            canvas.BeginClip(new(-100, -100, 150, 200));
            canvas.BeginClip(new(-100, -100, 200, 200), radius: 100);
            canvas.DrawRectangle(new(-300, -300, 600, 600), Red);
            canvas.EndClip();
            canvas.DrawRectangle(new(-100, -100, 5, 5), Blue);
            canvas.EndClip();
            canvas.DrawRectangle(new(200, 0, 10, 10), Blue);
        });

        AssertColor("#ff0000", picture, 0, 0);
        AssertColor("#000000", picture, -95, 95);
        AssertColor("#000000", picture, 55, 0);
        AssertColor("#0000ff", picture, -98, -98);
        AssertColor("#0000ff", picture, 205, 5);
    }

    [Fact]
    public void LettersAreSolidInsideAndNothingAroundThem()
    {
        var text = TextLayout.OfPlain("♦", new() { Size = 100, Color = Red }, new(200, 200));

        using var picture = window.Draw(canvas => canvas.DrawText(text, new(-100, -100), Color.White));

        AssertColor("#ff0000", picture, 0, 0);
        AssertColor("#000000", picture, -40, 40);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void NothingIsSeenOfWhatAppearsWholeUntilItsPicturesAreThere(bool whole)
    {
        using var decoding = new ManualResetEventSlim();
        var sheet = new SpriteSheet("slow", 1, 1, to =>
        {
            decoding.Wait(TestContext.Current.CancellationToken);
            to.Fill(255);
        });
        var sprite = new Sprite("slow");
        sprite.Fill(sheet, new(0, 0, 1, 1), Vector2.One, new(0, 0, 1, 1));

        var gaps = window.CountGaps(
            canvas =>
            {
                canvas.DrawRectangle(new(-50, -50, 100, 100), Color.Parse("#FF0000"));
                canvas.DrawSprite(sprite, new(-10, -10, 20, 20), Color.White);
            },
            whole,
            decoding.Set);

        Assert.Equal(whole, gaps == 0);
    }

    [Fact]
    public void PassesStackInTheirOrder()
    {
        const string head = "#version 330 core\nin vec2 place; uniform sampler2D picture; uniform float amount; out vec4 color;\n";
        var darker = new ScreenPass(head + "void main() { color = vec4(texture(picture, place).rgb * amount, 1.0); }");
        darker.Set("amount", 0.5f);
        var swapped = new ScreenPass(head + "void main() { color = vec4(texture(picture, vec2(place.x, 1.0 - place.y)).bgr, 1.0); }");

        using var picture = window.Draw(canvas =>
        {
            canvas.DrawRectangle(new(-640, 0, 1280, 360), Red);
            canvas.Apply(darker);
            canvas.Apply(swapped);
            canvas.DrawRectangle(new(-10, -110, 20, 20), Red);
        });

        AssertColor("#000000", picture, 0, 100);
        AssertColor("#000080", picture, 100, -100);
        AssertColor("#ff0000", picture, 0, -100);
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, true)]
    public void NearModelsHideThoseBehindThem(bool perspective, bool smooth)
    {
        var square = new Mesh(
            [Corner(-1, -1), Corner(1, -1), Corner(1, 1), Corner(-1, 1)], [0, 1, 2, 0, 2, 3]);
        var space = new SpaceView { Ambient = 1, Smooth = smooth };
        space.Camera.Perspective = perspective;
        space.Models.Add(Square(0, 50, Blue));
        space.Models.Add(Square(300, 100, Red));

        // Its left edge is nearer than the blue one, but its middle isn't.
        space.Models.Add(Square(10, 45, Red));
        space.Models[^1].Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, 1);

        using var picture = window.Draw(canvas =>
        {
            canvas.DrawRectangle(new(-200, -200, 400, 400), Color.White);
            canvas.DrawSpace(space);
            canvas.DrawRectangle(new(-5, -5, 10, 10), Color.White);
        });

        AssertColor("#ffffff", picture, 0, 0);
        AssertColor("#0000ff", picture, 45, 45);
        AssertColor("#0000ff", picture, -20, 20);
        AssertColor("#0000ff", picture, 20, 20);
        AssertColor("#ff0000", picture, 60, 60);
        AssertColor("#ffffff", picture, 110, 110);
        Assert.Equal(new(50, -20), space.Camera.ToCanvas(new(50, -20, 0)), (a, b) => Vector2.Distance(a, b) < 0.01f);

        static MeshCorner Corner(float x, float y) => new(new(x, y, 0), new(0, 0, -1), default, Color.White);

        Model Square(float depth, float size, Color color) => new(square)
        {
            Position = new(0, 0, depth),
            Scale = new(size),
            Material = new() { Color = color, Shine = 0 },
        };
    }

    [Fact]
    public void ClicksBetweenTwoLooksCountEachInItsPlace() => window.Click((260, 200), (1160, 300));

    private static Sprite Sprite(int width, int height, Margins slice, params byte[] pixels)
    {
        var sheet = new SpriteSheet("test", width, height, to => pixels.CopyTo(to));
        var sprite = new Sprite("test");
        var whole = new RectangleF(0, 0, width, height);
        sprite.Fill(sheet, whole, new Vector2(width, height), whole, slice);
        return sprite;
    }

    private static void AssertColor(string color, SKBitmap picture, int x, int y)
    {
        var (wanted, found) = (Color.Parse(color), At(picture, x, y));
        Assert.True(
            Math.Abs(wanted.R - found.Red) < 4 && Math.Abs(wanted.G - found.Green) < 4 && Math.Abs(wanted.B - found.Blue) < 4,
            $"At {x}, {y} there is {found} and not {color}.");
    }

    private static SKColor At(SKBitmap picture, int x, int y)
    {
        var fit = new CanvasFit(new(picture.Width, picture.Height));
        var pixel = Vector2.Transform(new(x + 0.5f, y - 0.5f), fit.ToPixels(fit.Origin));
        return picture.GetPixel((int)pixel.X, (int)pixel.Y);
    }

    public sealed class Window : IDisposable
    {
        private static readonly string Title = $"test {Environment.ProcessId}";

        private readonly Stage stage = Stage.Headless(new ManualClock());
        private readonly StageWindow? window;

        public Window()
        {
            if (!OperatingSystem.IsLinux() || Environment.GetEnvironmentVariable("DISPLAY") is not { Length: > 0 })
                return;

            window = new StageWindow(stage, Title, 1600, 720);
            window.Step(); // Only now it knows the size that a small screen leaves it.
        }

        internal SKBitmap Draw(Action<Canvas> draw, params SpriteSheet[] sheets)
        {
            Assert.SkipWhen(window is null, "There is no screen to draw on; ./check opens a virtual one.");
            var node = stage.Root.AddChild();
            node.Add(new Painter(draw));

            // Sprites show when they are decoded, passes from the next frame on.
            do
                window.Show();
            while (!window.IsComplete);

            var picture = window.TakePicture();
            node.DestroyNow();
            return picture;
        }

        /// <summary>Counts the frames that lack a picture, from the first one to the complete one.</summary>
        /// <param name="bring">Lets the pictures come after some frames.</param>
        internal int CountGaps(Action<Canvas> draw, bool appearsWhole, Action bring)
        {
            Assert.SkipWhen(window is null, "There is no screen to draw on; ./check opens a virtual one.");
            window.Gaps = 0;
            var node = stage.Root.AddChild();
            node.AppearsWhole = appearsWhole;
            node.Add(new Painter(draw));
            for (var frame = 0; frame < 5; frame++)
                window.Show();
            Assert.True(stage.AwaitsPictures);
            bring();
            while (stage.AwaitsPictures)
                window.Show();
            node.DestroyNow();
            return window.Gaps;
        }

        internal void Click(params (int X, int Y)[] places)
        {
            Assert.SkipWhen(window is null, "There is no screen to draw on; ./check opens a virtual one.");
            var node = stage.Root.AddChild();
            node.Size = Stage.CanvasSize;
            var target = node.Add(new Target());
            window.Step();
            QuickClicks.Send(Title, places);
            for (var look = 0; look < 3 && target.Presses.Count < places.Length; look++)
                window.Step();
            var fit = new CanvasFit(new(Raylib.GetRenderWidth(), Raylib.GetRenderHeight()));
            Assert.Equal(places.Select(place => fit.ToCanvas(new(place.X, place.Y))), target.Presses);
            Assert.Equal(target.Presses[^1], stage.Pointer.Position); // Elsewhere, it would have been a drag.
            node.DestroyNow();
        }

        public void Dispose() => window?.Dispose();
    }

    private sealed class Painter(Action<Canvas> draw) : Drawable
    {
        public override void Draw(Canvas canvas) => draw(canvas);
    }

    private sealed class Target : Component, ITouchable, IPressable
    {
        public List<Vector2> Presses { get; } = [];

        public void OnPressed(Vector2 point) => Presses.Add(point);

        public void OnReleased(bool click)
        {
        }
    }
}
