using System.Numerics;
using HoaDang.Games.Fish.Core;
using HoaDang.Games.Fish.Shell;
using HoaDang.Portal.Core;
using HoaDang.PracticeServers.Fish;
using HoaDang.PracticeServers.Login;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Input;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using Catch = HoaDang.PracticeServers.Fish.Catch;

namespace HoaDang.Journeys;

/// <summary>The fish games.</summary>
internal static class FishJourneys
{
    private const string HuntingCoins = "Lobby/Avatar/imgBoxMoney/textMoney";

    public static Journey[] All { get; } =
    [
        new("fishing", "to a fish game, coins in, a room, shots that hit, a caught fish, coins out and back", player => Fish(player, FishingGame.Flat)),
        new("fishing-deep-trip", "the same with the fish in depth, through the buttons at its purses", player => Fish(player, FishingGame.Deep)),
        new("fishing-sea", "each gun, the jackpot fish, and a sea that changes", Hunt),
        new("fishing-account", "the windows around a fish game: profile, phone number, gift code, new password", UseAccount),
        new("fishing-mail", "a mailbox with three pages, in the other fish game; a mail is read, others deleted", ReadMail),
        new("fishing-cut", "the trial room; the hub's link breaks while bullets fly, then the fish server's", player => FishCut(player, FishingGame.Flat)),
        new("fishing-deep-cut", "the same with the fish in depth", player => FishCut(player, FishingGame.Deep)),
        new("fishing-alone", "the trial room goes on without a link; the lobby needs one again", player => FishAlone(player, FishingGame.Flat)),
        new("fishing-deep-alone", "the same with the fish in depth", player => FishAlone(player, FishingGame.Deep)),
        new("fishing-all-cut", "both links break at once while bullets fly", FishAllCut),
        new("fishing-asleep", "the computer sleeps for a minute in a room; somebody else sees the same fish", FishAsleep),
        new("fishing-sockets", "a room over real sockets, with packages that are fetched", FishOnline) { Online = true },
        new("fishing-battle", "two are called to a battle; one fights to its end, the other stays where he is", player => Fight(player, FishingGame.Flat)),
        new("fishing-deep-battle", "the same with the fish in depth", player => Fight(player, FishingGame.Deep)),
        new("fishing-evening", "poor at first; the day's wheel, a jackpot, the event's place, news, talk, and what the history tells of all that", player => Evening(player, FishingGame.Flat)),
        new("fishing-deep-evening", "the same with the fish in depth", player => Evening(player, FishingGame.Deep)),
        new("fishing-awards", "two hunt in the dragon night; the next day each is awarded for his own place", WinAwards),
        new("fishing-shut", "the portal's server lets nobody into a fish game, and then the player in", EnterInVain),
        new("fishing-both", "one fish game after the other, and back: neither leaves anything behind in the other", Both),
    ];

    private static void Fish(Player player, FishingGame game)
    {
        LoginJourneys.EnterLobby(player);
        game.Enter(player);
        player.Wait(2.Seconds());
        player.Picture("lobby");
        LookAround(player);
        Chat(player);

        player.Click(game.Shop);
        player.Click("ShopPopup/Change/btn100K");
        player.Click("ShopPopup/Change/btn10K");
        player.Picture("shop");
        player.Click("ShopPopup/Change/btnAccept");
        player.WaitForText("ConfirmPopup/content", "NOTIFY_CASHIN_TELCO_FISH", 110_000);
        player.Click("ConfirmPopup/btnAccept");
        player.WaitUntilHidden("ShopPopup");
        player.WaitForText(HuntingCoins, "310.000");

        player.Click("Content/btnPlayRoom1");
        player.WaitUntilShown("imgJackpot/jackpotValue");
        player.Wait(20.Seconds());
        player.Picture("room");
        if (player.Portal.Stage.Root.AllBelow<Label>().Count(text => text.Node.Name == "username" && text.Text == player.TextOf("Room/Seats/Actor/username")) != 1)
            throw new DrivingException("Others in the room have the player's name.");
        player.Hub.Outcomes.Add(new Catch());
        Shoot(player, 12);
        player.Picture("shots");
        Say(player, "Phòng này cá to ghê");
        player.Click("BoxChat/ImgBackgroundShow/BtnSelectChatIcon");
        player.Wait(0.5.Seconds());
        player.Picture("faces");
        player.Click("BoxChat/ListIconChat/Scroll View/Content/Button5");
        player.Click("BoxChat/ImgBackgroundShow/BtnSelectFastChat");
        player.Wait(0.5.Seconds());
        player.Picture("chat");
        player.Click("BoxChat/ListBtnFastChat/BtnFastChat3");
        player.WaitUntilHidden("BoxChat");
        if (game == FishingGame.Flat)
            OpenChest(player);

        player.Click("imgBoxListBtn/btnShowList");
        player.Wait(0.5.Seconds());
        player.Click("boxButton/Group/btnSetting");
        player.Drag("SettingPopup/Music/Scrollbar", new(-60, 0));
        player.Picture("settings");
        player.Click("SettingPopup/btnClose");
        player.Click("boxButton/Group/btnHelp");
        player.WaitUntilShown("HelpPopup");
        player.Click("HelpPopup/btnClose");
        LeaveByMenu(player);
        player.WaitForText(HuntingCoins, Money.Format(game.Purse(player).Balance));

        game.OpenShopBack(player);
        player.Type("ShopPopup/Change/GoldIF", $"{game.Purse(player).Balance}");
        player.Click("ShopPopup/Change/btnAccept");
        player.Click("ConfirmPopup/btnAccept");
        player.WaitUntilHidden("ShopPopup");
        player.WaitForText(HuntingCoins, "0");
        player.Press(KeyCode.Escape);
        player.Click("ConfirmPopup/btnAccept");
        player.WaitUntilShown("UILobby");
        player.CheckMoney();
        player.Click("UILobby/BGRimTop/BtnHistory");
        player.Click("HistoryPopup/listButton/btnHistoryCash");
        player.WaitUntil(() => player.TextOf("HistoryPopup/tabHistoryCash/record-table/Scroller/Content/Row/Element2").Contains(game.Name, StringComparison.Ordinal), "the portal's history names the game");
        player.Picture("portal-history");
    }

