using System.Numerics;

namespace HoaDang.Stages.Drawing.Rendering;

/// <summary>Where the canvas lies in a window: as large as its proportions allow, in the middle, on whole pixels.</summary>
internal readonly record struct CanvasFit
{
    public CanvasFit(Vector2 window)
    {
        Window = Vector2.Max(window, Vector2.One);
        var (across, down) = (Window.X / Stage.CanvasSize.X, Window.Y / Stage.CanvasSize.Y);
        Scale = Math.Max(across, down);
        Size = Round(Stage.CanvasSize * Scale);
        // Less than half a pixel too large is right: a screen of 1366x768 is filled without a dark line at its side.
        if (Size.X > Window.X || Size.Y > Window.Y)
        {
            Scale = Math.Min(across, down);
            Size = Round(Stage.CanvasSize * Scale);
        }

        Origin = new(MathF.Floor((Window.X - Size.X) / 2), MathF.Floor((Window.Y - Size.Y) / 2));
    }

    public Vector2 Window { get; }

    /// <summary>Pixels for one unit.</summary>
    public float Scale { get; }

    public Vector2 Size { get; }

    /// <summary>The canvas's upper left corner in the window.</summary>
    public Vector2 Origin { get; }

    /// <summary>Leads from the canvas to pixels, y down, with its upper left corner at a point.</summary>
    public Matrix3x2 ToPixels(Vector2 origin) =>
        new(Scale, 0, 0, -Scale, origin.X + (Stage.CanvasSize.X / 2 * Scale), origin.Y + (Stage.CanvasSize.Y / 2 * Scale));

    public Vector2 ToCanvas(Vector2 pixel)
    {
        var point = ((pixel - Origin) / Scale) - (Stage.CanvasSize / 2);
        return point with { Y = -point.Y };
    }

    private static Vector2 Round(Vector2 size) => new(MathF.Round(size.X), MathF.Round(size.Y));
}
