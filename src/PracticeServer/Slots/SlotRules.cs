using HoaDang.Protocol.Slots;

namespace HoaDang.PracticeServers.Slots;

/// <summary>The rules of one slot game: what it tells its players, and the chances that only the server knows.</summary>
public sealed record SlotRules
{
    public required SlotPayTable PayTable { get; init; }

    public required SlotFormat Format { get; init; }

    /// <summary>The symbols of each reel, in turning order; the last one meets the first.</summary>
    public required IReadOnlyList<IReadOnlyList<int>> Reels { get; init; }

    /// <summary>The reels of free spins.</summary>
    public required IReadOnlyList<IReadOnlyList<int>> FreeReels { get; init; }

    public required BonusRules Bonus { get; init; }

    /// <summary>Null for a game without a collection meter.</summary>
    public MeterRules? Meter { get; init; }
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
