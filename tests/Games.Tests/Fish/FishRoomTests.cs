using System.Numerics;
using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Input;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using Xunit;

namespace HoaDang.Games.Tests.Fish;

/// <summary>What a player sees and can do in a fish room.</summary>
public sealed class FishRoomTests : IAsyncLifetime
{
    private const string Own = "Room/Seats/Actor";

    private readonly FishRoomVisit visit = new();

    public ValueTask InitializeAsync() => ValueTask.CompletedTask;

    public ValueTask DisposeAsync() => visit.DisposeAsync();

    [Theory]
    [InlineData(5, 4)]
    [InlineData(5, 0.5)]
    [InlineData(16, 4)]
    public void SumsOfFishThatDieTogetherCanAllBeRead(int count, double ago)
    {
        visit.Join();
        for (var id = 1; id <= count; id++)
            visit.AddFish(id, 10, ago);
        visit.Player.Run(0.1.Seconds());
        for (var id = 1; id <= count; id++)
            visit.Say(new FishKilled(new KillText(id, 1, "1").ToString(), visit.Account, 1_000_000, 12_500, 5_000_000));
        visit.Player.Run(1.3.Seconds());

        var sums = visit.Player.Find("Sea/Scores")!.Children.Select(static node => (node.Position, Reach: node.Get<Label>("sum").WrittenSize * node.Scale / 2)).ToArray();
        Assert.Equal(count, sums.Length);
        foreach (var (place, reach) in sums)
        {
            Assert.True(Vector2.Abs(place) + reach is { X: <= 640, Y: <= 260 });
            Assert.Single(sums, other => Vector2.Abs(other.Position - place) is var far && far.X < 2 * reach.X && far.Y < (2 * reach.Y) - 2);
        }
    }

    [Fact]
    public void CoinsOfAMiniGameCountInTheRoomWhoseJackpotRisesFromNothing()
    {
        visit.Join();
        visit.Say(new FishPokerSpun(1_002_500));
        visit.Player.Run(1.Seconds());
        Assert.Equal("1.002.500", visit.Player.TextOf($"{Own}/textMoney"));
        Assert.True(Money.TryParse(visit.Player.TextOf("imgJackpot/jackpotValue"), out var shown) && shown is > 500_000 and < 2_000_000);
        visit.Player.Run(5.Seconds());
        Assert.Equal("5.000.000", visit.Player.TextOf("imgJackpot/jackpotValue"));
    }

    [Fact]
    public void APressOnTheWaterShootsAndACatchPays()
    {
        visit.Join();
        visit.AddFish(1, type: 12, ago: 3);
        visit.Player.Run(0.2.Seconds());
        visit.Portal.Stage.Pointer.Move(new(0, 100));
        visit.Portal.Stage.Pointer.Press();
        visit.Player.Run(0.4.Seconds());
        visit.Portal.Stage.Pointer.Release();
        Assert.Equal(2, visit.Asked.Count(static code => code == FishRequestCode.MST_CLIENT_SHOOTING));

        visit.Say(new FishKilled(new KillText(1, 1, "x").ToString(), visit.Account, 1_012_500, 12_500, 5_000_100));
        visit.Player.Run(0.2.Seconds());
        Assert.Equal(("1.012.500", "12.500"), (visit.Player.TextOf($"{Own}/textMoney"), visit.Player.TextOf($"{Own}/TextHighScore")));
        Assert.Equal(1_012_500, visit.Portal.Session.ExtraAmount);
        visit.Player.Run(3.Seconds());
        Assert.Empty(visit.Room.Play!.School.Fish);
    }

    [Fact]
    public void KeysChangeTheGunButNotBehindAWindow()
    {
        visit.Join();
        visit.Player.Press(KeyCode.Down);
        visit.Portal.MiniGames.ShowCommandPopup("news");
        visit.Player.Press(KeyCode.Down);
        visit.Player.Click("CommandPopup/btnClose");

        visit.Room.Play!.Me.Energy.Value = 1;
        visit.Player.Click($"{Own}/imgBoxAvata/boxAvata/avata");
        visit.Player.WaitUntilShown("EffectTreasureChest/box");
        visit.Player.Press(KeyCode.Down);
        visit.Player.Click("EffectTreasureChest/CloseBtn");
        Assert.Single(visit.Asked, FishRequestCode.MST_CLIENT_CHANGE_GUN);

        visit.Player.Press(KeyCode.Up);
        Assert.Equal(2, visit.Asked.Count(static code => code == FishRequestCode.MST_CLIENT_CHANGE_GUN));
    }

    [Fact]
    public void SlowFramesDontMoveTheFish()
    {
        visit.Join(frame: 0.5.Seconds());
        visit.AddFish(1, type: 3, ago: 3);
        visit.Player.Run(1.Seconds());
        Assert.InRange(visit.Room.Play!.School.Find(1)!.Position.X, 0 - 6, 0 + 6); // 30 ms of its way.
    }

