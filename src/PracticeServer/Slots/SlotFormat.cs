using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Slots;

namespace HoaDang.PracticeServers.Slots;

/// <summary>How one family of slot games reads a spin and writes its replies.</summary>
public abstract class SlotFormat
{
    /// <summary>The numbers of the lines that a spin plays. Wrong ones are left for the game to refuse.</summary>
    public abstract int[] ReadLines(ParameterTable request, SlotPayTable table);

    public abstract ParameterTable Join(SlotAccountModel account, long bet, long jackpot, SlotSeat seat);

    /// <param name="jackpot">The room's jackpot after the spin.</param>
    public abstract ParameterTable Spin(PaidSpin spin, long jackpot, CowboyAccumulateModel meter);

    public abstract ParameterTable Bonus(SlotBonus bonus, long balance);
}
