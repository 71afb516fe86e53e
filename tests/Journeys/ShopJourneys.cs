using HoaDang.PracticeServers.Login;
using HoaDang.PracticeServers.Shop;
using HoaDang.PracticeServers.Slots;
using HoaDang.Protocol;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Timing;

namespace HoaDang.Journeys;

/// <summary>Everything in which coins come and go without play.</summary>
internal static class ShopJourneys
{
    private const string Card = "ShopPopup/TabCard";
    private const string Rewards = "ShopPopup/TabCardOut";
    private const string Transfer = "ShopPopup/TabSendAgent";
    private const string Code = "ShopPopup/CommandOtp";
    private const string FirstState = "Scroll View/Viewport/Content/imgTelco[1]/listLog/textTask";

    public static Journey[] All { get; } =
    [
        new("cards", "top-up with a good card, a wrong one, and one that is checked late", Cards),
        new("rewards", "coins become a card, and the card coins", RewardCard),
        new("transfer", "coins for another player, who sees them arrive; an agent; the coin packs", SendCoins),
        new("transfer-cut", "the link breaks between the steps of a transfer, and again when it is sent; all coins are counted", TransferCut),
        new("packs", "coin packs paid by text message, in the portal and in a fish game; the link breaks before the coins come", BuyPacks),
        new("poor-in-slot", "too few coins in a slot, so to the shop, where the house helps, and back", PoorInSlot),
    ];

    private static void Cards(Player player)
    {
        LoginJourneys.EnterLobby(player);
        OpenShop(player, "UILobby/HeaderContainer/MainInfo/BtnBuyCoin");
        player.WaitForText($"{Card}/Scroll View/Viewport/Content/imgTelco[5]/listTelco/textCoin", "110.000");
        player.Picture("card");
        player.Click($"{Card}/btnComfirm");
        player.CloseMessage("Bạn hãy chọn nhà mạng trước nhé!");

        ChooseCard(player);
        TopUp(player, "1001", "12345");
        player.Picture("wrong");
        player.CloseMessage();
        player.CheckMoney();

        TopUp(player, "1002", CardNumbers.Good);
        player.CloseMessage("110.000");
        TopUp(player, "1003", CardNumbers.Slow);
        player.CloseMessage();
        player.Click($"{Card}/Scroll View/BtnLog");
        player.WaitForText($"{Card}/{FirstState}", "Đang xử lý");
        player.WaitForText($"{Card}/Scroll View/Viewport/Content/imgTelco[3]/listLog/textTask", "Thất bại");
        player.Picture("log");

        player.Patience = 30.Seconds();
        player.WaitUntilShown("CommandPopup");
        player.Picture("checked");
        player.CloseMessage("110.000");
        player.Click($"{Card}/Scroll View/BtnView");
        player.Click($"{Card}/Scroll View/BtnLog");
        player.WaitForText($"{Card}/{FirstState}", "Thành công");
        if (player.ColorOf($"{Card}/{FirstState}").R > 0)
            throw new DrivingException("A card that was taken is told in red.");
        LeaveShop(player, expected: 5_220_000);
        player.Click("UILobby/BGRimTop/BtnHistory");
        player.Click("HistoryPopup/listButton/btnHistoryCard");
        WaitForWords(player, "HistoryPopup/tabHistoryCard/record-table/Scroller/Content/Row[3]/Element5", player.Portal.Texts.Get("FAIL"));
    }

