using HoaDang.PracticeServers.Login;
using HoaDang.Protocol;
using HoaDang.Stages.Timing;

namespace HoaDang.Journeys;

/// <summary>The windows of the player's own account, and the events.</summary>
internal static class AccountJourneys
{
    private const string Phone = "RegisOTPPopup/tabOtp/RegisOtp";
    private const string Password = "ProfileLobby/ChangePass";
    private const string Safe = "RegisOTPPopup/CashBoxTab";
    private const string Mail = "ProfileLobby/tabMail";
    private const string Code = "270427";

    public static Journey[] All { get; } =
    [
        new("phone-and-password", "a phone number with its code, then a new password, and a login with it", PhoneAndPassword),
        new("safe", "coins go into the safe, and come out with a code", UseSafe),
        new("mail", "a mail is read and deleted", ReadMail),
        new("gift-codes", "a wrong code, a right one, and the same again", GiftCodes),
        new("history", "a long history, scrolled to its end", History),
        new("vip", "VSao become coins, and a level brings its gift", Vip),
        new("events", "all events, their rankings and the days of the festival", Events),
        new("midnight", "the client stays open over midnight: turns, rankings and points are the new day's", StayUp),
        new("code-link-cut", "the link breaks while a code is on its way", CodeLinkCut),
    ];

    private static void PhoneAndPassword(Player player)
    {
        LoginJourneys.EnterRegistered(player, "sen-hong-9");
        player.Click("UILobby/Avatar/BtnAvata/imgAvata");
        player.WaitUntilShown("ProfileLobby");
        player.Picture("profile");
        player.Click("ProfileLobby/TabProfile/btnOtp");
        player.WaitUntilHidden("ProfileLobby");
        player.Picture("phone");

        player.Type($"{Phone}/Tab1/mobileIF", "0984512345");
        ExpectCode(player);
        player.Click($"{Phone}/Tab1/btnAccept");
        player.Picture("sent");
        player.CloseMessage(Code);
        player.WaitForText($"{Phone}/Tab2/how", player.Portal.Texts.Get("UI_PHONE_HOW"));
        player.Type($"{Phone}/Tab2/OTPIF", "111111");
        player.Click($"{Phone}/Tab2/listButton/btnAccept");
        player.CloseMessage();
        player.Type($"{Phone}/Tab2/OTPIF", Code);
        player.Picture("code");
        player.Click($"{Phone}/Tab2/listButton/btnAccept");
        player.WaitUntilShown("ProfileLobby");
        player.Wait(1.Seconds());
        player.WaitUntilShown("ProfileLobby/TabProfile/ListButton/btnClearPhone");
        player.WaitForText("ProfileLobby/TabProfile/listInfo/boxMoney/moneyText", "{0}", player.Account.Gold);
        player.Picture("confirmed");

        player.Wait(60.Seconds()); // Codes come once in a minute.
        player.Click("ProfileLobby/listButton/btnRegisOtp");
        player.Type($"{Password}/OldPassInputField", "sen-hong-9");
        player.Type($"{Password}/PassInputField", "den-dem-7");
        player.Type($"{Password}/PassAgainInputField", "den-dem-7");
        ExpectCode(player);
        player.Click($"{Password}/ReSend");
        player.CloseMessage(Code);
        player.Type($"{Password}/OTPIF", Code);
        player.Picture("password");
        player.Click($"{Password}/btnAccept");
        player.CloseMessage();
        player.WaitUntilShown("UILogin/btnLogin");
        player.Picture("logged-out");

        player.Click("UILogin/btnLogin");
        player.Type("UILogin/UILoginPopup/usernameIF", "HoaDang27");
        player.Type("UILogin/UILoginPopup/passIF", "den-dem-7");
        player.Click("UILogin/UILoginPopup/ListButton/btnLogin");
        player.WaitForText("UILobby/Avatar/imgBoxName/textName", "thuyengiay");
    }

