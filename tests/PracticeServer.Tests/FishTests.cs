using System.Numerics;
using HoaDang.PracticeServers.Accounts;
using HoaDang.PracticeServers.Fish;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Protocol.Messages;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.PracticeServers.Tests;

/// <summary>What holds in both fish games.</summary>
public abstract class FishTests : IAsyncDisposable
{
    private protected readonly ManualClock clock = new();
    private protected readonly PracticeServer server;
    private protected readonly FishTestClient hunter;
    private readonly FishGameRules rules;
    private readonly TestClient portal;
    private readonly int account;

    protected FishTests(FishGameRules rules)
    {
        this.rules = rules;
        server = PracticeServer.StartWithoutSockets(new() { Clock = clock, Seed = 5 });
        (portal, hunter, account) = Enter("device-one");
    }

    private protected Account Account => server.Hub.Accounts.ById(account);

    private protected FishPurse Purse => Account.Keep<FishPurse>(rules.PurseName);

    public ValueTask DisposeAsync()
    {
        GC.SuppressFinalize(this);
        return server.DisposeAsync();
    }

    [Fact]
    public void NobodyGetsInWithoutTheHubsWord()
    {
        var stranger = new FishTestClient(Game(server));

        stranger.Ask(new LogInToFish("hunter", "guess", "device", 3, 1, "1.0.3"));
        stranger.Ask(new JoinFishRoom(FishRoomType.ROOM_TYPE_1));

        Assert.Null(stranger.TryTake(FishServerCode.MST_SERVER_LOGIN));
        Assert.Null(stranger.TryTake(FishServerCode.MST_SERVER_PLAYER_JOIN_ROOM));
    }

    [Fact]
    public void EachShotIsChargedOnceAndEachBulletHitsOnce()
    {
        var (balance, fish) = (Join().Me.AccountBalance, FirstFish());
        hunter.Ask(new ChangeGun(3));

        hunter.Ask(new Shoot(Shot("a")));
        hunter.Ask(new Shoot(Shot("a")));
        Assert.Equal(balance - 300, hunter.Take<ShotFired>().Balance);
        Assert.Null(hunter.TryTake(FishServerCode.MST_SERVER_SHOOTING));

        server.Hub.Outcomes.Add(new Catch());
        hunter.Ask(new HitFish(Hit(fish.FishId, "never shot")));
        Assert.Null(hunter.TryTake(FishServerCode.MST_SERVER_FISH_DEATH));
        hunter.Ask(new HitFish(Hit(fish.FishId, "a")));
        var kill = hunter.Take<FishKilled>();
        Assert.Equal(SeaKind.Of(fish.FishType).Multiple * 300, kill.Prize);
        Assert.Equal(balance - 300 + kill.Prize, kill.Balance);

        hunter.Ask(new HitFish(Hit(fish.FishId, "a")));
        Assert.Equal(fish.FishId, hunter.Take<FishUnknown>().Fish);
        Assert.Equal(kill.Balance, Purse.Balance);
    }

    [Theory]
    [InlineData(FishRoomType.ROOM_TYPE_1, 2)]
    [InlineData(FishRoomType.OFFLINE, 0)]
    public void ShotsBringPointsAsOtherBetsDo(FishRoomType room, int points)
    {
        hunter.Ask(new JoinFishRoom(room));
        for (var i = 0; i < 20; i++)
            hunter.Ask(new Shoot(Shot($"{i}")));

        Assert.Equal(points, Account.VipPoints);
    }

