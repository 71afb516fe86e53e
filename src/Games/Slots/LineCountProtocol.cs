using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Slots;

namespace HoaDang.Games.Slots;

/// <summary>The messages of the Cowboy games and of Oracle: the player chooses how many lines, counted from the first.</summary>
public class LineCountProtocol : SlotProtocol
{
    private const byte Prizes = 3;
    private const byte Bonus = 4;

    public override (HubRequestCode Code, ParameterTable Table) EnterRoom(int room) =>
        (EnterSlotRoom.Code, new EnterSlotRoom(room).Write());

    public override ParameterTable Spin(int room, IReadOnlyList<int> lines) => new SpinFirstLines(room, lines.Count).Write();

    public override JoinResult ReadJoin(ParameterTable reply, SlotProfile profile, int asked)
    {
        var join = CowboyJoin.Read(reply);
        return new()
        {
            Balance = join.Account.GoldBalance,
            Room = profile.RoomOf(join.Bet),
            Jackpot = join.Jackpot,
            Lines = FirstLines(join.Lines, profile),
            LastPrize = join.LastPrize,
            FreeSpins = join.FreeSpins,
        };
    }

    public override SpinResult ReadSpin(ParameterTable reply, SlotProfile profile)
    {
        var spin = CowboySpin.Read(reply);
        return new()
        {
            SpinId = spin.SpinId,
            Symbols = Symbols(spin.Symbols, profile),
            PrizeLines = Read(Prizes, spin.Prizes, prizes => SpinTexts.ConvertPrizeLines(prizes, spin.Cells)),
            Bonus = Read(Bonus, spin.Bonus, ConvertBonusData),
            TotalBet = spin.Bet,
            Prize = spin.Prize,
            JackpotFund = spin.Jackpot,
            IsFreespin = spin.WinsFreeSpins,
            FreeSpins = spin.WinsFreeSpins ? spin.FreeSpins : null,
            Accumulate = spin.Meter,
            Balance = spin.Balance,
            IsJackpot = spin.IsJackpot,
            CanDouble = spin.CanDouble,
        };
    }

    public override long ReadBonusBalance(ParameterTable reply) => SlotBonusPaid.Read(reply).Balance;

    /// <summary>The first lines; all of them for a player who hasn't spun yet.</summary>
    protected static IReadOnlyList<int> FirstLines(int count, SlotProfile profile) =>
        count < 1 ? profile.AllLines : [.. profile.AllLines.Take(count)];
}
