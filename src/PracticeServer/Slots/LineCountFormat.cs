using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Slots;

namespace HoaDang.PracticeServers.Slots;

/// <summary>The messages of the Cowboy games and of Oracle: players say how many lines they play, counted from the first.</summary>
public class LineCountFormat : SlotFormat
{
    public override int[] ReadLines(ParameterTable request, SlotPayTable table) =>
        [.. Enumerable.Range(1, Math.Clamp(SpinFirstLines.Read(request).Lines, 0, table.Lines.Count + 1))];

    public override ParameterTable Join(SlotAccountModel account, long bet, long jackpot, SlotSeat seat) =>
        new CowboyJoin(account, bet, jackpot, seat.Lines.Length, seat.LastPrize, seat.FreeSpins).Write();

    public override ParameterTable Spin(PaidSpin spin, long jackpot, CowboyAccumulateModel meter) => new CowboySpin(
        SpinId: spin.Id,
        Symbols: SlotTexts.Symbols(spin.Outcome),
        Prizes: SlotTexts.Prizes(spin),
        Bonus: SlotTexts.Bonus(spin.Bonus),
        Cells: SlotTexts.Cells(spin.Outcome),
        Bet: spin.Bet,
        Prize: spin.Prize,
        Jackpot: jackpot,
        FreeSpins: spin.FreeSpins,
        FeedsMeter: spin.BringsMeterItem,
        MeterItems: meter.Items,
        Meter: meter,
        Balance: spin.Balance,
        WinsFreeSpins: spin.Outcome.FreeSpins > 0,
        IsJackpot: spin.Outcome.IsJackpot,
        CanDouble: true).Write();

    public override ParameterTable Bonus(SlotBonus bonus, long balance) =>
        new SlotBonusPaid(balance, bonus.SpinId, bonus.Total, SlotTexts.Bonus(bonus)).Write();
}