    [Fact]
    public void NoRequestStopsTheGameOrMakesCoinsAtAnyHour()
    {
        object?[] values = [null, 0, 1, 2, 5, -1, int.MaxValue, 1L, -1L, long.MaxValue, 70_000L, "", "1,2", new[] { 1, 2 }];
        var random = new Random(4);
        for (var i = 0; i < 4_000; i++)
        {
            var request = new ParameterTable();
            for (byte key = 1; key <= random.Next(4); key++)
                request[key] = values[random.Next(values.Length)];
            var code = (FishRequestCode)random.Next(60);
            var (gold, balance) = (Account.Gold, Purse.Balance);
            hunter.Ask(code, request);
            if (code is FishRequestCode.MST_CLIENT_BUY_IN_GOLD or FishRequestCode.MST_CLIENT_SELL_OUT_GOLD)
                Assert.Equal(gold + balance, Account.Gold + Purse.Balance);

            hunter.Ask(new Shoot(Shot($"{i}")));
            server.Hub.Outcomes.Clear<Catch>();
            server.Hub.Outcomes.Add(new Catch());
            hunter.Ask(new HitFish(Hit(random.Next(40 + (i / 10)), $"{i}")));
            Assert.True(Purse.Balance >= 0 && Account.Gold >= 0);
            clock.Advance(TimeSpan.FromSeconds(10));
        }

        Assert.NotEmpty(Purse.Caught); // Some of it was play.
    }

    [Fact]
    public async Task AShotThatCannotBeStoredIsRefused()
    {
        var folder = Directory.CreateTempSubdirectory("fish");
        await using (var own = PracticeServer.StartWithoutSockets(new() { Clock = clock, DataFolder = folder.FullName }))
        {
            var other = Enter("device-one", own).Hunter;
            other.Ask(new JoinFishRoom(FishRoomType.ROOM_TYPE_1));
            other.Clear();
            var obstacle = Directory.CreateDirectory(folder.GetFiles("account-*.json").Single().FullName + ".new"); // As a full disk.
            other.Ask(new Shoot(Shot("a")));
            Assert.Contains("không lưu được", other.Take<FishServerMessage>().Text);

            obstacle.Delete();
            other.Ask(new Shoot(Shot("b")));
            Assert.Equal(199_900, other.Take<ShotFired>().Balance);
        }

        folder.Delete(recursive: true);
    }

    [Fact]
    public void CoinsMoveBetweenWalletAndHunt()
    {
        var (gold, hunt) = (Account.Gold, Purse.Balance);

        hunter.Ask(new BuyHuntingCoins(50_000));
        Assert.Equal(hunt + 50_000, hunter.Take<HuntingCoinsBought>().Balance);
        Assert.Equal(gold - 50_000, portal.Take<BalanceChanged>().Gold);

        foreach (var wrong in new[] { 0, -5, long.MinValue, long.MaxValue })
        {
            hunter.Ask(new BuyHuntingCoins(wrong));
            hunter.Ask(new SellHuntingCoins(wrong));
        }

        hunter.Ask(new SellHuntingCoins(hunt + 50_000));
        Assert.Equal(0, hunter.Take<HuntingCoinsSold>().Balance);
        Assert.Equal(gold + hunt, Account.Gold);
        Assert.Equal(2, Purse.Exchanges.Count);

        // Who hunts with all he has isn't poor.
        hunter.Ask(new BuyHuntingCoins(Account.Gold));
        portal.Ask(HubRequestCode.MSG_CLIENT_CHECK_LOGIN_STATE);
        Assert.Equal(0, Account.Gold);
    }

    [Fact]
    public void APhoneNumberGivenHereWaitsForItsCode()
    {
        server.Hub.Accounts.ById(Enter("device-two").Account).ConfirmPhoneNumber("0984000000");
        foreach (var wrong in new[] { "", "0984", "9845123456", "0984000000" })
        {
            hunter.Ask(new ChangeFishPhone(wrong));
            Assert.NotEmpty(hunter.Take<FishServerMessage>().Text);
        }

        hunter.Ask(new ChangeFishPhone("0984512345"));
        Assert.Equal("0984512345", hunter.Take<FishPhoneChanged>().Phone);
        Assert.Equal(("", "0984512345"), (Account.PhoneNumber, Account.NewPhoneNumber));
    }

