using System.Numerics;
using System.Text;
using HoaDang.Stages.Drawing.Rendering;
using HoaDang.Stages.Input;
using Raylib_cs;

namespace HoaDang.Stages.Windows;

/// <summary>Tells a stage what the player does in the window.</summary>
internal sealed class WindowInput(Stage stage) : IDisposable
{
    private static readonly (KeyboardKey Key, KeyCode Code)[] Keys =
    [
        (KeyboardKey.Enter, KeyCode.Enter),
        (KeyboardKey.KpEnter, KeyCode.KeypadEnter),
        (KeyboardKey.Escape, KeyCode.Escape),
        (KeyboardKey.Tab, KeyCode.Tab),
        (KeyboardKey.Space, KeyCode.Space),
        (KeyboardKey.Backspace, KeyCode.Backspace),
        (KeyboardKey.Delete, KeyCode.Delete),
        (KeyboardKey.Left, KeyCode.Left),
        (KeyboardKey.Right, KeyCode.Right),
        (KeyboardKey.Up, KeyCode.Up),
        (KeyboardKey.Down, KeyCode.Down),
        (KeyboardKey.Home, KeyCode.Home),
        (KeyboardKey.End, KeyCode.End),
        (KeyboardKey.PageUp, KeyCode.PageUp),
        (KeyboardKey.PageDown, KeyCode.PageDown),
        (KeyboardKey.LeftShift, KeyCode.Shift),
        (KeyboardKey.RightShift, KeyCode.Shift),
        (OperatingSystem.IsMacOS() ? KeyboardKey.LeftSuper : KeyboardKey.LeftControl, KeyCode.Command),
        (OperatingSystem.IsMacOS() ? KeyboardKey.RightSuper : KeyboardKey.RightControl, KeyCode.Command),
        (KeyboardKey.LeftAlt, KeyCode.Alt),
        (KeyboardKey.RightAlt, KeyCode.Alt), // On Windows, the key for further letters counts as Control with this one.
        (KeyboardKey.A, KeyCode.A),
        (KeyboardKey.C, KeyCode.C),
        (KeyboardKey.V, KeyCode.V),
        (KeyboardKey.X, KeyCode.X),
        (KeyboardKey.Z, KeyCode.Z),
        (KeyboardKey.F11, KeyCode.F11),
    ];

    private readonly ShortPresses shortPresses = new();
    private readonly HashSet<KeyboardKey> held = [];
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
        if (!Raylib.IsWindowFocused() && held.Count > 0)
        {
            held.Clear();
            stage.Keyboard.ReleaseAll();
        }

        keys.Clear();
        while (Raylib.GetKeyPressed() is var number and not 0)
            keys.Add((KeyboardKey)number);

        // Input methods hand in finished text this way too.
        while (Raylib.GetCharPressed() is var letter and not 0)
        {
            if (Rune.TryCreate(letter, out var rune))
                letters.Enqueue(rune);
        }

        for (var i = 0; i < keys.Count; i++)
        {
            var key = keys[i];
            if (CodeOf(key) is not (var code and not KeyCode.None))
                continue;

            // What was written before a form is sent belongs to it; only the letters of later keys don't.
            if (code is KeyCode.Enter or KeyCode.KeypadEnter or KeyCode.Tab)
                Write(keys.Skip(i + 1).Count(static later => later is >= KeyboardKey.Space and < KeyboardKey.Escape));

            // A key may have gone down several times since the last look: so do input methods that correct what they have written.
            held.Add(key);
            stage.Keyboard.Press(code);
        }

        Write(0);
        foreach (var (key, code) in held.Count > 0 ? Keys : [])
        {
            if (Raylib.IsKeyUp(key) && held.Remove(key) && !IsHeldOtherwise(code))
                stage.Keyboard.Release(code);
        }
    }

    /// <summary>Hands in the letters that have come, except for so many.</summary>
    private void Write(int rest)
    {
        while (letters.Count > rest)
            stage.Keyboard.Type(letters.Dequeue());
    }

    private static KeyCode CodeOf(KeyboardKey key)
    {
        foreach (var (known, code) in Keys)
        {
            if (known == key)
                return code;
        }

        return KeyCode.None;
    }

    private bool IsHeldOtherwise(KeyCode code)
    {
        foreach (var key in held)
        {
            if (CodeOf(key) == code)
                return true;
        }

        return false;
    }
}
