using HoaDang.Protocol;

namespace HoaDang.PracticeServers.Tables;

/// <summary>The tables that a player has open.</summary>
internal sealed class Seats
{
    public HashSet<GAME_CODE> Taken { get; } = [];
}