    private static void RewardCard(Player player)
    {
        LoginJourneys.EnterLobby(player);
        OpenShop(player, "RimBot/btnShopCash");
        player.Click($"{Rewards}/btnSelectNSP");
        player.Click($"{Rewards}/listBtnSelectNSP/Scroll View/Viewport/Content/btnSelectVina");
        player.Click($"{Rewards}/btnSelectValueOut");
        player.Click($"{Rewards}/listBtnSelectValueOut/Scroll View/Viewport/Content/btnSelectValue[6]");
        WaitForWords(player, $"{Rewards}/titleTextNeed/textGoldNeed", "240.000");

        player.Hub.Outcomes.Add(new OneTimeCode("270427"));
        player.Click($"{Rewards}/OTPIF/btnResendOtp");
        player.CloseMessage("270427");
        player.Type($"{Rewards}/OTPIF", "270427");
        player.Picture("reward");
        player.Click($"{Rewards}/btnComfirm");
        player.Picture("question");
        WaitForWords(player, "ConfirmPopup/content", "240.000");
        player.Click("ConfirmPopup/btnAccept");
        player.CloseMessage();
        player.Click($"{Rewards}/Scroll View/BtnLog");
        player.WaitForText($"{Rewards}/{FirstState}", "Thành công");
        LeaveShop(player, expected: 4_760_000);
    }

    private static void SendCoins(Player player)
    {
        LoginJourneys.EnterLobby(player);
        using var friend = player.OnAnotherDevice();
        LoginJourneys.EnterLobby(friend, "ban_hien");

        OpenShop(player, "RimBot/btnShop");
        player.Picture("agents");
        player.Click($"{Transfer}/side/btnShowGuild");
        player.Picture("guide");
        FillTransfer(player, "ban_hien", "1000000");
        WaitForWords(player, $"{Transfer}/textTransfer", ">50.000<");
        WaitForWords(player, $"{Transfer}/textTransfer2", "950.000");
        player.Picture("filled");
        SendTransfer(player);
        player.Picture("code");
        player.Click($"{Code}/btnAccept");
        player.CloseMessage("950.000", "1.000.000");
        player.WaitUntilHidden(Code);
        LeaveShop(player, expected: 4_000_000);

        friend.Wait(1.Seconds());
        friend.CheckMoney();
        friend.Picture("arrived");

        player.Click("RimBot/btnAngen");
        player.WaitUntilShown("AgentPopup");
        player.Wait(1.Seconds());
        player.WaitForText("AgentPopup/Scroller/Content/AgentView[2]/address", "Hải Phòng");
        player.Picture("agent-list");
        player.Click("AgentPopup/Scroller/Content/AgentView[2]/btnTransfer");
        player.WaitForText($"{Transfer}/InputFieldNameAgent2", "thuanphat68");
        player.Picture("agent");
        player.Click("ShopPopup/listButtonCashIn/btnTabIAP");
        player.Wait(1.Seconds());
        player.WaitUntilShown("ShopPopup/TabIAP/Item4/Bonus");
        player.Picture("packs");
        player.Click("ShopPopup/TabIAP/Item4/Button");
        player.WaitUntilShown("ConfirmPopup");
        player.Picture("practice-store");
        player.Click("ConfirmPopup/btnAccept");
        player.CloseMessage("240.000");
        LeaveShop(player, expected: 4_240_000);
    }

    private static void TransferCut(Player player)
    {
        LoginJourneys.EnterLobby(player);
        OpenShop(player, "RimBot/btnShop");
        FillTransfer(player, "songtrang", "1000000");
        SendTransfer(player);
        player.Hub.Mishaps.CutLinks();
        player.Wait(2.Seconds());
        player.WaitUntil(() => player.IsLoggedIn, "the link is back");
        player.Picture("back");

        // The server gets it, but the answer is lost with the link.
        player.Hub.Mishaps.Lose(HubServerCode.MST_SERVER_CONFIRM_MESSAGE);
        player.Hub.Mishaps.Lose(HubServerCode.MSG_SERVER_UPDATE_ACCOUNT_BALANCE);
        player.Click($"{Code}/btnAccept");
        player.Wait(0.5.Seconds());
        player.Hub.Mishaps.CutLinks();
        player.Patience = 20.Seconds();
        player.WaitUntilShown("CommandPopup");
        player.Picture("told");
        player.CloseMessage("Chưa rõ xu đã được chuyển chưa");
        player.WaitUntilHidden(Code);
        LeaveShop(player, expected: 4_000_000);
    }

