using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Portal.Popups;
using HoaDang.Portal.Profile;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Shop;

/// <summary>Exchanges coins for phone cards.</summary>
internal sealed class TabCashOut(Node root, PortalContext portal, LoadingVeil loading) : View(root)
{
    private readonly Label needed = root.Get<Label>("titleTextNeed/textGoldNeed");
    private readonly InputField code = root.Get<InputField>("OTPIF");
    private readonly CardChoice choice = new(root, portal, "Out", "Chọn mệnh giá....");
    private readonly CardLists lists = new(root.Get("Scroll View"), portal, loading)
    {
        Prices = network => (portal.ServerConfig.CardPrices.Value?.CashOut ?? []).Of(network)
            .Select(price => (Money.Format(price.CardAmount) + portal.Texts.Get(" Vnđ"), price.GoldAmount)),
    };

    private CashOutCard? Chosen => choice.Value is { } value ? portal.ServerConfig.CardPrices.Value?.CashOut.Find(choice.Network, value) : null;

    protected override void OnCreated()
    {
        _ = new CodeButton(Node.Get("OTPIF/btnResendOtp"), portal, OTP_TYPE.CASH_OUT, "Bg");
        Node.Get<Button>("btnComfirm").Clicked += Confirm;
        code.Submitted += _ => Confirm();
        Node.Get<Button>("BoxBtnChange/btnChangeCashIn").Clicked += () => portal.Popups.ShowShopPopup(ShopTab.CASH_IN);
        choice.Changed += ShowPrice;
        Follow(portal.ServerConfig.CardPrices, Open);
    }

    private void Open(CardPrices? prices)
    {
        CardNetwork[] open = [.. CardNetwork.All.Where(network => network.CashOut(portal.Config.FeatureConfig) == FEATURE_STATUS.Open)];
        choice.Open(prices?.CashOut ?? [], open);
        lists.Open(open);
    }

    private void ShowPrice() => needed.Markup = Chosen is { } card ? Money.Coloured(card.GoldAmount) + portal.Texts.Get(" Sao") : "";

    private void Confirm()
    {
        if (code.Text.Length == 0)
            portal.CommandPopup.ShowCommandPopup(portal.Texts.Get("OTP_NOT_NULL"));
        else if (choice.Check() && Chosen is { } card)
        {
            var order = new CardOrder(choice.Network, card.CardAmount, code.Text);
            portal.MiniGames.ShowConfirmPopup(portal.Texts.Get("CAST_OUT_NOTIFY", Money.Format(card.GoldAmount)), () => Send(order));
        }
    }

    // A code is good for one card, and for another try if there is none.
    private void Send(CardOrder order) => portal.Hub.Ask(
        this, order, (ServerMessage _) => code.Text = "", (Waiting.ForCoins with { Failure = "CARD_UNSURE" }).WhenUnknown(() => code.Text = ""));
}
