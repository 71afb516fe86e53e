namespace HoaDang.Protocol.Records;

/// <summary>One hand of mini poker; its cards are numbered 0 to 51.</summary>
public sealed record MiniPokerResult
{
    public int CardID1 { get; init; }
    public int CardID2 { get; init; }
    public int CardID3 { get; init; }
    public int CardID4 { get; init; }
    public int CardID5 { get; init; }
    public HAND_TYPE CardTypeID { get; init; }
}

/// <summary>One of a player's own hands of mini poker.</summary>
public sealed record LogGameMiniPokerDetail
{
    public int UserId { get; init; }
    public long TurnId { get; init; }
    public long TotalBet { get; init; }
    public long Prize { get; init; }

    /// <summary>A <see cref="MiniPokerResult"/> in JSON.</summary>
    public string ResultData { get; init; } = "";

    public long AccountBalance { get; init; }
    public DateTime CreatedAt { get; init; }
}

/// <summary>One great win of mini poker.</summary>
public sealed record MiniPokerTopWinnerData
{
    public long SpinID { get; init; }
    public DateTime CreatedTime { get; init; }
    public int AccountID { get; init; }
    public string Nickname { get; init; } = "";
    public int RoomID { get; init; }
    public long BetValue { get; init; }
    public HAND_TYPE CardTypeID { get; init; }
    public long PrizeValue { get; init; }
    public string CardResult { get; init; } = "";
}

/// <summary>The jackpot of one room of the mini slot.</summary>
public sealed record MiniSlotJackpotModel
{
    public int RoomId { get; init; }
    public long JackpotFund { get; init; }
}

/// <summary>One jackpot won in the mini slot.</summary>
public sealed record MiniSlotTopWinnerData
{
    public int AccountID { get; init; }
    public string Nickname { get; init; } = "";
    public int RoomID { get; init; }
    public long SpinID { get; init; }
    public long JackpotPrizeValue { get; init; }
    public DateTime CreatedTime { get; init; }
}

/// <summary>One great win of high-low.</summary>
public sealed record HilowTopWinnerData
{
    public int AccountID { get; init; }
    public string UserName { get; init; } = "";
    public int RoomID { get; init; }
    public int Type { get; init; }
    public long TurnID { get; init; }
    public long PrizeValue { get; init; }
    public DateTime CreatedTime { get; init; }
}

/// <summary>One step of a player's own game of high-low.</summary>
public sealed record LogGameHiLowDetail
{
    public int UserId { get; init; }
    public long TurnId { get; init; }
    public long TotalBet { get; init; }
    public int Step { get; init; }

    /// <summary>1 for higher, 0 for lower, -1 where nothing was guessed.</summary>
    public int BetLocation { get; init; }

    public int CardId { get; init; }
    public string CardData { get; init; } = "";
    public long Prize { get; init; }
    public long AccountBalance { get; init; }
    public DateTime CreatedAt { get; init; }
}
