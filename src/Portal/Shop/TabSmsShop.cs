using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Shop;

/// <summary>Offers coin packs that are paid by text message, page by page.</summary>
internal sealed class TabSmsShop(Node root, PortalContext portal) : View(root)
{
    private readonly Node[] places = [.. root.Get("backgroundBtn").Children];
    private readonly NetworkChoice network = new(root);
    private int page;

    private IReadOnlyList<TopupSmsConfig> Packs => portal.ServerConfig.SmsPacks.Value;

    protected override void OnCreated()
    {
        Node.Get<Button>("btnNext").Clicked += () => ShowPage(page + 1);
        Node.Get<Button>("btnBack").Clicked += () => ShowPage(page - 1);
        Follow(portal.ServerConfig.SmsPacks, _ =>
        {
            network.Open(CardNetwork.All.Where(network => network.Sms(portal.Config.FeatureConfig) == FEATURE_STATUS.Open));
            ShowPage(0);
        });
    }

    private void ShowPage(int number)
    {
        page = number;
        Node.Get("btnBack").Active = page > 0;
        Node.Get("btnNext").Active = (page + 1) * places.Length < Packs.Count;
        for (var i = 0; i < places.Length; i++)
            Show(places[i], Packs.ElementAtOrDefault((page * places.Length) + i));
    }

    private void Show(Node place, TopupSmsConfig? pack)
    {
        place.Active = pack is not null;
        if (pack is null)
            return;
        place.Get<Label>("TextCoin").Text = $"{Money.Format(pack.GoldBonus)} {portal.Texts.Get("FP_BALANCE_NAME")}";
        place.Get<Label>("TextBuy").Text = Money.Format(pack.MoneyVndCost) + portal.Texts.Get("REAL_BALANCE");
        place.Get("Bonus").Active = pack.BonusPercent > 0;
        place.Get<Label>("Bonus/TextBonus").Text = string.Create(CultureInfo.InvariantCulture, $"{pack.BonusPercent}%");
        place.Get<Button>().SetClicked(() => portal.MiniGames.ShowConfirmPopup(
            portal.Texts.Get("QUEST_SEND_SMS", Money.Format(pack.MoneyVndCost)),
            () => portal.CommandPopup.ShowCommandPopup(portal.Texts.Get("NO_SMS"))));
    }
}
