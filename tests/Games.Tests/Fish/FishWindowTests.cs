using System.Globalization;
using HoaDang.Desktop;
using HoaDang.Games.Fish.Shell;
using HoaDang.Portal.Core;
using HoaDang.PracticeServers.Fish;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Protocol.Messages;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Input;
using HoaDang.Stages.Text;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using Xunit;

namespace HoaDang.Games.Tests.Fish;

public sealed class FishWindowTests : IAsyncDisposable
{
    /// <summary>The windows, with what opens them and what leads to another page in them.</summary>
    private static readonly (string Button, string Window, string? Inside)[] Windows =
    [
        ("GroupButton/BtnShopCashIn/btnShopCashIn", "ShopPopup", null),
        ("Avatar/BtnAvata/imgAvata", "ProfileLobby", "ContentButton/btnTabChangePass"),
        ("GroupButton/BtnGift/btnGiftCode", "ProfileLobby", null),
        ("Lobby/btnMail", "MailPopup", "HistoryMailRow/btnShow"),
        ("Lobby/btnSetting", "SettingPopup", null),
        ("GroupButton/BtnRank/btnRank", "RankPopup", null),
        ("GroupButton/BtnEvent/BtnEvent", "EventPopup", null),
        ("GroupButton/BtnHistory/btnHistory", "HistoryPopup", null),
        ("boxBtnTop/btnSpin", "LuckySpin", null),
        ("boxBtnTop/btnQuest", "RewardPopup", null),
    ];

    private readonly ClientApp app = ClientApp.Headless();
    private readonly StageDriver player;

    public FishWindowTests()
    {
        player = new(app.Stage) { Patience = 30.Seconds() };
        player.Click("UILogin/btnFastLogin");
        player.Click("SetNamePopup/btnClose");
        player.Run(2.Seconds());
        app.Portal.MiniGames.Windows.Close(GAME_CODE.TAI_XIU);
    }

    public ValueTask DisposeAsync() => app.DisposeAsync();

    [Theory]
    [InlineData(GAME_CODE.DEZU_VIVIZE, LANGUAGE_TYPE.Vni)]
    [InlineData(GAME_CODE.DEZU_VIVIZE, LANGUAGE_TYPE.Eng)]
    [InlineData(GAME_CODE.DEZU_VIVIZE, LANGUAGE_TYPE.Cam)]
    [InlineData(GAME_CODE.DEZU_VIVIZE_2, LANGUAGE_TYPE.Vni)]
    [InlineData(GAME_CODE.DEZU_VIVIZE_2, LANGUAGE_TYPE.Eng)]
    [InlineData(GAME_CODE.DEZU_VIVIZE_2, LANGUAGE_TYPE.Cam)]
    public void AllWordsCanBeReadAndAllButtonsWork(GAME_CODE game, LANGUAGE_TYPE language)
    {
        app.Portal.ChooseLanguage(language);
        app.Portal.Session.Account.Value = app.Portal.Session.Account.Value with { Username = "hunter" }; // Who has a password can change it.
        Enter(game);
        player.Click("ChatLobby/btnShowBoxChat");
        Check();
        player.Click("ChatLobby/btnShowBoxChat");
        player.Click("BtnShopCashOut/btnShopCashOut");
        player.WaitUntilShown("CheckAuthenPopup");
        Check();
        player.Click("CheckAuthenPopup/btnClose");
        app.Portal.Prefs.SetInt($"TESSAVRIN_CHECKSHOP_{app.Portal.Session.AccountId}", 1);
        foreach (var (button, window, inside) in Windows)
        {
            player.Click(button);
            player.WaitUntilShown(window);
            Check();
            foreach (var tab in player.Find(window)!.AllBelow<Toggle>().Where(static toggle => toggle is { Group: not null, IsOn: false, Node.Shown: true }).ToList())
            {
                tab.IsOn = true;
                Check();
            }

            if (inside is not null)
            {
                player.Click(inside);
                Check();
            }

            player.Click($"{window}/btnClose");
            player.WaitUntilHidden(window);
        }

        player.Click("GroupButton/BtnHelp/btnHelp");
        if (game == GAME_CODE.DEZU_VIVIZE)
            ReadHelp("Gun/Button", "Fish/Button", "Jackpot/Button", "Electric/Button");
        else
            ReadHelp("TabHelpFish", "TabHelpGun", "TabHelpBoss", "TabHelpOtherFish");
        player.Click("HelpPopup/btnClose");
        player.WaitUntilHidden("HelpPopup");
        player.Click("Content/btnPlayRoom1");
        player.Click("View/btnQuest");
        player.WaitUntilShown("QuestPopup");
        Check();
    }