    private static void Hunt(Player player)
    {
        var play = EnterRoom(player, "ThuyenGiay");
        play.ChangeAuto(false);
        DeepFishJourneys.TryGuns(player, FishGameProfile.Fish2D.Terms.Guns);
        DeepFishJourneys.CatchPrizeFish(player, play, FishKind.Jackpot);
        player.WaitUntilHidden("JackpotTaken");

        player.WaitUntil(() =>
        {
            play.Stay(); // Shots could finish a quest, whose window would stand in the way.
            return !play.IsActive;
        }, "the porthole closes");
        var old = play.School.Fish.Where(static fish => fish.Type < FishKind.Jackpot).ToArray();
        player.Wait(1.Seconds());
        player.Picture("porthole");
        player.WaitUntil(() => play.IsActive, "it is open again");
        player.Picture("new-sea");
        if (play.School.Fish.Count < 10 || old.Any(static fish => !fish.IsGone))
            throw new DrivingException("The sea hasn't changed.");
        LeaveByMenu(player);
        player.WaitForText(HuntingCoins, Money.Format(Purse(player).Balance));
    }

    /// <summary>Energy fills up with a shot, and opens one of the chests.</summary>
    private static void OpenChest(Player player)
    {
        player.Hub.Run(() => Purse(player).Energy = 1);
        Shoot(player, 1);
        player.Click("Room/Seats/Actor/imgBoxAvata/boxAvata/avata");
        var prize = FishOdds.ChestPrize(Purse(player).Charged);
        player.Click("EffectTreasureChest/ListTreasure/Treasure2");
        player.WaitForText("ListTreasure/Treasure2/Effect/sum/Text", Money.Format(prize));
        player.Wait(1.Seconds());
        player.Picture("chest");
        player.Click(new(444, 197), "the upper edge of the chests' close button, where the event has its lantern");
        player.WaitUntilHidden("EffectTreasureChest");
    }

