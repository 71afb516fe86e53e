namespace HoaDang.Protocol.Records;

/// <summary>What one of the greatest winners has won.</summary>
public sealed record TopWinData
{
    public int AccountId { get; init; }
    public long Profit { get; init; }
    public DateTime WriteDate { get; init; }
    public string NickName { get; init; } = "";
}

/// <summary>One jackpot and who took it; the game goes by its name.</summary>
public sealed record TopJackpotData
{
    public int RankingType { get; init; }
    public string GameType { get; init; } = "";
    public string NickName { get; init; } = "";
    public long RewardMoney { get; init; }
    public DateTime CreateDate { get; init; }
}

/// <summary>One jackpot and who took it; the game goes by its code.</summary>
public sealed record TopTakeJackpotModel
{
    public int RankingType { get; init; }
    public int GameType { get; init; }
    public string NickName { get; init; } = "";
    public long RewardMoney { get; init; }
    public DateTime CreateDate { get; init; }
}

/// <summary>A player's place among those who took the most from jackpots.</summary>
public sealed record TopWinJackpotData
{
    public int TopId { get; init; }
    public string NickName { get; init; } = "";
    public long TotalMoney { get; init; }
}

/// <summary>All that a player has taken from jackpots.</summary>
public sealed record TrackingTopTakeJackpot
{
    public string NickName { get; init; } = "";
    public long TotalMoney { get; init; }
}
