namespace HoaDang.PracticeServers.Slots;

/// <summary>How a test wants the next turn of a double-up to end.</summary>
public sealed record PreparedTurn(bool Wins);

/// <summary>What a test wants the next spin to be; the reels are turned until they show it.</summary>
public sealed class PreparedSpin(Predicate<SpinOutcome> isWanted)
{
    public static PreparedSpin Nothing { get; } = new(spin => IsPlain(spin) && spin.Wins.Count == 0);

    /// <summary>Lines win, but less than five times the total bet.</summary>
    public static PreparedSpin Win { get; } = Between(0, 5);

    public static PreparedSpin BigWin { get; } = Between(5, 50);

    public static PreparedSpin SuperWin { get; } = Between(50, 100);

    public static PreparedSpin MegaWin { get; } = Between(100, int.MaxValue);

    public static PreparedSpin Jackpot { get; } = new(spin => spin is { IsJackpot: true, FreeSpins: 0, Bonus: null });

    public static PreparedSpin FreeSpins { get; } = new(spin => spin is { IsJackpot: false, FreeSpins: > 0, Bonus: null });

    public static PreparedSpin Bonus { get; } = new(spin => spin is { IsJackpot: false, FreeSpins: 0, Bonus: not null });

    public static PreparedSpin FreeSpinsAndBonus { get; } = new(spin => spin is { FreeSpins: > 0, Bonus: not null });

    /// <summary>Nothing but one more thing for the collection meter.</summary>
    public static PreparedSpin MeterItem { get; } = new(Nothing.IsWanted) { BringsMeterItem = true };

    public Predicate<SpinOutcome> IsWanted => isWanted;

    public bool BringsMeterItem { get; init; }

    private static bool IsPlain(SpinOutcome spin) => spin is { IsJackpot: false, FreeSpins: 0, Bonus: null };

    private static PreparedSpin Between(int least, int limit) => new(spin =>
        IsPlain(spin) && spin.Wins.Count > 0
        && spin.Multiple >= (long)least * spin.Lines.Count && spin.Multiple < (long)limit * spin.Lines.Count);
}
