namespace HoaDang.Protocol.Records;

/// <summary>How a fish server configures its game.</summary>
public sealed record GameDataConfigObject
{
    /// <summary>The roads of the fish: a JSON text of its own.</summary>
    public string PathFish { get; init; } = "";

    public IReadOnlyList<FishConfigModel> ListFishConfig { get; init; } = [];

    /// <summary>The client doesn't read them: the hub tells what is open.</summary>
    public IReadOnlyList<FeatureStatusModel> FeatureConfig { get; init; } = [];

    public IReadOnlyList<ItemConfig> ListItemConfig { get; init; } = [];
    public IReadOnlyList<JoinRoomConditionModel> ListRoomConfig { get; init; } = [];

    /// <summary>The rates of exchange, a <see cref="Fish.ConfigPayment"/> in JSON. The client doesn't read them.</summary>
    public string PaymentConfig { get; init; } = "";

    public SystemGameConfig SystemConfig { get; init; } = new();

    /// <summary>What share of the jackpot each gun takes; only the game with depth has it.</summary>
    public IReadOnlyList<BonusGunRateModel> JackpotBonusGunRate { get; init; } = [];

    /// <summary>The first condition that keeps a balance out of a room, or null when the player may enter.</summary>
    public JoinRoomConditionModel? FindUnmetCondition(FishRoomType room, long balance) =>
        ListRoomConfig.FirstOrDefault(condition => condition.RoomType == room && balance < condition.MinMoney);
}

/// <summary>One kind of fish.</summary>
public sealed record FishConfigModel
{
    public int FishType { get; init; }

    /// <summary>How many times the price of the bullet it pays.</summary>
    public int FishMulti { get; init; }

    public int FishSpeed { get; init; }
}

/// <summary>The share of a room's jackpot that a gun takes.</summary>
public sealed record BonusGunRateModel
{
    public FishRoomType RoomType { get; init; }
    public int GunType { get; init; }

    /// <summary>In per cent.</summary>
    public double BonusRate { get; init; }
}

/// <summary>One named switch of a fish game.</summary>
public sealed record FeatureStatusModel
{
    public string FeatureName { get; init; } = "";
    public FEATURE_STATUS FeatureStatus { get; init; }
}

/// <summary>One item that players use in a fish room.</summary>
public sealed record ItemConfig
{
    public int ItemId { get; init; }
    public string ItemName { get; init; } = "";
    public int MaxTotalItem { get; init; }

    /// <summary>The seconds for which one works.</summary>
    public int TimeEffect { get; init; }

    /// <summary>The seconds from one use to the next.</summary>
    public int TimeCooldown { get; init; }

    /// <summary>A number, not a text.</summary>
    public int ItemDescription { get; init; }
}

/// <summary>What a fish room asks of those who enter.</summary>
public sealed record JoinRoomConditionModel
{
    public FishRoomType RoomType { get; init; }

    /// <summary>The least fish balance.</summary>
    public long MinMoney { get; init; }
}

/// <summary>The constants of a fish game.</summary>
public sealed record SystemGameConfig
{
    public float GunRotationSpeed { get; init; }

    /// <summary>The seconds between two normal shots.</summary>
    public float TimeNormalShoot { get; init; }

    public int MaxCardCashOutInday { get; init; }
}

/// <summary>The fish room that a player is in.</summary>
public sealed record RoomProperties
{
    public long RoomId { get; init; }
    public FishRoomType RoomType { get; init; }

    /// <summary>How many times its price a shot costs here.</summary>
    public int RoomMulti { get; init; }
}