    private static void UseAccount(Player player)
    {
        const string profile = "FishWindows/ProfileLobby";
        const string security = "RegisOTPPopup/tabOtp/RegisOtp/Tab2";

        LoginJourneys.EnterRegistered(player, "sen-hong-9");
        FishingGame.Flat.Enter(player);
        player.Click("Lobby/Avatar/BtnAvata/imgAvata");
        player.WaitUntilShown(profile);
        player.WaitForText($"{profile}/TabProfile/boxMoney/moneyText", "{0}", Purse(player).Balance);
        player.Picture("profile");
        player.Type($"{profile}/TabProfile/BoxMobile/UIChangeMobile/InputField", "0984");
        player.Click($"{profile}/TabProfile/BoxMobile/UIChangeMobile/Button");
        player.CloseMessage();
        player.Type($"{profile}/TabProfile/BoxMobile/UIChangeMobile/InputField", "0984512345");
        player.Hub.Outcomes.Add(new OneTimeCode("270427"));
        player.Click($"{profile}/TabProfile/BoxMobile/UIChangeMobile/Button");
        player.CloseMessage("270427");
        player.Type($"{security}/OTPIF", "270427");
        player.Picture("phone");
        player.Click($"{security}/listButton/btnAccept");
        player.WaitForText($"{profile}/TabProfile/BoxMobile/mobileText", "098451****");
        player.Picture("phone-confirmed");

        player.Hub.Outcomes.Add(new CaptchaLetters("HKLM"));
        player.Click($"{profile}/TabProfile/ContentButton/btnTabGift");
        player.Type($"{profile}/tabGiftCode/InputField", "SENHONG");
        player.Type($"{profile}/tabGiftCode/CaptchaIF", "HKLM");
        player.Picture("gift");
        player.Click($"{profile}/tabGiftCode/btnAccept");
        player.CloseMessage("100.000");
        player.Click($"{profile}/tabGiftCode/btnBack");

        player.Wait(60.Seconds()); // Codes come once in a minute.
        player.Click($"{profile}/TabProfile/ContentButton/btnTabChangePass");
        player.Type($"{profile}/tabChangePass/OldPassInputField", "sen-hong-9");
        player.Type($"{profile}/tabChangePass/PassInputField", "den-dem-7");
        player.Type($"{profile}/tabChangePass/PassAgainInputField", "den-dem-7");
        player.Hub.Outcomes.Add(new OneTimeCode("270427"));
        player.Click($"{profile}/tabChangePass/ReSend");
        player.CloseMessage("270427");
        player.Type($"{profile}/tabChangePass/OTPIF", "270427");
        player.Picture("password");
        player.Click($"{profile}/tabChangePass/btnAccept");
        player.CloseMessage();
        player.WaitUntilShown("UILogin/btnLogin");
    }

    private static void ReadMail(Player player)
    {
        const string mail = "MailPopup";
        const string rows = $"{mail}/Box/Scroller/Content";

        LoginJourneys.EnterLobby(player);
        for (var i = 1; i <= 10; i++)
            player.Hub.Run(() => player.Hub.SendMail(player.Account, "Hoa Đăng", $"Tin số {i} từ biển khơi", "Phòng Long Thần đã mở cửa.\nChúc bạn săn được cá lớn!"));
        FishingGame.Deep.Enter(player);
        player.Click("Lobby/btnMail");
        player.WaitUntilShown(mail);
        player.Picture("mails");
        player.Click($"{mail}/Box/Pages/ContentPage/ButtonPage2");
        player.Click($"{rows}/HistoryMailRow[2]/btnShow");
        player.Picture("mail");
        player.Click($"{mail}/ContentMail/btnBack");
        player.WaitUntilHidden($"{rows}/HistoryMailRow[2]/iconNew");
        player.Picture("read");
        var (count, first) = (player.Account.Mails.Count, player.TextOf($"{rows}/HistoryMailRow/Content"));
        player.Click($"{rows}/HistoryMailRow/btnRemoveMail");
        player.Click("ConfirmPopup/btnAccept");
        player.WaitUntil(() => player.TextOf($"{rows}/HistoryMailRow/Content") != first, "the next mail takes its place");
        player.WaitUntil(() => player.Account.Mails.Count == count - 1 && player.Account.Mails.Count(static mail => mail.IsReaded != 0) == 1, "the server knows");

        for (; count > 1; count--)
        {
            player.Click($"{rows}/HistoryMailRow/btnRemoveMail");
            player.Click("ConfirmPopup/btnAccept");
            player.WaitUntilHidden("ConfirmPopup");
            player.Wait(0.3.Seconds());
        }

        player.WaitUntilShown($"{mail}/TextNullMaill");
        player.Picture("none");
    }

    private static void FishCut(Player player, FishingGame game)
    {
        LoginJourneys.EnterLobby(player);
        game.Enter(player);
        player.Click("Content/btnPlayRich");
        player.WaitUntilShown("imgJackpot/jackpotValue");
        player.Wait(8.Seconds());
        Shoot(player, 5);
        player.Hub.Mishaps.CutLinks();
        Shoot(player, 10);
        player.Picture("hub-is-back");
        player.WaitUntilHidden("LoadingPopup");
        player.Press(KeyCode.Escape);
        player.WaitUntilShown("GroupButton/BtnShopCashIn");
        player.WaitForText(HuntingCoins, "200.000");

        player.Click("Content/btnPlayRoom1");
        player.WaitUntilShown("imgJackpot/jackpotValue");
        player.Wait(8.Seconds());
        Shoot(player, 5);
        game.Server(player).CutLinks();
        player.WaitUntilShown("CommandPopup");
        player.Picture("fish-server-gone");
        player.CloseMessage();
        player.WaitUntilShown("UILobby");
        player.CheckMoney();

        game.Enter(player);
        player.WaitForText(HuntingCoins, Money.Format(game.Purse(player).Balance));

        // The hub can't tell what coins that are moved now leave in the wallet.
        player.Click(game.Shop);
        player.Click("ShopPopup/Change/btn100K");
        player.Click("ShopPopup/Change/btnAccept");
        player.Hub.Mishaps.CutLinks();
        player.Click("ConfirmPopup/btnAccept");
        player.WaitUntilHidden("ShopPopup");
        player.WaitUntil(() => player.IsLoggedIn, "the hub is back");
        player.WaitForText("Lobby/Avatar/imgBoxMoneyGame/textMoney", Money.Format(player.Account.Gold));
    }

