using HoaDang.Protocol;
using HoaDang.Protocol.Records;

namespace HoaDang.Portal.Games;

/// <summary>A game as the lobby offers it.</summary>
/// <param name="Button">Its button; what that shows beside the picture (jackpots, a mark for events) is the template's choice.</param>
/// <param name="Package">What must be on the device before it opens.</param>
/// <param name="Tag">The link of a banner that leads to it; empty if none does.</param>
/// <param name="Switch">The server's word on whether it is open.</param>
public sealed record LobbyGame(GAME_CODE Code, string Button, string Package, string Tag, Func<VersionGame, FEATURE_STATUS> Switch)
{
    /// <summary>Its entry in the lists of jackpots and winners, of which it may be in one only.</summary>
    public string? Entry { get; init; }

    /// <summary>Whether its jackpot stands behind the others, however large it is.</summary>
    public bool StaysLast { get; init; }

    /// <summary>Its petal of the mini-game button.</summary>
    public string? Petal { get; init; }

    /// <summary>Whether its window opens by itself for everybody who comes in.</summary>
    public bool Greets { get; init; }
}
