using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Shop;

/// <summary>What phone cards bring and cost. There is more for them while the lanterns burn, from 7 to 11 in the evening.</summary>
internal static class PriceList
{
    private static readonly TimeSpan LanternsLit = TimeSpan.FromHours(19);
    private static readonly TimeSpan LanternsOut = TimeSpan.FromHours(23);

    private static readonly (int Value, long Brings, long Costs)[] Values =
    [
        (10_000, 10_000, 12_000),
        (20_000, 20_000, 24_000),
        (30_000, 30_000, 36_000),
        (50_000, 52_500, 60_000),
        (100_000, 110_000, 120_000),
        (200_000, 220_000, 240_000),
        (300_000, 345_000, 360_000),
        (500_000, 575_000, 600_000),
        (1_000_000, 1_200_000, 1_200_000),
    ];

    private static readonly TELCO_TYPE[] Networks = [TELCO_TYPE.VIETTEL, TELCO_TYPE.MOBIFONE, TELCO_TYPE.VINAPHONE];

    /// <summary>What cards bring, as the fish games tell it: without the lanterns' extra.</summary>
    public static FishCardRates ForFishing { get; } = new(
    [
        .. Networks.SelectMany(network => Values.Select(value => new FishCardRate
        {
            Network = network,
            CardAmount = value.Value,
            BonusPercent = (100.0 * value.Brings / value.Value) - 100,
            GoldBonus = value.Brings,
        })),
    ]);

    public static CardPrices At(DateTimeOffset time)
    {
        var midnight = ServerTime.StartOf(ServerTime.DayOf(time));
        return new(
            [.. Networks.SelectMany(network => Values.Select(value => new CardCashinModel
            {
                NspName = TelcoNames.Of(network),
                CardAmount = value.Value,
                DefaultGoldBonus = value.Brings,
                Status = true,
                StartEventTime = (midnight + LanternsLit).UtcDateTime,
                EndEventTime = (midnight + LanternsOut).UtcDateTime,
                EventGoldBonus = value.Brings / 10,
            }))],
            [.. Networks.SelectMany(network => Values.Select(value => new CashOutCard
            {
                NspType = (int)network,
                NspName = TelcoNames.Of(network),
                CardAmount = value.Value,
                GoldAmount = value.Costs,
                Status = true,
            }))]);
    }
}
