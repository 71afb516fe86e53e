using System.Text.Json;
using HoaDang.PracticeServers.Accounts;

namespace HoaDang.PracticeServers.Tables;

/// <summary>What a table keeps of one player, stored with the balance that paid for it.</summary>
internal sealed class TablePlayer : ICheckedRecord, IHoldsCoins
{
    private const long MostBet = 1_000_000_000_000_000;

    /// <summary>The round that the open bets belong to.</summary>
    public long Round { get; set; }

    /// <summary>Bets that are still to be paid.</summary>
    public List<TableBet> Open { get; set; } = [];

    long IHoldsCoins.Coins => Open.Sum(static bet => bet.Amount);

    /// <summary>How many rounds the player has won in a row; below 0, how many were lost.</summary>
    public int Streak { get; set; }

    /// <summary>The smallest stake of the streak.</summary>
    public long StreakStake { get; set; }

    /// <summary>What the streak has brought; below 0, what it has cost.</summary>
    public long StreakGain { get; set; }

    /// <summary>The last rounds that the player bet in, the newest first.</summary>
    public List<PlayedRound> History { get; set; } = [];

    public void Check()
    {
        if (Open.Exists(static bet => bet.Side < 1 || bet.Amount is < 1 or > MostBet)
            || History.Exists(static round => round is not { Draw: not null, Sides.Count: > 0 }))
            throw new JsonException("A table can't take these bets, or has played none.");
    }
}

/// <summary>What one round brought a player.</summary>
internal sealed record PlayedRound(long Round, DateTimeOffset Time, int[] Draw, IReadOnlyList<PlayedSide> Sides, long Balance);

/// <summary>What a player had on one side.</summary>
/// <param name="Prize">What was paid out, the matched stake included.</param>
internal sealed record PlayedSide(int Side, long Stake, long Refund, long Prize, long Jackpot = 0);
