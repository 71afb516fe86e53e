using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.Portal.Shop;
using HoaDang.Portal.Tests.Lobby;
using HoaDang.PracticeServers.Login;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Input;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Portal.Tests.Shop;

public sealed class ShopPopupTests
{
    private const string Transfer = "ShopPopup/TabSendAgent";
    private const string Code = "ShopPopup/CommandOtp";

    [Theory]
    [InlineData(ShopTab.CASH_IN, "", "TabCard")]
    [InlineData(ShopTab.CASH_IN, "card", "TabSendAgent")]
    [InlineData(ShopTab.CASH_IN, "card transfer", "TabIAP")]
    [InlineData(ShopTab.CASH_IN, "card transfer store", null)]
    [InlineData(ShopTab.CASH_OUT, "card", "TabCardOut")]
    [InlineData(ShopTab.TRANFER, "transfer", null)]
    public async Task TheShopOpensWhatIsOpenOrSaysThatNothingIs(ShopTab wanted, string closed, string? opened)
    {
        await using var visit = new LobbyVisit();
        visit.LogInQuickly();
        visit.Portal.Config.Change(known => known with
        {
            Features = known.Features with
            {
                CashInByCardFeature = Status("card"),
                TransferFeature = Status("transfer"),
                CashInByIAPFeature = Status("store"),
            },
        });

        visit.Portal.Popups.ShowShopPopup(wanted);
        visit.Player.Run(1.Seconds());

        Assert.Equal(opened is not null, visit.Portal.Popups.IsShown<ShopPopup>());
        if (opened is null)
            Assert.StartsWith("Tính năng đang tạm đóng", visit.Message);
        else
            visit.Player.WaitUntilShown($"ShopPopup/{opened}");

        FEATURE_STATUS Status(string feature) => closed.Contains(feature) ? FEATURE_STATUS.Close : FEATURE_STATUS.Open;
    }

    [Fact]
    public async Task AWrongCodeLeavesTheTransferToATrueOne()
    {
        await using var visit = new LobbyVisit();
        visit.LogInQuickly();
        var player = visit.Player;
        visit.Server.Hub.Outcomes.Add(new CaptchaLetters("HKLM"));
        visit.Portal.Popups.ShowAgentPopup();
        player.Click("AgentPopup/Scroller/Content/AgentView[1]/btnTransfer");
        player.Type($"{Transfer}/InputFieldGold", "1234567");
        player.Type($"{Transfer}/InputFieldCode", "Mua hàng");
        player.Type($"{Transfer}/CaptchaIF", "HKLM");
        visit.Server.Hub.Outcomes.Add(new OneTimeCode("270427"));
        player.Click($"{Transfer}/btnAccept");
        visit.CloseMessage();
        Assert.Equal(("1.234.567", "1.209.876"), (player.TextOf($"{Code}/moneysend"), player.TextOf($"{Code}/moneyReceive")));
        Assert.EndsWith(">1.209.876</color>", player.TextOf($"{Transfer}/textTransfer2"));

        player.Type($"{Code}/OTPIF", "111111");
        player.Click($"{Code}/btnAccept");
        visit.CloseMessage();
        Assert.Equal(5_000_000, visit.Portal.Session.Gold);

        player.Type($"{Code}/OTPIF", "270427");
        player.Click($"{Code}/btnAccept");
        visit.CloseMessage();
        player.WaitUntilHidden(Code);
        Assert.Equal(5_000_000 - 1_234_567, visit.Portal.Session.Gold);
        Assert.Equal("", player.TextOf($"{Transfer}/InputFieldGold"));
    }

    [Fact]
    public async Task APackIsCreditedOnceAlsoIfTheLinkBreaks()
    {
        await using var visit = new LobbyVisit();
        visit.LogInQuickly();
        var account = visit.Server.Hub.Players.Single().Account;
        var gold = account.Gold;
        visit.Portal.Popups.ShowShopPopup(ShopTab.IAP);
        visit.Player.Click("ShopPopup/TabIAP/Item2/Button");
        Assert.Contains("không phải trả tiền", visit.Player.TextOf("ConfirmPopup/content"), StringComparison.Ordinal);
        visit.Server.Hub.Mishaps.Lose(HubServerCode.MST_SERVER_CONFIRM_MESSAGE);
        visit.Player.Click("ConfirmPopup/btnAccept");
        Assert.Equal(gold + 52_000, account.Gold);

        // Nobody knows how it went, so the receipt is shown again after the next login.
        visit.Server.Hub.Mishaps.CutLinks();
        Assert.Equal(visit.Portal.Texts.Get("PACK_UNSURE"), visit.Message);
        visit.Player.Click("CommandPopup/btnClose");
        visit.Player.WaitUntil(() => visit.Message.Contains("52.000", StringComparison.Ordinal), "the server has told of the pack");
        visit.CloseMessage();
        Assert.Equal((gold + 52_000, gold + 52_000), (account.Gold, visit.Portal.Session.Gold));

        visit.Server.Hub.Mishaps.CutLinks();
        visit.Player.Run(10.Seconds());
        Assert.Equal(1, account.History.Count(static change => change.Reason == TRANSACTION_TYPE.CHARGE_IAP));
    }

    [Fact]
    public async Task APackGoesToThePlayerWhoHasPaidForIt()
    {
        await using var visit = new LobbyVisit();
        visit.LogInQuickly();
        var store = new PracticeStore(visit.Portal);
        store.Open([new() { ProductId = "coins_2" }], static _ => { }); // The hub hears nothing of it: the link is gone, say.
        store.TryBuy("coins_2", visit.Portal.Session.AccountId);
        visit.Player.Click("ConfirmPopup/btnAccept");
        visit.LogOut();

        visit.Register("lan_anh", "sen-hong-9", "HKLM", "HKLM");
        visit.WaitForLobby();
        Assert.Equal(5_000_000, visit.Portal.Session.Gold);
        visit.LogOut();

        visit.LogInQuickly();
        Assert.Equal(5_052_000, visit.Portal.Session.Gold);
    }