    [Fact]
    public void IceStopsAllFishForEverybody()
    {
        Join();
        var before = FirstFish();
        hunter.Ask(new UseFishItem(1));
        FishTime.TryRead(hunter.Take<IceFell>().End, out var end);
        clock.Advance(TimeSpan.FromSeconds(4));

        var late = Enter("device-two").Hunter;
        late.Ask(new JoinFishRoom(FishRoomType.ROOM_TYPE_1));
        late.Ask(new UseFishItem(1));
        Assert.Null(late.TryTake(FishServerCode.MST_SERVER_USING_ITEM)); // It would be wasted.
        var during = late.Take<FishCame>().Fish.Single(fish => fish.FishId == before.FishId);
        Assert.Equal((end, 0), (during.UnTimeSkipDate, during.TotalSkipTimeMinisecond));

        clock.Advance(TimeSpan.FromSeconds(7));
        late.Ask(FishRequestCode.MST_CLIENT_UPDATE_ROOM_INFO);
        var after = late.Take<FishRoomState>().Fish.Single(fish => fish.FishId == before.FishId);
        Assert.Equal((DateTime.MinValue, 10_000), (after.UnTimeSkipDate, after.TotalSkipTimeMinisecond));
    }

    [Fact]
    public void AnElectricFishPaysTheSameWithOthersAsAlone()
    {
        server.Hub.Outcomes.Add(new PreparedFish(FishKind.Electric));
        var balance = Join().Me.AccountBalance;
        var all = hunter.Take<FishCame>().Fish;
        var eel = all[^1];
        Assert.Equal(FishKind.Electric, eel.FishType);
        hunter.Ask(new Shoot(Shot("a")));
        server.Hub.Outcomes.Add(new Catch());
        hunter.Ask(new HitFish(Hit(eel.FishId, "a")));
        var question = hunter.Take<ElectricFishHit>();
        hunter.Ask(new KillAroundElectricFish(question.Fish, question.DeathKey, [.. all.Select(static fish => fish.FishId)]));
        hunter.Ask(new KillAroundElectricFish(question.Fish, question.DeathKey, []));

        var kill = hunter.Take<ElectricFishKilled>();
        Assert.True(kill.Dead.Count > 1);
        Assert.All(kill.Dead, id => Assert.InRange(Vector2.Distance(PlaceOf(eel), PlaceOf(all.Single(fish => fish.FishId == id))), 0, 300));
        Assert.Equal(kill.Prize, kill.Prizes.Sum());
        Assert.Equal(balance - 100 + kill.Prize, kill.Balance);
        Assert.Null(hunter.TryTake(FishServerCode.MST_SERVER_KILL_ELECTRIC_FISH));
    }

    [Fact]
    public void WhoLeavesWhileAnElectricFishStrikesTakesItsPrizeAlong()
    {
        server.Hub.Outcomes.Add(new PreparedFish(FishKind.Electric));
        var balance = Join().Me.AccountBalance;
        hunter.Ask(new Shoot(Shot("a")));
        server.Hub.Outcomes.Add(new Catch());
        hunter.Ask(new HitFish(Hit(hunter.Take<FishCame>().Fish[^1].FishId, "a")));
        var prize = Purse.Owed;
        hunter.Ask(FishRequestCode.MST_CLIENT_LEAVE_ROOM);

        Assert.Equal(50 * 100, prize);
        Assert.Equal(balance - 100 + prize, hunter.Take<FishRoomLeft>().Balance);
        clock.Advance(TimeSpan.FromSeconds(5));
        Assert.Equal((balance - 100 + prize, 0), (Purse.Balance, Purse.Owed));

        Purse.Owed = 7; // As if the server had ended just then.
        Enter("device-one");
        Assert.Equal((balance - 100 + prize + 7, 0), (Purse.Balance, Purse.Owed));
    }

