using HoaDang.Protocol.Slots;

namespace HoaDang.PracticeServers.Slots;

/// <summary>What the reels show and what follows from it, whatever the bet was.</summary>
/// <param name="Symbols">The 15 cells, row by row from the top.</param>
/// <param name="Lines">The numbers of the played lines.</param>
/// <param name="Wins">The winning ones of the played lines, the jackpot's included.</param>
/// <param name="FreeSpins">The free spins won.</param>
public sealed record SpinOutcome(
    IReadOnlyList<int> Symbols,
    IReadOnlyList<int> Lines,
    IReadOnlyList<LineWin> Wins,
    bool IsJackpot,
    int FreeSpins,
    IReadOnlyList<BonusStep>? Bonus)
{
    /// <summary>What the lines pay besides the jackpot, in bets per line.</summary>
    public long Multiple
    {
        get
        {
            var sum = 0L;
            foreach (var win in Wins)
                sum += win.Multiple;
            return sum;
        }
    }
}

/// <summary>One winning line.</summary>
/// <param name="Count">How many equal symbols stand in a row from the left.</param>
/// <param name="Multiple">The prize in bets per line; 0 for the jackpot.</param>
public readonly record struct LineWin(Payline Line, int Symbol, int Count, int Multiple);

/// <summary>What one pick of a bonus game reveals, decided before the player sees it.</summary>
/// <param name="Kind">What it is: each game numbers its own kinds.</param>
/// <param name="Percent">The prize in percent of the total bet, before multiplying.</param>
public readonly record struct BonusStep(int Kind, int Multiplier, int Percent = 0)
{
    public long PrizeOf(long totalBet) => totalBet * Percent / 100 * Multiplier;
}