    [Fact]
    public async Task OtherNewsDoesNotPassForTheAnswerToAReceipt()
    {
        await using var visit = new LobbyVisit();
        visit.LogInQuickly();
        var hub = visit.Server.Hub;
        visit.Portal.Popups.ShowShopPopup(ShopTab.IAP);
        visit.Player.Click("ShopPopup/TabIAP/Item2/Button");
        hub.Mishaps.Lose(HubServerCode.MST_SERVER_CONFIRM_MESSAGE);
        visit.Player.Click("ConfirmPopup/btnAccept");
        hub.Run(() => hub.Players.Single().Send(new ServerMessage("Tối nay có hội.", ConfirmAction.DEFAULT)));
        visit.Player.WaitUntil(() => visit.Message == "Tối nay có hội.", "the news is there");
        visit.CloseMessage();

        hub.Mishaps.CutLinks();
        visit.Player.WaitUntil(() => visit.Message.Contains("52.000", StringComparison.Ordinal), "the server has told of the pack");
    }

    [Fact]
    public async Task AReceiptThatNobodyTakesIsShownOnce()
    {
        await using var visit = new LobbyVisit();
        visit.Portal.Platform.Preferences.SetString("PracticePurchases", ServerJson.Write<List<string>>([ServerJson.Write(new PracticeReceipt("unknown", "coins_2"))]));
        visit.LogInQuickly();
        Assert.Equal("Biên lai mua gói xu này không đúng.", visit.Message);
        visit.CloseMessage();

        visit.Server.Hub.Mishaps.CutLinks();
        visit.Player.Run(10.Seconds());
        Assert.False(visit.Player.Find("CommandPopup") is { Shown: true });
    }

    [Theory]
    [InlineData(null, "Hệ thống đang khởi tạo giao dịch, vui lòng chờ")]
    [InlineData(StoreTrouble.Unavailable, "Your Billing failed to initialize.Billing disabled, Please check your device settings!")]
    [InlineData(StoreTrouble.NoProducts, "At this time no products available for purchase!")]
    [InlineData(StoreTrouble.UnknownProgram, "Your Billing failed to initialize. Please check your network!")]
    [InlineData(StoreTrouble.Other, "Your Billing failed to initialize!")]
    public async Task AStoreThatDoesNotStartSaysWhy(StoreTrouble? trouble, string key)
    {
        await using var visit = new LobbyVisit(platform => platform with { MakeStore = _ => new ClosedStore(trouble) });
        visit.LogInQuickly();
        visit.Portal.Popups.ShowShopPopup(ShopTab.IAP);
        visit.Player.Click("ShopPopup/TabIAP/Item2/Button");
        Assert.Equal(visit.Portal.Texts.Get(key), visit.Message);
    }

    [Fact]
    public async Task WithoutAStoreThereAreNoPacks()
    {
        await using var visit = new LobbyVisit(static platform => platform with { MakeStore = null });
        visit.LogInQuickly();
        visit.Portal.Popups.ShowShopPopup(ShopTab.CASH_IN);
        visit.Player.WaitUntilShown("ShopPopup/listButtonCashIn/btnTabCard");
        Assert.False(visit.Player.Find("ShopPopup/listButtonCashIn/btnTabIAP")!.Shown);
    }

    [Fact]
    public async Task PacksByMessageComeSixToAPage()
    {
        await using var visit = new LobbyVisit();
        visit.LogInQuickly();
        visit.Portal.Popups.ShowShopPopup(ShopTab.CASH_IN);
        visit.Player.WaitUntilShown("ShopPopup/listButtonCashIn/btnTabSMS");
        visit.Portal.SmsShop.Packs.Value =
            [.. Enumerable.Range(1, 8).Select(static i => new TopupSmsConfig { GoldBonus = i * 1_000, MoneyVndCost = i * 1_100, BonusPercent = i == 7 ? 12.5 : 0 })];
        visit.Player.Click("ShopPopup/listButtonCashIn/btnTabSMS");
        Assert.Equal((6, false, true), (Shown(), Sees("btnBack"), Sees("btnNext")));
        visit.Player.Click("ShopPopup/TabSMS/btnNext");
        Assert.Equal((2, true, false), (Shown(), Sees("btnBack"), Sees("btnNext")));
        Assert.Equal("12.5%", visit.Player.TextOf("ShopPopup/TabSMS/backgroundBtn/btnSMS1/Bonus/TextBonus"));

        visit.Player.Click("ShopPopup/TabSMS/btnSelectNSP");
        visit.Player.Press(KeyCode.Escape);
        Assert.Equal((false, true), (Sees("listBtnSelectNSP"), visit.Portal.Popups.IsShown<ShopPopup>()));

        visit.Player.Click("ShopPopup/TabSMS/backgroundBtn/btnSMS2");
        Assert.Equal("Bạn hãy chọn nhà mạng trước nhé!", visit.Message);

        int Shown() => Enumerable.Range(1, 6).Count(i => Sees($"backgroundBtn/btnSMS{i}"));
        bool Sees(string name) => visit.Player.Find($"ShopPopup/TabSMS/{name}") is { Shown: true };
    }

    private sealed class ClosedStore(StoreTrouble? trouble) : IPurchaseStore
    {
        public StoreTrouble? Trouble => trouble;

        public void Open(IReadOnlyList<IAPConfigModel> packs, Action<PaidPack> paid)
        {
        }

        public bool TryBuy(string product, long buyer) => false;

        public void Finish(string receipt)
        {
        }
    }
}
