using HoaDang.Games.Fish.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using Xunit;

namespace HoaDang.Games.Tests.Fish;

/// <summary>Guns, items, shares and prizes of the seats, in both fish games.</summary>
public sealed class SeatRulesTests
{
    [Theory]
    [InlineData(false, 7, 1, 1)]
    [InlineData(false, 1, -1, 7)]
    [InlineData(true, 7, 1, 8)]
    [InlineData(true, 9, 1, 1)]
    [InlineData(true, 1, -1, 9)]
    public void TheNextGunAfterTheLastIsTheFirst(bool isDeep, int gun, int by, int asked)
    {
        var tank = new FishTank(isDeep: isDeep);
        tank.Play.ChangeGun(new(gun, FishTank.Me));
        tank.Play.StepGun(by);
        Assert.Equal([new ChangeGun(asked)], tank.Sent);
    }

    [Fact]
    public void QuickClicksOnTheGunCountBeforeTheServerHasAnswered()
    {
        var tank = new FishTank();
        tank.Play.StepGun(1);
        tank.Play.StepGun(1);
        tank.Play.ChangeGun(new(2, FishTank.Me));
        tank.Play.StepGun(1);
        Assert.Equal([new ChangeGun(2), new ChangeGun(3), new ChangeGun(4)], tank.Sent);

        tank.Run(6); // The others were refused.
        tank.Play.StepGun(1);
        Assert.Equal(new ChangeGun(3), tank.Sent[^1]);
    }

    [Fact]
    public void QuickClicksForthAndBackCountThoughAnEarlierAnswerNamesTheSameGun()
    {
        var tank = new FishTank();
        tank.Play.StepGun(1);
        tank.Play.StepGun(1);
        tank.Play.StepGun(-1);
        tank.Play.ChangeGun(new(2, FishTank.Me));
        tank.Play.ChangeGun(new(3, FishTank.Me));
        tank.Play.StepGun(-1);
        Assert.Equal(new ChangeGun(1), tank.Sent[^1]);
    }

    [Theory]
    [InlineData(false, "tyhonguyenvan12", "tyhonguyenvan1...")]
    [InlineData(true, "tyhonguyenvan12", "tyhonguyenv...")]
    [InlineData(true, "tyhonguyenvan1", "tyhonguyenvan1")]
    public void ALongNameIsCut(bool isDeep, string name, string shown) =>
        Assert.Equal(shown, (isDeep ? FishGameProfile.Fish3D : FishGameProfile.Fish2D).Shorten(name));

    [Theory]
    [InlineData(1, 0.5, 26_200)]
    [InlineData(7, 20, 1_048_000)]
    [InlineData(3, 0, 0)]
    [InlineData(5, 10, 524_000)] // Told since, for all rooms.
    public void EachGunHasItsShareOfTheJackpot(int gun, double rate, long share)
    {
        var tank = new FishTank(isDeep: true);
        tank.Play.ChangeGun(new(gun, FishTank.Me));
        tank.Play.ChangeGun(new(1, 103));
        tank.Play.KillFish(new(new KillText(99, 1, "x").ToString(), 103, 0, 0, 5_240_000));
        Assert.Equal((rate, share), (tank.Play.JackpotRate.Value, tank.Play.JackpotShare.Value));
    }

    [Fact]
    public void AnItemIsAskedForWhileThereIsOne()
    {
        var tank = new FishTank(isDeep: true);
        var ice = tank.Play.Items[0];
        tank.Play.UseItem(ice);
        tank.Play.GetItemInfo(new(new() { AccountId = 103, Item1Amount = 5 }));
        tank.Play.UseItem(ice);
        Assert.Empty(tank.Sent);

        var won = new List<ItemSlot>();
        ice.Won.Raised += won.Add;
        tank.Play.TakeItemInfo(new(new() { AccountId = FishTank.Me, Item1Amount = 1 }, ItemModel.Ice));
        tank.Play.UseItem(ice);
        tank.Play.UsingItem(new(103, ItemModel.Ice));
        Assert.Equal([new UseFishItem(1)], tank.Sent);
        Assert.Equal((ice, 1), (won.Single(), ice.Amount.Value));
        tank.Play.UsingItem(new(FishTank.Me, ItemModel.Ice));
        Assert.Equal((0, true), (ice.Amount.Value, ice.Works.Value));
    }