    private static void UseSafe(Player player)
    {
        LoginJourneys.EnterLobby(player);
        var gold = player.Account.Gold;
        player.Hub.Run(() => player.Account.ConfirmPhoneNumber("0984512345"));
        player.Click("RimBot/ButtonCashBox");
        player.Click($"{Safe}/TabIn/ListSelectValue/1M");
        player.Click($"{Safe}/TabIn/ListSelectValue/100K");
        player.Picture("in");
        player.Click($"{Safe}/TabIn/btnAccept");
        player.CloseMessage("Gửi xu vào két");
        player.WaitForText($"{Safe}/boxCashSave/Text", "1.100.000");

        player.Click($"{Safe}/pages/BtnGetCash");
        player.Type($"{Safe}/TabOut/GoldGetIF", "700000");
        player.Click($"{Safe}/TabOut/btnCancle");
        player.WaitForText($"{Safe}/TabOut/GoldGetIF", "");
        player.Type($"{Safe}/TabOut/GoldGetIF", "600000");
        ExpectCode(player);
        player.Click($"{Safe}/TabOut/btnGetOTP");
        player.CloseMessage(Code);
        player.Type($"{Safe}/TabOut/OTPIF", "111111");
        player.Click($"{Safe}/TabOut/btnAccept");
        player.CloseMessage("Mã OTP");
        player.Wait(3.Seconds()); // Nothing contradicts it.
        player.Type($"{Safe}/TabOut/OTPIF", Code);
        player.Picture("out");
        player.Click($"{Safe}/TabOut/btnAccept");
        player.CloseMessage("Rút xu từ két");
        player.WaitForText($"{Safe}/boxCashSave/Text", "500.000");
        player.Picture("done");
        player.Click("RegisOTPPopup/btnClose");
        player.WaitUntil(() => player.Account.Gold == gold - 500_000, "half a million stays in the safe");
        player.CheckMoney();
    }

    private static void ReadMail(Player player)
    {
        LoginJourneys.EnterLobby(player);
        player.Click("UILobby/btnMail");
        player.WaitUntilShown(Mail);
        player.Picture("mails");
        while (player.Sees($"{Mail}/Box/Scroller/Content/HistoryMailRow"))
        {
            player.Click($"{Mail}/Box/Scroller/Content/HistoryMailRow/btnShow");
            player.WaitForText($"{Mail}/ContentMail/username", "Hoa Đăng");
            player.Picture("mail");
            player.WaitUntilHidden("UILobby/btnMail/background");
            player.Click($"{Mail}/ContentMail/btnRemoveMail");
            player.Click("ConfirmPopup/btnAccept");
            player.WaitUntilHidden($"{Mail}/ContentMail");
        }

        player.Picture("none");
        player.WaitUntil(() => player.Account.Mails.Count == 0, "the server has removed the mail");
    }

    private static void GiftCodes(Player player)
    {
        LoginJourneys.EnterLobby(player);
        var gold = player.Account.Gold;
        player.Hub.Outcomes.Add(new CaptchaLetters("HKLM"));
        player.Click("UILobby/btnGift");
        player.WaitUntilShown("GiftCodePopup");
        player.Picture("empty");
        Enter("SEN");
        Enter("senhong");
        player.WaitForText("GiftCodePopup/InputField", "");
        Enter("SENHONG");
        player.Click("GiftCodePopup/btnClose");
        player.WaitUntil(() => player.Account.Gold == gold + 100_000, "the gift has come once");
        player.CheckMoney();

        void Enter(string code)
        {
            player.Hub.Outcomes.Add(new CaptchaLetters("HKLM")); // The next one.
            player.Type("GiftCodePopup/InputField", code);
            player.Type("GiftCodePopup/CaptchaIF", "HKLM");
            player.Click("GiftCodePopup/btnAccept");
            player.Picture(code);
            player.CloseMessage();
        }
    }

    private static void History(Player player)
    {
        LoginJourneys.EnterLobby(player);
        player.Hub.Run(() =>
        {
            for (var i = 0; i < 60; i++)
            {
                player.Account.Book(player.Hub.Clock.GetUtcNow(), GAME_CODE.COW_BOY, TRANSACTION_TYPE.BET, -1000);
                player.Account.Book(player.Hub.Clock.GetUtcNow(), GAME_CODE.COW_BOY, TRANSACTION_TYPE.WIN_REWARD, 990 + i);
            }
        });
        player.Click("UILobby/BGRimTop/BtnHistory");
        player.WaitUntilShown("HistoryPopup");
        player.CheckPrize("HistoryPopup/tabHistoryPlay/record-table/Scroller/Content/Row[1]/Element4");
        player.Picture("play");
        for (var i = 0; i < 30; i++)
        {
            player.Scroll("HistoryPopup/tabHistoryPlay/record-table/Scroller", -10);
            player.Wait(0.5.Seconds());
        }

        player.Picture("end");
        player.Click("HistoryPopup/listButton/btnHistoryCash");
        player.Picture("other");
        if (player.Sees("HistoryPopup/listButton/btnHistoryCard"))
        {
            player.Click("HistoryPopup/listButton/btnHistoryCard");
            player.Picture("cards");
        }
    }

