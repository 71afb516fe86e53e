using System.Text.Json;
using HoaDang.PracticeServers.Accounts;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Slots;

/// <summary>What one slot game remembers of a player, also when the connection is gone.</summary>
public sealed class SlotPlayer : ICheckedRecord, IHoldsCoins
{
    private const int Rooms = 3;
    private const long MostSaved = 1_000_000_000_000_000;

    /// <summary>The room of the last visit.</summary>
    public int Room { get; set; } = 1;

    /// <summary>What rooms 1, 2 and 3 remember.</summary>
    public List<SlotSeat> Seats { get; set; } = [new(), new(), new()];

    /// <summary>The last bonus game, paid or still owed.</summary>
    public SlotBonus? Bonus { get; set; }

    /// <summary>The double-up of the last spin's win; null if it offers none.</summary>
    public CowboyX2Data? X2 { get; set; }

    public SlotMeter Meter { get; set; } = new();

    /// <summary>The last spins, newest first.</summary>
    public List<LogGameSlotDetail> History { get; set; } = [];

    long IHoldsCoins.Coins => Bonus is { IsPaid: false } owed ? owed.Total : 0;

    public void Check()
    {
        if (Seats.Count != Rooms || Room is < 1 or > Rooms || Seats.Any(seat => !seat.MakesSense)
            || Meter.SavedHundredths is < 0 or > MostSaved || Bonus?.Total < 0
            || X2 is { TotalPrizeValue: < 0 or > MostSaved } or { CurrentStep: < 0 or > CowboyX2Data.MostTurns })
            throw new JsonException("The slot game can't go on with these values.");
    }

    /// <summary>Pays the bonus game that is still owed.</summary>
    /// <returns>What was paid, or null.</returns>
    public SlotBonus? PayBonus(ISlotGuest guest)
    {
        if (Bonus is not { IsPaid: false } bonus)
            return null;

        Bonus = bonus with { IsPaid = true };
        guest.Pay(TRANSACTION_TYPE.MINI_GAME_BONUS, bonus.Total);
        return bonus;
    }
}

/// <summary>What a room remembers of a player.</summary>
public sealed class SlotSeat
{
    private const int MostLines = 25;

    /// <summary>The lines of the last spin, which free spins keep; none before the first.</summary>
    public int[] Lines { get; set; } = [];

    public long LastPrize { get; set; }

    public int FreeSpins { get; set; }

    /// <summary>What the running free spins have won.</summary>
    public long SeriesPrize { get; set; }

    /// <summary>The cells on which wilds stay until the free spins are over.</summary>
    public int[] Wilds { get; set; } = [];

    internal bool MakesSense => FreeSpins == 0 || (FreeSpins > 0 && Lines.Length > 0 && Lines.All(line => line is >= 1 and <= MostLines));
}

/// <summary>A bonus game that a spin has opened.</summary>
public sealed record SlotBonus
{
    public long SpinId { get; init; }

    /// <summary>The bet from which the prizes are counted.</summary>
    public long TotalBet { get; init; }

    public IReadOnlyList<BonusStep> Steps { get; init; } = [];

    public bool IsPaid { get; init; }

    public long Total => Steps.Sum(step => step.PrizeOf(TotalBet));
}
