using HoaDang.Protocol.Fish;

namespace HoaDang.Protocol.Records;

/// <summary>The game's data in one document, which its web service hands out.</summary>
public sealed record GameDataConfig
{
    public IReadOnlyList<LobbyNotification> LobbyNotifications { get; init; } = [];
    public GameLogicUrl UrlGameLogic { get; init; } = new();
    public FeatureConfig FeatureConfig { get; init; } = new();
    public IReadOnlyList<ItemConfig> ListItemConfig { get; init; } = [];
    public MiniGameConfig MiniGameConifg { get; init; } = new();
    public IReadOnlyList<RoomConfig> ListRoomConfig { get; init; } = [];
    public string TextNotifiAlterLogin { get; init; } = "";
    public long MinGoldToExchange { get; init; }

    // Only the fish servers send these.
    public string PathFish { get; init; } = "";
    public IReadOnlyList<GunConfigModel> ListGunRoom1Prices { get; init; } = [];
    public IReadOnlyList<GunConfigModel> ListGunRoom2Prices { get; init; } = [];
    public IReadOnlyList<FishConfigModel> ListFishConfig { get; init; } = [];
    public SystemGameConfig SystemGameConfig { get; init; } = new();
    public int MinValueShowShop { get; init; }
}

/// <summary>One message to the lobby.</summary>
public sealed record LobbyNotification
{
    private const int CharactersPerStep = 20;
    private const int LengthPerStep = 2500;

    public LobbyNotification()
    {
    }

    public LobbyNotification(string notify) =>
        (Notify, Length) = (notify, notify.Length / CharactersPerStep * LengthPerStep);

    public string Notify { get; init; } = "";
    public int Length { get; init; }
}

/// <summary>The addresses of the web service's calls.</summary>
public sealed record GameLogicUrl
{
    public string GetServerLogicAddress { get; init; } = "";
    public string CurrentJackpotRewardUrl { get; init; } = "";
    public string DaillyPlayUrl { get; init; } = "";
    public string ShopConfigUrl { get; init; } = "";
    public string ShopGetCaptchaUrl { get; init; } = "";
    public string ShopCheckCaptchaUrl { get; init; } = "";
    public string ShopTopupBalanceUrl { get; init; } = "";
    public string ShopTopupItemUrl { get; init; } = "";
    public string GetTelcoInfo { get; init; } = "";
    public string GetTelcoCashOutInfo { get; init; } = "";

    /// <summary>Gives the coin packs that are paid by text message.</summary>
    public string GetListProductSms { get; init; } = "";

    /// <summary>Takes an order for one of them.</summary>
    public string CreateSmsOrder { get; init; } = "";

    public string RankingTakeJackpot { get; init; } = "";
    public string RankingTakeBigFish { get; init; } = "";
    public string RankingTopWinner { get; init; } = "";
    public string GetTopStatisTakeJackpot { get; init; } = "";
    public string HistoryUrl { get; init; } = "";
    public string EventConfigUrl { get; init; } = "";
    public string ChangePasswordUrl { get; init; } = "";
    public string GetBillingHistory { get; init; } = "";
    public string FanpageUrl { get; init; } = "";
    public string WebShopUrl { get; init; } = "";
}

/// <summary>The switches of the game data; those that players meet are in <see cref="VersionFeature"/>.</summary>
public sealed record FeatureConfig
{
    public FEATURE_STATUS ShopFeature { get; init; }
    public FEATURE_STATUS PlayerHistoryFeature { get; init; }
    public FEATURE_STATUS NormalMode { get; init; }
    public FEATURE_STATUS BossMode { get; init; }
    public FEATURE_STATUS DaillyRewardFeature { get; init; }
    public FEATURE_STATUS MissionFeature { get; init; }
    public FEATURE_STATUS EventsStatus { get; init; }
    public FEATURE_STATUS OpenFanPageFeature { get; init; }
    public FEATURE_STATUS StoreFeature { get; init; }
    public FEATURE_STATUS CashInBySmsFeature { get; init; }
    public FEATURE_STATUS SmsByViettelFeature { get; init; }
    public FEATURE_STATUS SmsByVinaFeature { get; init; }
    public FEATURE_STATUS SmsByMobiFeature { get; init; }
    public FEATURE_STATUS CashinIngameFeature { get; init; }
    public FEATURE_STATUS CashinLobbyFeature { get; init; }
    public FEATURE_STATUS CashOutFeature { get; init; }
    public FEATURE_STATUS OpenNormalRoom1 { get; init; }
    public FEATURE_STATUS OpenNormalRoom2 { get; init; }
    public FEATURE_STATUS OpenNormalRoom3 { get; init; }
    public FEATURE_STATUS X2JackpotFeature { get; init; }
    public FEATURE_STATUS AdminChatFeature { get; init; }
    public FEATURE_STATUS OpenBattleRoom1 { get; init; }
    public FEATURE_STATUS OpenBattleRoom2 { get; init; }
    public FEATURE_STATUS OpenBattleRoom3 { get; init; }
    public FEATURE_STATUS BattleMode { get; init; }
    public FEATURE_STATUS CashInByCardFeature { get; init; }
    public FEATURE_STATUS CashInByIAPFeature { get; init; }
    public FEATURE_STATUS CashInByViettelFeature { get; init; }
    public FEATURE_STATUS CashInByVinaFeature { get; init; }
    public FEATURE_STATUS CashInByMobiFeature { get; init; }
    public FEATURE_STATUS CashInByGateFeature { get; init; }
    public FEATURE_STATUS CashOutByViettelFeature { get; init; }
    public FEATURE_STATUS CashOutByVinaFeature { get; init; }
    public FEATURE_STATUS CashOutByMobiFeature { get; init; }
    public FEATURE_STATUS CashOutByGateFeature { get; init; }
    public FEATURE_STATUS OnlineGiftFeature { get; init; }
    public FEATURE_STATUS GiftCodeFeature { get; init; }
    public FEATURE_STATUS NotifyLobbyFeautre { get; init; }
    public FEATURE_STATUS MailFeature { get; init; }
    public FEATURE_STATUS HistoryTabFeature { get; init; }
    public FEATURE_STATUS ConfirmQuestionFeature { get; init; }
}

/// <summary>The mini games' part of the game data.</summary>
public sealed record MiniGameConfig
{
    public MiniPokeConfig MiniPokeConfig { get; init; } = new();
}

/// <summary>The rooms of mini poker, and how many times the stake each hand pays.</summary>
public sealed record MiniPokeConfig
{
    public IReadOnlyList<Minipokeroom> ListRoom { get; init; } = [];
    public float RESULT_THUNG_PHA_SANH_DAI { get; init; }
    public float RESULT_THUNG_PHA_SANH { get; init; }
    public float RESULT_TU_QUY { get; init; }
    public float RESULT_CU_LU { get; init; }
    public float RESULT_THUNG { get; init; }
    public float RESULT_SANH { get; init; }
    public float RESULT_SAM_CO { get; init; }
    public float RESULT_HAI_DOI { get; init; }
    public float RESULT_DOI { get; init; }
    public float RESULT_BAI_CAO { get; init; }
}

/// <summary>One room of mini poker and its stake.</summary>
public sealed record Minipokeroom
{
    public int RoomTypeID { get; init; }
    public long TurnPrice { get; init; }
}

/// <summary>One room and the least balance to enter it.</summary>
public sealed record RoomConfig
{
    public int RoomId { get; init; }
    public string RoomName { get; init; } = "";
    public long MinMoney { get; init; }
}
