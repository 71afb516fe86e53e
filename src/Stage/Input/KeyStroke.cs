using System.Text;

namespace HoaDang.Stages.Input;

/// <summary>A key that went down or repeated itself, or a letter that was written, in the order in which they came.</summary>
/// <param name="Key">The key, or none for a letter.</param>
public readonly record struct KeyStroke(KeyCode Key, Rune Letter = default)
{
    public bool IsEnter => Key is KeyCode.Enter or KeyCode.KeypadEnter;
}
