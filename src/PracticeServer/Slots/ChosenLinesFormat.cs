using System.Globalization;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Slots;

namespace HoaDang.PracticeServers.Slots;

/// <summary>The messages of Star and Greek: players choose single lines, and ask for each room themselves.</summary>
public sealed class ChosenLinesFormat : SlotFormat
{
    public override int[] ReadLines(ParameterTable request, SlotPayTable table)
    {
        var lines = SpinChosenLines.Read(request).Lines.Split(',');
        return lines.Length <= table.Lines.Count
            ? [.. lines.Select(line => int.TryParse(line, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0)]
            : [];
    }

    public override ParameterTable Join(SlotAccountModel account, long bet, long jackpot, SlotSeat seat) =>
        new RoomInfo(seat.FreeSpins, jackpot, string.Join(',', seat.Lines), seat.LastPrize).Write();

    public override ParameterTable Spin(PaidSpin spin, long jackpot, CowboyAccumulateModel meter) => new ChosenLinesSpin(new()
    {
        SpinId = spin.Id,
        SlotData = SlotTexts.Symbols(spin.Outcome),
        PrizeData = SlotTexts.Prizes(spin),
        PositionData = SlotTexts.Cells(spin.Outcome),
        IsTakeJackpot = spin.Outcome.IsJackpot,
        JackpotValue = jackpot,
        StartBonus = spin.Bonus?.Steps[0].Multiplier ?? 0,
        BonusGameData = SlotTexts.Bonus(spin.Bonus),
        FreeSpins = spin.Outcome.FreeSpins > 0 ? spin.FreeSpins : 0,
        TotalBetValue = spin.Bet,
        PayLinePrizeValue = spin.Prize,
        AccountBalance = spin.Balance,
    }).Write();

    public override ParameterTable Bonus(SlotBonus bonus, long balance) => new ChosenLinesBonus(balance, (int)bonus.Total).Write();
}
