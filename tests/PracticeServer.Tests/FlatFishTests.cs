using HoaDang.PracticeServers.Fish;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using Xunit;

namespace HoaDang.PracticeServers.Tests;

/// <summary>"Cá Kiếm", and what it alone has.</summary>
public sealed class FlatFishTests() : FishTests(FishGameRules.Fish2D)
{
    [Fact]
    public void AFullChargeOpensAChestOnce()
    {
        Join();
        for (var i = 0; i < FishOdds.ShotsForChest; i++)
            hunter.Ask(new Shoot(Shot($"{i}")));
        var balance = Purse.Balance;
        hunter.Ask(FishRequestCode.MST_CLIENT_RECEIVE_REWARD_TICH_DIEM_NANG_LUONG);
        hunter.Ask(FishRequestCode.MST_CLIENT_RECEIVE_REWARD_TICH_DIEM_NANG_LUONG);
        Assert.Equal((600, balance + 600), (hunter.Take<TreasurePaid>().Prize, Purse.Balance));
    }
}
