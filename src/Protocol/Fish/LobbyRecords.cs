using System.Text.Json.Serialization;

namespace HoaDang.Protocol.Fish;

/// <summary>A player's account at a fish server.</summary>
public sealed record FishAccount
{
    public string Username { get; init; } = "";
    public string NickName { get; init; } = "";

    /// <summary>The coins with which he hunts.</summary>
    public long IngameBalance { get; init; }

    [JsonRequired]
    public int AccountId { get; init; }

    public int MerchantId { get; init; }
    public int SourceId { get; init; }
    public string RemoteId { get; init; } = "";
    public string PhoneNumber { get; init; } = "";
}

/// <summary>Somebody who sells coins, and what he says of himself.</summary>
public sealed record AgentInfoModel
{
    public int AccountId { get; init; }
    public string NickName { get; init; } = "";

    /// <summary>The name of the business; empty if he has none.</summary>
    public string AgentName { get; init; } = "";

    public string PhoneNumber { get; init; } = "";
    public string Address { get; init; } = "";
    public string Description { get; init; } = "";
}

/// <summary>What a phone card brings.</summary>
public sealed record FishCardRate
{
    [JsonPropertyName("NSPType")]
    public TELCO_TYPE Network { get; init; }

    public long CardAmount { get; init; }
    public double BonusPercent { get; init; }

    /// <summary>The coins, with the bonus.</summary>
    public long GoldBonus { get; init; }
}

/// <summary>A line of the lobby's chat.</summary>
public sealed record ChatObject
{
    public string NickName { get; init; } = "";
    public DateTime ChatTime { get; init; }
    public string Content { get; init; } = "";
}

/// <summary>A line of the history of hunting.</summary>
public sealed record AccountLogModel
{
    public string Nickname { get; init; } = "";
    public long NewAccountBalance { get; init; }
    public string ActionDescription { get; init; } = "";
    public DateTime DateTime { get; init; }
}

/// <summary>A line of the history of coins that came and went.</summary>
public sealed record BillingLogModel
{
    /// <summary>The <see cref="Description"/> of coins that came.</summary>
    public const string CashIn = "Cash In";

    /// <summary>The same of coins that went.</summary>
    public const string CashOut = "Cash Out";

    public DateTime DateTime { get; init; }
    public long BeforeActionBalance { get; init; }
    public long AfterActionBalance { get; init; }
    public long ActionMoney { get; init; }
    public string Description { get; init; } = "";
}

/// <summary>Somebody who has taken a jackpot.</summary>
public sealed record TopTakeJackpotModel
{
    public int RankingType { get; init; }
    public int GameType { get; init; }
    public int GunType { get; init; }
    public string NickName { get; init; } = "";
    public long RewardMoney { get; init; }
    public DateTime CreateDate { get; init; }
}

/// <summary>What somebody has won in all.</summary>
public sealed record TrackingTopTakeJackpot
{
    public string NickName { get; init; } = "";
    public long TotalMoney { get; init; }
}

/// <summary>What coins cost in hunting coins, and the other way round.</summary>
public sealed record ConfigPayment
{
    [JsonPropertyName("buy_in")]
    public float BuyIn { get; init; }

    [JsonPropertyName("buy_out")]
    public float BuyOut { get; init; }
}

/// <summary>An event, and when it runs in each kind of room.</summary>
public sealed record EventConfigModel
{
    public int EventId { get; init; }
    public string EventName { get; init; } = "";
    public string Description { get; init; } = "";

    /// <summary>The client doesn't read it.</summary>
    public string RewardConfig { get; init; } = "";

    public DateTime StartDate { get; init; }

    [JsonConverter(typeof(ClockReading))]
    public DateTime EndDate { get; init; }

    public IReadOnlyDictionary<FishRoomType, IReadOnlyList<EventPeriod>> PeriodTime { get; init; } = new Dictionary<FishRoomType, IReadOnlyList<EventPeriod>>();

    /// <summary>Whether it runs in a room at a time of day.</summary>
    /// <param name="wait">How long until it does, today; nothing if it no longer will.</param>
    public bool IsOn(FishRoomType room, TimeSpan time, out TimeSpan wait)
    {
        wait = TimeSpan.Zero;
        var periods = PeriodTime.GetValueOrDefault(room, []);
        for (var i = 0; i < periods.Count; i++)
        {
            var period = periods[i];
            if (period.Start < time && time < period.End)
                return true;
            if (period.Start > time && (wait == TimeSpan.Zero || period.Start - time < wait))
                wait = period.Start - time;
        }

        return false;
    }
}

/// <summary>Two times of a day, by the portal's clock.</summary>
public sealed record EventPeriod
{
    public TimeSpan Start { get; init; }
    public TimeSpan End { get; init; }
}

/// <summary>A player's place in an event.</summary>
public sealed record EventTopUserModel
{
    public string Position { get; init; } = "";
    public int AccountId { get; init; }
    public string UserName { get; init; } = "";
    public string NickName { get; init; } = "";
    public string Point { get; init; } = "";
    public string Reward { get; init; } = "";
}
