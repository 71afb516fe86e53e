using System.Text.Json;
using HoaDang.Protocol.Fish;
using HoaDang.Protocol.Records;
using Xunit;

namespace HoaDang.Protocol.Tests;

public sealed class ServerJsonTests
{
    [Fact]
    public void MissingAndEmptyNamesKeepTheirDefaultsAndCaseDoesNotMatter()
    {
        var message = ServerJson.Read<NotificationMessage>("""{"message":null,"DISPLAYDURATION":5,"isEvent":true,"new":1}""");

        Assert.Equal(new() { DisplayDuration = 5, IsEvent = true }, message);
        Assert.Equal(0.015m, ServerJson.Read<TransferRate>("""{"DisplayRate":0.015}""").DisplayRate);
    }

    [Fact]
    public void NothingIsNoRecordUnlessItMayBeEmpty()
    {
        Assert.Throws<JsonException>(() => ServerJson.Read<XHu>("null"));
        Assert.Throws<JsonException>(() => ServerJson.ReadOrEmpty<UserProperties>(""));
        Assert.Equal(0, ServerJson.ReadOrEmpty<XHu>("").Status);
    }

    [Theory]
    [InlineData("""{"AccountId":7,"Stock":null,"IsValidate":null,"RegisterDate":null}""")]
    [InlineData("""{"AccountId":"7","Stock":"0","IsValidate":"False","RegisterDate":""}""")]
    [InlineData("""{"AccountId":7,"Stock":"null","IsValidate":0,"RegisterDate":"/Date(0)/"}""")]
    public void AnAccountIsReadWhateverItsSpareValuesLookLike(string json)
    {
        var account = ServerJson.Read<UserProperties>(json);

        Assert.Equal((7, 0, false, default), (account.AccountId, account.Stock, account.IsValidate, account.RegisterDate));
    }

    [Theory]
    [InlineData("3", "2026-12-31T10:00:00")]
    [InlineData("\"3\"", "2026-12-31 10:00:00")]
    [InlineData("\"cow_boy\"", "12/31/2026 10:00:00")]
    public void GamesAndDatesComeInSeveralForms(string game, string date)
    {
        var spin = ServerJson.Read<LogGameSlotDetail>($$"""{"GameCode":{{game}},"CreatedAt":"{{date}}"}""");

        Assert.Equal((GAME_CODE.COW_BOY, new DateTime(2026, 12, 31, 10, 0, 0)), (spin.GameCode, spin.CreatedAt));
    }

    [Fact]
    public void TheEndOfIceIsWhatTheServersClockShowsWhereverThePlayerIs() => Assert.Equal(
        new(2026, 12, 31, 10, 0, 0), ServerJson.Read<FishProperties>("""{"UnTimeSkipDate":"2026-12-31T10:00:00+05:45"}""").UnTimeSkipDate);

    [Fact]
    public void ANumberThatIsNoneIsRefused() => Assert.Throws<JsonException>(() => ServerJson.Read<UserProperties>("""{"GoldBalance":"much"}"""));

    [Fact]
    public void MapsHoldNoNulls()
    {
        var jackpots = ServerJson.Read<IReadOnlyDictionary<GAME_CODE, Dictionary<int, long>>>("""{"3":null,"FARM":{"1":null,"2":"7"}}""");

        Assert.Equal(new() { [1] = 0, [2] = 7 }, Assert.Single(jackpots).Value);
    }

    /// <summary>What the practice server has written itself is damaged if it looks like that.</summary>
    [Theory]
    [InlineData("""{"AccountId":7,"Stock":null}""")]
    [InlineData("""{"AccountId":7,"Stock":""}""")]
    public void StoredCoinsAreNeverGuessed(string json) =>
        Assert.Throws<JsonException>(() => JsonSerializer.Deserialize<UserProperties>(json, ServerJson.Exact));
}
