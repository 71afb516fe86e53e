using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.Portal.Tests.Lobby;
using HoaDang.PracticeServers;
using HoaDang.PracticeServers.Accounts;
using HoaDang.PracticeServers.Login;
using HoaDang.PracticeServers.Shop;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Portal.Tests.Shop;

/// <summary>Wherever the portal moves coins: the server does it, but its answer is late, or lost with or without the link.</summary>
public sealed class CoinsInDoubtTests : IAsyncDisposable
{
    private const string Safe = "RegisOTPPopup/CashBoxTab";
    private const string Card = "ShopPopup/TabCard";
    private const string Rewards = "ShopPopup/TabCardOut";
    private const string Transfer = "ShopPopup/TabSendAgent";
    private const string LastStep = "ShopPopup/CommandOtp";
    private const string Vip = "PopupVip/TabChangeVSao";

    private readonly LobbyVisit visit = new();
    private readonly Account account;

    public CoinsInDoubtTests()
    {
        visit.LogInQuickly();
        account = Hub.Players[0].Account;
    }

    private Hub Hub => visit.Server.Hub;

    public ValueTask DisposeAsync() => visit.DisposeAsync();

    [Theory]
    [InlineData("late")]
    [InlineData("lost")]
    [InlineData("cut")]
    [InlineData("unreadable")]
    public void ADepositIsMadeOnce(string how)
    {
        visit.Player.Click("RimBot/ButtonCashBox");
        visit.Player.Click($"{Safe}/TabIn/ListSelectValue/1M");
        Answer(how, HubServerCode.MSG_SERVER_PAY_TO_SAFE, () => visit.Player.Click($"{Safe}/TabIn/btnAccept"), "COINS_UNSURE");
        Assert.Equal(1_000_000, account.Stock);
        Assert.Equal((Money.Format(account.Gold), "1.000.000"), (visit.Player.TextOf($"{Safe}/boxGold/Text"), visit.Player.TextOf($"{Safe}/boxCashSave/Text")));

        visit.Player.Click($"{Safe}/TabIn/btnAccept");
        Assert.Equal(visit.Portal.Texts.Get("VALUE_NOT_ACCECPT"), visit.Message);
        Assert.Equal(1_000_000, account.Stock);
    }

    [Theory]
    [InlineData("late")]
    [InlineData("cut")]
    public void AWithdrawalIsMadeOnce(string how)
    {
        Hub.Run(() => account.MoveToSafe(Hub.Clock.GetUtcNow(), 2_000_000));
        Hub.Run(() => Hub.Players[0].Send(new StockChanged(2_000_000)));
        visit.Player.Click("RimBot/ButtonCashBox");
        visit.Player.Click($"{Safe}/pages/BtnGetCash");
        visit.Player.Type($"{Safe}/TabOut/GoldGetIF", "1500000");
        GetCode($"{Safe}/TabOut/btnGetOTP", $"{Safe}/TabOut/OTPIF");
        Answer(how, HubServerCode.MSG_SERVER_WITHDRAW_TO_SAFE, () => visit.Player.Click($"{Safe}/TabOut/btnAccept"), "COINS_UNSURE");
        Assert.Equal((500_000, "500.000"), (account.Stock, visit.Player.TextOf($"{Safe}/boxCashSave/Text")));

        visit.Player.Click($"{Safe}/TabOut/btnAccept");
        Assert.Equal(visit.Portal.Texts.Get("VALUE_NOT_ACCECPT"), visit.Message);
    }

    [Theory]
    [InlineData("lost")]
    [InlineData("cut")]
    public void ACardsNumberStaysUntilItIsTaken(string how)
    {
        OpenShop(ShopTab.CASH_IN);
        visit.Player.Click($"{Card}/btnSelectNSP");
        visit.Player.Click($"{Card}/listBtnSelectNSP/Scroll View/Viewport/Content/btnSelectMobi");
        visit.Player.Click($"{Card}/btnSelectValue");
        visit.Player.Click($"{Card}/listBtnSelectValue/Scroll View/Viewport/Content/btnSelectValue[5]");
        visit.Player.Type($"{Card}/SerialIF", "1001");
        visit.Player.Type($"{Card}/NumberIF", CardNumbers.Good);
        visit.Player.Type($"{Card}/CaptchaIF", "HKLM");
        visit.Player.Click($"{Card}/btnComfirm");
        Answer(how, HubServerCode.MST_SERVER_CONFIRM_MESSAGE, () => visit.Player.Click("ConfirmPopup/btnAccept"), "CARD_UNSURE");
        Assert.Equal(("1001", CardNumbers.Good), (visit.Player.TextOf($"{Card}/SerialIF"), visit.Player.TextOf($"{Card}/NumberIF")));
        Assert.Equal(5_110_000, account.Gold);
    }

