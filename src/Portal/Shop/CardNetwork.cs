using HoaDang.Protocol;
using HoaDang.Protocol.Records;

namespace HoaDang.Portal.Shop;

/// <summary>A phone network in the shop: its buttons, and the switches that let players pay with its cards, get them, and pay by message.</summary>
/// <param name="Choice">Its button where a card is chosen.</param>
/// <param name="Tab">Its button above the prices.</param>
internal sealed record CardNetwork(
    TELCO_TYPE Type, string Choice, string Tab, Func<VersionFeature, FEATURE_STATUS> TopUp, Func<VersionFeature, FEATURE_STATUS> CashOut,
    Func<FeatureConfig, FEATURE_STATUS> Sms)
{
    /// <summary>In the order in which players see them.</summary>
    public static IReadOnlyList<CardNetwork> All { get; } =
    [
        new(TELCO_TYPE.VIETTEL, "btnSelectViettel", "btnVIettel",
            static on => on.CashInByViettelFeature, static on => on.CashOutByViettelFeature, static on => on.SmsByViettelFeature),
        new(TELCO_TYPE.MOBIFONE, "btnSelectMobi", "btnMobi",
            static on => on.CashInByMobiFeature, static on => on.CashOutByMobiFeature, static on => on.SmsByMobiFeature),
        new(TELCO_TYPE.VINAPHONE, "btnSelectVina", "btnVina",
            static on => on.CashInByVinaFeature, static on => on.CashOutByVinaFeature, static on => on.SmsByVinaFeature),
    ];
}