    private static void FishAlone(Player player, FishingGame game)
    {
        const string TrialCoins = "Room/Seats/Actor/textMoney";
        LoginJourneys.EnterLobby(player);
        game.Enter(player);
        player.Click("Content/btnPlayRich");
        player.WaitUntilShown("imgJackpot/jackpotValue");
        player.Wait(8.Seconds());
        game.Server(player).CutLinks();
        player.Hub.Mishaps.CutLinks();
        player.Wait(2.Seconds());
        player.Picture("alone");
        player.Click("imgBoxListBtn/btnShowList");
        player.Click("boxButton/Group/btnAuto");
        for (var (caught, last) = (0, Coins()); caught < 5; last = Coins())
        {
            player.Wait(0.2.Seconds());
            caught += Coins() > last ? 1 : 0;
        }

        if (game == FishingGame.Deep)
        {
            player.Click("ItemControl/btnIce");
            player.WaitForText("ItemControl/btnIce/badge/Text", "0");
            player.Picture("ice");
        }

        player.Wait(60.Seconds());
        player.Picture("a-minute-later");
        LeaveByMenu(player);
        game.CloseWheel(player);
        player.WaitForText(HuntingCoins, "200.000");
        player.Click("Content/btnPlayRoom1");
        player.WaitUntilShown("imgJackpot/jackpotValue");
        player.Wait(8.Seconds());
        Shoot(player, 5);
        player.WaitForText(TrialCoins, Money.Format(game.Purse(player).Balance));

        long Coins() => Money.TryParse(player.TextOf(TrialCoins), out var coins) ? coins : 0;
    }

    private static void FishAllCut(Player player)
    {
        var (play, shots) = (EnterRoom(player, "ThuyenGiay"), 0);
        player.Hub.Run(() => player.Hub.After(8.3.Seconds(), () =>
        {
            shots = play.Me.Shots;
            player.Hub.Mishaps.CutLinks();
            FishingGame.Flat.Server(player).CutLinks();
        }));
        player.Wait(8.Seconds());
        player.WaitUntilShown("CommandPopup");
        player.Picture("cut");
        player.WaitUntil(() => player.IsLoggedIn, "the hub is back");
        CheckShots(player, shots);
        player.CloseMessage();
        player.WaitUntilShown("UILobby");
        player.CheckMoney();
        player.Wait(20.Seconds()); // What still waits for an answer gives up.
        player.CheckMoney();

        FishingGame.Flat.Enter(player);
        player.WaitForText(HuntingCoins, Money.Format(Purse(player).Balance));
        player.Click("Content/btnPlayRoom1");
        player.WaitUntilShown("imgJackpot/jackpotValue");
    }

    private static void FishAsleep(Player player)
    {
        using var friend = player.OnAnotherDevice();
        var (play, same) = (EnterRoom(player, "ThuyenGiay"), EnterRoom(friend, "HoaSen"));
        player.Wait(5.Seconds());
        friend.Wait(60.Seconds()); // Without a frame of the other's.
        player.Wait(1.Seconds());
        player.Picture("awake");
        CompareFish();
        player.Wait(20.Seconds());
        friend.Wait(0.05.Seconds());
        CompareFish();
        CheckShots(player, play.Me.Shots);
        CheckShots(friend, same.Me.Shots);

        LeaveByMenu(player);
        player.WaitForText(HuntingCoins, Money.Format(Purse(player).Balance));

        void CompareFish()
        {
            friend.Wait(0.02.Seconds());
            // Out of sight, a fish may have come to the end of its road between the two.
            var pairs = play.School.Fish.Where(static fish => fish.CanMove && fish.IsWithin(640, 360)).Select(fish => (Mine: fish, Other: same.School.Find(fish.Id))).ToArray();
            if (pairs.Length < 10 || pairs.Any(pair => pair.Other is null || Vector2.Distance(Place(play, pair.Mine), Place(same, pair.Other)) > 15))
                throw new DrivingException("The two don't see the same fish.");
        }

        static Vector2 Place(RoomPlay room, FishEntity fish) => SeatMirror.Apply(room.Me.Number, fish.Position);
    }

