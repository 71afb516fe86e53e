namespace HoaDang.Protocol;

/// <summary>What a player does in a fish game.</summary>
public enum GAME_TYPE
{
    NONE = 0,
    KILL_FISH = 1,
    KILL_BOSS = 2,
    BATTLE = 3,
}
