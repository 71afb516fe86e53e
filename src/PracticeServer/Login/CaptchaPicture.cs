using SkiaSharp;

namespace HoaDang.PracticeServers.Login;

/// <summary>Draws letters so that people can read them and simple programs can't.</summary>
internal static class CaptchaPicture
{
    // Twice the size at which clients show it.
    private const int Width = 254;
    private const int Height = 110;

    // Strokes on a field of 8 by 10; letters that could be taken for others are left out.
    private static readonly Dictionary<char, string> Strokes = new()
    {
        ['A'] = "M0 10 L4 0 L8 10 M1.6 6.4 H6.4",
        ['C'] = "M8 1.8 C6 -0.8 0 -0.8 0 5 C0 10.8 6 10.8 8 8.2",
        ['E'] = "M7 0 H0 V10 H7 M0 5 H6",
        ['F'] = "M7 0 H0 V10 M0 5 H6",
        ['H'] = "M0 0 V10 M8 0 V10 M0 5 H8",
        ['K'] = "M0 0 V10 M8 0 L0 5.6 M2.8 3.7 L8 10",
        ['L'] = "M0 0 V10 H7",
        ['M'] = "M0 10 V0 L4 6 L8 0 V10",
        ['N'] = "M0 10 V0 L8 10 V0",
        ['P'] = "M0 10 V0 H4 C9 0 9 5.6 4 5.6 H0",
        ['R'] = "M0 10 V0 H4 C9 0 9 5.6 4 5.6 H0 M4 5.6 L8 10",
        ['T'] = "M0 0 H8 M4 0 V10",
        ['U'] = "M0 0 V6 C0 11.3 8 11.3 8 6 V0",
        ['V'] = "M0 0 L4 10 L8 0",
        ['X'] = "M0 0 L8 10 M8 0 L0 10",
        ['Y'] = "M0 0 L4 5 L8 0 M4 5 V10",
        ['3'] = "M0.5 1 C3 -1 7.5 0 7.2 2.6 C7 5 4 5 2.8 5 C4 5 8 5 8 7.4 C8 10.6 2.5 11 0 8.6",
        ['4'] = "M6 10 V0 L0 7 H8",
    };

    private static readonly SKColor[] Inks =
        [new(0x2C, 0x3F, 0x9A), new(0x6E, 0x0E, 0x1E), new(0x0C, 0x52, 0x64), new(0x8E, 0x16, 0x50), new(0x9A, 0x5C, 0x14)];

    public static string Letters { get; } = string.Concat(Strokes.Keys);

    public static byte[] Draw(string letters)
    {
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height));
        var canvas = surface.Canvas;
        canvas.Clear(new(0xFF, 0xF8, 0xE4));
        using var pen = new SKPaint
        {
            IsAntialias = true,
            IsStroke = true,
            StrokeCap = SKStrokeCap.Round,
            StrokeJoin = SKStrokeJoin.Round,
        };

        for (var line = 0; line < 5; line++)
            DrawThread(canvas, pen, width: 2);
        for (var at = 0; at < letters.Length; at++)
            DrawLetter(canvas, pen, letters[at], (at + 0.5f) * Width / letters.Length);
        for (var line = 0; line < 3; line++)
            DrawThread(canvas, pen, width: 3);

        using var picture = surface.Snapshot();
        using var bytes = picture.Encode(SKEncodedImageFormat.Png, 100);
        return bytes.ToArray();
    }

    private static void DrawLetter(SKCanvas canvas, SKPaint pen, char letter, float middle)
    {
        using var strokes = SKPath.ParseSvgPathData(Strokes[letter]);
        canvas.Save();
        canvas.Translate(middle + Between(-5, 5), (Height / 2f) + Between(-9, 9));
        canvas.RotateDegrees(Between(-22, 22));
        canvas.Scale(Between(4.6f, 5.6f), Between(5.2f, 6.2f));
        canvas.Translate(-4, -5);
        pen.StrokeWidth = 1.7f;
        pen.Color = Ink();
        canvas.DrawPath(strokes, pen);
        canvas.Restore();
    }

    private static void DrawThread(SKCanvas canvas, SKPaint pen, float width)
    {
        using var thread = new SKPathBuilder();
        thread.MoveTo(-5, Between(0, Height));
        thread.CubicTo(
            Between(0, Width), Between(0, Height), Between(0, Width), Between(0, Height), Width + 5, Between(0, Height));
        pen.StrokeWidth = width;
        pen.Color = Ink().WithAlpha(0x90);
        using var path = thread.Detach();
        canvas.DrawPath(path, pen);
    }

    private static SKColor Ink() => Inks[Random.Shared.Next(Inks.Length)];

    private static float Between(float least, float most) => least + (Random.Shared.NextSingle() * (most - least));
}
