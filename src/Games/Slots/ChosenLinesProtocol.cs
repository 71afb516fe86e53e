using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Slots;

namespace HoaDang.Games.Slots;

/// <summary>The messages of Star and Greek: the player chooses single lines, and the client asks for each room.</summary>
public sealed class ChosenLinesProtocol : SlotProtocol
{
    private const byte Record = 1;

    public override (HubRequestCode Code, ParameterTable Table) EnterRoom(int room) =>
        (HubRequestCode.MST_CLIENT_SLOT_MACHINE_GET_ACCOUNT_INFO, new EnterRoom(room).Write());

    public override ParameterTable Spin(int room, IReadOnlyList<int> lines) =>
        new SpinChosenLines(room, string.Join(',', lines)).Write();

    public override JoinResult ReadJoin(ParameterTable reply, SlotProfile profile, int asked)
    {
        var room = RoomInfo.Read(reply);
        return new()
        {
            Room = asked,
            FreeSpins = room.FreeSpins,
            Lines = room.FreeSpins > 0 && room.Lines.Length > 0 ? Read(3, room.Lines, SpinTexts.ConvertLines) : null,
            Jackpot = room.Jackpot,
            LastPrize = room.LastPrize,
        };
    }

    public override SpinResult ReadSpin(ParameterTable reply, SlotProfile profile)
    {
        var spin = ChosenLinesSpin.Read(reply).Result;
        return new()
        {
            SpinId = spin.SpinId,
            Symbols = Symbols(spin.SlotData, profile),
            PrizeLines = Read(Record, spin.PrizeData, prizes => SpinTexts.ConvertPrizeLines(prizes, spin.PositionData)),
            Bonus = Read(Record, spin.BonusGameData, ConvertBonusData),
            StartBonus = spin.StartBonus,
            TotalBet = spin.TotalBetValue,
            Prize = spin.PayLinePrizeValue,
            JackpotFund = spin.JackpotValue,
            IsJackpot = spin.IsTakeJackpot,
            IsFreespin = spin.FreeSpins > 0,
            FreeSpins = spin.FreeSpins > 0 ? spin.FreeSpins : null,
            Balance = spin.AccountBalance,
        };
    }

    public override long ReadBonusBalance(ParameterTable reply) => ChosenLinesBonus.Read(reply).Balance;
}
