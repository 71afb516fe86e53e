using System.Numerics;
using HoaDang.Games.Fish.Core;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Games.Tests.Fish;

/// <summary>The rules of a fish room, under a clock that is moved by hand.</summary>
public sealed class RoomPlayTests
{
    [Theory]
    [InlineData(2, "-1,-1 1,-1 1,1 -1,1")]
    [InlineData(3, "1,-1 -1,-1 -1,1 1,1")]
    [InlineData(5, "1,1 -1,1 -1,-1 1,-1")]
    [InlineData(7, "-1,1 1,1 1,-1 -1,-1")]
    public void EachPlayerSitsAtTheLowerLeftOfHisOwnRoom(int own, string corners)
    {
        var seats = new FishTank(own).Play.Seats;
        Assert.Equal(corners, string.Join(' ', seats.OrderBy(seat => seat.Number).Select(seat => $"{seat.Corner.X},{seat.Corner.Y}")));
        Assert.All(seats, seat => Assert.Equal(-MathF.Sign(seat.GunPlace.Y), MathF.Sign(seat.Aim.Y)));
    }

    [Theory]
    [InlineData(1 / 60.0)]
    [InlineData(0.9)]
    public void AFishIsWhereTheServersClockSaysAtAnyFrameRate(double frame)
    {
        var tank = new FishTank();
        var late = tank.AddFish(ago: 2);
        var coming = tank.AddFish(ago: -1);
        Assert.Equal((-400, FishStatus.PRE_CREATE), (MathF.Round(late.Position.X), coming.Status));

        tank.Run(3.6, frame);
        Assert.Equal((320, -280), (MathF.Round(late.Position.X), MathF.Round(coming.Position.X)));

        tank.Run(3);
        Assert.Equal([coming], tank.Play.School.Fish);
    }

    [Fact]
    public void AfterIceAllGoOnFromWhereTheyWere()
    {
        var tank = new FishTank();
        var fish = tank.AddFish(ago: 4);
        var coming = tank.AddFish(ago: -1);
        tank.Play.UseItemIce(new(FishTime.Write(tank.Now.AddSeconds(10))));
        tank.Play.UseItemIce(new(FishTime.Write(tank.Now.AddSeconds(-5)))); // It was told too late.
        tank.Run(9.9);
        Assert.Equal((0, true, FishStatus.PRE_CREATE), (MathF.Round(fish.Position.X / 10), tank.Play.Ice.Value, coming.Status));

        tank.Run(1.1);
        Assert.Equal((200, false), (MathF.Round(fish.Position.X), tank.Play.Ice.Value));
        tank.Run(0.2);
        Assert.True(coming.CanMove);
    }

    [Fact]
    public void IceThatIsToldWhenItIsOverHasHeldTheFishAllTheSame()
    {
        var tank = new FishTank();
        var fish = tank.AddFish(ago: 4);
        tank.Stall(13);
        tank.Play.UseItemIce(new(FishTime.Write(tank.Now.AddSeconds(-2))));
        tank.Run(0.5);
        Assert.Equal((700, false), (MathF.Round(fish.Position.X), tank.Play.Ice.Value));
    }

    [Fact]
    public void IceLiesAsLongAsTheServerSays()
    {
        var tank = new FishTank();
        var fish = tank.AddFish(ago: 4);
        tank.Play.UseItemIce(new(FishTime.Write(tank.Now.AddSeconds(30)))); // Longer than the item's.
        tank.Play.Take(new(tank.Sent.OfType<PingFishServer>().Single().SentAt, FishTime.Write(tank.Now)), waited: default);
        tank.Run(5);
        Assert.Equal((0, true), (MathF.Round(fish.Position.X / 10), tank.Play.Ice.Value));
    }