    [Fact]
    public void AButtonIsNoWaterNorIsTheSignBesideIt()
    {
        visit.Join();
        visit.Player.Click($"{Own}/btnChangeGun/ButtonSub");
        visit.Player.Click($"{Own}/btnChangeGun/plate");
        visit.Player.Run(0.5.Seconds());
        Assert.Equal([FishRequestCode.MST_CLIENT_PING, FishRequestCode.MST_CLIENT_CHANGE_GUN], visit.Asked);
    }

    [Fact]
    public void WhoLeavesTakesHisCoinsAndLeavesNothingBehind()
    {
        visit.Join();
        visit.Player.Click("imgBoxListBtn/btnShowList");
        visit.Player.Click("boxButton/Group/btnAuto");
        visit.Player.Click("boxButton/Group/btnBack");
        visit.Player.Run(0.1.Seconds());
        Assert.DoesNotContain(FishRequestCode.MST_CLIENT_LEAVE_ROOM, visit.Asked);
        visit.Player.Click("ConfirmPopup/btnAccept");
        visit.Player.Run(0.1.Seconds());
        Assert.Contains(FishRequestCode.MST_CLIENT_LEAVE_ROOM, visit.Asked);

        visit.Say(new FishRoomLeft(777));
        visit.Player.Run(0.2.Seconds());
        Assert.Equal((1, 777, null, null), (visit.TimesLeft, visit.Portal.Session.ExtraAmount, visit.Room.Play, visit.Player.Find("Room/Sea")));

        visit.Join();
        visit.Join();
        Assert.False(visit.Room.Play!.IsAuto.Value);
        Assert.Single(visit.Portal.Stage.Root.AllBelow<Games.Fish.Room.SeaView>());
    }

    [Fact]
    public void ALateAnswerToAnEarlierStayEndsThisOneForTheServerToo()
    {
        visit.Join();
        visit.Say(new FishRoomLeft(777));
        visit.Player.Run(0.2.Seconds());
        Assert.Null(visit.Room.Play);
        Assert.Contains(FishRequestCode.MST_CLIENT_LEAVE_ROOM, visit.Asked);
    }

    [Fact]
    public void WhoseSeatTheServerHasForgottenReadsItInTheLobby()
    {
        visit.Join();
        visit.Say(new LoggedInToFish(new()));
        visit.Player.WaitUntilShown("UILobby");
        Assert.Equal(visit.Portal.Texts.Get("DISCONNECT"), visit.Player.TextOf("CommandPopup/content"));
    }

    [Theory]
    [InlineData(FishRoomType.ROOM_TYPE_1, true)]
    [InlineData(FishRoomType.OFFLINE, false)]
    public void AServerThatAnswersNoShotIsGivenUp(FishRoomType room, bool isOver)
    {
        visit.Join(room: room);
        visit.Player.Click("imgBoxListBtn/btnShowList");
        visit.Player.Click("boxButton/Group/btnAuto");
        for (var id = 1; id < 65; id++)
        {
            visit.AddFish(id, type: 3, ago: 3);
            visit.AddFish(100 + id, type: 3, ago: 3);
            visit.Player.Run(1.Seconds());
        }

        Assert.Equal((isOver, !isOver), (visit.Player.Find("CommandPopup") is { Shown: true }, visit.Room.Play!.Seats.Count == 1));
    }

    [Fact]
    public void ARoomThatCantBeShownLeadsBackToTheLobby()
    {
        visit.Rules = null;
        visit.LetIn();
        visit.Player.WaitUntilShown("CommandPopup");
        Assert.Equal(visit.Portal.Texts.Get("CREATE_ROOM_ERROR"), visit.Player.TextOf("CommandPopup/content"));
        Assert.Equal((1, null), (visit.TimesLeft, visit.Player.Find("Room/Sea")));
        Assert.Equal([FishRequestCode.MST_CLIENT_LEAVE_ROOM], visit.Asked);

        visit.Rules = FishTank.Rules;
        visit.Player.Click("CommandPopup/btnClose");
        visit.Join();
    }

    [Fact]
    public void WhoGetsNoAnswerToAFreeTurnReadsThatNobodyKnows()
    {
        visit.Join();
        visit.Say(new FreeTurns(1));
        visit.Player.Run(0.1.Seconds());
        visit.Player.Click("FreeBox/ButtonFree");
        visit.Player.Run(16.Seconds());
        Assert.Equal(visit.Portal.Texts.Get("COINS_UNSURE"), visit.Player.TextOf("CommandPopup/content"));
    }

    [Fact]
    public void AnEnvelopeHidesItsCoinsUntilItIsOpen()
    {
        visit.Join(balance: 1_000);
        visit.Say(new FreeTurns(1));
        visit.Player.Run(0.1.Seconds());
        visit.Player.Click("FreeBox/ButtonFree");
        visit.Say(new FreeTurnPlayed(500, 1_500, 0));
        visit.Player.Run(1.Seconds());
        Assert.Equal((1_500, "1.000"), (visit.Portal.Session.ExtraAmount, visit.Player.TextOf($"{Own}/textMoney")));

        visit.Player.Click("Envelope3/Envelope");
        visit.Player.WaitUntilHidden("FreeBox/GroupEnvelope");
        Assert.Equal("1.500", visit.Player.TextOf($"{Own}/textMoney"));
    }