    /// <summary>Enters the first room, and lets the gun shoot by itself.</summary>
    private static RoomPlay EnterRoom(Player player, string name)
    {
        LoginJourneys.EnterLobby(player, name);
        FishingGame.Flat.Enter(player);
        player.Click("Content/btnPlayRoom1");
        player.WaitUntilShown("imgJackpot/jackpotValue");
        player.Click("imgBoxListBtn/btnShowList");
        player.Click("boxButton/Group/btnAuto");
        return player.Portal.Stage.Root.AllBelow<FishVisit>().Single().Rooms.Play!;
    }

    /// <summary>Each shot was charged once.</summary>
    private static void CheckShots(Player player, int shots)
    {
        if (shots == 0 || Purse(player).Charged != shots * 100)
            throw new DrivingException($"{shots} shots have cost {Purse(player).Charged}.");
    }

    private static void FishOnline(Player player)
    {
        LoginJourneys.EnterLobby(player);
        player.Patience = 60.Seconds();
        FishingGame.Flat.Enter(player);
        player.Click("Content/btnPlayRoom1");
        player.WaitUntilShown("imgJackpot/jackpotValue");
        player.Wait(3.Seconds());
        Shoot(player, 5);
        player.WaitUntil(() => Purse(player).Charged > 0, "a shot is paid"); // The balance may be the same again: a fish can pay for all of them.
    }

    private static void Fight(Player player, FishingGame game)
    {
        using var friend = player.OnAnotherDevice();
        foreach (var (one, name) in new[] { (player, "ThuyenGiay"), (friend, "HoaSen") })
        {
            LoginJourneys.EnterLobby(one, name);
            game.Enter(one);
            one.Patience = 30.Seconds();
        }

        friend.Click("ConfirmPopup/btnCancel");
        player.WaitUntilShown("ConfirmPopup/btnAccept");
        player.Picture("call");
        player.Click("ConfirmPopup/btnAccept");
        player.WaitUntilShown("TextCD");
        player.Picture("waiting");
        player.WaitUntilShown("Battle/clock");
        player.Press(KeyCode.Escape);
        player.Wait(10.Seconds());
        for (var i = 0; i < 12; i++)
            player.Hub.Outcomes.Add(new Catch());
        Shoot(player, 20);
        player.Picture("battle");
        player.Patience = 70.Seconds();
        player.WaitUntilShown("Battle/Reward");
        player.WaitUntilShown("Battle/Reward/imgRewardWin");
        player.WaitForText("Battle/Reward/box/ValueWin", "+{0}", game.Purse(player).Balance - 200_000);
        player.WaitForText("Battle/Reward/box/playermoney", Money.Format(game.Purse(player).Balance));
        player.Picture("end");
        player.Click("Battle/Reward/box/btnAccept");
        player.WaitUntilShown("GroupButton/BtnShopCashIn");
        player.WaitForText(HuntingCoins, Money.Format(game.Purse(player).Balance));

        friend.Wait(1.Seconds());
        if (!friend.Sees("GroupButton/BtnShopCashIn") || friend.Sees("ConfirmPopup") || game.Purse(friend).Balance != 200_000)
            throw new DrivingException("Who doesn't want to fight is not left alone.");
    }

