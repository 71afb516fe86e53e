using HoaDang.Protocol.Slots;

namespace HoaDang.PracticeServers.Slots;

/// <summary>The rules of one slot game: what it tells its players, and the chances that only the server knows.</summary>
public sealed record SlotProfile
{
    public required SlotPayTable PayTable { get; init; }

    public required SlotCodes Codes { get; init; }

    public required SlotFormat Format { get; init; }

    /// <summary>The symbols of each reel, in turning order; the last one meets the first.</summary>
    public required IReadOnlyList<IReadOnlyList<int>> Reels { get; init; }

    /// <summary>The reels of free spins.</summary>
    public required IReadOnlyList<IReadOnlyList<int>> FreeReels { get; init; }

    public required BonusRules Bonus { get; init; }

    /// <summary>Null for a game without a collection meter.</summary>
    public MeterRules? Meter { get; init; }
}

/// <summary>How the bonus game of a slot is drawn: a multiplier, then prizes until one is empty or all places are open.</summary>
public sealed record BonusRules
{
    /// <summary>How often each of the three possible multipliers comes, relative to the others.</summary>
    public required IReadOnlyList<int> MultiplierWeights { get; init; }

    /// <summary>The prizes in percent of the total bet, and how often each comes.</summary>
    public required IReadOnlyList<(int Percent, int Weight)> Prizes { get; init; }

    /// <summary>How many places can be opened at most.</summary>
    public required int Places { get; init; }

    /// <summary>So many places always hold a prize.</summary>
    public required int SurePrizes { get; init; }

    /// <summary>The chance in percent that a later place is empty, which ends the game.</summary>
    public required int EmptyPercent { get; init; }
}

/// <summary>How the collection meter fills and what it pays.</summary>
public sealed record MeterRules
{
    /// <summary>How many paid spins bring one thing, on average.</summary>
    public required int SpinsPerItem { get; init; }

    /// <summary>The percent of every bet that the meter saves up.</summary>
    public required int SavedPercent { get; init; }

    /// <summary>The full meter pays what it has saved up, times this.</summary>
    public required int Rate { get; init; }

    /// <summary>The time from the first thing to the last.</summary>
    public required TimeSpan Period { get; init; }
}