    [Theory]
    [InlineData(3, 0, 0)]
    [InlineData(-3, 200, 1)]
    public void NoClockThatIsSetStopsTheSea(int hours, float place, int left)
    {
        var tank = new FishTank();
        var fish = tank.AddFish(ago: 4);
        tank.Play.UseItemIce(new(FishTime.Write(Server().AddSeconds(10))));
        tank.Play.Take(new(tank.Sent.OfType<PingFishServer>().Single().SentAt, FishTime.Write(Server())), waited: default);
        tank.Run(1);
        Assert.Equal((place, left), (MathF.Round(fish.Position.X), tank.Play.School.Fish.Count));

        tank.Play.CreateFish(new([new() { FishId = 9, FishType = 3, CreateTime = FishTime.Write(Server()), PathId = FishTank.Across, FishSpeed = 1 }]));
        tank.Run(1);
        Assert.Equal(-600, MathF.Round(tank.Play.School.Find(9)!.Position.X));

        DateTime Server() => tank.Now.AddHours(hours);
    }

    [Theory]
    [InlineData(true, -200)]
    [InlineData(false, 0)] // The ice is over when the server tells its time.
    public void WhoComesWhileIceLiesSeesTheFishWhereItCaughtThem(bool tellsTime, float place)
    {
        var tank = new FishTank(tellsTime: tellsTime);
        tank.Play.CreateFish(new([new()
        {
            FishId = 9, FishType = 3, CreateTime = FishTime.Write(tank.Now.AddSeconds(-6)), PathId = FishTank.Across, FishSpeed = 1,
            StartTimeSkipDate = tank.Now.AddSeconds(-3), UnTimeSkipDate = tank.Now.AddSeconds(1),
        }]));
        tank.Run(0.5);
        Assert.Equal(place, MathF.Round(tank.Play.School.Find(9)!.Position.X));
        tank.Run(1);
        tank.Play.Take(new("1.5", FishTime.Write(tank.Now)), waited: default);
        tank.Run(0.5);
        Assert.Equal(0, MathF.Round(tank.Play.School.Find(9)!.Position.X));
    }

    [Fact]
    public void IceHoldsNoFishThatCameAfterIt()
    {
        var tank = new FishTank();
        var before = tank.AddFish(ago: 1);
        tank.Play.UseItemIce(new(FishTime.Write(tank.Now.AddSeconds(10))));
        tank.Stall(11);
        var after = tank.AddFish(ago: 0);
        tank.Run(1);
        Assert.Equal((-200, -600), (MathF.Round(before.Position.X), MathF.Round(after.Position.X)));
    }

    [Fact]
    public void NoIceHoldsUpADeath()
    {
        var tank = new FishTank(isDeep: true);
        var (eel, other) = (tank.AddFish(FishKind.Electric), tank.AddFish());
        tank.Play.UseItemIce(new(FishTime.Write(tank.Now.AddSeconds(10))));
        tank.Play.KillElectricFish(new(FishTank.Me, 500, [eel.Id], [500], 0, 1, eel.Id));
        Assert.True(tank.Play.School.IsShocked);
        tank.Run(1.1);
        Assert.Equal((false, true, FishStatus.MOVE), (tank.Play.School.IsShocked, tank.Play.School.IsFrozen, other.Status));
    }

    [Theory]
    [InlineData(true, 200)]
    [InlineData(false, 400)]
    public void WhatTheServerTellsAnewCountsAlsoWhileIceLies(bool stillLies, float place)
    {
        var tank = new FishTank();
        tank.AddFish(ago: 4);
        tank.Play.UseItemIce(new(FishTime.Write(tank.Now.AddSeconds(10))));
        tank.Run(3);
        tank.Play.UpdateRoomInfo(new([], [new()
        {
            FishId = 9, FishType = 3, CreateTime = FishTime.Write(tank.Now.AddSeconds(-4)), PathId = FishTank.Across, FishSpeed = 1,
            StartTimeSkipDate = stillLies ? tank.Now : default, UnTimeSkipDate = stillLies ? tank.Now.AddSeconds(1) : default,
        }]));
        tank.Run(2);
        Assert.Equal((place, false), (MathF.Round(tank.Play.School.Find(9)!.Position.X), tank.Play.Ice.Value));
    }

