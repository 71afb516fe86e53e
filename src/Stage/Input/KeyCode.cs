namespace HoaDang.Stages.Input;

/// <summary>The keys that mean something beside the text that they write.</summary>
public enum KeyCode
{
    None,
    Enter,
    KeypadEnter,
    Escape,
    Tab,
    Space,
    Backspace,
    Delete,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    PageUp,
    PageDown,
    Shift,

    /// <summary>Control, or the command key of a Mac.</summary>
    Command,
    Alt,
    A,
    C,
    V,
    X,
    Z,
    F11,
}