    [Fact]
    public void AnEnvelopeOpensAndClosesAlthoughMoreTurnsAreWon()
    {
        visit.Join();
        visit.Say(new FreeTurnPlayed(500, 1_000_500, 0));
        visit.Player.Run(0.2.Seconds());
        visit.Say(new FreeTurnWon(1));
        visit.Player.Run(0.5.Seconds());
        visit.Player.Click("Envelope3/Envelope");
        visit.Player.Run(0.5.Seconds());
        visit.Say(new FreeTurnWon(2));
        visit.Player.WaitUntilShown("Envelope3/sum");
        visit.Player.Run(2.3.Seconds());
        visit.Say(new FreeTurnWon(3));
        visit.Player.WaitUntilHidden("FreeBox/GroupEnvelope");
    }

    [Fact]
    public void AfterTheLastQuestItsBoxGoes()
    {
        QuestItem[] quests = [new() { FishType = 1, Goal = 5, Reward = 2_000 }];
        visit.Join();
        visit.Say(new FishQuestsChanged(new() { CurrentLevel = 1, CurrentGoal = 4 }, quests));
        visit.Player.WaitForText("boxQuest/Text", "4/5");
        visit.Say(new FishQuestDone(2_000, 1_002_000, new() { CurrentLevel = 2 }, quests));
        visit.Player.WaitUntilHidden("boxQuest");
    }

    [Fact]
    public void AQuestPaysAtOnceAndTheWheelWhenItStops()
    {
        visit.Join(balance: 10);
        visit.Say(new FishQuestDone(990, 1_000, new(), []));
        visit.Player.WaitForText($"{Own}/textMoney", "1.000");
        visit.Say(new FishSpinPlayed(500, 1_500, 0));
        visit.Player.Run(2.Seconds());
        Assert.Equal((1_500, "1.000"), (visit.Portal.Session.ExtraAmount, visit.Player.TextOf($"{Own}/textMoney")));
        visit.Player.WaitForText($"{Own}/textMoney", "1.500");
    }

    [Theory]
    [InlineData(25_000, "25.000", "EFFECT_TREASURE_WIN")]
    [InlineData(0, "0", "EFFECT_TREASURE_LOSE")]
    public void AFullChargeOpensOneChest(long prize, string sum, string words)
    {
        visit.Join();
        visit.Room.Play!.Me.Energy.Value = 1;
        visit.Player.Click($"{Own}/imgBoxAvata/boxAvata/avata");
        visit.Player.Click("ListTreasure/Treasure3");
        visit.Say(new TreasurePaid(prize, 2_000_000, 0));
        visit.Player.Run(0.3.Seconds());
        Assert.Equal((sum, visit.Portal.Texts.Get(words)), (visit.Player.Find("ListTreasure/Treasure3")!.Get<Label>("Effect/sum/Text").Text, visit.Player.TextOf("box/TextResult")));
        visit.Player.Click("EffectTreasureChest/CloseBtn");
        Assert.Equal(1, visit.Asked.Count(static code => code == FishRequestCode.MST_CLIENT_RECEIVE_REWARD_TICH_DIEM_NANG_LUONG));
    }

    [Fact]
    public void ABattleListsTheBestFirst()
    {
        BattleActorProperties[] players = [Fighter(2, visit.Account, 10), Fighter(3, 103, 30), Fighter(5, 105, 20)];
        visit.Say(new BattleStarted(players, 60, players[0]));
        visit.Player.WaitUntilShown("Battle/BoxScore");
        visit.Say(new FishKilled(new KillText(1, 1, "x").ToString(), 105, 5_000, 100, 40));
        visit.Say(new MammonFishHit(105, 5_100, 2, 100)); // Without a score.
        visit.Player.Run(1.Seconds());
        Assert.Equal(["p105", "p103", $"p{visit.Account}"], visit.Player.Find("Battle/BoxScore")!.Children.Skip(1).Select(static row => row.Get<Label>("nameText").Text));

        visit.Say(new BattleEnded(1_500, BattleResult.WIN, 9_000));
        visit.Player.Run(0.2.Seconds());
        Assert.Equal(("+1.500", "10", "9.000"), (visit.Player.TextOf("Reward/box/ValueWin"), visit.Player.TextOf("Reward/box/score"), visit.Player.TextOf("Reward/box/playermoney")));
        visit.Say(new BattleEnded(-1_000, BattleResult.LOSE, 9_000));
        visit.Player.WaitUntilShown("Reward/imgRewardLose");
        visit.Player.Click("Reward/box/btnAccept");
        Assert.Contains(FishRequestCode.MST_CLIENT_LEAVE_ROOM, visit.Asked);
    }

    private static BattleActorProperties Fighter(int seat, int account, long score) =>
        new() { ActorProperties = FishTank.Player(seat, account), BattleActorBalance = 5_000, BattleActorScore = score };
}
