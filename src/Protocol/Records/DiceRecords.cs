using System.Text.Json.Serialization;

namespace HoaDang.Protocol.Records;

// Both dice games say the same, so their records are the same. Sides: 1 Xỉu (small), 2 Tài (big); the second game also has
// 3 Lẻ (odd) and 4 Chẵn (even). The first game's names speak of one bet; the second one's begin with the pair of sides:
// "Sicbo" for small and big, "Parity" for odd and even. Each game leaves the other one's names out.

/// <summary>The dice of a round; without a winner there is no result.</summary>
public sealed record Dice_CurrentResult
{
    public int Dice1 { get; init; }
    public int Dice2 { get; init; }
    public int Dice3 { get; init; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public int LocationIDWin { get; init; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public int SicboLocationIDWin { get; init; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public int ParityLocationIDWin { get; init; }

    /// <summary>The winner of small and big, in either game.</summary>
    [JsonIgnore]
    public int Winner => LocationIDWin + SicboLocationIDWin;
}

/// <summary>What all players have bet in a round.</summary>
public sealed record Dice_CurrentRoomInfo
{
    public int TotalAccount1 { get; init; }
    public long TotalBetValue1 { get; init; }
    public int TotalAccount2 { get; init; }
    public long TotalBetValue2 { get; init; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public int TotalAccount3 { get; init; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public long TotalBetValue3 { get; init; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public int TotalAccount4 { get; init; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public long TotalBetValue4 { get; init; }

    /// <summary>How many players have bet on a side, and how much.</summary>
    public (int Players, long Sum) Of(int side) => side switch
    {
        1 => (TotalAccount1, TotalBetValue1),
        2 => (TotalAccount2, TotalBetValue2),
        3 => (TotalAccount3, TotalBetValue3),
        _ => (TotalAccount4, TotalBetValue4),
    };
}

/// <summary>The player's own stakes in a round.</summary>
public sealed record Dice_BetOfAccountModel
{
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public int LocationID { get; init; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public long BetValue { get; init; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public int SicboLocationID { get; init; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public long SicboBetValue { get; init; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public int ParityLocationID { get; init; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public long ParityBetValue { get; init; }

    public int AccountID { get; init; }
    public long GameSessionID { get; init; }
}

/// <summary>What a round brought the player. Bets are without what was given back; prizes are what was paid out, the stake included.</summary>
public sealed record Dice_AccountHistory
{
    public int AccountId { get; init; }
    public long GameSessionId { get; init; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public long BetValue { get; init; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public long RefundValue { get; init; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public long PrizeValue { get; init; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public long SicboBetValue { get; init; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public long SicboRefundValue { get; init; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public long SicboPrizeValue { get; init; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public long ParityBetValue { get; init; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public long ParityRefundValue { get; init; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public long ParityPrizeValue { get; init; }

    public string Result { get; init; } = "";

    [JsonIgnore]
    public long Bet => BetValue + SicboBetValue + ParityBetValue;

    [JsonIgnore]
    public long Refund => RefundValue + SicboRefundValue + ParityRefundValue;

    [JsonIgnore]
    public long Prize => PrizeValue + SicboPrizeValue + ParityPrizeValue;

    /// <summary>Less than 0 is a loss.</summary>
    [JsonIgnore]
    public long Won => Prize - Bet;

    /// <summary>Adds what was told later of the same round.</summary>
    public Dice_AccountHistory With(Dice_AccountHistory more) => this with
    {
        BetValue = Math.Max(BetValue, more.BetValue),
        RefundValue = Math.Max(RefundValue, more.RefundValue),
        PrizeValue = Math.Max(PrizeValue, more.PrizeValue),
        SicboBetValue = Math.Max(SicboBetValue, more.SicboBetValue),
        SicboRefundValue = Math.Max(SicboRefundValue, more.SicboRefundValue),
        SicboPrizeValue = Math.Max(SicboPrizeValue, more.SicboPrizeValue),
        ParityBetValue = Math.Max(ParityBetValue, more.ParityBetValue),
        ParityRefundValue = Math.Max(ParityRefundValue, more.ParityRefundValue),
        ParityPrizeValue = Math.Max(ParityPrizeValue, more.ParityPrizeValue),
    };
}

/// <summary>One past round.</summary>
public sealed record Dice_GameHistory
{
    public long GameSessionID { get; init; }
    public int Dice1 { get; init; }
    public int Dice2 { get; init; }
    public int Dice3 { get; init; }
    public int DiceSum => Dice1 + Dice2 + Dice3;

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public int LocationIDWin { get; init; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public int SicboLocationIDWin { get; init; }

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public int ParityLocationIDWin { get; init; }

    /// <summary>The winner of small and big, in either game.</summary>
    [JsonIgnore]
    public int Winner => LocationIDWin + SicboLocationIDWin;
}

/// <summary>One of the day's best players.</summary>
public sealed record Dice_TopDailyWinner
{
    public int AccountID { get; init; }
    public string Username { get; init; } = "";
    public long PrizeValue { get; init; }
}

/// <summary>One bet of a past round.</summary>
public sealed record Dice_BetDetail
{
    public string Nickname { get; init; } = "";
    public int LocationID { get; init; }
    public long BetValue { get; init; }
    public long RefundValue { get; init; }
    public DateTime CreatedTime { get; init; }
}

/// <summary>One line of the chat.</summary>
public sealed record Dice_Chat
{
    public int VipLevel { get; init; }
    public string Nickname { get; init; } = "";
    public string ChatContent { get; init; } = "";
}

/// <summary>One of a player's own rounds of the first game.</summary>
public sealed record LogGameTaiXiuDetail
{
    public int UserId { get; init; }
    public long TurnId { get; init; }
    public long TotalBet { get; init; }
    public int BetLocation { get; init; }
    public string Result { get; init; } = "";
    public long Prize { get; init; }
    public long Refund { get; init; }
    public long AccountBalance { get; init; }
    public DateTime CreatedAt { get; init; }
}

/// <summary>One of a player's own rounds of the second game.</summary>
public sealed record LogGameTaiXiu2Detail
{
    public int UserId { get; init; }
    public string UserName { get; init; } = "";
    public string NickName { get; init; } = "";
    public long TurnId { get; init; }
    public long TotalBet { get; init; }
    public long Prize { get; init; }
    public long Refund { get; init; }
    public int SicboBetLocation { get; init; }
    public int ParityBetLocation { get; init; }
    public string Result { get; init; } = "";

    /// <summary>The change of the account, so a bet is negative.</summary>
    public long SicboBet { get; init; }

    public long SicboPrize { get; init; }
    public long SicboRefund { get; init; }

    /// <summary>The change of the account, so a bet is negative.</summary>
    public long ParityBet { get; init; }

    public long ParityPrize { get; init; }
    public long ParityRefund { get; init; }
    public long AccountBalance { get; init; }
    public DateTime CreatedAt { get; init; }
}

/// <summary>How often in a row the player has won or lost.</summary>
public sealed record Dice_AccountChain
{
    public int AccountId { get; init; }

    /// <summary>Whether these are wins.</summary>
    public bool Type { get; init; }

    public int Count { get; init; }
    public long Amount { get; init; }
    public bool IsTakeChain { get; init; }

    /// <summary>False when the server could not tell.</summary>
    public bool IsResponse { get; init; }
}

/// <summary>Tells everybody about the award for a long chain.</summary>
public sealed record Dice_AccountChainExtend
{
    public int AccountId { get; init; }
    public string Nickname { get; init; } = "";

    /// <summary>Whether it was a chain of wins.</summary>
    public bool Type { get; init; }

    public long Amount { get; init; }
}
