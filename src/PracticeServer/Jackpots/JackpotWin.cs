using HoaDang.Protocol;

namespace HoaDang.PracticeServers.Jackpots;

/// <summary>One jackpot that somebody has won.</summary>
public sealed record JackpotWin(GAME_CODE Game, int Room, string NickName, long Value, DateTimeOffset Time);
