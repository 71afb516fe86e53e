using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Fish;

/// <summary>What a fish server tells its clients about the game.</summary>
internal static class FishSettings
{
    /// <summary>Ice, fast fire, target lock.</summary>
    public static IReadOnlyList<ItemConfig> Items { get; } =
    [
        new() { ItemId = 1, ItemName = "Băng", MaxTotalItem = 9, TimeEffect = 10, TimeCooldown = 30 },
        new() { ItemId = 2, ItemName = "Tốc độ", MaxTotalItem = 9, TimeEffect = 15, TimeCooldown = 30 },
        new() { ItemId = 3, ItemName = "Khóa mục tiêu", MaxTotalItem = 9, TimeEffect = 20, TimeCooldown = 30 },
    ];

    /// <summary>One after the other.</summary>
    public static IReadOnlyList<QuestItem> Quests { get; } =
    [
        new() { FishType = 1, Goal = 20, Reward = 5_000 },
        new() { FishType = 3, Goal = 20, Reward = 10_000 },
        new() { FishType = 5, Goal = 15, Reward = 15_000 },
        new() { FishType = 8, Goal = 10, Reward = 20_000 },
        new() { FishType = 10, Goal = 10, Reward = 30_000 },
        new() { FishType = 12, Goal = 5, Reward = 40_000 },
        new() { FishType = 14, Goal = 3, Reward = 50_000 },
        new() { FishType = 17, Goal = 1, Reward = 100_000 },
    ];

    public static GunPrices Guns { get; } = new(Prices, Prices, Prices, Prices);

    public static GunJackpotShares JackpotShares { get; } = new(
        [.. FishOdds.GunPrices.Select(static (_, at) => new GunTakeJackpotPercentModel { GunId = at + 1, TakeJackpotPercent = 100 })]);

    public static FishGameData GameData { get; } = new(Lz4Text.Encode(ServerJson.Write(new GameDataConfigObject
    {
        PathFish = SeaMap.Text,
        ListFishConfig =
        [
            .. FishKind.All.Append(FishKind.JackpotFish)
                .Select(static kind => new FishConfigModel { FishType = kind.Type, FishMulti = kind.Multiple, FishSpeed = kind.Speed }),
        ],
        ListItemConfig = Items,
        ListRoomConfig =
        [
            .. new[] { FishRoomType.ROOM_TYPE_1, FishRoomType.ROOM_TYPE_2, FishRoomType.ROOM_TYPE_3 }
                .Select(static room => new JoinRoomConditionModel { RoomType = room, MinMoney = MinimumOf(room) }),
        ],
        PaymentConfig = ServerJson.Write(new ConfigPayment { BuyIn = 1, BuyOut = 1 }),
        SystemConfig = new() { GunRotationSpeed = 10, TimeNormalShoot = 0.25f },
    })));

    private static IReadOnlyList<GunConfigModel> Prices =>
        [.. FishOdds.GunPrices.Select(static (price, at) => new GunConfigModel { GunId = at + 1, BulletPrice = price })];

    /// <summary>How many times the guns' prices a shot costs in a room.</summary>
    public static int MultipleOf(FishRoomType room) => room switch
    {
        FishRoomType.ROOM_TYPE_1 => 1,
        FishRoomType.ROOM_TYPE_2 => 10,
        FishRoomType.ROOM_TYPE_3 => 100,
        _ => throw new RefusedException(Texts.ComingSoon),
    };

    public static long MinimumOf(FishRoomType room) => room switch
    {
        FishRoomType.ROOM_TYPE_2 => 100_000,
        FishRoomType.ROOM_TYPE_3 => 1_000_000,
        _ => 100,
    };

    public static AccountQuestInfo Progress(FishPurse purse) => new()
    {
        CurrentLevel = purse.QuestLevel,
        CurrentGoal = purse.QuestCatch,
        IsSuccessed = purse.QuestLevel >= Quests.Count ? 1 : 0,
    };
}
