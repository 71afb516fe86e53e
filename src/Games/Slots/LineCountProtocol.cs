using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;

namespace HoaDang.Games.Slots;

/// <summary>The messages of the Cowboy games and of Oracle: the player chooses how many lines, counted from the first.</summary>
public class LineCountProtocol : SlotProtocol
{
    public override (HubRequestCode Code, ParameterTable Table) EnterRoom(int room) =>
        (HubRequestCode.MST_CLIENT_SLOTMACHINE_JOIN_ROOM, new() { [1] = room });

    public override ParameterTable Spin(int room, IReadOnlyList<int> lines) => new() { [1] = room, [2] = lines.Count };

    public override JoinResult ReadJoin(ParameterTable reply, SlotProfile profile)
    {
        var lines = Number(reply, 4);
        var all = profile.PayTable.Lines.Count;
        return new()
        {
            Balance = reply.Json<SlotAccountModel>(1).GoldBalance,
            Room = profile.RoomOf(Amount(reply, 2)),
            Jackpot = Amount(reply, 3),
            Lines = [.. Enumerable.Range(1, lines < 1 ? all : Math.Min(lines, all))],
            LastPrize = Amount(reply, 5),
            FreeSpins = Number(reply, 6),
        };
    }

    public override SpinResult ReadSpin(ParameterTable reply, SlotProfile profile)
    {
        var won = Flag(reply, 14);
        return new()
        {
            SpinId = Amount(reply, 1),
            Symbols = Symbols(Text(reply, 2), profile),
            PrizeLines = Read(reply, 3, prizes => SpinTexts.ConvertPrizeLines(prizes, Text(reply, 5))),
            Bonus = Read(reply, 4, ConvertBonusData),
            TotalBet = Amount(reply, 6),
            Prize = Amount(reply, 7),
            JackpotFund = Amount(reply, 8),
            IsFreespin = won,
            FreeSpins = won ? Number(reply, 9) : null,
            Accumulate = reply.Json<CowboyAccumulateModel>(12),
            Balance = Amount(reply, 13),
            IsJackpot = Flag(reply, 15),
        };
    }

    public override long ReadBonusBalance(ParameterTable reply) => Amount(reply, 4);
}
