using HoaDang.Protocol.Records;
using Xunit;

namespace HoaDang.Protocol.Tests;

/// <summary>Configuration as servers send it, and what is looked up in it.</summary>
public sealed class ConfigurationRecordTests
{
    private static readonly GameDataConfigObject Fish = ServerJson.Read<GameDataConfigObject>("""
        {
          "PathFish": "{\"path\":[]}",
          "ListFishConfig": [{ "FishType": 100, "FishMulti": 250, "FishSpeed": 3 }],
          "FeatureConfig": [{ "FeatureName": "Arena", "FeatureStatus": 3 }],
          "ListItemConfig": [{ "ItemId": 1, "ItemName": "Băng", "TimeCooldown": 30, "ItemDescription": 7 }],
          "ListRoomConfig": [
            { "RoomType": 2, "MinMoney": 5000000000 },
            { "RoomType": 3, "MinMoney": 10 },
            { "RoomType": 3, "MinMoney": 30 },
            { "RoomType": 3, "MinMoney": 20 }
          ],
          "SystemConfig": { "GunRotationSpeed": 7.5, "TimeNormalShoot": 0.25 }
        }
        """);

    [Fact]
    public void TheFishGamesDataArrivesWhole()
    {
        Assert.Equal("""{"path":[]}""", Fish.PathFish);
        Assert.Equal([new() { FishType = 100, FishMulti = 250, FishSpeed = 3 }], Fish.ListFishConfig);
        Assert.Equal([new() { FeatureName = "Arena", FeatureStatus = FEATURE_STATUS.CommingSoon }], Fish.FeatureConfig);
        Assert.Equal([new() { ItemId = 1, ItemName = "Băng", TimeCooldown = 30, ItemDescription = 7 }], Fish.ListItemConfig);
        Assert.Equal(new() { GunRotationSpeed = 7.5f, TimeNormalShoot = 0.25f }, Fish.SystemConfig);
        Assert.Equal("", Fish.PaymentConfig);
    }

    [Theory]
    [InlineData(FishRoomType.ROOM_TYPE_1, 0, null)]
    [InlineData(FishRoomType.ROOM_TYPE_2, 4_999_999_999, 5_000_000_000)]
    [InlineData(FishRoomType.ROOM_TYPE_2, 5_000_000_000, null)]
    [InlineData(FishRoomType.ROOM_TYPE_3, 15, 30L)]
    public void TheFirstUnmetConditionKeepsAPlayerOutOfARoom(FishRoomType room, long balance, long? due) =>
        Assert.Equal(due, Fish.FindUnmetCondition(room, balance)?.MinMoney);

    [Theory]
    [InlineData(0, 0)]
    [InlineData(19, 0)]
    [InlineData(39, 2500)]
    [InlineData(40, 5000)]
    public void ANotificationsLengthGrowsWithEveryTwentyCharacters(int characters, int length) =>
        Assert.Equal(length, new LobbyNotification(new string('a', characters)).Length);

    [Fact]
    public void AnEnvelopeHoldsItsRecord()
    {
        var account = ServerJson.Read<ResponseModel<UserProperties>>(
            """{"Code":0,"DataResponse":{"AccountId":5,"GoldBalance":9000000000}}""").DataResponse;

        Assert.Equal((5, 9_000_000_000, ""), (account?.AccountId, account?.GoldBalance, account?.NickName));
        Assert.Null(ServerJson.Read<ResponseModel<UserProperties>>("""{"Code":-3,"Messenger":"LOGIN_FAIL"}""").DataResponse);
    }
}
