namespace HoaDang.Stages.Input;

/// <summary>What a player can do with a key wherever he is. Text fields have keys of their own.</summary>
public enum Shortcut
{
    /// <summary>Closes what is open, or leads to where the player came from.</summary>
    Back,

    /// <summary>Presses the button that a dialog is about.</summary>
    Confirm,

    /// <summary>One step up, as with a gun.</summary>
    More,
    Less,

    /// <summary>Fills the screen with the window, or ends that.</summary>
    FullScreen,
}

internal static class Shortcuts
{
    /// <summary>Whether a key belongs to a shortcut.</summary>
    public static bool Has(this Shortcut shortcut, KeyCode key) => shortcut switch
    {
        Shortcut.Back => key is KeyCode.Escape,
        Shortcut.Confirm => key is KeyCode.Enter or KeyCode.KeypadEnter,
        Shortcut.More => key is KeyCode.Up,
        Shortcut.Less => key is KeyCode.Down,
        Shortcut.FullScreen => key is KeyCode.F11,
        _ => false,
    };
}
