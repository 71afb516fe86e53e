namespace HoaDang.Protocol.Records;

// The table of "Ba Cây": 0 is the banker, 1 Long, 2 Lân, 3 Quy, 4 Phụng.

/// <summary>The sides of "Ba Cây" as maps of bets name them.</summary>
public enum GOD_CARD_LOCATION_TYPE
{
    NONE = 0,
    AZURE_DRAGON = 1,
    WHITE_TIGER = 2,
    BLACK_TURTLE = 3,
    VERMILION_BIRD = 4,
}

/// <summary>What all players have bet in a round.</summary>
public sealed record GodCard_CurrentRoomInfo
{
    public long AzureDragon_TotalAccount { get; init; }
    public long AzureDragon_TotalBet { get; init; }
    public long WhiteTiger_TotalAccount { get; init; }
    public long WhiteTiger_TotalBet { get; init; }
    public long BlackTurtle_TotalAccount { get; init; }
    public long BlackTurtle_TotalBet { get; init; }
    public long VermilionBird_TotalAccount { get; init; }
    public long VermilionBird_TotalBet { get; init; }
}

/// <summary>The three cards of the banker or of a side.</summary>
public sealed record CardResult
{
    public long GameSessionId { get; init; }
    public int LocationId { get; init; }

    /// <summary>Their numbers from 0 to 51: "3,17,42".</summary>
    public string CardData { get; init; } = "";

    public string CardName { get; init; } = "";
    public int CardPoint { get; init; }
    public int CardRank { get; init; }

    /// <summary>1 if the side beats the banker.</summary>
    public int IsWin { get; init; }

    /// <summary>1 if the hand wins the jackpot.</summary>
    public int IsJackpot { get; init; }
}

/// <summary>All hands of a round.</summary>
public sealed record GodCard_CurrentResult
{
    public IReadOnlyList<CardResult> Results { get; init; } = [];
}

/// <summary>The player's own bets of the round.</summary>
public sealed record GodCard_BetOfAccountModel
{
    public IReadOnlyDictionary<GOD_CARD_LOCATION_TYPE, long> BetValues { get; init; } = new Dictionary<GOD_CARD_LOCATION_TYPE, long>();
    public int AccountID { get; init; }
    public long GameSessionID { get; init; }
}

/// <summary>What one side brought one player.</summary>
public sealed record ThreeCardAccountResult
{
    public int AccountId { get; init; }
    public string Nickname { get; init; } = "";
    public int BetType { get; init; }
    public int LocationId { get; init; }
    public long BetValue { get; init; }

    /// <summary>What the list of a round's bets shows as won.</summary>
    public long ZonAmount { get; init; }

    public long ZeniAmount { get; init; }
    public long PrizeValue { get; init; }
    public long JackpotPrizeValue { get; init; }
}

/// <summary>All bets of one round.</summary>
public sealed record ThreeCardGameResultModel
{
    public long GameSessionId { get; init; }
    public IReadOnlyList<ThreeCardAccountResult> ResultPrize { get; init; } = [];
}

/// <summary>One past round with all its hands.</summary>
public sealed record ThreeCardGameHistory
{
    public long Key { get; init; }
    public IReadOnlyList<CardResult> Value { get; init; } = [];

    /// <param name="side">0 for the banker.</param>
    public CardResult? HandOf(int side) => Value.FirstOrDefault(hand => hand.LocationId == side);
}

/// <summary>One of a player's own rounds.</summary>
public sealed record LogGameGodCardDetail
{
    public int UserId { get; init; }
    public string UserName { get; init; } = "";
    public string NickName { get; init; } = "";
    public long TurnId { get; init; }
    public long TotalBet { get; init; }
    public long Prize { get; init; }
    public long JackpotValue { get; init; }

    /// <summary>A list of <see cref="ThreeCardAccountResult"/> in JSON.</summary>
    public string BetData { get; init; } = "";

    /// <summary>A list of <see cref="CardResult"/> in JSON.</summary>
    public string Result { get; init; } = "";

    public long AccountBalance { get; init; }
    public DateTime CreatedAt { get; init; }
}

/// <summary>One of the day's best players.</summary>
public sealed record ThreeCardTopWinners
{
    public int AccountId { get; init; }
    public string Nickname { get; init; } = "";
    public long PrizeValue { get; init; }
}

/// <summary>A round in which a side has won the jackpot.</summary>
public sealed record ThreeCardJackpotWin
{
    public long GameSessionId { get; init; }
    public long LocationId { get; init; }
    public string CardName { get; init; } = "";
    public long TotalAccounts { get; init; }
    public long TotalBetValue { get; init; }
    public long TotalPrizeJackpot { get; init; }
}