    [Theory]
    [InlineData("lost")]
    [InlineData("cut")]
    public void ACardIsBoughtOnce(string how)
    {
        OpenShop(ShopTab.CASH_OUT);
        visit.Player.Click($"{Rewards}/btnSelectNSP");
        visit.Player.Click($"{Rewards}/listBtnSelectNSP/Scroll View/Viewport/Content/btnSelectVina");
        visit.Player.Click($"{Rewards}/btnSelectValueOut");
        visit.Player.Click($"{Rewards}/listBtnSelectValueOut/Scroll View/Viewport/Content/btnSelectValue[6]");
        GetCode($"{Rewards}/OTPIF/btnResendOtp", $"{Rewards}/OTPIF");
        Hub.Run(() => account.MoveToSafe(Hub.Clock.GetUtcNow(), 4_900_000));
        visit.Player.Click($"{Rewards}/btnComfirm");
        visit.Player.Click("ConfirmPopup/btnAccept");
        visit.CloseMessage(); // There are too few coins, so the code is still good.
        Hub.Run(() => account.MoveToSafe(Hub.Clock.GetUtcNow(), -4_900_000));

        visit.Player.Click($"{Rewards}/btnComfirm");
        Answer(how, HubServerCode.MST_SERVER_CONFIRM_MESSAGE, () => visit.Player.Click("ConfirmPopup/btnAccept"), "CARD_UNSURE");
        Assert.Equal(4_760_000, account.Gold);

        visit.Player.Click($"{Rewards}/btnComfirm");
        Assert.Equal(visit.Portal.Texts.Get("OTP_NOT_NULL"), visit.Message); // The code was for the first.
        Assert.Equal(4_760_000, account.Gold);
    }

    [Theory]
    [InlineData("late")]
    [InlineData("lost")]
    [InlineData("cut")]
    public void ATransferIsSentOnce(string how)
    {
        BeginTransfer();
        Answer(how, HubServerCode.MST_SERVER_CONFIRM_MESSAGE, () => visit.Player.Click($"{LastStep}/btnAccept"), "TRANSFER_UNSURE");

        visit.Player.WaitUntilHidden(LastStep);
        Assert.Equal((4_000_000, "1.000.000"), (account.Gold, visit.Player.TextOf($"{Transfer}/InputFieldGold")));
    }

    [Fact]
    public void ATransferThatIsDoneLeavesNoInvitationWhateverElseChangesTheBalance()
    {
        BeginTransfer();
        Hub.Run(() => account.Book(Hub.Clock.GetUtcNow(), default, default, 5_000)); // The client hears of it with the transfer.
        visit.Player.Click($"{LastStep}/btnAccept");
        visit.CloseMessage();

        visit.Player.WaitUntilHidden(LastStep);
        Assert.Equal("", visit.Player.TextOf($"{Transfer}/InputFieldGold"));
    }

    [Fact]
    public void AWindowGetsItsListsThoughTheLinkBreaksWhileItOpens()
    {
        Hub.Mishaps.Latency = 0.3.Seconds();
        visit.Portal.Popups.ShowShopPopup(ShopTab.TRANFER);
        Hub.Mishaps.CutLinks();
        Hub.Mishaps.Latency = default;
        visit.Player.WaitUntilShown($"{Transfer}/ListAgent/Scroll View/Viewport/Content/AgentView[2]");
        Assert.True(visit.Portal.Popups.Node.Get("ShopPopup/Loading") is { Shown: false });
        Assert.NotEmpty(visit.Server.Hub.Players);
    }

