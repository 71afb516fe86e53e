using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Shop;

/// <summary>Offers the coin packs that are paid by text message, page by page.</summary>
/// <param name="network">Tells with which phone network the player pays.</param>
public sealed class SmsPackList(Node root, PortalContext portal, Func<TELCO_TYPE> network) : View(root)
{
    private readonly Node[] places = [.. root.Get("backgroundBtn").Children];
    private int page;

    private IReadOnlyList<TopupSmsConfig> Packs => portal.SmsShop.Packs.Value;

    protected override void OnCreated()
    {
        Node.Get<Button>("btnNext").Clicked += () => ShowPage(page + 1);
        Node.Get<Button>("btnBack").Clicked += () => ShowPage(page - 1);
        Follow(portal.SmsShop.Packs, _ => ShowPage(0));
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
        // Some looks have the unit below the sum.
        place.Get<Label>("TextCoin").Text = place.Find("unit") is null
            ? $"{Money.Format(pack.GoldBonus)} {portal.Texts.Get("FP_BALANCE_NAME")}"
            : Money.Format(pack.GoldBonus);
        place.Get<Label>("TextBuy").Text = Money.Format(pack.MoneyVndCost) + portal.Texts.Get("REAL_BALANCE");
        place.Get("Bonus").Active = pack.BonusPercent > 0;
        place.Get<Label>("Bonus/TextBonus").Text = string.Create(CultureInfo.InvariantCulture, $"{pack.BonusPercent:0.##}%");
        place.Get<Button>().SetClicked(() => portal.SmsShop.Buy(pack, network()));
    }
}
