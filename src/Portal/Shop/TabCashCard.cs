using HoaDang.Portal.Core;
using HoaDang.Portal.Lobby;
using HoaDang.Portal.Net;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Shop;

/// <summary>Lets the player pay with a phone card.</summary>
internal sealed class TabCashCard(Node root, PortalContext portal, LoadingVeil loading) : View(root)
{
    private readonly InputField serial = root.Get<InputField>("SerialIF");
    private readonly InputField number = root.Get<InputField>("NumberIF");
    private readonly CaptchaBox captcha = new(root, portal);
    private readonly CardChoice choice = new(root, portal, "", "Mệnh giá");
    private readonly CardLists lists = new(root.Get("Scroll View"), portal, loading)
    {
        Prices = network => (portal.ServerConfig.CardPrices.Value?.TopUp ?? []).Of(network)
            .Select(price => (Money.Format(price.CardAmount) + portal.Texts.Get(" Vnđ"), price.CoinsAt(portal.Web.ServerNow))),
    };

    protected override void OnCreated()
    {
        Node.Get<Button>("btnComfirm").Clicked += Confirm;
        FormKeys.LeadThrough(Confirm, serial, number, captcha.Field);
        choice.Changed += () =>
        {
            // With the network it is another card; its value may be chosen late.
            if (choice.Value is null)
                serial.Text = number.Text = "";
        };
        Follow(portal.ServerConfig.CardPrices, Open);
    }

    protected override void OnEnabled() => captcha.Ask();

    private void Open(CardPrices? prices)
    {
        var cards = prices?.TopUp ?? [];
        CardNetwork[] open = [.. CardNetwork.All.Where(network => network.TopUp(portal.Config.FeatureConfig) == FEATURE_STATUS.Open)];
        choice.Open(cards, open);
        lists.Open(open.Where(network => cards.Of(network.Type).Any()));
    }

    private void Confirm()
    {
        if (!choice.Check() || !portal.Checks.CheckSpace(serial.Text) || !portal.Checks.CheckSpace(number.Text) || !captcha.CheckAnswer())
            return;

        var value = choice.Value!.Value;
        var card = new CardTopUp((int)value, choice.Network, serial.Text, number.Text, captcha.Answer, captcha.SecondToken, captcha.FirstToken);
        portal.MiniGames.ShowConfirmPopup(portal.Texts.Get("NOTIFY_CASHIN_TELCO", $"{choice.Network}", Money.Format(value)), () => Send(card));
    }

    private void Send(CardTopUp card)
    {
        // Until there is an answer, the player may still need what stands on the card.
        portal.Hub.Ask(
            this, card, (ServerMessage _) => serial.Text = number.Text = "", Waiting.ForCoins with { Failure = "CARD_UNSURE" });
        captcha.Ask(); // Each one is good for one card.
    }
}
