namespace HoaDang.Stages.Text;

/// <summary>The texts of the player's language by key. They are our own and may hold tags.</summary>
public interface ITextSource
{
    /// <summary>Raised when the texts have changed, as after a switch of the language.</summary>
    event Action? Changed;

    /// <summary>The text of a key; a key without a text is shown as it is.</summary>
    string Get(string key);
}