    private static void Vip(Player player)
    {
        LoginJourneys.EnterLobby(player);
        player.Hub.Run(() =>
        {
            player.Account.Book(player.Hub.Clock.GetUtcNow(), default, default, 20_000_000);
            player.Account.Book(player.Hub.Clock.GetUtcNow(), GAME_CODE.COW_BOY, TRANSACTION_TYPE.BET, -20_000_000);
        });
        player.Click("UILobby/btnVip");
        player.WaitUntilShown("PopupVip");
        player.CloseMessage("VIP 3");
        player.WaitUntilShown("PopupVip/TabMain/BoxVip/line3/own");
        player.WaitForText("UILobby/Avatar/imgBoxName/textVip", "VIP 3:");
        player.Picture("levels");
        player.Click("PopupVip/TabMain/BoxInfo/btnHelp");
        player.Picture("help");
        player.Click("PopupVip/TabMain/BoxVip/line3/btnCastSAO");
        player.Type("PopupVip/TabChangeVSao/InputField", "1500");
        player.WaitForText("PopupVip/TabChangeVSao/TitleCurrentSao/currentSao", "{0}", 1500 * 95);
        player.Picture("exchange");
        player.Click("PopupVip/TabChangeVSao/BtnAccept");
        player.WaitUntilHidden("PopupVip/TabChangeVSao");
        player.CheckMoney();

        player.Click("PopupVip/TabMain/BoxInfo/btnInfo");
        player.Click("PopupVip/TabMain/BoxInfo/TabInfo/btnTakeGift");
        player.Picture("gift");
        player.Click("PopupVip/TabVip/btnTake");
        player.Picture("take");
        player.Click("PopupVip/TabComand/BtnAccept");
        player.WaitUntilHidden("PopupVip/TabComand");
        player.CheckMoney();
    }

    private static void Events(Player player)
    {
        const string Jackpot = "TitleRankOther/record-table/Scroller/Content/Row[1]";
        LoginJourneys.EnterLobby(player);
        player.Click("RimBot/btnEvent");
        player.WaitUntilShown("EventPopup");
        player.Picture("events");
        for (var i = 1; i <= 3; i++)
        {
            player.Click($"EventPopup/ListButton/Scroll View/Viewport/Content/Row{(i == 1 ? "" : $"[{i}]")}/btnSelectEvent");
            foreach (var tab in (string[])["btnHelp", "btnRank", "btnGift"])
            {
                player.Click($"EventPopup/TabContent/BoxButtonContent/{tab}");
                player.Wait(0.5.Seconds());
                if (tab == "btnRank" && player.Sees("TitleRankTx") != (i == 1))
                    throw new Stages.Driving.DrivingException("Only the dice have a ranking of streaks.");
                player.Picture($"event{i}-{tab}");
                if (player.Sees("TitleRankTx/btnSelect"))
                    ShowLosers(player);
                if (player.Sees($"{Jackpot}/element4"))
                    player.WaitUntil(() => player.TextOf($"{Jackpot}/element3").Length < player.TextOf($"{Jackpot}/element4").Length, "a jackpot is more than its room's bet");
            }
        }

        player.Click("EventPopup/btnClose");
        player.WaitUntilHidden("EventPopup");
        player.Click("ButtonEvent");
        player.WaitUntilShown("NotifyEventPopup");
        foreach (var tab in (string[])["btnHelp", "btnGift", "btnRank"])
        {
            player.Click($"NotifyEventPopup/BoxButtonContent/{tab}");
            player.Wait(0.5.Seconds());
            player.Picture($"festival-{tab}");
        }

        player.WaitForText("NotifyEventPopup/BoxRank/Scroller/Content/Rank[1]/Money2", "5.000.000");
        player.Click("NotifyEventPopup/BoxRank/TitleRankTx2/btnCalendar");
        player.Picture("calendar");
    }

