using System.Text;

namespace HoaDang.Stages.Input;

/// <summary>A key that went down or repeated itself, or a letter that was written, in the order in which they came.</summary>
/// <param name="Key">The key, or none for a letter.</param>
/// <param name="Repeated">Whether the key was held and didn't go down anew.</param>
/// <param name="Shift">Whether Shift was held with it; it may be free again when the frame comes.</param>
/// <param name="Command">Whether it is a shortcut, with Control or the command key of a Mac. AltGr, which writes letters, isn't one.</param>
public readonly record struct KeyStroke(
    KeyCode Key, Rune Letter = default, bool Repeated = false, bool Shift = false, bool Command = false)
{
    public bool IsEnter => Shortcut.Confirm.Has(Key);
}
