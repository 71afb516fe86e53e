using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Fish;

/// <summary>What a fish server tells its clients about the game.</summary>
internal sealed class FishSettings(FishGameRules rules)
{
    private static readonly FishRoomType[] Rooms = [FishRoomType.ROOM_TYPE_1, FishRoomType.ROOM_TYPE_2, FishRoomType.ROOM_TYPE_3, FishRoomType.OFFLINE];

    /// <summary>Ice, fast fire, target lock.</summary>
    public static IReadOnlyList<ItemConfig> Items { get; } =
    [
        new() { ItemId = ItemModel.Ice, ItemName = "Băng", MaxTotalItem = 9, TimeEffect = 10, TimeCooldown = 30 },
        new() { ItemId = ItemModel.FastFire, ItemName = "Tốc độ", MaxTotalItem = 9, TimeEffect = 15, TimeCooldown = 30 },
        new() { ItemId = ItemModel.TargetLock, ItemName = "Khóa mục tiêu", MaxTotalItem = 9, TimeEffect = 20, TimeCooldown = 30 },
    ];

    /// <summary>One after the other, one for each kind of fish.</summary>
    public static IReadOnlyList<QuestItem> Quests { get; } =
    [
        .. SeaKind.Normal.Select(static kind => new QuestItem
        {
            FishType = kind.Type,
            Goal = Math.Max(2, 30 - (kind.Type * 5 / 3)),
            Reward = kind.Type * 2_000,
        }),
    ];

    public GunPrices Guns { get; } = new(Prices(rules, 1), Prices(rules, 10), Prices(rules, 100), Prices(rules, 1));

    public GunJackpotShares JackpotShares { get; } = new(
        [.. rules.GunPrices.Select((price, at) => new GunTakeJackpotPercentModel { GunId = at + 1, TakeJackpotPercent = rules.JackpotShareOf(price) })]);

    public FishGameData GameData { get; } = new(Lz4Text.Encode(ServerJson.Write(new GameDataConfigObject
    {
        PathFish = rules.Map.Text,
        ListFishConfig =
        [
            .. rules.Kinds.Select(static kind => new FishConfigModel { FishType = kind.Type, FishMulti = kind.Multiple, FishSpeed = kind.Speed }),
        ],
        ListItemConfig = Items,
        ListRoomConfig =
        [
            .. Rooms.Select(static room => new JoinRoomConditionModel { RoomType = room, MinMoney = MinimumOf(room) }),
        ],
        PaymentConfig = ServerJson.Write(new ConfigPayment { BuyIn = 1, BuyOut = 1 }),
        SystemConfig = new() { GunRotationSpeed = 10, TimeNormalShoot = 0.25f },
        JackpotBonusGunRate = rules.Terms.HasJackpotShares
            ? [.. Rooms.SelectMany(room => rules.GunPrices.Select((price, at) =>
                new BonusGunRateModel { RoomType = room, GunType = at + 1, BonusRate = rules.JackpotShareOf(price) }))]
            : [],
    })));

    /// <summary>How many times the prices of the first room guns cost in another one.</summary>
    public static int MultipleOf(FishRoomType room) => room switch
    {
        FishRoomType.ROOM_TYPE_1 or FishRoomType.OFFLINE => 1,
        FishRoomType.ROOM_TYPE_2 => 10,
        FishRoomType.ROOM_TYPE_3 => 100,
        _ => throw new RefusedException(Texts.ComingSoon),
    };

    public static long MinimumOf(FishRoomType room) => room switch
    {
        FishRoomType.ROOM_TYPE_2 => 100_000,
        FishRoomType.ROOM_TYPE_3 => 1_000_000,
        FishRoomType.OFFLINE => 0,
        _ => 100,
    };

    public static AccountQuestInfo Progress(FishPurse purse) => new()
    {
        CurrentLevel = purse.QuestLevel + 1,
        CurrentGoal = purse.QuestCatch,
    };

    private static IReadOnlyList<GunConfigModel> Prices(FishGameRules rules, int multiple) =>
        [.. rules.GunPrices.Select((price, at) => new GunConfigModel { GunId = at + 1, BulletPrice = price * multiple })];
}