    [Fact]
    public void CatchesCountInTheHoursOfTheEvent()
    {
        clock.Advance(TimeSpan.FromHours(6)); // In Vietnam it is nine in the evening.
        Join();
        var fish = FirstFish();
        hunter.Ask(new Shoot(Shot("a")));
        server.Hub.Outcomes.Add(new Catch());
        hunter.Ask(new HitFish(Hit(fish.FishId, "a")));
        Assert.Equal($"{rules.KindOf(fish.FishType)!.Multiple}", hunter.Take<FishEventPlace>().Me.Point);

        hunter.Ask(new GetFishEventTop(FishRoomType.ROOM_TYPE_1));
        Assert.Equal("5.000.000", hunter.Take<FishEventTop>().Players[0].Reward);
    }

    [Fact]
    public void AClockThatWasSetBackHoldsNeitherGiftsNorFish()
    {
        foreach (var by in new[] { TimeSpan.FromDays(3_000), TimeSpan.FromDays(-3_000) })
        {
            var before = Ping();
            clock.Set(by);
            Assert.Equal(before, Ping());

            hunter.Ask(FishRequestCode.MST_CLIENT_PLAY_DAILY_SPIN);
            hunter.Take<FishWheelTurned>();
            hunter.Ask(FishRequestCode.MST_CLIENT_TAKE_MISSION_ONLINE_REWARD);
            clock.Advance(TimeSpan.FromMinutes(10));
            hunter.Ask(FishRequestCode.MST_CLIENT_TAKE_MISSION_ONLINE_REWARD);
            hunter.Take<FishReward>();
        }

        string Ping()
        {
            hunter.Ask(new PingFishServer("1"));
            return hunter.Take<FishPing>().Time;
        }
    }

    [Fact]
    public void TheRoomIsNeitherEmptyNorCrammed()
    {
        Join();
        for (var second = 0; second < 500; second++)
        {
            if (hunter.TryTake(FishServerCode.MST_SERVER_CLEAR_ALL_NORMAL_FISH) is not null)
                clock.Advance(TimeSpan.FromSeconds(1.4)); // The room is dark now.
            hunter.Ask(FishRequestCode.MST_CLIENT_UPDATE_ROOM_INFO);
            var seen = hunter.Take<FishRoomState>().Fish.Count(fish => Vector2.Abs(PlaceOf(fish)) is { X: < 640, Y: < 360 });
            Assert.True(seen is > 15 and < 75, $"{seen} fish are to be seen after {second} seconds.");
            clock.Advance(TimeSpan.FromSeconds(1));
        }
    }

    [Fact]
    public void PrizeFishComeAndGo()
    {
        Join();
        var (came, left) = (new Dictionary<int, int>(), new Dictionary<int, int>());
        for (var second = 0; second < 270; second++)
        {
            while (hunter.TryTake(FishServerCode.MST_SERVER_CREATE_FISH) is { } news)
            {
                foreach (var fish in FishCame.Read(news).Fish.Where(static fish => fish.FishType >= FishKind.Jackpot))
                    came.TryAdd(fish.FishType, second);
            }

            if (hunter.TryTake(FishServerCode.MST_SERVER_REMOVE_JACKPOT) is { } jackpot)
                left.TryAdd(JackpotFishLeaves.Read(jackpot).Kind, second);
            if (hunter.TryTake(FishServerCode.MST_SERVER_SEND_CLEAR_SPECIAL_FISH) is { } special)
                left.TryAdd(FishKindLeaves.Read(special).Kind, second);
            clock.Advance(TimeSpan.FromSeconds(1));
        }

        Assert.Equal(rules.Terms.PrizeKinds.Order(), came.Keys.Order());
        Assert.Contains(FishKind.Jackpot, left.Keys); // The house may have caught the others.
        Assert.All(left, fish => Assert.InRange(fish.Value - came[fish.Key], 60, 150));
    }

    [Fact]
    public void AGunThatTheGameLacksBecomesItsLast()
    {
        Purse.Gun = 99;
        Assert.Equal(rules.GunPrices.Count, Join().Me.CurrentGunId);
        hunter.Ask(new ChangeGun(rules.GunPrices.Count + 1));
        Assert.NotEmpty(hunter.Take<FishServerMessage>().Text);
        hunter.Ask(new Shoot(Shot("a")));
        Assert.Equal(200_000 - rules.GunPrices[^1], hunter.Take<ShotFired>().Balance);
    }

