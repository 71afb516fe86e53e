using System.Text;
using HoaDang.Stages.Input;
using Raylib_cs;

namespace HoaDang.Stages.Windows;

/// <summary>Tells a keyboard in their order which keys and letters have come since the last look.</summary>
/// <remarks>
/// The window's library hands in keys and letters apart, and says of a key that was let go only that it is up. On a slow machine, a
/// password, the correction of its last letter and Enter come at one look.
/// </remarks>
internal sealed class KeyOrder(Keyboard keyboard)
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

    private readonly HashSet<KeyboardKey> held = [];

    /// <summary>Another window has the keyboard.</summary>
    public void LetGo()
    {
        if (held.Count == 0)
            return;
        held.Clear();
        keyboard.ReleaseAll();
    }

    /// <param name="keys">Those that went down, some perhaps several times: so do input methods that correct what they have written.</param>
    /// <param name="letters">What was written, by input methods too; it is taken from there.</param>
    /// <param name="isUp">Whether a key is up now.</param>
    public void Take(IReadOnlyList<KeyboardKey> keys, Queue<Rune> letters, Func<KeyboardKey, bool> isUp)
    {
        Release(isUp, KeyCode.Shift); // It belonged to a letter before, not to the Tab that follows it.
        var writing = 0;
        for (var i = 0; i < keys.Count; i++)
            writing += Writes(keys, i) ? 1 : 0;

        for (var i = 0; i < keys.Count; i++)
        {
            var code = CodeOf(keys[i]);
            if (Writes(keys, i))
            {
                // Each of the later ones has its letter. Where there are too few, this one was a shortcut, or began a composed letter.
                if (letters.Count > --writing)
                {
                    Release(isUp); // Who writes has let go of Control.
                    keyboard.Type(letters.Dequeue());
                    continue;
                }
            }
            else if (code is KeyCode.Enter or KeyCode.KeypadEnter or KeyCode.Tab)
            {
                // Whatever an input method has written belongs to the field that is left now.
                while (letters.Count > writing)
                    keyboard.Type(letters.Dequeue());
            }

            if (code == KeyCode.None)
                continue;
            held.Add(keys[i]);
            keyboard.Press(code);
        }

        Release(isUp);
        while (letters.TryDequeue(out var letter))
            keyboard.Type(letter);
    }

    /// <summary>Whether a key writes a letter, as far as keys tell: not right after Control.</summary>
    private static bool Writes(IReadOnlyList<KeyboardKey> keys, int place) =>
        keys[place] is (>= KeyboardKey.Space and < KeyboardKey.Escape) or (>= KeyboardKey.Kp0 and <= KeyboardKey.KpEqual and not KeyboardKey.KpEnter)
        && (place == 0 || CodeOf(keys[place - 1]) != KeyCode.Command);

    private static KeyCode CodeOf(KeyboardKey key)
    {
        foreach (var (known, code) in Keys)
        {
            if (known == key)
                return code;
        }

        return KeyCode.None;
    }

    private void Release(Func<KeyboardKey, bool> isUp, KeyCode only = KeyCode.None)
    {
        foreach (var (key, code) in held.Count > 0 ? Keys : [])
        {
            if ((only == KeyCode.None || only == code) && isUp(key) && held.Remove(key) && !IsHeldOtherwise(code))
                keyboard.Release(code);
        }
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
