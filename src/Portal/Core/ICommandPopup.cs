namespace HoaDang.Portal.Core;

/// <summary>Shows the player a message with one button.</summary>
public interface ICommandPopup
{
    /// <param name="action">What the button does after it has closed the message.</param>
    void ShowCommandPopup(string text, Action? action = null);
}