    [Theory]
    [InlineData(ItemModel.FastFire, 14.9, true, 0.503f)]
    [InlineData(ItemModel.FastFire, 15.1, false, 0.497f)]
    [InlineData(ItemModel.FastFire, 30.1, false, 0)]
    [InlineData(ItemModel.TargetLock, 10.1, true, 0)] // Rests for a shorter time than it works.
    [InlineData(ItemModel.TargetLock, 20.1, false, 0)]
    public void AnItemWorksForItsTimeAndThenRests(int item, double after, bool works, float wait)
    {
        var tank = new FishTank(isDeep: true);
        tank.Play.UsingItem(new(FishTank.Me, item));
        tank.Run(after / 2, frame: 0.1);
        tank.Play.UpdateRoomInfo(new([], []));
        tank.Run(after / 2, frame: 0.1);
        var slot = tank.Play.Items[item - 1];
        Assert.Equal(works, slot.Works.Value);
        Assert.Equal(wait, slot.Wait.Value, 0.001f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void FastFireShootsTwiceAsOftenUntilItEnds(bool isDeep)
    {
        var tank = new FishTank(isDeep: isDeep);
        tank.Play.UsingItem(new(FishTank.Me, ItemModel.FastFire));
        tank.Press(0, 300);
        Assert.InRange(ShotsIn(4), 30, 33);
        tank.Run(12);
        Assert.InRange(ShotsIn(4), 15, 17);

        int ShotsIn(double seconds)
        {
            tank.Sent.Clear();
            tank.Run(seconds);
            return tank.Sent.OfType<Shoot>().Count();
        }
    }

    [Fact]
    public void CoinsComeBackInATrialRoomWithoutItsServer()
    {
        var tank = new FishTank(balance: 1_000);
        tank.GoOnAlone();
        tank.Press(0, 100);
        tank.Run(0.1);
        Assert.Equal(FishGameTerms.TrialCoins, tank.Play.Me.Balance.Value);
    }

    [Fact]
    public void ItemsWorkInATrialRoomWithoutItsServer()
    {
        var tank = new FishTank(isDeep: true);
        var ice = tank.Play.Items[0];
        tank.Play.GetItemInfo(new(new() { AccountId = FishTank.Me, Item1Amount = 3 }));
        tank.GoOnAlone();
        tank.Play.UseItem(ice);
        tank.Play.UseItem(ice); // It rests.
        Assert.Equal((2, true), (ice.Amount.Value, tank.Play.Ice.Value));
        tank.Run(10.1, frame: 0.1);
        Assert.False(tank.Play.Ice.Value);
    }

    [Fact]
    public void ALockEndsAtEverySeat()
    {
        var tank = new FishTank(isDeep: true);
        tank.Play.UsingItem(new(103, ItemModel.TargetLock));
        tank.Run(1);
        Assert.Equal((true, false), (tank.Play.Find(103)!.Locks.Value, tank.Play.Me.Locks.Value));
        tank.Run(20, frame: 0.1);
        Assert.False(tank.Play.Find(103)!.Locks.Value);
    }

    [Fact]
    public void AWaveTakesTheLockedFishAway()
    {
        var tank = new FishTank(isDeep: true);
        var fish = tank.AddFish(type: 17, ago: 4, road: FishTank.Round);
        tank.Play.UsingItem(new(FishTank.Me, ItemModel.TargetLock));
        tank.Press(fish.Position.X, fish.Position.Y);
        tank.Run(0.1);
        Assert.Equal(fish, tank.Play.Me.Target.Value);
        tank.Play.School.RetireNormalFish();
        tank.Play.IsActive = false;
        tank.Run(0.1);
        Assert.Null(tank.Play.Me.Target.Value);
    }

    [Theory]
    [InlineData(false, 10, false)]
    [InlineData(false, 12, true)]
    [InlineData(false, FishKind.GoldToad, true)]
    [InlineData(true, 12, true)]
    [InlineData(true, FishKind.TreasureCrab, true)]
    [InlineData(true, FishKind.GoldToad, false)]
    public void AGreatCatchIsCelebratedAtTheSeat(bool isDeep, int type, bool celebrates)
    {
        var tank = new FishTank(isDeep: isDeep);
        var wins = new List<long>();
        tank.Play.Find(103)!.GreatWin.Raised += wins.Add;
        tank.Play.KillFish(new(new KillText(tank.AddFish(type).Id, 1, "x").ToString(), 103, 777, 2_500));
        Assert.Equal(celebrates ? [2_500] : [], wins);
    }

    [Fact]
    public void AnElectricFishTakesOthersAlongShocksTheRestAndTheSeatTellsTheSum()
    {
        var tank = new FishTank(isDeep: true);
        var (eel, near, other) = (tank.AddFish(FishKind.Electric), tank.AddFish(type: 12, ago: 5), tank.AddFish(type: 3, ago: 3));
        var (sums, caught, wins) = (new List<long>(), new List<Catch>(), new List<long>());
        tank.Play.Find(103)!.ElectricPrize.Raised += sums.Add;
        tank.Play.Find(103)!.GreatWin.Raised += wins.Add;
        tank.Play.Caught.Raised += caught.Add;
        tank.Play.GetAffectElectricFish(new(eel.Id, "key"));
        Assert.Equal([eel.Id, near.Id, other.Id], Assert.IsType<KillAroundElectricFish>(tank.Sent.Single()).Near);

        tank.Play.KillElectricFish(new(103, 9_000, [near.Id, eel.Id], [4_000, 5_000], 50_000, 1, eel.Id));
        Assert.Equal(9_000, sums.Single());
        Assert.Equal([4_000, 5_000], caught.Select(static one => one.Prize));
        Assert.All(caught, one => Assert.Same(eel, one.Electric));
        Assert.Empty(wins);
        Assert.True(tank.Play.School.IsShocked);
        tank.Run(1.1);
        Assert.False(tank.Play.School.IsShocked);
        Assert.Equal([other], tank.Play.School.Fish);
    }

    [Theory]
    [InlineData(false, FishRoomType.ROOM_TYPE_2, 2, 2)]
    [InlineData(false, FishRoomType.OFFLINE, 3, 3)]
    [InlineData(true, FishRoomType.ROOM_TYPE_2, 1, 3)]
    [InlineData(true, null, 3, 3)]
    public void ARoomHasItsPictureOrAnyOfThree(bool isDeep, FishRoomType? room, int first, int last)
    {
        var (profile, random) = (isDeep ? FishGameProfile.Fish3D : FishGameProfile.Fish2D, new Random(5));
        var seen = Enumerable.Range(0, 50).Select(_ => profile.BackgroundOf(room, random)).Distinct().Order();
        Assert.Equal(Enumerable.Range(first, last - first + 1), seen);
    }
}
