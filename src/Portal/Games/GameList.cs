using System.Collections;
using HoaDang.Protocol;

namespace HoaDang.Portal.Games;

/// <summary>The games of this client. Jackpots of the same size are listed in the opposite order.</summary>
public sealed class GameList(IReadOnlyList<GameModule> games) : IReadOnlyList<GameModule>
{
    public int Count => games.Count;

    public GameModule this[int index] => games[index];

    /// <summary>The game of a code; null if this client doesn't have it.</summary>
    public GameModule? Find(GAME_CODE code) => games.FirstOrDefault(game => game.Code == code);

    public IEnumerator<GameModule> GetEnumerator() => games.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