    private static void PoorInSlot(Player player)
    {
        SlotJourneys.EnterGame(player);
        player.Hub.Run(() =>
        {
            player.Account.Book(player.Hub.Clock.GetUtcNow(), default, default, 1_000 - player.Account.Gold);
            player.Hub.PlayerOf(player.Account)!.PushBalance();
        });
        player.Hub.Outcomes.Add(new CaptchaLetters("HKLM"));
        player.Click(SlotJourneys.Spin);
        player.CloseMessage("Nạp thêm để chơi tiếp nhé!");
        player.WaitUntilShown("ShopPopup");
        player.CloseMessage("tặng bạn thêm xu");
        ChooseCard(player);
        TopUp(player, "1001", CardNumbers.Good);
        player.CloseMessage("110.000");
        player.Picture("richer");
        LeaveShop(player, expected: 5_110_000);

        player.Hub.Outcomes.Add(PreparedSpin.Nothing);
        player.Click(SlotJourneys.Spin);
        player.WaitUntilOn(SlotJourneys.Spin);
        player.CheckMoney();
        player.Picture("goes-on");
    }

    private static void BuyPacks(Player player)
    {
        const string Packs = "ShopPopup/TabSMS";
        LoginJourneys.EnterLobby(player);
        OpenShop(player, "UILobby/HeaderContainer/MainInfo/BtnBuyCoin");
        player.Click("ShopPopup/listButtonCashIn/btnTabSMS");
        player.Click($"{Packs}/backgroundBtn/btnSMS5");
        player.CloseMessage("Bạn hãy chọn nhà mạng trước nhé!");
        player.Click($"{Packs}/btnSelectNSP");
        player.Click($"{Packs}/listBtnSelectNSP/Scroll View/Viewport/Content/btnSelectMobi");
        player.Picture("portal");
        player.Click($"{Packs}/backgroundBtn/btnSMS5");
        player.Click("ConfirmPopup/btnAccept");
        player.WaitForText("SmsPopup/Content/Text", $"XU 100 {player.Account.Id}01");
        player.Click("SmsPopup/Content/btnCopy");
        player.Picture("message");
        player.Click("SmsPopup/btnClose");
        player.CloseMessage("110.000");
        LeaveShop(player, expected: 5_110_000);
        player.Click("UILobby/BGRimTop/BtnHistory");
        player.Click("HistoryPopup/listButton/btnHistoryCash");
        WaitForWords(player, "HistoryPopup/tabHistoryCash/record-table/Scroller/Content/Row/Element2", player.Portal.Texts.Get("Mua xu bằng tin nhắn"));
        player.WaitForText("HistoryPopup/tabHistoryCash/record-table/Scroller/Content/Row/Element3", "{0}", 110_000);
        WaitForWords(player, "HistoryPopup/tabHistoryCash/record-table/Scroller/Content/Row/Element4", "MOBIFONE");
        player.Click("HistoryPopup/btnClose");

        // Who gets no answer reads that, and the coins come all the same.
        OpenShop(player, "UILobby/HeaderContainer/MainInfo/BtnBuyCoin");
        player.Click("ShopPopup/listButtonCashIn/btnTabSMS");
        player.Click($"{Packs}/btnSelectNSP");
        player.Click($"{Packs}/listBtnSelectNSP/Scroll View/Viewport/Content/btnSelectMobi");
        player.Hub.GameService.IsSilent = true;
        player.Click($"{Packs}/backgroundBtn/btnSMS1");
        player.Click("ConfirmPopup/btnAccept");
        player.Wait(11.Seconds());
        player.Hub.GameService.IsSilent = false;
        player.WaitUntil(() => player.Sees("CommandPopup") && player.TextOf("CommandPopup/content").Contains("10.000", StringComparison.Ordinal), "the coins are there");
        player.Click("CommandPopup/btnClose");
        player.CloseMessage("chưa rõ");
        LeaveShop(player, expected: 5_120_000);

        var game = FishingGame.Flat;
        game.Enter(player);
        player.Click(game.Shop);
        player.Wait(0.5.Seconds());
        player.Picture("change");
        player.Click("ShopPopup/ListBtnCastIn/TabAgent");
        player.Click("ShopPopup/PageAgent/listAgent/Content/btnSelectValue[2]/Button");
        player.Picture("agents");
        player.Click("ShopPopup/ListBtnCastIn/TabTelco");
        player.Click("ShopPopup/PageTelco/NSP/Vn");
        player.Picture("rates");
        player.Click("ShopPopup/ListBtnCastIn/TabSMS");
        player.Picture("packs");
        player.Click("ShopPopup/PageSMS/btnNext");
        player.Click("ShopPopup/PageSMS/backgroundBtn/btnSMS2");
        player.Click("ConfirmPopup/btnAccept");
        player.WaitUntilShown("SmsPopup");
        player.Picture("fishing-message");

        // The coins come once, whatever happens to the links.
        player.Hub.Mishaps.CutLinks();
        player.Wait(8.Seconds());
        player.Patience = 20.Seconds();
        player.WaitUntil(() => player.IsLoggedIn && player.Account.Gold == 5_720_000, "the coins are there");
        player.Wait(10.Seconds());
        if (player.Account.Gold != 5_720_000 || player.Account.History.Count(static change => change.Reason == TRANSACTION_TYPE.CHARGE_SMS) != 3)
            throw new DrivingException("An order was paid twice.");
    }

