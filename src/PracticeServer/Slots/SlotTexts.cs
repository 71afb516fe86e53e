using System.Globalization;

namespace HoaDang.PracticeServers.Slots;

/// <summary>Writes results in the texts that slot replies carry: records with commas, semicolons between them.</summary>
internal static class SlotTexts
{
    public static string Symbols(SpinOutcome outcome) => string.Join(',', outcome.Symbols);

    /// <summary>Line, kind of prize and amount of each winning line.</summary>
    public static string Prizes(PaidSpin spin)
    {
        // Lines that hit the jackpot have no prize of their own; the first one shows what all have won.
        var jackpot = spin.Jackpot;
        return string.Join(';', spin.Outcome.Wins.Select(win =>
        {
            var prize = win.Multiple * spin.BetPerLine;
            if (win.Multiple == 0)
                (prize, jackpot) = (jackpot, 0);
            return string.Create(CultureInfo.InvariantCulture, $"{win.Line.Number},{(win.Symbol * 10) + win.Count},{prize}");
        }));
    }

    /// <summary>The cells of each winning line.</summary>
    public static string Cells(SpinOutcome outcome) =>
        string.Join(';', outcome.Wins.Select(win => string.Join(',', win.Line.Path.Take(win.Count))));

    /// <summary>Number, kind, multiplier and prize of each step.</summary>
    public static string Bonus(SlotBonus? bonus) => bonus is null ? "" : string.Join(';',
        bonus.Steps.Select((step, i) => string.Create(
            CultureInfo.InvariantCulture, $"{i},{step.Kind},{step.Multiplier},{step.PrizeOf(bonus.TotalBet)}")));
}
