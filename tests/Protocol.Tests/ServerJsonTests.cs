using System.Text.Json;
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

    [Theory]
    [InlineData("[null]")]
    [InlineData("""[{"configs":[null]}]""")]
    public void NullIsNoRecord(string json) => Assert.Throws<JsonException>(() => ServerJson.Read<XHu[]>(json));

    [Theory]
    [InlineData("null")]
    [InlineData("")]
    public void NothingIsAnEmptyListOrMapButNoRecord(string json)
    {
        Assert.Empty(ServerJson.Read<IReadOnlyList<XHu>>(json));
        Assert.Empty(ServerJson.Read<IReadOnlyDictionary<string, int>>(json));
        Assert.Throws<JsonException>(() => ServerJson.Read<XHu>(json));
    }

    [Theory]
    [InlineData("""{"AccountId":7,"Stock":null,"IsValidate":null,"RegisterDate":null}""")]
    [InlineData("""{"AccountId":"7","Stock":"0","IsValidate":"False","RegisterDate":""}""")]
    [InlineData("""{"AccountId":7,"RegisterDate":"/Date(0)/"}""")]
    public void AnAccountIsReadWhateverItsSpareValuesLookLike(string json)
    {
        var account = ServerJson.Read<UserProperties>(json);

        Assert.Equal((7, 0, false, default), (account.AccountId, account.Stock, account.IsValidate, account.RegisterDate));
    }

    [Fact]
    public void NullKeepsWhatARecordSaysByItself() => Assert.Equal(1, ServerJson.Read<CowboyAccumulateModel>("""{"Percent":null}""").Percent);

    [Theory]
    [InlineData("3", "2026-12-31T10:00:00")]
    [InlineData("\"3\"", "2026-12-31 10:00:00")]
    [InlineData("\"COW_BOY\"", "12/31/2026 10:00:00")]
    public void GamesAndDatesComeInSeveralForms(string game, string date)
    {
        var spin = ServerJson.Read<LogGameSlotDetail>($$"""{"GameCode":{{game}},"CreatedAt":"{{date}}"}""");

        Assert.Equal((GAME_CODE.COW_BOY, new DateTime(2026, 12, 31, 10, 0, 0)), (spin.GameCode, spin.CreatedAt));
    }

    [Fact]
    public void ANumberThatIsNoneIsRefused() => Assert.Throws<JsonException>(() => ServerJson.Read<UserProperties>("""{"GoldBalance":"much"}"""));

    [Fact]
    public void NullIsNoValueOfAMap() => Assert.Throws<JsonException>(() =>
        ServerJson.Read<Dictionary<GAME_CODE, Dictionary<int, long>>>("""{"3":null}"""));
}
