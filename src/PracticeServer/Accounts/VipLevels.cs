using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Accounts;

/// <summary>What each VIP level asks and gives.</summary>
internal static class VipLevels
{
    /// <summary>How many coins a player bets for one VIP point.</summary>
    public const long CoinsPerPoint = 10_000;

    /// <summary>The level from which players may exchange VIP points.</summary>
    public const int ExchangeLevel = 2;

    public static IReadOnlyList<VipConfig> All { get; } =
    [
        new() { VipLevel = 1, VipPoint = 0, PercentChangeVSao = 10, BonusGoldMonth = 0 },
        new() { VipLevel = 2, VipPoint = 500, PercentChangeVSao = 20, BonusGoldMonth = 50_000 },
        new() { VipLevel = 3, VipPoint = 2_000, PercentChangeVSao = 30, BonusGoldMonth = 100_000 },
        new() { VipLevel = 4, VipPoint = 8_000, PercentChangeVSao = 40, BonusGoldMonth = 250_000 },
        new() { VipLevel = 5, VipPoint = 30_000, PercentChangeVSao = 50, BonusGoldMonth = 500_000 },
        new() { VipLevel = 6, VipPoint = 100_000, PercentChangeVSao = 60, BonusGoldMonth = 1_000_000 },
        new() { VipLevel = 7, VipPoint = 300_000, PercentChangeVSao = 70, BonusGoldMonth = 2_500_000 },
        new() { VipLevel = 8, VipPoint = 1_000_000, PercentChangeVSao = 80, BonusGoldMonth = 5_000_000 },
        new() { VipLevel = 9, VipPoint = 3_000_000, PercentChangeVSao = 90, BonusGoldMonth = 10_000_000 },
        new() { VipLevel = 10, VipPoint = 10_000_000, PercentChangeVSao = 100, BonusGoldMonth = 25_000_000 },
    ];

    public static int Of(long points) => All.Last(level => level.VipPoint <= points).VipLevel;
}