    [Fact]
    public void TryingOutCostsNothing()
    {
        var balance = Purse.Balance;
        hunter.Ask(new JoinFishRoom(FishRoomType.OFFLINE));
        var trial = hunter.Take<FishRoomJoined>().Me.AccountBalance;
        hunter.Ask(new Shoot(Shot("a")));
        server.Hub.Outcomes.Add(new Catch());
        hunter.Ask(new HitFish(Hit(FirstFish().FishId, "a")));

        Assert.True(hunter.Take<FishKilled>().Balance > trial - 100);
        hunter.Ask(new ChangeGun(rules.GunPrices.Count));
        for (var i = 0; hunter.TryTake(FishServerCode.MST_SERVER_UPDATE_PLAYER_BALANCE) is null; i++)
        {
            hunter.Clear();
            hunter.Ask(new Shoot(Shot($"{i}")));
        }

        hunter.Clear();
        hunter.Ask(new Shoot(Shot("b")));
        Assert.Equal(trial - rules.GunPrices[^1], hunter.Take<ShotFired>().Balance);
        hunter.Ask(FishRequestCode.MST_CLIENT_LEAVE_ROOM);
        Assert.Equal(balance, hunter.Take<FishRoomLeft>().Balance);
        Assert.Equal(balance, Purse.Balance);
    }

    [Theory]
    [InlineData(FishRequestCode.MST_CLIENT_PLAY_NORMAL_FREETURN)]
    [InlineData(FishRequestCode.MST_CLIENT_RECEIVE_REWARD_TICH_DIEM_NANG_LUONG)]
    [InlineData(FishRequestCode.MST_CLIENT_TAKE_MISSION_ONLINE_REWARD)]
    public void WhoAsksForCoinsAlwaysGetsAnAnswer(FishRequestCode code)
    {
        hunter.Ask(FishRequestCode.MST_CLIENT_TAKE_MISSION_ONLINE_REWARD);
        hunter.Ask(code);
        Assert.Equal(code, hunter.Take<FishServerMessage>().Refused);
        Join();
        hunter.Ask(code);
        Assert.Equal(code, hunter.Take<FishServerMessage>().Refused);
    }

    [Fact]
    public void EachPlaceOfTheEventIsAwardedOnce()
    {
        Enter("device-two");
        var accounts = server.Hub.Accounts.Keeping(rules.PurseName).ToArray();
        foreach (var (account, at) in accounts.Select(static (account, at) => (account, at)))
            account.Keep<FishPurse>(rules.PurseName).EventPoints[$"{server.Hub.Today:yyyyMMdd}1"] = 90_000 - at;
        clock.Advance(TimeSpan.FromDays(1));
        Assert.Equal([5_200_000, 3_200_000], accounts.Select(account => account.Keep<FishPurse>(rules.PurseName).Balance));
        clock.Advance(TimeSpan.FromDays(1));
        Assert.Equal(5_200_000, accounts[0].Keep<FishPurse>(rules.PurseName).Balance);
    }

    [Fact]
    public void TheHouseTakesTheSeatOfWhoLeavesOthersBehind()
    {
        Join();
        var other = Enter("device-two").Hunter;
        other.Ask(new JoinFishRoom(FishRoomType.ROOM_TYPE_1));
        hunter.Clear();
        other.Ask(FishRequestCode.MST_CLIENT_LEAVE_ROOM);
        clock.Advance(TimeSpan.FromSeconds(2));
        Assert.Equal(hunter.Take<FishPlayerLeft>().Player.SittingId, hunter.Take<FishPlayerCame>().Player.SittingId);
        hunter.Ask(FishRequestCode.MST_CLIENT_UPDATE_ROOM_INFO);
        Assert.Equal(4, hunter.Take<FishRoomState>().Players.Count);
    }

