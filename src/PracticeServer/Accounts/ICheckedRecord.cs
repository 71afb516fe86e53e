using System.Text.Json;

namespace HoaDang.PracticeServers.Accounts;

/// <summary>A game's record of a player that knows which values make no sense, however well they are written.</summary>
public interface ICheckedRecord
{
    /// <exception cref="JsonException">The game couldn't go on with this record.</exception>
    void Check();
}
