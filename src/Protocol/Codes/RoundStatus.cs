namespace HoaDang.Protocol;

/// <summary>Where a round of a dice game stands.</summary>
public enum RoundStatus
{
    WAITING = 0,
    BETTING = 1,

    /// <summary>The dice are thrown, and the bets are paid.</summary>
    RACING = 2,
}