    /// <summary>Rows of wins have one ranking, rows of losses another.</summary>
    private static void ShowLosers(Player player)
    {
        const string Best = "TitleRankTx/record-table/Scroller/Content/Row[1]/element2";
        var winner = player.TextOf(Best);
        player.Click("TitleRankTx/btnSelect");
        player.Click("TitleRankTx/BoxBtnSelect/btnSelectChainLose");
        player.WaitUntil(() => player.TextOf(Best) != winner, "somebody else is the first");
    }

    private static void StayUp(Player player)
    {
        const string Wheel = "UILobby/HeaderContainer/MainInfo/BtnLuckyWheel";
        const string Turns = "LuckySpin/ImgTurn/TxtTurn";
        const string Points = "NotifyEventPopup/BoxRank/TitleRankTx2/TextVippoint";
        LoginJourneys.EnterLobby(player);
        ApproachMidnight();
        player.Hub.Run(() => player.Account.Book(player.Hub.Clock.GetUtcNow(), GAME_CODE.COW_BOY, TRANSACTION_TYPE.BET, -1_000_000));
        player.Click(Wheel);
        player.Click("LuckySpin/ImgBg/BtnSpin");
        player.WaitForText(Turns, "2");
        player.Wait(12.Seconds());
        player.Click("LuckySpin/BtnClose");
        player.Click("ButtonEvent");
        player.Click("NotifyEventPopup/BoxButtonContent/btnRank");
        player.WaitForText(Points, "1.000");
        player.Picture("late");

        player.Wait(60.Seconds());
        player.WaitForText(Points, "0");
        player.Picture("new-day");
        player.Click("NotifyEventPopup/BoxRank/TitleRankTx2/btnCalendar");
        player.Click($"CalendarBG/Item[{player.Hub.Today.AddDays(-1).Day}]");
        player.WaitForText(Points, "1.000");
        player.Click("NotifyEventPopup/btnClose");
        player.WaitForText(Turns, "3"); // The wheel opens by itself.
        player.Click("LuckySpin/BtnClose");

        FishingGame.Flat.Enter(player);
        player.Click("boxBtnTop/btnSpin");
        player.Click("LuckySpin/btnSpin");
        player.WaitForText("LuckySpin/Text", "0");
        player.Wait(12.Seconds());
        player.Click("LuckySpin/btnClose");
        ApproachMidnight();
        player.Wait(60.Seconds());
        player.Click("ConfirmPopup/btnCancel"); // A battle has called before.
        player.WaitForText("LuckySpin/Text", "1");
        player.Picture("fish-wheel");

        // Where the portal's day ends, it is still afternoon by this player's clock.
        void ApproachMidnight()
        {
            var clock = (ManualClock)player.Hub.Clock;
            clock.Set(ServerTime.StartOf(player.Hub.Today.AddDays(1)) - clock.GetUtcNow() - 45.Seconds());
        }
    }

    private static void CodeLinkCut(Player player)
    {
        LoginJourneys.EnterLobby(player);
        player.Click("UILobby/BGRimTop/BtnSetting");
        player.Click("UILobby/BGMore/BG/btnHelp");
        player.Type($"{Phone}/Tab1/mobileIF", "0984512345");
        player.Hub.Mishaps.Lose(HubServerCode.MST_SERVER_CONFIRM_MESSAGE);
        player.Click($"{Phone}/Tab1/btnAccept");
        player.WaitUntilShown($"{Phone}/Tab2");
        player.Hub.Mishaps.CutLinks();
        player.Wait(2.Seconds());
        player.WaitUntil(() => player.IsLoggedIn, "the link is back");
        player.Picture("back");

        // The button is free again after its minute.
        ExpectCode(player);
        player.Wait(60.Seconds());
        player.Click($"{Phone}/Tab2/ReSend");
        player.CloseMessage(Code);
        player.Type($"{Phone}/Tab2/OTPIF", Code);
        player.Click($"{Phone}/Tab2/listButton/btnAccept");
        player.WaitUntil(() => player.Account.PhoneNumber.Length > 0, "the number is confirmed");
        player.WaitUntilShown("ProfileLobby");
    }

    private static void ExpectCode(Player player) => player.Hub.Outcomes.Add(new OneTimeCode(Code));
}