    [Fact]
    public void ARoomStandsStillWhenItsPlayersHaveLeft()
    {
        Join();
        clock.Advance(TimeSpan.FromSeconds(10));
        hunter.Ask(FishRequestCode.MST_CLIENT_LEAVE_ROOM);
        hunter.Clear();
        clock.Advance(TimeSpan.FromMinutes(10));
        Assert.Null(hunter.TryTake(FishServerCode.MST_SERVER_CREATE_FISH));

        // The room goes on with new fish, and the house sits at the other three seats. By the account's number clients choose one of 6 or 10 faces.
        var accounts = Join().Players.Select(static player => player.AccountId).ToArray();
        Assert.Equal((4, 4), (accounts.DistinctBy(static id => id % 6).Count(), accounts.DistinctBy(static id => id % 10).Count()));
        Assert.NotEmpty(hunter.Take<FishCame>().Fish);
    }

    [Fact]
    public void SpinsOfAnOlderPurseGoToTheCheapestRoom()
    {
        var purse = ServerJson.Read<FishPurse>("""{ "balance": 7, "spins": 3, "envelopes": 2 }""");
        Assert.Equal((7, 3, 2), (purse.Balance, purse.FreeSpins[FishRoomType.ROOM_TYPE_1], purse.FreeEnvelopes[FishRoomType.ROOM_TYPE_1]));
        Assert.DoesNotContain("\"spins\"", ServerJson.Write(purse), StringComparison.OrdinalIgnoreCase);
    }

    [Fact]
    public void AFreeSpinIsPlayedWhereItWasWon()
    {
        (Purse.Balance, Purse.FreeSpins[FishRoomType.ROOM_TYPE_1]) = (10_000_000, 1);
        hunter.Ask(new JoinFishRoom(FishRoomType.ROOM_TYPE_3));
        hunter.Ask(FishRequestCode.MST_CLIENT_PLAY_NORMAL_FREETURN);
        Assert.Null(hunter.TryTake(FishServerCode.MST_SERVER_PLAY_NORMAL_FREETURN));

        Join();
        hunter.Ask(FishRequestCode.MST_CLIENT_PLAY_NORMAL_FREETURN);
        var won = hunter.Take<FishSpinPlayed>();
        Assert.Equal((10_000_000 + won.Prize, 0), (won.Balance, won.Spins));
        Assert.InRange(won.Prize, 500, 6_000);
    }

    [Fact]
    public void TheHistoryTellsWhatHasBroughtCoins()
    {
        hunter.Ask(FishRequestCode.MST_CLIENT_PLAY_DAILY_SPIN);
        hunter.Ask(FishRequestCode.MST_CLIENT_TAKE_MISSION_ONLINE_REWARD);
        Join();
        var fish = FirstFish();
        (Purse.FreeEnvelopes[FishRoomType.ROOM_TYPE_1], Purse.QuestLevel, Purse.QuestCatch) = (1, fish.FishType - 1, 100);
        hunter.Ask(FishRequestCode.MST_CLIENT_PLAY_JACKPOT_FREETURN);
        hunter.Ask(new Shoot(Shot("a")));
        server.Hub.Outcomes.Add(new Catch());
        hunter.Ask(new HitFish(Hit(fish.FishId, "a")));

        hunter.Ask(FishRequestCode.MST_CLIENT_ACCOUNT_HISTORY);
        var lines = hunter.Take<FishHistory>().Lines;
        Assert.Equal(
            [$"Nhiệm vụ {rules.KindOf(fish.FishType)!.Name}", "Bao lì xì", "Quà trực tuyến", "Vòng quay may mắn"],
            lines.Select(static line => line.ActionDescription));
        Assert.Equal(Purse.Balance, lines[0].NewAccountBalance);
    }

