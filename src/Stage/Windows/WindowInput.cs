using System.Numerics;
using System.Text;
using HoaDang.Stages.Drawing.Rendering;
using HoaDang.Stages.Input;
using Raylib_cs;

namespace HoaDang.Stages.Windows;

/// <summary>Tells a stage what the player does in the window.</summary>
internal sealed class WindowInput(Stage stage) : IDisposable
{
    private readonly ShortPresses shortPresses = new();
    private readonly KeyOrder order = new(stage.Keyboard);
    private readonly List<KeyboardKey> keys = [];
    private readonly Queue<Rune> letters = new();
    private Vector2 pointer = new(float.NaN);
    private bool present;

    public bool HasScreen => !OperatingSystem.IsLinux() || shortPresses.Connected;

    /// <summary>Looks at what has changed. Called more often than frames are drawn, so that no short tap is lost.</summary>
    public void Pump(in CanvasFit fit, float pixelsPerPoint)
    {
        shortPresses.Listen();
        Raylib.PollInputEvents();
        PumpPointer(fit, pixelsPerPoint);
        PumpKeys();
    }

    public void Dispose() => shortPresses.Dispose();

    private void PumpPointer(in CanvasFit fit, float pixelsPerPoint)
    {
        var inside = (bool)Raylib.IsCursorOnScreen() || stage.Pointer.Held;
        var point = fit.ToCanvas(Raylib.GetMousePosition() * pixelsPerPoint);
        if (inside && (point != pointer || !present))
            stage.Pointer.Move(pointer = point);
        else if (present && !inside)
            stage.Pointer.Leave();
        present = inside;

        var pressed = (bool)Raylib.IsMouseButtonPressed(MouseButton.Left);
        if (shortPresses.Take(pressed || Raylib.IsMouseButtonDown(MouseButton.Left)) && inside)
        {
            stage.Pointer.Press();
            stage.Pointer.Release();
        }

        if (pressed)
            stage.Pointer.Press();
        if (Raylib.IsMouseButtonReleased(MouseButton.Left))
            stage.Pointer.Release();
        if (Raylib.GetMouseWheelMove() is var steps and not 0)
            stage.Pointer.Scroll(steps);
    }

    private void PumpKeys()
    {
        if (!Raylib.IsWindowFocused())
            order.LetGo();

        keys.Clear();
        while (Raylib.GetKeyPressed() is var number and not 0)
            keys.Add((KeyboardKey)number);

        // Input methods hand in finished text this way too.
        while (Raylib.GetCharPressed() is var letter and not 0)
        {
            if (Rune.TryCreate(letter, out var rune))
                letters.Enqueue(rune);
        }

        order.Take(keys, letters, static key => Raylib.IsKeyUp(key));
    }
}
