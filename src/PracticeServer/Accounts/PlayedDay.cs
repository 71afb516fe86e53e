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

    /// <summary>How the longest chain of rounds won ended.</summary>
    public ChainEnd WinsEnd { get; set; } = new();

    /// <summary>The same for rounds lost.</summary>
    public ChainEnd LossesEnd { get; set; } = new();
}

/// <summary>How a chain of rounds ended.</summary>
/// <param name="Coins">What all its rounds have brought, or cost.</param>
/// <param name="Round">The last of them.</param>
public sealed record ChainEnd(long Coins = 0, long Round = 0);
