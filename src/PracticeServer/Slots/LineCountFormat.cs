using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Slots;

namespace HoaDang.PracticeServers.Slots;

/// <summary>The messages of the Cowboy games and of Oracle: players say how many lines they play, counted from the first.</summary>
public class LineCountFormat : SlotFormat
{
    public override int[] ReadLines(ParameterTable request, SlotPayTable table) =>
        [.. Enumerable.Range(1, Math.Clamp(request.Int(2), 0, table.Lines.Count + 1))];

    public override ParameterTable Join(SlotAccountModel account, long bet, long jackpot, SlotSeat seat) => new()
    {
        [1] = ServerJson.Write(account),
        [2] = bet,
        [3] = jackpot,
        [4] = seat.Lines.Length,
        [5] = seat.LastPrize,
        [6] = seat.FreeSpins,
    };

    public override ParameterTable Spin(PaidSpin spin, long jackpot, CowboyAccumulateModel meter) => new()
    {
        [1] = spin.Id,
        [2] = SlotTexts.Symbols(spin.Outcome),
        [3] = SlotTexts.Prizes(spin),
        [4] = SlotTexts.Bonus(spin.Bonus),
        [5] = SlotTexts.Cells(spin.Outcome),
        [6] = spin.Bet,
        [7] = spin.Prize,
        [8] = jackpot,
        [9] = spin.FreeSpins,
        [10] = spin.BringsMeterItem,
        [11] = meter.Items,
        [12] = ServerJson.Write(meter),
        [13] = spin.Balance,
        [14] = spin.Outcome.FreeSpins > 0,
        [15] = spin.Outcome.IsJackpot,
    };

    public override ParameterTable Bonus(SlotBonus bonus, long balance) => new()
    {
        [1] = bonus.SpinId,
        [2] = bonus.Total,
        [3] = SlotTexts.Bonus(bonus),
        [4] = balance,
    };
}
