using HoaDang.Protocol;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Lobby;

/// <summary>What players may use.</summary>
internal static class FeatureSwitches
{
    private const FEATURE_STATUS Open = FEATURE_STATUS.Open;

    public static VersionGame Games { get; } = new()
    {
        GameGeekFeature = Open,
        GameFarmFeature = Open,
        GameCowboyFeature = Open,
        GameZodevuzFeature = Open,
        GameMiniSlotFeature = Open,
        GameMinipokerFeature = Open,
        GameTxFeature = Open,
        GameHiloFeature = Open,
        GameDezuVivizeFeature = Open,
        GameCowboy2Feature = Open,
        GameFarm2Feature = Open,
        GameOracleFeature = Open,
        GameTaiXiu2Feature = Open,
    };

    public static VersionFeature Features { get; } = new()
    {
        RegisterFeature = Open,
        LoginFBFeature = FEATURE_STATUS.Close, // There is no network to ask on a player's own machine.
        BannerFeature = Open,

        // Despite its name this one governs the news line.
        AdminChatFeature = Open,

        // These two only say whether their buttons are there.
        CashinLobbyFeature = Open,
        MailFeature = Open,

        ShopFeature = Open,
        CashInByCardFeature = Open,
        CashInByIAPFeature = Open,
        CashInBySmsFeature = Open,
        CashInByViettelFeature = Open,
        CashInByVinaFeature = Open,
        CashInByMobiFeature = Open,
        SmsByViettelFeature = Open,
        SmsByVinaFeature = Open,
        SmsByMobiFeature = Open,
        CashOutLobbyFeature = Open,
        CashOutFeature = Open,
        CashOutByViettelFeature = Open,
        CashOutByVinaFeature = Open,
        CashOutByMobiFeature = Open,
        PlayerHistoryFeature = Open,
        TransferFeature = Open,
        DaillySpinFeature = Open,
        GiftFeature = Open,
        OpenFanPageFeature = Open,
        OpenCallHotlineFeature = Open,
        SafeFeature = Open,
        BanCaChangeGoldFeature = Open,
        BanCaRoomTrialFeature = Open,
        BanCaRankingFeature = Open,
        BanCaHistoryFeature = Open,
        BanCaRoom1Feature = Open,
        BanCaRoom2Feature = Open,
        BanCaRoom3Feature = Open,
    };
}
