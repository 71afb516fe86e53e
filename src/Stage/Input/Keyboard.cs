using System.Text;

namespace HoaDang.Stages.Input;

/// <summary>
/// The keys of the current frame. A window or a driver tells what happens by <see cref="Press"/>,
/// <see cref="Release"/> and <see cref="Type(string)"/>; the next frame shows it.
/// </summary>
public sealed class Keyboard
{
    private static readonly TimeSpan FirstRepeat = TimeSpan.FromSeconds(0.45);
    private static readonly TimeSpan NextRepeat = TimeSpan.FromSeconds(0.035);

    private readonly Stage stage;
    private readonly HashSet<KeyCode> held = [];
    private List<KeyStroke> coming = [];
    private List<KeyStroke> strokes = [];
    private KeyCode repeating;
    private TimeSpan repeatAt;

    internal Keyboard(Stage stage) => this.stage = stage;

    /// <summary>What was struck this frame, repeats of held keys included.</summary>
    public IReadOnlyList<KeyStroke> Strokes => strokes;

    public bool ShiftHeld => held.Contains(KeyCode.Shift);

    /// <summary>Control, or the command key of a Mac.</summary>
    public bool CommandHeld => held.Contains(KeyCode.Command);

    public bool IsHeld(KeyCode key) => held.Contains(key);

    /// <summary>Whether a key of this shortcut went down this frame.</summary>
    public bool WasStruck(Shortcut shortcut)
    {
        foreach (var stroke in strokes)
        {
            if (shortcut.Has(stroke.Key) && !stroke.Repeated)
                return true;
        }

        return false;
    }

    public void Press(KeyCode key)
    {
        held.Add(key);
        coming.Add(Stroke(key));
        repeating = Repeats(key) ? key : KeyCode.None;
        repeatAt = stage.Clock.Now + FirstRepeat;
    }

    public void Release(KeyCode key)
    {
        held.Remove(key);
        if (repeating == key)
            repeating = KeyCode.None;
    }

    /// <summary>Lets go of everything, as when the window loses the keyboard.</summary>
    public void ReleaseAll()
    {
        held.Clear();
        repeating = KeyCode.None;
    }

    public void Type(Rune letter) => coming.Add(Stroke(KeyCode.None) with { Letter = letter });

    /// <summary>Takes text as it comes from the keyboard or an input method.</summary>
    public void Type(string text)
    {
        foreach (var letter in text.EnumerateRunes())
            Type(letter);
    }

    private KeyStroke Stroke(KeyCode key) =>
        new(key, Shift: ShiftHeld, Command: CommandHeld && !IsHeld(KeyCode.Alt));

    private static bool Repeats(KeyCode key) => key is KeyCode.Backspace or KeyCode.Delete
        or KeyCode.Left or KeyCode.Right or KeyCode.Up or KeyCode.Down or KeyCode.PageUp or KeyCode.PageDown;

    internal void Begin()
    {
        (strokes, coming) = (coming, strokes);
        coming.Clear();
        while (repeating != KeyCode.None && stage.Clock.Now >= repeatAt)
        {
            strokes.Add(Stroke(repeating) with { Repeated = true });
            repeatAt += NextRepeat;
        }
    }
}