    [Theory]
    [InlineData(GAME_CODE.DEZU_VIVIZE, "Fish/Button", "Gun/Button", 7)]
    [InlineData(GAME_CODE.DEZU_VIVIZE_2, "TabHelpFish", "TabHelpGun", 9)]
    public void TheHelpTellsWhatFishPayAndShotsCost(GAME_CODE game, string fishPage, string gunPage, int guns)
    {
        const string content = "HelpPopup/ContentHelp";
        Enter(game);
        player.Click("GroupButton/BtnHelp/btnHelp");
        player.Click($"HelpPopup/ListHelp/{fishPage}");
        Assert.StartsWith("X", player.TextOf($"{content}/Fish/textMoneyFish14"));
        if (game == GAME_CODE.DEZU_VIVIZE)
            player.Click($"{content}/ButtonBack");
        player.Click($"HelpPopup/ListHelp/{gunPage}");
        var cheap = Prices();
        player.Click($"{content}/Gun/rooms/ButtonRoom2");
        Assert.Equal(cheap.Select(static price => price * 10), Prices());

        long[] Prices() => [.. Enumerable.Range(1, guns).Select(gun => long.Parse(player.TextOf($"{content}/Gun/ContentGun{gun}/Text"), CultureInfo.InvariantCulture))];
    }

    [Fact]
    public void CoinsCanAlwaysBeTakenBack()
    {
        Enter(GAME_CODE.DEZU_VIVIZE_2);
        app.Portal.Config.Change(static known => known with { Features = known.Features with { BanCaChangeGoldFeature = FEATURE_STATUS.Close } });
        Assert.False(player.Find("GroupButton/BtnShopCashIn")!.Shown);
        player.Click("Avatar/imgBoxMoney/ButtonAdd");
        Assert.Equal(app.Portal.Texts.Get("LOCK_FUNTION"), player.TextOf("CommandPopup/content"));
        player.Click("CommandPopup/btnClose");
        app.Portal.GameService.Config.Value = new(); // Without questions, nothing is asked.
        foreach (var button in new[] { "Avatar/imgBoxMoneyGame/ButtonAdd", "BtnShopCashOut/btnShopCashOut" })
        {
            player.Click(button);
            Assert.True(player.Find("ShopPopup/ListBtnCastIn/TabCashOut")!.Get<Toggle>().IsOn);
            app.Portal.Session.SetGold(0);
            player.Type("ShopPopup/Change/GoldIF", "200000");
            player.Click("ShopPopup/Change/btnAccept");
            player.Click("ConfirmPopup/btnCancel");
            player.Click("ShopPopup/btnClose");
            player.WaitUntilHidden("ShopPopup");
        }
    }

