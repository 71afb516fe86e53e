using HoaDang.Protocol;

namespace HoaDang.PracticeServers.Jackpots;

/// <summary>One jackpot that somebody has won.</summary>
public sealed record JackpotWin(GAME_CODE Game, int Room, string NickName, long Value, DateTimeOffset Time)
{
    /// <summary>The spin that has won it; null for games without reels, and for those of the crowd.</summary>
    public JackpotSpin? Spin { get; init; }
}

/// <summary>A spin as slot games tell it: the played lines, the symbols, and what each line has won.</summary>
public sealed record JackpotSpin(long Id, string Lines, string Symbols, string Prizes);
