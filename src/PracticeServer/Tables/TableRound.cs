namespace HoaDang.PracticeServers.Tables;

/// <summary>A round as it is stored: the crowd's bets come again from the seed.</summary>
internal sealed record TableRound(long Id, DateTimeOffset Began, int Seed)
{
    /// <summary>What was drawn; null while the round takes bets.</summary>
    public int[]? Draw { get; init; }

    /// <summary>The jackpot that it has paid.</summary>
    public long Jackpot { get; init; }

    /// <summary>The players' bets, once the round is over. Until then they are kept with the players' balances.</summary>
    public IReadOnlyList<TableBet> Bets { get; init; } = [];
}
