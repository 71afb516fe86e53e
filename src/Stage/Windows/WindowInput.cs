using System.Numerics;
using System.Text;
using HoaDang.Stages.Drawing.Rendering;
using HoaDang.Stages.Input;
using Raylib_cs;

namespace HoaDang.Stages.Windows;

/// <summary>Tells a stage what the player does in the window.</summary>
internal sealed class WindowInput(Stage stage) : IDisposable
{
    private readonly KeyOrder order = new(stage.Keyboard);
    private readonly List<KeyboardKey> keys = [];
    private readonly Queue<Rune> letters = new();
    private PressOrder? presses;
    private Vector2 pointer = new(float.NaN);
    private bool present;

    /// <summary>Looks at what has changed. Called more often than frames are drawn, so that no short tap is lost.</summary>
    public void Pump(in CanvasFit fit, float pixelsPerPoint)
    {
        presses ??= new(); // Not earlier: clicks on a program that still starts aren't meant for what it shows then.
        Raylib.PollInputEvents();
        PumpPointer(fit, pixelsPerPoint);
        PumpKeys();
    }

    public void Dispose() => presses?.Dispose();

    private void PumpPointer(in CanvasFit fit, float pixelsPerPoint)
    {
        var inside = (bool)Raylib.IsCursorOnScreen() || stage.Pointer.Held;
        // Windows hands on the click that has closed the menu of our title, and only then tells that the pointer is back.
        var isHere = inside || !OperatingSystem.IsWindows();
        var hasHeard = false;
        while (PressOrder.TryTake(out var isDown, out var place))
        {
            hasHeard = true;
            if (isHere)
            {
                stage.Pointer.Move(pointer = fit.ToCanvas(place * pixelsPerPoint));
                present = true;
            }

            if (!isDown)
                stage.Pointer.Release();
            else if (isHere)
                stage.Pointer.Press();
        }

        // Xlib may have read a press that the library comes to only next time: till then, its pointer is where it was before.
        if (!hasHeard)
        {
            var point = fit.ToCanvas(Raylib.GetMousePosition() * pixelsPerPoint);
            if (inside && (point != pointer || !present))
                stage.Pointer.Move(pointer = point);
            else if (present && !inside)
                stage.Pointer.Leave();
            present = inside;

            // All there is on macOS. Elsewhere, the library still lets go when another window takes the keyboard.
            if (Raylib.IsMouseButtonPressed(MouseButton.Left))
                stage.Pointer.Press();
            if (Raylib.IsMouseButtonReleased(MouseButton.Left))
                stage.Pointer.Release();
        }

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