    [Fact]
    public void FishThatNobodyNeedsHurryAwayAndDontComeBack()
    {
        var tank = new FishTank();
        var fish = tank.AddFish(ago: 1, road: FishTank.Round);
        var special = tank.AddFish(type: 110, ago: 1, road: FishTank.Round);
        tank.AddFish(ago: -5);
        tank.Play.School.RetireNormalFish();
        tank.Run(0.5);
        Assert.Equal((300, -100), (MathF.Round(fish.Position.X), MathF.Round(special.Position.X)));
        tank.Run(0.2);
        Assert.Equal([special], tank.Play.School.Fish);
    }

    [Fact]
    public void NoShotIsLostAtAFishThatIsOnItsWayOut()
    {
        var tank = new FishTank();
        var leaving = tank.AddFish(type: 17, ago: 3, road: FishTank.Round);
        tank.Play.ClearSpecialFish(new(17));
        tank.Play.Bullets.Add(new(tank.Play.Me, (leaving.Position - tank.Play.Me.GunPlace) * 20, 1, "x", ShotText.NoTarget));
        tank.Run(0.1);
        Assert.Equal((FishStatus.REDUDANCY, 0), (leaving.Status, leaving.Hits));
    }

    [Fact]
    public void AShotGoesToTheServerAtTheGunsPaceAndHitsWhatItTouches()
    {
        var tank = new FishTank(seat: 5);
        var fish = tank.AddFish(ago: 4.6);
        tank.Press(-210, 0);
        tank.Run(0.9);
        tank.Release();
        tank.Run(1);

        var shots = tank.Sent.OfType<Shoot>().Select(shot => ShotText.Read(shot.Shot)).ToArray();
        Assert.Equal(4, shots.Length);
        Assert.Equal((5, new Vector2(0, -900), new Vector3(210, 280, -800)), (shots[0].Seat, Round(shots[0].Velocity), shots[0].Start));
        var hit = HitText.Read(tank.Sent.OfType<HitFish>().First().Hit);
        Assert.Equal((fish.Id, shots[0].Bullet), (hit.Fish, hit.Bullet));
        Assert.True(fish.Hits > 0);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WithoutEnoughCoinsNothingIsShot(bool isAuto)
    {
        var tank = new FishTank(balance: 999);
        var asked = new List<RoomQuestion>();
        tank.Play.Asked.Raised += asked.Add;
        if (isAuto)
            tank.Play.ChangeAuto(true);
        else
            tank.Press(0, 0);
        tank.AddFish();
        tank.Run(1);
        Assert.Equal([RoomQuestion.TooFewCoins], asked);
        Assert.Empty(tank.Sent);
        Assert.False(tank.Play.IsAuto.Value);

        tank.Play.Me.SetBalance(1000);
        tank.Press(0, 0);
        tank.Run(0.1);
        Assert.NotEmpty(tank.Sent);
    }

    [Fact]
    public void ABulletThatCameTooLateFliesOn()
    {
        var tank = new FishTank();
        var gone = tank.AddFish(type: 17, ago: 4);
        tank.Press(gone.Position.X, gone.Position.Y);
        tank.Run(0.1);
        tank.Release();
        for (var time = 0; time < 30 && gone.Hits == 0; time++)
            tank.Run(0.1);
        tank.Play.NotFindFish(new(gone.Id));
        var bullet = Assert.Single(tank.Play.Bullets.Bullets);
        var next = tank.AddFish(type: 17, ago: 4);
        for (var time = 0; time < 100 && next.Hits == 0; time++)
            tank.Run(0.1);
        Assert.Equal([(gone.Id, bullet.Id), (next.Id, bullet.Id)], tank.Sent.OfType<HitFish>().Select(static hit => HitText.Read(hit.Hit)).Select(static hit => (hit.Fish, hit.Bullet)));
    }

    [Fact]
    public void ALockedFishIsShotThroughAllOthersAndForgottenWhenItIsGone()
    {
        var tank = new FishTank();
        var target = tank.AddFish(type: 17, ago: 4, road: FishTank.Round);
        tank.Play.UsingItem(new(FishTank.Me, 3));
        tank.Press(target.Position.X, target.Position.Y);
        tank.Run(0.1);
        tank.Release();
        Assert.Equal(target, tank.Play.Me.Target.Value);
        tank.Run(1);
        Assert.All(tank.Sent.OfType<Shoot>(), shot => Assert.Equal(target.Id, ShotText.Read(shot.Shot).Target));

        tank.Play.NotFindFish(new(target.Id));
        tank.Run(0.1);
        var count = tank.Sent.OfType<Shoot>().Count();
        tank.Run(1);
        Assert.Null(tank.Play.Me.Target.Value);
        Assert.Equal(count, tank.Sent.OfType<Shoot>().Count());

        tank.Run(20);
        tank.Press(0, 200);
        tank.Run(0.3);
        Assert.Equal(ShotText.NoTarget, ShotText.Read(tank.Sent.OfType<Shoot>().Last().Shot).Target);
    }

    [Fact]
    public void NothingIsShotWhileFireIsHeld()
    {
        var tank = new FishTank();
        var fish = tank.AddFish(type: 17, ago: 4, road: FishTank.Round);
        tank.Play.UsingItem(new(FishTank.Me, ItemModel.TargetLock));
        tank.Play.ChangeAuto(true);
        tank.Press(fish.Position.X, fish.Position.Y);
        tank.Run(0.1);
        Assert.Equal(fish, tank.Play.Me.Target.Value);

        tank.Sent.Clear();
        tank.Play.HoldFire();
        tank.Run(2);
        Assert.Empty(tank.Sent);
    }

    [Fact]
    public void OthersShotsFlyAndTheOwnDoesntFlyTwice()
    {
        var tank = new FishTank(seat: 3);
        Say(3, 500);
        Assert.Empty(tank.Play.Bullets.Bullets);
        Say(7, 700);
        Assert.Equal((new(600, 300), tank.Play.Find(107)), (tank.Play.Bullets.Bullets.Single().Velocity, tank.Play.Bullets.Bullets.Single().Seat));
        Assert.Equal((500, 700), (tank.Play.Me.Balance.Value, tank.Play.Find(107)!.Balance.Value));

        void Say(int seat, long balance) =>
            tank.Play.Shooting(new(new ShotText(seat, new(-600, 300), 1, "x", default, ShotText.NoTarget, default, default).ToString(), balance, 0.5f, 6_000_000));
    }

    [Theory]
    [InlineData(false, 4)]
    [InlineData(true, 1)]
    public void AnothersBulletEndsAtItsLastEdge(bool hasTarget, int edges)
    {
        var tank = new FishTank();
        var target = hasTarget ? tank.AddFish(ago: 0, road: FishTank.Round).Id : ShotText.NoTarget;
        tank.Play.Shooting(new(new ShotText(3, new(0, 900), 1, "x", default, target, default, default).ToString(), 1, 0));
        var bullet = tank.Play.Bullets.Bullets.Single();
        var turns = 0;
        for (var last = bullet.Velocity; !bullet.IsGone && turns < 9;)
        {
            tank.Run(1 / 60.0);
            turns += bullet.Velocity == last ? 0 : 1;
            last = bullet.Velocity;
        }

        Assert.Equal(edges, turns);
    }

    [Theory]
    [InlineData(17, 17)]
    [InlineData(FishKind.LastNormal, FishKind.Usual)]
    public void NoFishIsShotAtThatCantBeSeen(int type, int look) => Assert.Equal(look, new FishTank().AddFish(type).Look);

    [Fact]
    public void AKillPaysTheOneWhoDidIt()
    {
        var tank = new FishTank();
        var caught = new List<Catch>();
        tank.Play.Caught.Raised += caught.Add;
        var fish = tank.AddFish(type: 12);
        var kill = new FishKilled(new KillText(fish.Id, 1, "x").ToString(), 103, 777, 2_500, 5_500_000);
        tank.Play.KillFish(kill);
        tank.Play.KillFish(kill);
        Assert.Equal((103, 2_500), (Assert.Single(caught).Winner!.Account, caught[0].Prize));
        Assert.Equal((777, 5_500_000), (tank.Play.Find(103)!.Balance.Value, tank.Play.Jackpot.Value));
        tank.Run(1.1);
        Assert.Empty(tank.Play.School.Fish);
    }

    [Fact]
    public void ARoomThatIsLeftAsksNobodyAnything()
    {
        var tank = new FishTank();
        var asked = new List<RoomQuestion>();
        tank.Play.Asked.Raised += asked.Add;
        tank.Run(59, frame: 0.5);
        Assert.Empty(asked);
        tank.Run(2, frame: 0.5);
        Assert.Equal([RoomQuestion.StillThere], asked);
        tank.Play.Stay();
        tank.Run(50, frame: 0.5);
        Assert.Single(asked);
    }

    [Fact]
    public void SteadyFireDoesntHideADeadLink()
    {
        var tank = new FishTank();
        var asked = new List<RoomQuestion>();
        tank.Play.Asked.Raised += asked.Add;
        tank.Press(0, 300);
        tank.Run(61, frame: 0.1);
        Assert.Equal([RoomQuestion.ServerSilent], asked);
    }

    [Fact]
    public void ATrialRoomGoesOnWithoutItsServer()
    {
        var tank = new FishTank();
        tank.AddFish(type: 3, ago: 4);
        tank.AddFish(type: 12, ago: 3);
        tank.AddFish(type: FishKind.Jackpot, ago: 3, road: FishTank.Round);
        tank.GoOnAlone();
        Assert.Equal(tank.Play.Me, Assert.Single(tank.Play.Seats));

        var (prizes, balance) = (0L, tank.Play.Me.Balance.Value);
        tank.Play.Caught.Raised += won => prizes += won.Prize;
        tank.Play.ChangeAuto(true);
        for (var second = 0; second < 120; second++)
        {
            tank.Offline!.Step();
            tank.Run(1);
        }

        var shots = tank.Sent.OfType<Shoot>().Count();
        Assert.InRange(shots, 300, 480);
        Assert.InRange(prizes, shots * 500, shots * 1_500); // A bullet costs 1.000.
        Assert.Equal(balance + prizes - (shots * 1_000), tank.Play.Me.Balance.Value);
        Assert.DoesNotContain(tank.Play.School.Fish, static fish => fish.Type == FishKind.Jackpot);

        tank.Play.StepGun(-1);
        Assert.Equal(7, tank.Play.Me.Gun.Value);
    }

    [Fact]
    public void TheGoldToadPaysAndSwimsOnWithoutItsServer()
    {
        var tank = new FishTank(isDeep: true);
        var toad = tank.AddFish(FishKind.GoldToad, road: FishTank.Round);
        tank.GoOnAlone();
        var paid = 0;
        tank.Play.Caught.Raised += won => paid += won.Bursts ? 0 : 1;
        tank.Play.ChangeAuto(true);
        tank.AddFish(FishKind.GoldToad, road: FishTank.Round); // Automatic fire leaves out the first one.
        tank.Run(10);
        Assert.True(paid > 5, $"It has paid {paid} times.");
        Assert.True(toad.CanMove);
    }

    [Fact]
    public void ASlowAnswerIsAskedForAgainAndTheQuickestCounts()
    {
        var time = new ManualClock();
        var clock = new FishClock(time);
        var server = new DateTime(2027, 3, 1, 12, 0, 0);
        var first = clock.Ask();
        time.Advance(2.Seconds());
        var second = clock.Take(new(first.SentAt, FishTime.Write(server)));
        Assert.NotNull(second);
        time.Advance(0.02.Seconds());
        Assert.Null(clock.Take(new(second.SentAt, FishTime.Write(server.AddSeconds(1.9)))));
        Assert.Equal(FishTime.ToSeconds(server.AddSeconds(1.91)), clock.Now, 0.001);

        // A later one that was long on its way back tells nothing new.
        var third = clock.Ask();
        time.Advance(4.Seconds());
        clock.Take(new(third.SentAt, FishTime.Write(server.AddSeconds(2))));
        Assert.Equal(FishTime.ToSeconds(server.AddSeconds(5.91)), clock.Now, 0.001);
    }

    private static Vector2 Round(Vector2 value) => new(MathF.Round(value.X), MathF.Round(value.Y));
}
