using System.Globalization;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Slots;

namespace HoaDang.PracticeServers.Slots;

/// <summary>The messages of the Farm games: the server counts the free series, and a bonus game ends with its multiplier.</summary>
public sealed class FarmFormat : LineCountFormat
{
    public override ParameterTable Join(SlotAccountModel account, long bet, long jackpot, SlotSeat seat) =>
        new FarmJoin(account, bet, seat.Lines.Length, seat.LastPrize, seat.FreeSpins, seat.FreeSpins, seat.SeriesPrize).Write();

    public override ParameterTable Spin(PaidSpin spin, long jackpot, CowboyAccumulateModel meter) => new FarmSpin(
        SpinId: spin.Id,
        Symbols: SlotTexts.Symbols(spin.Outcome),
        Prizes: SlotTexts.Prizes(spin),
        Bonus: spin.Bonus is { } bonus ? Steps(bonus) : "",
        Cells: SlotTexts.Cells(spin.Outcome),
        Bet: spin.Bet,
        Prize: spin.Prize,
        Jackpot: jackpot,
        FreeSpins: spin.FreeSpins,
        SeriesPrize: spin.SeriesPrize,
        Jackpots: spin.Outcome.IsJackpot ? 1 : 0,
        Balance: spin.Balance,
        WinsFreeSpins: spin.Outcome.FreeSpins > 0).Write();

    public override ParameterTable Bonus(SlotBonus bonus, long balance) =>
        new SlotBonusPaid(balance, bonus.SpinId, bonus.Total, Steps(bonus)).Write();

    /// <summary>Writes the prizes before multiplying, and after them the multiplier with the total.</summary>
    private static string Steps(SlotBonus bonus)
    {
        var prizes = bonus.Steps.Skip(1).Select(step => (step.Kind, Multiplier: 1, Prize: step.PrizeOf(bonus.TotalBet) / step.Multiplier));
        var last = (bonus.Steps[0].Kind, bonus.Steps[0].Multiplier, Prize: bonus.Total);
        return string.Join(';', prizes.Append(last).Select((step, i) => string.Create(
            CultureInfo.InvariantCulture, $"{i},{step.Kind},{step.Multiplier},{step.Prize}")));
    }
}
