using HoaDang.Protocol;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Slots;

/// <summary>What a test wants the next turn of a double-up to bring.</summary>
public sealed record PreparedTurn(bool IsWon);

/// <summary>Lets a player stake a spin's prize on red or black: each turn doubles or takes it.</summary>
/// <remarks>The prize is paid already, and each turn is settled at once, so whoever leaves is owed nothing.</remarks>
internal static class DoubleUp
{
    private const int MostTurns = 4;

    /// <summary>Offers a plain prize. What else a spin can bring has a show of its own, and gets null.</summary>
    public static CowboyX2Data? Offer(PaidSpin spin) =>
        spin is { Bet: > 0, Prize: > 0, Bonus: null, FreeSpins: 0, Outcome.IsJackpot: false }
            ? new() { Spinid = spin.Id, StartBetValue = spin.Prize, TotalPrizeValue = spin.Prize, Balance = spin.Balance }
            : null;

    /// <exception cref="RefusedException">It is over, or the balance doesn't reach; nothing has changed.</exception>
    public static CowboyX2Data Play(CowboyX2Data state, ISlotGuest guest, bool isWon)
    {
        if (state.IsStop)
            throw new RefusedException(Texts.BadRequest);

        guest.Bet(state.TotalPrizeValue);
        var (total, turns) = isWon ? (state.TotalPrizeValue * 2, state.CurrentStep + 1) : (0, state.CurrentStep);
        guest.Pay(TRANSACTION_TYPE.WIN_REWARD, total);
        return state with { TotalPrizeValue = total, CurrentStep = turns, IsStop = !isWon || turns == MostTurns, Balance = guest.Balance };
    }
}
