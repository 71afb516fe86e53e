using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;
using Xunit;

namespace HoaDang.Protocol.Tests;

public sealed class ShopRecordTests
{
    private static readonly AgentList Agents = new(
        [Agent("hong_sen"), Agent("tong")],
        [Agent("ben_thuyen")],
        [Agent("tong")],
        [Rate(-1, 1, 0.5m), Rate(-1, 1, 0.02m), Rate(-1, 0, 0.01m), Rate(1, 2, 0.001m)]);

    [Theory]
    [InlineData("lan_anh", "hong_sen", 1_000_000, 20_000)] // Of two rates for the same levels, the last one counts.
    [InlineData("lan_anh", "hong_sen", 1_234_567, 24_691)]
    [InlineData("lan_anh", "hong_sen", 9_007_199_254_740_993, 180_143_985_094_819)]
    [InlineData("lan_anh", "tong", 1_000_000, 10_000)] // Who is on two lists has the higher level.
    [InlineData("lan_anh", "Hong_sen", 1_000_000, 0)]
    [InlineData("hong_sen", "ben_thuyen", 999, 0)]
    public void AFeeIsExactToTheCoin(string sender, string receiver, long amount, long fee) =>
        Assert.Equal(fee, Agents.FeeOf(sender, receiver, amount));

    [Theory]
    [InlineData(-1, 100)]
    [InlineData(0, 130)]
    [InlineData(3600, 130)]
    [InlineData(3601, 100)]
    public void AnEventBringsMoreFromItsFirstToItsLastSecond(int seconds, long coins)
    {
        var start = new DateTime(2027, 1, 1, 19, 0, 0, DateTimeKind.Unspecified); // In Vietnam, whatever the player's clock says.
        var card = new CardCashinModel { DefaultGoldBonus = 100, EventGoldBonus = 30, StartEventTime = start, EndEventTime = start.AddHours(1) };
        var inUtc = card with { StartEventTime = Utc(start), EndEventTime = Utc(start.AddHours(1)) };

        var now = new DateTimeOffset(2027, 1, 1, 12, 0, 0, TimeSpan.Zero).AddSeconds(seconds);

        Assert.Equal((coins, coins), (card.CoinsAt(now), inUtc.CoinsAt(now)));
        Assert.Equal(100, new CardCashinModel { DefaultGoldBonus = 100, EventGoldBonus = 30 }.CoinsAt(now));
    }

    private static DateTime Utc(DateTime inVietnam) => DateTime.SpecifyKind(inVietnam.AddHours(-7), DateTimeKind.Utc);

    private static AgentInfo Agent(string nickName) => new() { AgentNickName = nickName };

    private static TransferRate Rate(int from, int to, decimal rate) => new() { SenderTier = from, ReceiverTier = to, DisplayRate = rate };
}