    private static void Evening(Player player, FishingGame game)
    {
        LoginJourneys.EnterLobby(player);
        game.Enter(player);
        game.OpenShopBack(player);
        player.Type("ShopPopup/Change/GoldIF", "200000");
        player.Click("ShopPopup/Change/btnAccept");
        player.Click("ConfirmPopup/btnAccept");
        player.WaitUntilHidden("ShopPopup");
        player.Press(KeyCode.Escape);
        player.Click("ConfirmPopup/btnAccept");
        player.WaitUntilShown("UILobby");

        // Who has no coins finds the shop, and then the wheel.
        player.Portal.Stage.Run(TimeSpan.FromHours(5.5), frame: 10.Seconds()); // Until the event runs.
        player.Click(game.Button);
        player.WaitUntilShown("ShopPopup");
        if (player.Sees("LuckySpin"))
            throw new DrivingException("The wheel lies on the shop.");
        player.Click("ShopPopup/Change/btn100K");
        player.Click("ShopPopup/Change/btnAccept");
        player.Click("ConfirmPopup/btnAccept");
        TurnWheel(player, game);
        game.Win(player, () => player.Click("boxBtnTop/btnQuest"), "RewardPopup/iconGold/textGold", "+{0}");
        player.Click("RewardPopup/btnClose");
        player.WaitForText("boxBtnTop/btnQuest/Text", "09:57"); // Until the next one.

        var (purse, code) = (game.Purse(player), game == FishingGame.Deep ? GAME_CODE.DEZU_VIVIZE_2 : GAME_CODE.DEZU_VIVIZE);
        player.Hub.Run(() => (purse.FreeSpins[FishRoomType.ROOM_TYPE_1], purse.FreeEnvelopes[FishRoomType.ROOM_TYPE_1], purse.QuestCatch) = (1, 1, 28));
        player.Click("Content/btnPlayRoom1");
        player.WaitUntilShown("BoxRank/Rank"); // Of the event, before anything is caught.
        player.Click("SpinBox/ButtonSpin");
        TurnWheel(player, game);
        game.Win(player, () => OpenEnvelope(player, Money.Format(purse.Balance)), "Envelope3/sum/Text");
        player.WaitUntilHidden("Envelope3");
        player.WaitForText("FreeBox/ButtonFree/bobNumber/Text", "0");
        var play = player.Portal.Stage.Root.AllBelow<FishVisit>().Single().Rooms.Play!;
        DeepFishJourneys.CatchPrizeFish(player, play, 1);
        player.WaitForText("QuestPopup/boxReward/textVaue", "2.000");
        player.Click("QuestPopup/boxReward/btnClose");
        player.Click("View/btnQuest");
        player.WaitUntilShown("QuestPopup/BoxQuest/Row0/successText");
        player.Click("QuestPopup/BoxQuest/btnClose");
        player.WaitUntil(() => player.TextOf("BoxRank/Score") == Money.Format(purse.EventPoints.Values.Single()), "the event's points are told");
        var place = player.TextOf("EventButton/BoxRank/Rank");
        player.Click("EventButton/EventButton");
        player.Click("EventPopup/Event/tabs/TabRank");
        player.WaitForText("EventPopup/Event/BoxRank/Me/TextPos", place);
        player.Click("EventPopup/btnClose");
        DeepFishJourneys.CatchPrizeFish(player, play, FishKind.Jackpot);
        player.WaitForText("JackpotTaken/sum/TextValueJackpot", Money.Format(player.Hub.Jackpots.Winners(code, 1).First().Value));
        player.Wait(1.Seconds());
        var shots = play.Me.Shots;
        Shoot(player, 3);
        player.Picture("jackpot");
        if (play.Me.Shots != shots + 3)
            throw new DrivingException("The jackpot's picture takes the touches.");
        player.WaitUntilHidden("JackpotTaken");
        if (player.Sees("Seats/Actor/HightScore"))
            throw new DrivingException("The badge of a great win stays.");
        player.Click("ChatBox/ToggleChat");
        player.WaitUntil(() => player.TextOf("BoxChat/markText/Content/ChatView/Text").Contains(player.Portal.Texts.Get("FP_TAKE_JACKPOT"), StringComparison.Ordinal), "the talk begins with the jackpot");
        player.Picture("talk");
        player.Press(KeyCode.Escape);
        player.Press(KeyCode.Escape);
        player.WaitUntilShown("GroupButton/BtnShopCashIn");
        player.Wait(6.Seconds());
        foreach (var (room, box) in new[] { (1, "imgJackpotBoxFarmer"), (2, "imgJackpotBoss"), (3, "imgJackpotBoss") })
        {
            var jackpot = player.Hub.Jackpots[code, room].Value;
            if (!Money.TryParse(player.TextOf($"btnPlayRoom{room}/{box}/Text"), out var shown) || Math.Abs(shown - jackpot) > jackpot / 50)
                throw new DrivingException($"The lobby shows a jackpot of {shown}, not {jackpot}.");
        }

        player.Picture("news");
        player.WaitUntilShown("GroupButton/BtnEvent/Image");
        player.Click("GroupButton/BtnRank/btnRank");
        player.Click("RankPopup/tabs/ButtonTabLeft");
        player.WaitForText("RankPopup/Latest/fish-table/Scroller/Content/Row[1]/Element3", "{0}", player.Hub.Jackpots.Winners(code, 1).First().Value);
        player.Click("RankPopup/btnClose");

        player.Click("GroupButton/BtnHistory/btnHistory");
        player.Wait(0.5.Seconds());
        player.Picture("history");
        var lines = player.Portal.Stage.Root.AllBelow<Label>().Select(static text => text.Text).ToArray();
        var texts = player.Portal.Texts;
        foreach (var part in new[] { texts.Get("Nổ hũ {0}", texts.Get("Long Nữ")), texts.Get("Vòng quay may mắn"), texts.Get("Quà trực tuyến") })
        {
            if (!lines.Any(line => line.StartsWith(part, StringComparison.Ordinal)))
                throw new DrivingException($"The history says nothing of '{part}'.");
        }

        player.Click("HistoryPopup/tabs/ButtonTabLeft");
        player.WaitForText("HistoryPopup/In/fish-table/Scroller/Content/Row[1]/Element2", "{0}", 0);
        player.WaitForText("HistoryPopup/In/fish-table/Scroller/Content/Row[1]/Element4", "{0}", 100_000);
    }

