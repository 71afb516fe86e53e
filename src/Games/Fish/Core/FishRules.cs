using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Protocol.Records;

namespace HoaDang.Games.Fish.Core;

/// <summary>How the server has configured its game, as far as the rooms need it.</summary>
/// <param name="Guns">The guns' prices in each kind of room.</param>
public sealed record FishRules(SeaRoads Roads, IReadOnlyDictionary<FishRoomType, IReadOnlyList<GunConfigModel>> Guns, SystemGameConfig System)
{
    /// <summary>Ice, fast fire and target lock, in this order.</summary>
    public IReadOnlyList<ItemConfig> Items { get; init; } = [];

    /// <summary>What each kind of fish pays.</summary>
    public IReadOnlyList<FishConfigModel> Fish { get; init; } = [];

    /// <summary>The guns' shares of the jackpot.</summary>
    public IReadOnlyList<BonusGunRateModel> JackpotRates { get; init; } = [];

    /// <summary>The same for all rooms, where a server says no more.</summary>
    public IReadOnlyList<GunTakeJackpotPercentModel> GunShares { get; init; } = [];

    /// <summary>The share of a room's jackpot that a gun takes, in per cent; 0 if the server hasn't said so.</summary>
    public double JackpotRateOf(int gun, FishRoomType room) =>
        JackpotRates.LastOrDefault(rate => rate.GunType == gun && rate.RoomType == room)?.BonusRate
        ?? GunShares.LastOrDefault(share => share.GunId == gun)?.TakeJackpotPercent ?? 0;

    /// <summary>What a bullet costs; 0 if the server hasn't said so.</summary>
    /// <param name="room">Null in a battle, which has the prices of the first room.</param>
    public long PriceOf(int gun, RoomProperties? room)
    {
        var prices = Guns.GetValueOrDefault(room?.RoomType ?? FishRoomType.ROOM_TYPE_1, []);
        return (prices.LastOrDefault(price => price.GunId == gun)?.BulletPrice ?? 0) * (room?.RoomMulti ?? 1);
    }
}
