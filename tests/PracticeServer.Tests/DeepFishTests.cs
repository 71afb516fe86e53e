using HoaDang.PracticeServers.Fish;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using Xunit;

namespace HoaDang.PracticeServers.Tests;

/// <summary>"Tiểu Long Ngư", and what it alone has.</summary>
public sealed class DeepFishTests() : FishTests(FishGameRules.Fish3D)
{
    [Fact]
    public void TheGoldToadPaysAgainAndAgain()
    {
        var toad = Meet(FishKind.GoldToad);
        for (var i = 1; i <= 2; i++)
        {
            Strike(toad, $"{i}");
            var paid = hunter.Take<MammonFishHit>();
            Assert.Equal((toad, SeaKind.Of(FishKind.GoldToad).Multiple * 100, 200_000 + (i * (SeaKind.Of(FishKind.GoldToad).Multiple - 1) * 100)), (paid.Fish, paid.Prize, paid.Balance));
        }

        Assert.Null(hunter.TryTake(FishServerCode.MST_SERVER_FISH_DEATH));
    }

    [Fact]
    public void TheTreasureCrabBringsAnItem()
    {
        Strike(Meet(FishKind.TreasureCrab), "a");
        Assert.Equal(SeaKind.Of(FishKind.TreasureCrab).Multiple * 100, hunter.Take<FishKilled>().Prize);
        var items = hunter.Take<FishItemTaken>().Items;
        Assert.Equal(4, items.Item1Amount + items.Item2Amount + items.Item3Amount);
    }

    [Theory]
    [InlineData(1, 0.02)]
    [InlineData(9, 1)]
    public void EachGunTakesItsShareOfTheJackpot(int gun, double share)
    {
        var fish = Meet(FishKind.Jackpot);
        var jackpot = server.Hub.Jackpots[GAME_CODE.DEZU_VIVIZE_2, 1];
        var other = server.Hub.Jackpots[GAME_CODE.DEZU_VIVIZE, 1].Value;
        hunter.Ask(new ChangeGun(gun));
        jackpot.Grow(1_000_000_000);
        var before = jackpot.Value;

        Strike(fish, "a");
        var won = hunter.Take<FishJackpotTaken>();
        Assert.InRange(won.Prize, (long)(before * share), (long)(before * share) + 100);
        Assert.Equal(Math.Max(before - won.Prize, jackpot.Terms.Start), won.Total, tolerance: 100);
        Assert.Equal(other, server.Hub.Jackpots[GAME_CODE.DEZU_VIVIZE, 1].Value);
    }

    [Fact]
    public void NothingIsLeftBehindInTheOtherGameAndNoChestOpens()
    {
        Join();
        for (var i = 0; i < FishOdds.ShotsForChest; i++)
            hunter.Ask(new Shoot(Shot($"{i}")));
        hunter.Ask(FishRequestCode.MST_CLIENT_RECEIVE_REWARD_TICH_DIEM_NANG_LUONG);
        Assert.Null(hunter.TryTake(FishServerCode.MST_SERVER_REWARD_TICH_DIEM_NANG_LUONG));
        Assert.Equal((170_000, 0), (Purse.Balance, Purse.Energy));
        Assert.Equal((200_000, 1), (Account.Keep<FishPurse>("Fish2D").Balance, Account.Keep<FishPurse>("Fish2D").Gun));
    }

    private int Meet(int kind)
    {
        server.Hub.Outcomes.Add(new PreparedFish(kind));
        Join();
        return hunter.Take<FishCame>().Fish.Single(fish => fish.FishType == kind).FishId;
    }

    private void Strike(int fish, string bullet)
    {
        hunter.Ask(new Shoot(Shot(bullet)));
        server.Hub.Outcomes.Add(new Catch());
        hunter.Ask(new HitJackpotFish(Hit(fish, bullet)));
    }
}