    [Fact]
    public void OnlyWhoWantsToFightPaysForABattle()
    {
        var (other, idle, poor) = (Enter("device-two").Hunter, Enter("device-three").Hunter, Enter("device-four").Hunter);
        poor.Ask(new SellHuntingCoins(199_500));
        clock.Advance(TimeSpan.FromSeconds(30));
        Assert.Null(poor.TryTake(FishServerCode.MST_SERVER_JOIN_WAIITNG_ROOM));
        foreach (var one in new[] { hunter, other, idle })
        {
            var call = one.Take<BattleAwaited>();
            Assert.Equal((1_000, 0), (call.Stake, call.Players.Count));
        }

        hunter.Ask(new SelectFishGame(GAME_TYPE.BATTLE));
        other.Ask(new SelectFishGame(GAME_TYPE.BATTLE));
        Assert.Equal(Account.NickName, other.Take<BattleAwaited>().Players[0]);
        idle.Ask(new SelectFishGame(GAME_TYPE.BATTLE));
        idle.Ask(FishRequestCode.MST_CLIENT_LEAVE_ROOM);
        Assert.Equal(2, hunter.Take<BattlePlayerLeft>().Players.Count);
        idle.Clear();
        clock.Advance(TimeSpan.FromSeconds(10));
        Assert.Equal(2, hunter.Take<BattleStarted>().Players.Count);
        Assert.Null(idle.TryTake(FishServerCode.MST_SERVER_START_BATTLE_GAME));

        hunter.Ask(new Shoot(Shot("a")));
        server.Hub.Outcomes.Add(new Catch());
        hunter.Ask(new HitFish(Hit(FirstFish().FishId, "a")));
        var kill = hunter.Take<FishKilled>();
        Assert.Equal(kill.Prize, kill.Value);
        clock.Advance(TimeSpan.FromSeconds(60));
        Assert.Equal(new(1_000, BattleResult.WIN, 201_000), hunter.Take<BattleEnded>());
        Assert.Equal(new(-1_000, BattleResult.LOSE, 199_000), other.Take<BattleEnded>());
        Assert.Equal((201_000, "Trận săn cá"), (Purse.Balance, Purse.Hunts[0].ActionDescription));

        clock.Advance(TimeSpan.FromMinutes(13));
        Assert.Null(idle.TryTake(FishServerCode.MST_SERVER_JOIN_WAIITNG_ROOM));
        clock.Advance(TimeSpan.FromMinutes(1));
        Assert.NotNull(idle.TryTake(FishServerCode.MST_SERVER_JOIN_WAIITNG_ROOM));
    }

    [Fact]
    public void AStakeIsAccountedFor()
    {
        var other = Enter("device-two").Hunter;
        Fight();
        clock.Advance(TimeSpan.FromSeconds(60));
        Assert.Equal(new(0, BattleResult.DRAW, 200_000), hunter.Take<BattleEnded>()); // Nobody has caught anything.

        hunter.Ask(FishRequestCode.MST_CLIENT_LEAVE_ROOM);
        other.Ask(FishRequestCode.MST_CLIENT_LEAVE_ROOM);
        Fight();
        hunter.Ask(FishRequestCode.MST_CLIENT_LEAVE_ROOM);
        Assert.Equal([199_000, 200_000, 199_000], Purse.Hunts.Select(static line => line.NewAccountBalance));

        // Who has taken his coins home meanwhile doesn't wait for ever.
        hunter.Ask(new SelectFishGame(GAME_TYPE.BATTLE));
        hunter.Ask(new SellHuntingCoins(199_000));
        hunter.Clear();
        clock.Advance(TimeSpan.FromSeconds(10));
        Assert.Equal(0, hunter.Take<FishRoomLeft>().Balance);

        void Fight()
        {
            hunter.Ask(new SelectFishGame(GAME_TYPE.BATTLE));
            other.Ask(new SelectFishGame(GAME_TYPE.BATTLE));
            clock.Advance(TimeSpan.FromSeconds(10));
        }
    }