    [Fact]
    public void TheQuestionBeforeThatTakesKhmerDigits()
    {
        Enter();
        app.Portal.GameService.Config.Value = new() { ListQuestionConfirm = [new() { Question = "?", Answer = "12" }] };
        player.Click("BtnShopCashOut/btnShopCashOut");
        player.Type("CheckAuthenPopup/InputField", "១២");
        player.Click("CheckAuthenPopup/btnBack");
        player.WaitUntilShown("ShopPopup");
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    public void ABadgeGoesWithAHigherVipLevel(int level, bool hasBadge)
    {
        app.Portal.Session.Vip.Value = new([], new() { CurrentVipLevel = level }, HasRisen: false, ExchangeLevel: 0);
        Enter(GAME_CODE.DEZU_VIVIZE_2);
        Assert.Equal($"VIP {level}", player.TextOf("BoxVip/TextVip"));
        Assert.Equal(hasBadge, player.Find("BoxVip/iconVip")!.Shown);
        Check();
    }

    [Fact]
    public void WordsInTheLobbyStandForThemselvesTheNewestFirst()
    {
        const string first = "<color=#ff0000>Admin</color>: hello";
        Enter();
        player.Click("ChatLobby/btnShowBoxChat");
        player.Type("ChatLobby/Window/InputField", first);
        player.Click("ChatLobby/Window/btnEnter");
        player.Type("ChatLobby/Window/InputField", "again");
        player.Click("ChatLobby/Window/btnEnter"); // Too early: it stays there.
        Assert.Equal("again", player.TextOf("ChatLobby/Window/InputField"));
        player.Run(1.Seconds());
        player.Click("ChatLobby/Window/btnEnter");
        player.Run(1.Seconds());

        var lines = player.TextOf("boxChat/Scroll View/Content").Split('\n');
        Assert.Equal(2, lines.Length);
        Assert.EndsWith(": again", lines[0], StringComparison.Ordinal);
        Assert.EndsWith($": {Markup.Escape(first)}", lines[1], StringComparison.Ordinal);
    }

    [Fact]
    public void TheBackKeyClosesWhatIsOpenBeforeItLeadsOut()
    {
        Enter();
        player.Click("ChatLobby/btnShowBoxChat");
        player.Run(1.Seconds());
        player.Press(KeyCode.Escape);
        player.WaitUntilHidden("ChatLobby/Window");

        player.Click("Content/btnPlayRoom1");
        player.Click("ChatBox/ToggleChat");
        app.Stage.Root.AllBelow<FishVisit>().Single().Rooms.Play!.Me.Energy.Value = 1;
        player.Click("Room/Seats/Actor/imgBoxAvata/boxAvata/avata");
        player.Press(KeyCode.Escape);
        player.WaitUntilHidden("EffectTreasureChest");
        Assert.True(player.Find("BoxChat")!.Shown);
        player.Press(KeyCode.Escape);
        player.WaitUntilHidden("BoxChat");
        player.Press(KeyCode.Escape);
        player.WaitUntilShown("GroupButton/BtnShopCashIn");
    }

    [Theory]
    [InlineData("Lobby/btnMail", "MailPopup", "HistoryMailRow/btnShow", "ContentMail")]
    [InlineData("Avatar/BtnAvata/imgAvata", "ProfileLobby", "ContentButton/btnTabGift", "tabGiftCode")]
    [InlineData("GroupButton/BtnHelp/btnHelp", "HelpPopup", "Gun/Button", "ContentHelp")]
    public void TheBackKeyLeadsFromAPageToTheWindowsFirst(string way, string window, string button, string page)
    {
        Enter();
        player.Click(way);
        player.Click(button);
        player.WaitUntilShown($"{window}/{page}");

        player.Press(KeyCode.Escape);
        player.Run(0.5.Seconds());
        Assert.Equal((true, false), (player.Find(window)!.Shown, player.Find($"{window}/{page}")!.Shown));
        player.Press(KeyCode.Escape);
        player.WaitUntilHidden(window);
    }

    [Fact]
    public void ACoinShopThatWasClosedTooEarlyIsOpenToTheNextPurchase()
    {
        Enter();
        Buy(late: true);
        player.Press(KeyCode.Escape);
        player.WaitUntilHidden("ShopPopup");
        player.Run(5.Seconds());
        Buy(late: false);
        player.WaitUntilHidden("ShopPopup");
        player.Run(2.Seconds());
        Assert.Equal("220.000", player.TextOf("Lobby/Avatar/imgBoxMoney/textMoney"));

        void Buy(bool late)
        {
            player.Click("BtnShopCashIn/btnShopCashIn");
            player.Type("ShopPopup/Change/GoldIF", "10000");
            player.Click("ShopPopup/Change/btnAccept");
            if (late)
                app.Server!.Hub.Mishaps.DelayAnswer(3.Seconds());
            player.Click("ConfirmPopup/btnAccept");
        }
    }

    [Fact]
    public void TheDaysSpinIsPaidOnce()
    {
        Enter();
        player.Click("boxBtnTop/btnSpin");
        player.Click("LuckySpin/btnSpin");
        player.Run(2.Seconds());
        Assert.Equal("200.000", player.TextOf("Lobby/Avatar/imgBoxMoney/textMoney"));
        player.WaitUntilShown("LuckySpin/TextReward");
        Assert.EndsWith(
            player.Find("LuckySpin/circle/Image/listText")!.Children.MaxBy(static field => field.CanvasMiddle.Y)!.Get<Label>().Text,
            player.TextOf("LuckySpin/TextReward"),
            StringComparison.Ordinal);
        player.Run(1.Seconds());
        var hunting = player.TextOf("Lobby/Avatar/imgBoxMoney/textMoney");
        Assert.NotEqual("200.000", hunting);

        player.Click("LuckySpin/btnSpin");
        player.WaitUntilShown("CommandPopup");
        player.Click("CommandPopup/btnClose");
        Assert.Equal(hunting, player.TextOf("Lobby/Avatar/imgBoxMoney/textMoney"));
    }

    [Fact]
    public void GiftsThatComeTogetherAreShownOneAfterAnother()
    {
        Enter();
        Say(new FishReward("first", 5_000, Spins: 2, 210_000, AllSpins: 3));
        Say(new FishReward("second", 1_500, Spins: 0, 211_500, AllSpins: 3));
        player.WaitUntilShown("RewardPopup");
        Assert.Equal(("first", "+2", "+5.000"), (player.TextOf("RewardPopup/content"), player.TextOf("iconSpin/textSpin"), player.TextOf("iconGold/textGold")));
        player.Click("RewardPopup/btnClose");
        player.Click("RewardPopup/btnClose"); // An impatient hand has read only the first.
        Assert.Equal(("second", "+0"), (player.TextOf("RewardPopup/content"), player.TextOf("iconSpin/textSpin")));
        player.Run(1.Seconds());
        player.Click("RewardPopup/btnClose");
        player.WaitUntilHidden("RewardPopup");

        player.Run(1.Seconds());
        Assert.Equal("211.500", player.TextOf("Lobby/Avatar/imgBoxMoney/textMoney"));
        player.Click("boxBtnTop/btnSpin");
        Assert.Equal("3", player.TextOf("LuckySpin/Text"));
    }

    [Fact]
    public void QuestsThatAreDoneTogetherAreReadOneAfterTheOtherAlsoWhenTheRoomIsLeft()
    {
        Enter();
        player.Click("Content/btnPlayRoom1");
        player.WaitUntilShown("imgJackpot/jackpotValue");
        Say(new FishQuestDone(2_000, 202_000, new() { CurrentLevel = 2 }, []));
        Say(new FishQuestDone(4_000, 206_000, new() { CurrentLevel = 3 }, []));
        Say(new FishRoomLeft(206_000));
        player.WaitUntilShown("GroupButton/BtnShopCashIn");
        Assert.Equal("2.000", player.TextOf("QuestPopup/boxReward/textVaue"));
        player.Click("QuestPopup/boxReward/btnClose");
        Assert.Equal("4.000", player.TextOf("QuestPopup/boxReward/textVaue"));
        player.Run(1.Seconds());
        player.Click("QuestPopup/boxReward/btnClose");
        player.WaitUntilHidden("QuestPopup");
    }

    [Fact]
    public void AGiftThatComesBeforeTheAnswerToTheLoginIsStillShown()
    {
        app.Portal.Games.Find(GAME_CODE.DEZU_VIVIZE)!.Open();
        player.WaitUntil(() => app.Stage.Root.AllBelow<FishVisit>().Any(), "the game opens");
        Say(new FishReward("early", 5_000, Spins: 2, 210_000, AllSpins: 3));
        player.WaitUntilShown("GroupButton/BtnShopCashIn");
        Assert.Equal("early", player.TextOf("RewardPopup/content"));
    }

    [Fact]
    public void TheGiftDoesntWaitLongerWhenTheClockIsSetBack()
    {
        Enter();
        Say(new FishGiftTime(80));
        player.WaitForText("boxBtnTop/btnQuest/Text", "01:20");
        ((ManualClock)app.Stage.Clock.Source).Set(TimeSpan.FromHours(-3));
        player.Run(81.Seconds());
        Assert.Equal(app.Portal.Texts.Get("UI_TAKE_GIFT"), player.TextOf("boxBtnTop/btnQuest/Text"));
    }

    [Fact]
    public void WhoTakesAPhoneCardIsNamedAboveTheLobby()
    {
        const string line = "boxNotifi/bg/Content/description";
        Enter();
        Say(new FishCardTaken("HoaSen", 50_000, Network: 3));
        player.WaitUntil(() => Markup.Strip(player.TextOf(line)).Contains("HoaSen vừa đổi thẻ Mobifone trị giá 50.000", StringComparison.Ordinal), "the news of the card");
        player.WaitUntil(() => !player.TextOf(line).Contains("HoaSen", StringComparison.Ordinal), "other news");
    }

    [Fact]
    public void APlayersCardTellsWhatHeHasCaught()
    {
        Enter();
        player.Click("Content/btnPlayRoom1");
        player.WaitUntilShown("imgJackpot/jackpotValue");
        Say(new FishPlayer(new() { NickName = "HoaSen" }, CaughtText.Write(new Dictionary<int, int> { [3] = 1_200, [17] = 1 }) + "x|2;4"));
        player.WaitForText("ProfilePopup/nameText", "HoaSen");
        Assert.Equal(("1.200", "0"), (player.TextOf("ProfilePopup/backgroundFish/TextFish3"), player.TextOf("ProfilePopup/backgroundFish/TextFish4")));
    }

    [Fact]
    public void TalkPushesNeitherWinsNorTheHouseAway()
    {
        const string lines = "BoxChat/markText/Content/ChatView";
        Enter();
        player.Click("Content/btnPlayRoom1");
        player.Click("ChatBox/ToggleChat");
        foreach (var prize in Enumerable.Range(1, 5))
            Say(new FishNews(new() { NickName = "HoaSen", NoticationType = FishNewsKind.GREAT_FISH, Reward = prize }));
        foreach (var number in Enumerable.Range(1, 25))
            Say(new FishRoomWords("DenTroi", ChatKind.CONTENT, $"câu {number}"));
        player.Run(0.1.Seconds());
        Assert.Contains("câu 25", player.TextOf($"{lines}[{player.Find("BoxChat/markText/Content")!.Children.Count(static row => row.Shown)}]/Text"), StringComparison.Ordinal);

        player.Scroll("BoxChat/markText", 100);
        player.Run(1.Seconds());
        var first = Enumerable.Range(1, 6).Select(row => Markup.Strip(player.TextOf($"{lines}[{row}]/Text"))).ToArray();
        Assert.EndsWith("nhận 2 xu", first[0], StringComparison.Ordinal);
        Assert.StartsWith("Admin", first[4], StringComparison.Ordinal);
        Assert.EndsWith("câu 6", first[5], StringComparison.Ordinal);
    }

    [Fact]
    public void WhoIsNotLetIntoTheGameReadsWhyInTheLobby()
    {
        app.Server!.Hub.Mishaps.Lose(FishGameTerms.Fish2D.Entry.Answer);
        app.Portal.Games.Find(GAME_CODE.DEZU_VIVIZE)!.Open();
        player.Run(2.Seconds());
        var refusal = new ServerMessage("Hôm nay biển động.", ConfirmAction.DEFAULT, FishGameTerms.Fish2D.Entry.Request).Write();
        refusal[ProtocolTags.RESPONSE_TAG] = Convert.ToInt32(ServerMessage.Code, null);
        app.Portal.Hub.Replies.Handle(refusal);
        player.WaitUntilShown("UILobby");
        Assert.Equal("Hôm nay biển động.", player.TextOf("CommandPopup/content"));
    }

    [Fact]
    public void WhatTheLobbyBringsUpComesOneAfterTheOther()
    {
        Enter();
        Say(new BattleAwaited(10, [], 1_000));
        player.WaitUntilShown("ConfirmPopup");
        Say(new FishWheel([1_000], Spins: 1)); // A new day has begun.
        player.Run(1.Seconds());
        Assert.False(player.Find("LuckySpin")!.Shown);
        player.Click("ConfirmPopup/btnCancel");
        player.WaitUntilShown("LuckySpin");
    }

    [Fact]
    public void WhoWasAwayIsCalledToABattleOnce()
    {
        Enter();
        Say(new BattleAwaited(10, [], 1_000));
        player.WaitUntilShown("ConfirmPopup");
        Say(new BattleAwaited(10, [], 1_000)); // A quarter of an hour later.
        player.Click("ConfirmPopup/btnCancel");
        player.Run(1.Seconds());
        Assert.False(player.Find("ConfirmPopup")!.Shown);

        Say(new BattleAwaited(10, [], 1_000));
        player.WaitUntilShown("ConfirmPopup");
    }

    [Fact]
    public void ACallToABattleEndsWithTheStayInTheLobby()
    {
        Enter();
        app.Portal.MiniGames.Windows.EnsureOpen(GAME_CODE.MINI_POKER);
        player.Run(1.Seconds());
        Say(new BattleAwaited(10, [], 1_000)); // It waits until the window is closed.
        player.Click("Content/btnPlayRoom1");
        player.WaitUntilShown("imgJackpot/jackpotValue");
        app.Portal.MiniGames.Windows.Close(GAME_CODE.MINI_POKER);
        player.Press(KeyCode.Escape);
        player.WaitUntilShown("GroupButton/BtnShopCashIn");
        player.Run(1.Seconds());
        Assert.False(player.Find("ConfirmPopup") is { Shown: true });
    }

    [Fact]
    public void TheEventButtonGoesWithTheLastHoursOfTheDay()
    {
        Enter();
        player.Click("Content/btnPlayRoom1");
        player.WaitUntilShown("imgJackpot/jackpotValue");
        player.Run(1.Seconds());
        var now = app.Portal.Clock.GetLocalNow().TimeOfDay;
        Say(new FishEventInfo(new()
        {
            PeriodTime = new Dictionary<FishRoomType, IReadOnlyList<EventPeriod>> { [FishRoomType.ROOM_TYPE_1] = [new() { Start = now + 2.Seconds(), End = now + 5.Seconds() }] },
        }));
        player.WaitUntilShown("EventButton/BoxTime");
        player.Run(3.Seconds());
        Say(new FishEventPlace(new() { Position = "7", Point = "120" }));
        Assert.Equal("7", player.TextOf("EventButton/BoxRank/Rank"));
        player.Run(3.Seconds());
        Assert.False(player.Find("EventButton/BoxRank")!.Shown);
    }

    [Fact]
    public void OfAllWindowsOnlyTheShopEndsAutomaticFire()
    {
        Enter();
        player.Click("Content/btnPlayRoom1");
        player.Click("imgBoxListBtn/btnShowList");
        player.Click("boxButton/Group/btnAuto");
        player.Click("boxButton/Group/btnSetting");
        player.WaitUntilShown("SettingPopup");
        var visit = app.Stage.Root.AllBelow<FishVisit>().Single();
        Assert.True(visit.Rooms.Play!.IsAuto.Value);
        visit.Windows.ShowShop();
        Assert.False(visit.Rooms.Play.IsAuto.Value);
    }

    [Fact]
    public void WhoIsLoggedOutElsewhereHuntsNoMore()
    {
        Enter();
        player.Click("Content/btnPlayRoom1");
        player.Click("imgBoxListBtn/btnShowList");
        player.Click("boxButton/Group/btnAuto");
        player.Run(2.Seconds());
        var hub = app.Server!.Hub;
        var purse = hub.Players[0].Account.Keep<FishPurse>("Fish2D");
        hub.Run(() => hub.Players[0].Send(new ServerMessage("Bạn vừa đăng nhập ở nơi khác.", ConfirmAction.OUT_GAME)));
        player.Run(1.Seconds());
        var coins = purse.Balance;
        player.Run(10.Seconds());

        Assert.Equal(coins, purse.Balance);
        player.Click("CommandPopup/btnClose");
        player.WaitUntilShown("UILogin/btnFastLogin");
    }

    [Fact]
    public void ClosingTheProgramSaysGoodbyeToTheFishServer()
    {
        Enter();
        var client = app.Stage.Root.AllBelow<FishVisit>().Single().Client;
        Assert.True(client.IsConnecting);
        app.Portal.Dispose();
        Assert.False(client.IsConnecting);
    }

    /// <summary>The fish server says something by itself.</summary>
    private void Say<T>(T message)
        where T : IMessage<T, FishServerCode>
    {
        var table = message.Write();
        table[ProtocolTags.CTP_TAG] = Convert.ToInt32(T.Code, null);
        app.Stage.Root.AllBelow<FishVisit>().Single().Client.Replies.Handle(table);
    }

    private void Enter(GAME_CODE game = GAME_CODE.DEZU_VIVIZE)
    {
        app.Portal.Games.Find(game)!.Open();
        player.WaitUntilShown("GroupButton/BtnShopCashIn");
        player.Click("LuckySpin/btnClose"); // A new day's spin is offered at once.
        player.WaitUntilHidden("LuckySpin");
        player.Run(1.Seconds());
    }

    private void ReadHelp(params string[] pages)
    {
        foreach (var page in pages)
        {
            player.Click($"HelpPopup/ListHelp/{page}");
            Check();
            if (player.Find("HelpPopup/ContentHelp/ButtonBack") is not null)
                player.Click("HelpPopup/ContentHelp/ButtonBack");
        }
    }

    private void Check()
    {
        player.Run(0.5.Seconds());
        Assert.Empty(TextCheck.Faults(app.Stage.Root).Concat(TouchCheck.Faults(app.Stage.Root)));
        Assert.DoesNotContain(app.Stage.Root.AllBelow<Button>(), static button => button is { Interactable: true, IsHeard: false, Node.Shown: true });
    }
}