    [Fact]
    public void WhoDoesNotWaitForAListFindsTheNextTabOpen()
    {
        OpenShop(ShopTab.CASH_IN);
        Hub.Mishaps.Delay(HubServerCode.MSG_SERVER_GET_CASHIN_STATE, 3.Seconds());
        visit.Player.Click($"{Card}/Scroll View/BtnLog");
        visit.Player.Click("ShopPopup/listButtonCashIn/btnTabOut");
        visit.Player.Run(5.Seconds());
        Assert.False(visit.Portal.Popups.Node.Get("ShopPopup/Loading").Shown);
    }

    [Fact]
    public void NoTransferIsConfirmedBeforeItsCostsAreKnown()
    {
        Hub.Mishaps.Lose(HubServerCode.MSG_SERVER_GET_AGENT_LIST);
        OpenShop(ShopTab.TRANFER);
        visit.Player.Run(16.Seconds());
        visit.CloseMessage();
        FillTransfer("thuanphat68");

        visit.CloseMessage();
        Assert.Equal("980.000", visit.Player.TextOf($"{LastStep}/moneyReceive"));
    }

    [Fact]
    public void VSaoAreExchangedOnce()
    {
        Hub.Run(() =>
        {
            account.Book(Hub.Clock.GetUtcNow(), default, default, 20_000_000);
            account.Book(Hub.Clock.GetUtcNow(), GAME_CODE.COW_BOY, TRANSACTION_TYPE.BET, -20_000_000);
        });
        visit.Player.Click("UILobby/btnVip");
        visit.CloseMessage(); // A new level.
        visit.Player.Click("PopupVip/TabMain/BoxVip/line3/btnCastSAO");
        visit.Player.Type($"{Vip}/InputField", "1500");
        var before = account.Gold;
        Answer("lost", HubServerCode.MSG_SERVER_EXCHANGE_VSAO, () => visit.Player.Click($"{Vip}/BtnAccept"), "COINS_UNSURE");

        visit.Player.WaitUntilHidden(Vip);
        Assert.True(account.Gold > before);
    }

    /// <summary>The server does what it is asked for, but the player doesn't get its answer in time.</summary>
    /// <param name="told">The key of what he reads instead.</param>
    private void Answer(string how, HubServerCode code, Action press, string told)
    {
        Hub.Mishaps.Lose(HubServerCode.MSG_SERVER_UPDATE_ACCOUNT_BALANCE);
        if (how == "late")
            Hub.Mishaps.Delay(code, 17.Seconds());
        else
            Hub.Mishaps.Lose(code);
        press();
        if (how == "cut")
            Hub.Mishaps.CutLinks();
        else if (how == "unreadable")
            Hub.Run(() => Hub.Players[0].Send(code, []));
        visit.Player.Run(20.Seconds());

        Assert.Equal(visit.Portal.Texts.Get(told), visit.Message);
        visit.CloseMessage();
        Assert.False(visit.Portal.MiniGames.CheckShowPopup());
        Assert.Equal((account.Gold, account.Gold), (visit.Portal.Session.Gold, visit.Portal.Wallet.Displayed));
    }

    private void OpenShop(ShopTab tab)
    {
        Hub.Outcomes.Add(new CaptchaLetters("HKLM"));
        visit.Portal.Popups.ShowShopPopup(tab);
        visit.Player.Run(1.Seconds());
    }

    private void BeginTransfer()
    {
        OpenShop(ShopTab.TRANFER);
        FillTransfer("thuanphat68");
        visit.CloseMessage();
        visit.Player.Type($"{LastStep}/OTPIF", "270427");
    }

    private void FillTransfer(string receiver)
    {
        visit.Player.Type($"{Transfer}/InputFieldNameAgent", receiver);
        visit.Player.Type($"{Transfer}/InputFieldNameAgent2", receiver);
        visit.Player.Type($"{Transfer}/InputFieldGold", "1000000");
        visit.Player.Type($"{Transfer}/InputFieldCode", "Mời bạn ăn kem");
        visit.Player.Type($"{Transfer}/CaptchaIF", "HKLM");
        Hub.Outcomes.Add(new OneTimeCode("270427"));
        visit.Player.Click($"{Transfer}/btnAccept");
    }

    private void GetCode(string button, string field)
    {
        Hub.Outcomes.Add(new OneTimeCode("270427"));
        visit.Player.Click(button);
        visit.CloseMessage();
        visit.Player.Type(field, "270427");
    }
}
