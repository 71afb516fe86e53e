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
    [InlineData("null")]
    public void NullIsNoRecord(string json) => Assert.Throws<JsonException>(() => ServerJson.Read<XHu[]>(json));

    [Fact]
    public void NullIsNoValueOfAMap() => Assert.Throws<JsonException>(() =>
        ServerJson.Read<Dictionary<GAME_CODE, Dictionary<int, long>>>("""{"3":null}"""));
}
