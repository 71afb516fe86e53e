namespace HoaDang.PracticeServers.Slots;

/// <summary>One spin with its money.</summary>
public sealed record PaidSpin
{
    public required long Id { get; init; }
    public required int Room { get; init; }
    public required long BetPerLine { get; init; }
    public required SpinOutcome Outcome { get; init; }

    /// <summary>What the spin has cost: 0 for a free one.</summary>
    public required long Bet { get; init; }

    /// <summary>What the lines have won, the jackpot included.</summary>
    public required long Prize { get; init; }

    /// <summary>The jackpot's share of <see cref="Prize"/>.</summary>
    public required long Jackpot { get; init; }

    /// <summary>The bonus game that this spin opens, to be paid when the player has played it.</summary>
    public required SlotBonus? Bonus { get; init; }

    /// <summary>What the collection meter has paid.</summary>
    public required long MeterReward { get; init; }

    public required bool BringsMeterItem { get; init; }

    /// <summary>The free spins still to play.</summary>
    public required int FreeSpins { get; init; }

    /// <summary>What the free spins have won so far.</summary>
    public required long SeriesPrize { get; init; }

    /// <summary>The balance after all this.</summary>
    public required long Balance { get; init; }
}
