using System.Globalization;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Slots;

/// <summary>The messages of the Farm games: the server counts the free series, and a bonus game ends with its multiplier.</summary>
public sealed class FarmFormat : LineCountFormat
{
    public override ParameterTable Join(SlotAccountModel account, long bet, long jackpot, SlotSeat seat) => new()
    {
        [1] = ServerJson.Write(account),
        [2] = bet,
        [3] = seat.Lines.Length,
        [4] = seat.LastPrize,
        [5] = seat.FreeSpins,
        [6] = seat.FreeSpins,
        [7] = seat.SeriesPrize,
    };

    public override ParameterTable Spin(PaidSpin spin, long jackpot, CowboyAccumulateModel meter) => new()
    {
        [1] = spin.Id,
        [2] = SlotTexts.Symbols(spin.Outcome),
        [3] = SlotTexts.Prizes(spin),
        [4] = spin.Bonus is { } bonus ? Steps(bonus) : "",
        [5] = SlotTexts.Cells(spin.Outcome),
        [6] = spin.Bet,
        [7] = spin.Prize,
        [8] = jackpot,
        [9] = spin.FreeSpins,
        [10] = spin.SeriesPrize,
        [11] = spin.Outcome.IsJackpot ? 1 : 0,
        [12] = spin.Balance,
        [13] = spin.Outcome.FreeSpins > 0,
    };

    public override ParameterTable Bonus(SlotBonus bonus, long balance) => new()
    {
        [1] = bonus.SpinId,
        [2] = bonus.Total,
        [3] = Steps(bonus),
        [4] = balance,
    };

    /// <summary>Writes the prizes before multiplying, and after them the multiplier with the total.</summary>
    private static string Steps(SlotBonus bonus)
    {
        var prizes = bonus.Steps.Skip(1).Select(step => (step.Kind, Multiplier: 1, Prize: step.PrizeOf(bonus.TotalBet) / step.Multiplier));
        var last = (bonus.Steps[0].Kind, bonus.Steps[0].Multiplier, Prize: bonus.Total);
        return string.Join(';', prizes.Append(last).Select((step, i) => string.Create(
            CultureInfo.InvariantCulture, $"{i},{step.Kind},{step.Multiplier},{step.Prize}")));
    }
}