    private static void TurnWheel(Player player, FishingGame game)
    {
        game.Win(player, () => player.Click("LuckySpin/btnSpin"), "LuckySpin/Effect/Image/Text");
        player.WaitUntilShown("LuckySpin/TextReward");
        player.WaitForText("LuckySpin/Text", "0");
        player.Click("LuckySpin/btnClose");
    }

    /// <summary>Nothing tells what is in it before it is open.</summary>
    private static void OpenEnvelope(Player player, string coins)
    {
        player.Click("FreeBox/ButtonFree");
        player.Wait(1.Seconds());
        player.WaitForText("Seats/Actor/textMoney", coins);
        player.Click("Envelope3/Envelope");
    }

    private static void WinAwards(Player player)
    {
        using var friend = player.OnAnotherDevice();
        var places = new List<string>();
        foreach (var (one, name, catches) in new[] { (player, "ThuyenGiay", 300), (friend, "HoaSen", 250) })
        {
            LoginJourneys.EnterLobby(one, name);
            if (one == player)
                one.Portal.Stage.Run(TimeSpan.FromHours(5.5), frame: 10.Seconds()); // Until the event runs.
            FishingGame.Flat.Enter(one);
            one.Click("Content/btnPlayRoom1");
            one.WaitUntilShown("BoxRank/Rank");
            for (var i = 0; i < catches; i++)
                one.Hub.Outcomes.Add(new Catch());
            one.Click("imgBoxListBtn/btnShowList");
            one.Click("boxButton/Group/btnAuto");
            one.Wait(90.Seconds());
            one.Picture("hunted");
            while (!one.Sees("GroupButton/BtnShopCashIn"))
            {
                one.Press(KeyCode.Escape); // Finished quests are told meanwhile.
                one.Wait(0.5.Seconds());
            }

            one.Press(KeyCode.Escape);
            one.Click("ConfirmPopup/btnAccept");
            one.WaitUntilShown("UILobby");
        }

        player.Portal.Stage.Run(TimeSpan.FromHours(6), frame: 10.Seconds());
        foreach (var one in new[] { player, friend })
        {
            one.Wait(2.Seconds());
            if (one.Sees("PopupPanel/backgroundMark"))
                one.Press(KeyCode.Escape); // The new day's wheel.
            one.Click("btnPlayRoom5");
            one.WaitUntilShown("RewardPopup");
            one.Picture("award");
            places.Add(one.TextOf("RewardPopup/content"));
        }

        if (places[0] == places[1])
            throw new DrivingException($"Both are told: {places[0]}");
    }

    private static void EnterInVain(Player player)
    {
        LoginJourneys.EnterLobby(player);
        player.Patience = 30.Seconds();
        foreach (var (game, terms) in new[] { (FishingGame.Flat, FishGameTerms.Fish2D), (FishingGame.Deep, FishGameTerms.Fish3D) })
        {
            player.Hub.Mishaps.Lose(terms.Entry.Answer);
            player.Click(game.Button);
            player.CloseMessage(player.Portal.Texts.Get("FP_GET_DATA_FAIL"));
            player.WaitUntilShown("UILobby");
        }

        FishingGame.Flat.Enter(player);
    }