    [Fact]
    public void ShotsBringBackWhatThePriceListPromises()
    {
        Join();
        (Purse.Balance, Purse.QuestLevel) = (1_000_000_000, 100); // Quests pay once; that isn't part of the odds.
        var (spent, seen) = (0L, new Queue<FishProperties>(hunter.Take<FishCame>().Fish));
        for (var i = 0; i < 40_000; i++)
        {
            if (i % 4 == 0)
                clock.Advance(TimeSpan.FromSeconds(1));
            while (hunter.TryTake(FishServerCode.MST_SERVER_CREATE_FISH) is { } came)
                seen = new(FishCame.Read(came).Fish.Where(static fish => fish.FishType != FishKind.Jackpot));
            hunter.Clear();
            if (seen.Count == 0)
                continue;
            hunter.Ask(new Shoot(Shot($"{i}")));
            spent += 100;
            hunter.Ask(new HitFish(Hit(seen.Peek().FishId, $"{i}")));
            if (hunter.TryTake(FishServerCode.MST_SERVER_KILL_ELECTRIC_FISH_AFFECT) is { } shock)
                hunter.Ask(new KillAroundElectricFish(shock.Int(1), shock.Text(2), []));
            if (hunter.TryTake(FishServerCode.MST_SERVER_NOT_FIND_FISH) is not null || hunter.TryTake(FishServerCode.MST_SERVER_FISH_DEATH) is not null)
                seen.Dequeue();
            hunter.Ask(FishRequestCode.MST_CLIENT_RECEIVE_REWARD_TICH_DIEM_NANG_LUONG);
            if (Purse.FreeSpins.GetValueOrDefault(FishRoomType.ROOM_TYPE_1) > 0)
                hunter.Ask(FishRequestCode.MST_CLIENT_PLAY_NORMAL_FREETURN);
            if (Purse.FreeEnvelopes.GetValueOrDefault(FishRoomType.ROOM_TYPE_1) > 0)
                hunter.Ask(FishRequestCode.MST_CLIENT_PLAY_JACKPOT_FREETURN);
        }

        Assert.InRange((Purse.Balance - 1_000_000_000.0 + spent) / spent, 0.90, 1.02);
        Assert.Equal([FishRoomType.ROOM_TYPE_1], Purse.FreeSpins.Keys);
    }

    private FishServer Game(PracticeServer at) => rules == FishGameRules.Fish3D ? at.Fish3D : at.Fish2D;

    private Vector2 PlaceOf(FishProperties fish)
    {
        Assert.True(FishTime.TryRead(fish.CreateTime, out var created));
        var place = rules.Map.RoadOf(fish.PathId, rules.KindOf(fish.FishType)!).At((float)(clock.GetUtcNow().UtcDateTime - created).TotalSeconds).Position;
        return new(place.X, place.Y);
    }

    private protected static string Shot(string bullet) =>
        new ShotText(2, new(0, 900), 1, bullet, default, ShotText.NoTarget, default, default).ToString();

    private protected static string Hit(int fish, string bullet) => new HitText(fish, 1, bullet, default, 800, default).ToString();

    private protected FishRoomJoined Join()
    {
        hunter.Ask(new JoinFishRoom(FishRoomType.ROOM_TYPE_1));
        return hunter.Take<FishRoomJoined>();
    }

    private FishProperties FirstFish() => hunter.Take<FishCame>().Fish.First(static fish => fish.FishType is < FishKind.Jackpot and not FishKind.Electric);

    private (TestClient Portal, FishTestClient Hunter, int Account) Enter(string device, PracticeServer? at = null)
    {
        at ??= server;
        var player = new TestClient(at.Hub);
        player.Ask(HubRequestCode.MST_CLIENT_LOGIN, TestClient.QuickLogin(device));
        player.Ask(rules.Terms.Entry.Request);
        var word = FishGameOpened.Read(player.Take(rules.Terms.Entry.Answer)).Second;
        var client = new FishTestClient(Game(at));
        client.Ask(new LogInToFish("hunter", word, device, 3, 1, "1.0.3"));
        return (player, client, client.Take<LoggedInToFish>().Account.AccountId);
    }
}
