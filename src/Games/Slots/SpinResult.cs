using HoaDang.Portal.Core;
using HoaDang.Protocol.Records;

namespace HoaDang.Games.Slots;

/// <summary>What a spin brought, whichever game sent it.</summary>
public sealed record SpinResult
{
    public required long SpinId { get; init; }

    /// <summary>The 15 symbols, row by row from the top; empty when the reply held none that the game has.</summary>
    public required IReadOnlyList<int> Symbols { get; init; }

    public IReadOnlyList<PrizeLine> PrizeLines { get; init; } = [];

    /// <summary>The steps of the bonus game that the spin has opened; empty without one.</summary>
    public IReadOnlyList<BonusItem> Bonus { get; init; } = [];

    /// <summary>The multiplier with which the bonus game begins, where its steps don't say it.</summary>
    public int StartBonus { get; init; }

    public long TotalBet { get; init; }

    /// <summary>What all lines won together.</summary>
    public long Prize { get; init; }

    /// <summary>The room's jackpot after the spin.</summary>
    public long JackpotFund { get; init; }

    public bool IsJackpot { get; init; }

    /// <summary>Whether the server lets the player stake the win again.</summary>
    public bool CanDouble { get; init; }

    /// <summary>Whether the spin has won free spins.</summary>
    public bool IsFreespin { get; init; }

    /// <summary>The free spins that are owed now; null when the reply leaves the count as it is.</summary>
    public int? FreeSpins { get; init; }

    /// <summary>What the whole free series has won, when the server counts it.</summary>
    public long? SeriesPrize { get; init; }

    /// <summary>The balance after the spin.</summary>
    public required long Balance { get; init; }

    public CowboyAccumulateModel? Accumulate { get; init; }
}

/// <summary>One step of a bonus game: the first holds the multiplier, the others a prize each, multiplied already.</summary>
public sealed record BonusItem(int Step, int PrizeID, float Multiplier, long PrizeValue);

/// <summary>What the server says about a room that the player has entered.</summary>
public sealed record JoinResult
{
    /// <summary>Null for games whose reply doesn't carry it.</summary>
    public long? Balance { get; init; }

    public required int Room { get; init; }

    /// <summary>The lines of the last spin, which owed free spins keep; null if there was none.</summary>
    public IReadOnlyList<int>? Lines { get; init; }

    public long LastPrize { get; init; }

    public long? Jackpot { get; init; }

    /// <summary>The free spins that are still owed.</summary>
    public int FreeSpins { get; init; }
}
