namespace HoaDang.PracticeServers.Accounts;

/// <summary>What a player did on one day, for the rankings.</summary>
public sealed class PlayedDay
{
    /// <summary>All coins bet.</summary>
    public long Bets { get; set; }

    /// <summary>The longest chain of rounds won at the dice.</summary>
    public int Wins { get; set; }

    /// <summary>The longest chain of rounds lost.</summary>
    public int Losses { get; set; }
}
