using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Slots;

namespace HoaDang.Games.Slots;

/// <summary>The messages of the Farm games: the server counts the free series, and a bonus game ends with its multiplier.</summary>
public sealed class FarmProtocol : LineCountProtocol
{
    public override JoinResult ReadJoin(ParameterTable reply, SlotProfile profile, int asked)
    {
        var join = FarmJoin.Read(reply);
        return new()
        {
            Balance = join.Account.GoldBalance,
            Room = profile.RoomOf(join.Bet),
            Lines = FirstLines(join.Lines, profile),
            LastPrize = join.LastPrize,
            FreeSpins = join.FreeSpins,
        };
    }

    public override SpinResult ReadSpin(ParameterTable reply, SlotProfile profile)
    {
        var spin = FarmSpin.Read(reply);
        return new()
        {
            SpinId = spin.SpinId,
            Symbols = Symbols(Renumber(spin.Symbols), profile),
            PrizeLines = Read(3, spin.Prizes, prizes => SpinTexts.ConvertPrizeLines(prizes, spin.Cells)),
            Bonus = MultiplierFirst(Read(4, spin.Bonus, ConvertBonusData)),
            TotalBet = spin.Bet,
            Prize = spin.Prize,
            JackpotFund = spin.Jackpot,
            IsFreespin = spin.WinsFreeSpins,
            FreeSpins = spin.FreeSpins > 0 ? spin.FreeSpins : null,
            SeriesPrize = spin.SeriesPrize,
            IsJackpot = spin.Jackpots > 0,
            Balance = spin.Balance,
        };
    }

    /// <summary>An older numbering begins at 101 and has no fourth symbol.</summary>
    private static string Renumber(string symbols)
    {
        var cells = symbols.Split(',');
        return int.TryParse(cells[0], out var first) && first > 100
            ? string.Join(',', cells.Select(cell => int.TryParse(cell, out var id) ? $"{(id % 100) + (id > 103 ? 1 : 0)}" : cell))
            : symbols;
    }

    /// <summary>Brings the steps into the order and the amounts of the other games.</summary>
    private static IReadOnlyList<BonusItem> MultiplierFirst(IReadOnlyList<BonusItem> steps)
    {
        if (steps.Count == 0)
            return steps;

        var multiplier = steps[^1].Multiplier;
        return
        [
            steps[^1] with { PrizeValue = 0 },
            .. steps.SkipLast(1).Select(step => step with { Multiplier = multiplier, PrizeValue = (long)(step.PrizeValue * (decimal)multiplier) }),
        ];
    }
}
