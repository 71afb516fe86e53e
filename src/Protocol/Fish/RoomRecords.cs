using System.Text.Json.Serialization;

namespace HoaDang.Protocol.Fish;

/// <summary>A player at his seat.</summary>
public sealed record ActorProperties
{
    [JsonRequired]
    public int AccountId { get; init; }

    public string UserName { get; init; } = "";
    public string NickName { get; init; } = "";
    public long AccountBalance { get; init; }
    public int CurrentGunId { get; init; }

    /// <summary>The share of a full charge that his shots have gathered.</summary>
    public float EnergyPointRate { get; init; }

    public int SittingId { get; init; }
}

/// <summary>A player in a battle.</summary>
public sealed record BattleActorProperties
{
    /// <summary>What his shots in the battle are paid from.</summary>
    public long BattleActorBalance { get; init; }

    public long BattleActorScore { get; init; }
    public ActorProperties ActorProperties { get; init; } = new();
}

/// <summary>A fish, and the road that it swims.</summary>
public sealed record FishProperties
{
    public int FishId { get; init; }
    public int FishType { get; init; }

    /// <summary>When it begins its road, as <see cref="FishTime"/> writes it.</summary>
    public string CreateTime { get; init; } = "";

    /// <summary>The number of its road.</summary>
    public int PathId { get; init; }

    /// <summary>How many times the road's time it takes.</summary>
    public int FishSpeed { get; init; }

    /// <summary>Bends its road further.</summary>
    public int Radius { get; init; }

    /// <summary>The end of the ice that lay on the room when the fish were sent; long past without ice.</summary>
    [JsonConverter(typeof(ClockReading))]
    public DateTime UnTimeSkipDate { get; init; }

    /// <summary>The start of that ice.</summary>
    [JsonConverter(typeof(ClockReading))]
    public DateTime StartTimeSkipDate { get; init; }

    /// <summary>How long it has been frozen before.</summary>
    public int TotalSkipTimeMinisecond { get; init; }
}

/// <summary>How many of each item a player has.</summary>
public sealed record ItemModel
{
    public const int Ice = 1;
    public const int FastFire = 2;
    public const int TargetLock = 3;

    public int AccountId { get; init; }

    /// <summary>Of <see cref="Ice"/>.</summary>
    public int Item1Amount { get; init; }

    /// <summary>Of <see cref="FastFire"/>.</summary>
    public int Item2Amount { get; init; }

    /// <summary>Of <see cref="TargetLock"/>.</summary>
    public int Item3Amount { get; init; }
}

/// <summary>Something that all in the room shall hear.</summary>
public sealed record NotifyData
{
    public DateTime CreateTime { get; init; }
    public string NickName { get; init; } = "";

    public FishNewsKind NoticationType { get; init; }
    public long Reward { get; init; }
}

/// <summary>What <see cref="NotifyData"/> tells of.</summary>
public enum FishNewsKind
{
    NONE = 0,
    GREAT_FISH = 1,
    BOMB_FISH = 2,
    JACKPOT = 3,
    HOUSE = 4,
}

/// <summary>What a shot of a gun costs, before the room multiplies it.</summary>
public sealed record GunConfigModel
{
    public int GunId { get; init; }
    public long BulletPrice { get; init; }
}

/// <summary>The share of the jackpot that a gun takes.</summary>
public sealed record GunTakeJackpotPercentModel
{
    public int GunId { get; init; }
    public double TakeJackpotPercent { get; init; }
}

/// <summary>How far a player has come in the quests.</summary>
public sealed record AccountQuestInfo
{
    /// <summary>The kind of fish that counts now.</summary>
    public int CurrentLevel { get; init; }

    /// <summary>How many of it were caught.</summary>
    public int CurrentGoal { get; init; }

    public int IsSuccessed { get; init; }
}

/// <summary>One quest: so many fish of a kind.</summary>
public sealed record QuestItem
{
    public int FishType { get; init; }
    public int Goal { get; init; }
    public long Reward { get; init; }
}

/// <summary>How a battle has ended for a player.</summary>
public enum BattleResult
{
    NONE = 0,
    WIN = 1,
    DRAW = 2,
    LOSE = 3,
}

/// <summary>What a line of the room's chat holds.</summary>
public enum ChatKind
{
    NONE = 0,
    CONTENT = 1,
    EMOTICON = 2,
}