    private static void Both(Player player)
    {
        const string Spins = "LuckySpin/Text";
        const string Words = "BoxChat/markText/Content/ChatView[2]"; // The first are the house's.
        var (flat, deep) = (FishingGame.Flat, FishingGame.Deep);
        LoginJourneys.EnterLobby(player);
        flat.Enter(player);
        player.Click("boxBtnTop/btnSpin");
        TurnWheel(player, flat);
        player.Click("Content/btnPlayRoom1");
        player.WaitUntilShown("imgJackpot/jackpotValue");
        Say(player, "Cá Kiếm vui ghê");
        player.WaitUntilShown(Words);
        player.Click("imgBoxListBtn/btnShowList");
        player.Click("boxButton/Group/btnAuto");
        player.WaitUntil(() => flat.Purse(player).Energy > 0, "the gun shoots by itself");
        Leave(player);
        var left = flat.Purse(player).Balance;

        deep.Enter(player);
        player.WaitForText(HuntingCoins, "200.000");
        player.Click("boxBtnTop/btnSpin");
        player.WaitForText(Spins, "1");
        player.Click("LuckySpin/btnClose");
        player.Click("Content/btnPlayRoom1");
        player.WaitUntilShown("imgJackpot/jackpotValue");
        player.Click("ChatBox/ToggleChat");
        player.Wait(10.Seconds());
        player.Picture("deep-room");
        if (player.Sees(Words) || player.Sees("CommandPopup") || deep.Purse(player).Balance != 200_000)
            throw new DrivingException("The first game goes on in the second.");
        Shoot(player, 5);
        Leave(player);
        var leftDeep = deep.Purse(player).Balance;

        flat.Enter(player);
        player.WaitForText(HuntingCoins, Money.Format(left));
        player.Click("boxBtnTop/btnSpin");
        player.WaitForText(Spins, "0");
        player.Click("LuckySpin/btnClose");
        if ((flat.Purse(player).Balance, deep.Purse(player).Balance) != (left, leftDeep))
            throw new DrivingException("A purse has changed while nobody played.");

        player.Click("GroupButton/BtnRank/btnRank");
        player.WaitUntilShown("RankPopup");
        flat.Server(player).CutLinks();
        player.CloseMessage();
        player.WaitUntilShown("UILobby");
        deep.Enter(player);
        player.Wait(1.Seconds());
        if (player.Sees("RankPopup"))
            throw new DrivingException("A window of the first game is still open.");
    }

    /// <summary>From a room whose chat is open back to the portal's lobby, by the back key.</summary>
    private static void Leave(Player player)
    {
        player.Press(KeyCode.Escape);
        player.WaitUntilHidden("BoxChat");
        player.Press(KeyCode.Escape);
        player.WaitUntilShown("GroupButton/BtnShopCashIn");
        player.Press(KeyCode.Escape);
        player.Click("ConfirmPopup/btnAccept");
        player.WaitUntilShown("UILobby");
        player.CheckMoney();
    }

    /// <summary>From a room to the game's lobby, by the open menu at its side.</summary>
    public static void LeaveByMenu(Player player)
    {
        player.Click("boxButton/Group/btnBack");
        player.Click("ConfirmPopup/btnAccept");
        player.WaitUntilShown("GroupButton/BtnShopCashIn");
    }

    private static void Say(Player player, string words)
    {
        player.Click("ChatBox/ToggleChat");
        player.Type("BoxChat/ImgBackgroundShow/IFChat", words);
        player.Click("BoxChat/ImgBackgroundShow/BtnEnterChat");
    }

    public static void Shoot(Player player, int times)
    {
        for (var i = 0; i < times; i++)
        {
            player.Click(new(-100 + (i * 20), 40 + (i * 10)), "the sea");
            player.Wait(0.3.Seconds());
        }
    }

    private static FishPurse Purse(Player player) => FishingGame.Flat.Purse(player);

    private static void Chat(Player player)
    {
        const string drawer = "Lobby/ChatLobby";

        player.Click($"{drawer}/btnShowBoxChat");
        player.Type($"{drawer}/Window/InputField", "<color=#ff0000>Tôi</color> chào cả nhà");
        player.Click($"{drawer}/Window/btnEnter");
        player.WaitUntil(() => player.TextOf($"{drawer}/Window/boxChat/Scroll View/Content").Contains("chào cả nhà", StringComparison.Ordinal), "the words are there");
        player.Picture("lobby-chat");
        player.Click($"{drawer}/btnShowBoxChat");
        player.WaitUntilHidden($"{drawer}/Window");
    }

    private static void LookAround(Player player)
    {
        foreach (var (button, window) in new[]
        {
            ("BtnRank/btnRank", "RankPopup"), ("BtnHistory/btnHistory", "HistoryPopup"), ("BtnHelp/btnHelp", "HelpPopup"), ("BtnEvent/BtnEvent", "EventPopup"),
        })
        {
            player.Click($"GroupButton/{button}");
            player.WaitUntilShown(window);
            player.Wait(0.5.Seconds());
            player.Picture(window);
            if (window == "EventPopup")
            {
                player.Click("EventPopup/Event/tabs/TabRank");
                player.Wait(0.5.Seconds());
                player.Picture("event-rank");
            }

            player.Click($"{window}/btnClose");
            player.WaitUntilHidden(window);
        }
    }
}
