using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Accounts;

/// <summary>What each VIP level asks and gives.</summary>
internal static class VipLevels
{
    /// <summary>How many coins a player bets for one VIP point.</summary>
    public const long CoinsPerPoint = 1_000;

    /// <summary>How many VIP points bring a VSao, which stays when it isn't exchanged.</summary>
    public const long PointsPerVSao = 10;

    /// <summary>The level from which on players may exchange their VSao.</summary>
    public const int ExchangeLevel = 1;

    /// <summary>Points to reach it, coins for a VSao, coins each month.</summary>
    public static IReadOnlyList<VipConfig> All { get; } =
    [
        Level(0, 0, 80, 0),
        Level(1, 1_000, 85, 20_000),
        Level(2, 5_000, 90, 50_000),
        Level(3, 15_000, 95, 100_000),
        Level(4, 30_000, 100, 200_000),
        Level(5, 60_000, 105, 300_000),
        Level(6, 120_000, 110, 500_000),
        Level(7, 250_000, 115, 1_000_000),
        Level(8, 500_000, 120, 2_000_000),
        Level(9, 1_000_000, 130, 5_000_000),
    ];

    public static VipConfig Of(Account account) => All.Last(level => level.VipPoint <= account.VipPoints);

    private static VipConfig Level(int level, long points, int rate, long monthly) =>
        new() { VipLevel = level, VipPoint = points, PercentChangeVSao = rate, BonusGoldMonth = monthly };
}
