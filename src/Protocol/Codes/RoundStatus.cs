namespace HoaDang.Protocol;

/// <summary>Where a round of a timed table stands.</summary>
public enum RoundStatus
{
    /// <summary>The last round is over, and the next one takes no bets yet.</summary>
    WAITING = 0,
    BETTING = 1,

    /// <summary>Dice or cards are shown, and the bets are paid.</summary>
    RACING = 2,
}
