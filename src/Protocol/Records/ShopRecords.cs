namespace HoaDang.Protocol.Records;

/// <summary>A phone card of one network and value in a price list.</summary>
public interface ICardPrice
{
    /// <summary>The network, as <see cref="TelcoNames"/> has it.</summary>
    string NspName { get; }

    long CardAmount { get; }
}

public static class CardPriceSearch
{
    /// <summary>The prices of one network, in their order.</summary>
    public static IEnumerable<T> Of<T>(this IEnumerable<T> prices, TELCO_TYPE network)
        where T : ICardPrice => prices.Where(price => price.NspName == TelcoNames.Of(network));

    /// <summary>The price of one card; none if it can't be had.</summary>
    public static T? Find<T>(this IEnumerable<T> prices, TELCO_TYPE network, long value)
        where T : class, ICardPrice => prices.Of(network).LastOrDefault(price => price.CardAmount == value);
}

/// <summary>What a phone card of one network and value brings.</summary>
public sealed record CardCashinModel : ICardPrice
{
    public string NspName { get; init; } = "";

    public long CardAmount { get; init; }
    public long DefaultGoldBonus { get; init; }
    public bool Status { get; init; }
    public DateTime StartEventTime { get; init; }
    public DateTime EndEventTime { get; init; }

    /// <summary>The extra coins between the two event times.</summary>
    public long EventGoldBonus { get; init; }

    public long CoinsAt(DateTimeOffset time) =>
        DefaultGoldBonus + (ServerTime.IsWithin(time, StartEventTime, EndEventTime) ? EventGoldBonus : 0);
}

/// <summary>What a phone card of one network and value costs.</summary>
public sealed record CashOutCard : ICardPrice
{
    public int NspType { get; init; }
    public string NspName { get; init; } = "";
    public long CardAmount { get; init; }
    public long GoldAmount { get; init; }
    public bool Status { get; init; }
}

/// <summary>One phone card that the player has sent or bought.</summary>
public sealed record LogCashIn
{
    public int UserId { get; init; }
    public TELCO_TYPE NspType { get; init; }
    public string Serial { get; init; } = "";
    public int CardAmount { get; init; }
    public CardTask State { get; init; }
    public DateTime CreatedAt { get; init; }
}

/// <summary>How far a phone card has come.</summary>
public enum CardTask
{
    NONE = 0,
    PEDING = 1, // is still being checked
    SUCCESS = 2,
    FAIL = 3,
}

/// <summary>One agent with whom players exchange coins.</summary>
public sealed record AgentInfo
{
    public int AgentId { get; init; }
    public string AgentNickName { get; init; } = "";
    public string AgentName { get; init; } = "";
    public string PhoneNumber { get; init; } = "";
    public string Address { get; init; } = "";
    public string Facebook { get; init; } = "";
}

/// <summary>The fee between two tiers: agents are 0, 1 or 2, everybody else is -1.</summary>
public sealed record TransferRate
{
    public int SenderTier { get; init; }
    public int ReceiverTier { get; init; }
    public decimal DisplayRate { get; init; }
}

/// <summary>One product of the store.</summary>
public sealed record IAPConfigModel
{
    public string ProductId { get; init; } = "";
    public int GoldReward { get; init; }
    public double UsdCost { get; init; }
    public double VndCost { get; init; }
    public int Bonus { get; init; }
    public string ItemName { get; init; } = "";
    public string Description { get; init; } = "";
}

/// <summary>One pack of coins that is paid by text message.</summary>
public sealed record TopupSmsConfig
{
    public string SmsCode { get; init; } = "";
    public long GoldBonus { get; init; }
    public long MoneyVndCost { get; init; }
    public double BonusPercent { get; init; }
}

/// <summary>The order of a pack: the message that pays for it.</summary>
public sealed record SmsOrder
{
    public string Content { get; init; } = "";
}

/// <summary>One movement of a player's balance.</summary>
/// <remarks>Players read the <see cref="Code"/> of what a game has changed, and of all else <see cref="Reason"/> and <see cref="Description"/>.</remarks>
public sealed record LogGold
{
    public int UserId { get; init; }
    public string UserName { get; init; } = "";
    public string NickName { get; init; } = "";
    public bool IsBot { get; init; }
    public string Reason { get; init; } = "";
    public string Description { get; init; } = "";
    public GAME_CODE GameCode { get; init; }
    public long TurnId { get; init; }
    public long Before { get; init; }

    /// <summary>What the balance gained, or lost when negative.</summary>
    public long Golds { get; init; }

    public long After { get; init; }
    public string Ip { get; init; } = "";
    public DateTime CreatedAt { get; init; }
    public TRANSACTION_TYPE Code { get; init; }
    public int PlatformId { get; init; }
    public int MerchantId { get; init; }
}