    private static void OpenShop(Player player, string button)
    {
        player.Hub.Outcomes.Add(new CaptchaLetters("HKLM"));
        player.Click(button);
        player.WaitUntilShown("ShopPopup");
        player.Wait(1.Seconds());
    }

    private static void LeaveShop(Player player, long expected)
    {
        player.Click("ShopPopup/btnClose");
        player.WaitUntilHidden("ShopPopup");
        player.WaitUntil(() => player.Account.Gold == expected, $"the account holds {expected}, not {player.Account.Gold}");
        player.CheckMoney();
    }

    /// <summary>One of 100.000.</summary>
    private static void ChooseCard(Player player)
    {
        player.Click($"{Card}/btnSelectNSP");
        player.Picture("networks");
        player.Click($"{Card}/listBtnSelectNSP/Scroll View/Viewport/Content/btnSelectMobi");
        player.Click($"{Card}/btnSelectValue");
        player.Picture("values");
        player.Click($"{Card}/listBtnSelectValue/Scroll View/Viewport/Content/btnSelectValue[5]");
    }

    private static void TopUp(Player player, string serial, string number)
    {
        player.Type($"{Card}/SerialIF", serial);
        player.Type($"{Card}/NumberIF", number);
        player.Type($"{Card}/CaptchaIF", "HKLM");
        player.Hub.Outcomes.Add(new CaptchaLetters("HKLM")); // The next one comes at once.
        player.Click($"{Card}/btnComfirm");
        player.Click("ConfirmPopup/btnAccept");
    }

    private static void FillTransfer(Player player, string receiver, string amount)
    {
        player.Type($"{Transfer}/InputFieldNameAgent", receiver);
        player.Type($"{Transfer}/InputFieldNameAgent2", receiver);
        player.Type($"{Transfer}/InputFieldGold", amount);
        player.Type($"{Transfer}/InputFieldCode", "Mời bạn ăn kem");
        player.Type($"{Transfer}/CaptchaIF", "HKLM");
    }

    private static void SendTransfer(Player player)
    {
        player.Hub.Outcomes.Add(new OneTimeCode("270427"));
        player.Click($"{Transfer}/btnAccept");
        player.CloseMessage("270427");
        player.Type($"{Code}/OTPIF", "270427");
    }

    private static void WaitForWords(Player player, string path, string words) =>
        player.WaitUntil(() => player.TextOf(path).Contains(words, StringComparison.Ordinal), $"\"{path}\" says {words}");
}
