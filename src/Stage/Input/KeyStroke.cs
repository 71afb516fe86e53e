using System.Text;

namespace HoaDang.Stages.Input;

/// <summary>A key that went down or repeated itself, or a letter that was written, in the order in which they came.</summary>
/// <param name="Key">The key, or none for a letter.</param>
/// <param name="Repeated">Whether the key was held and didn't go down anew.</param>
public readonly record struct KeyStroke(KeyCode Key, Rune Letter = default, bool Repeated = false)
{
    public bool IsEnter => Key is KeyCode.Enter or KeyCode.KeypadEnter;
}
