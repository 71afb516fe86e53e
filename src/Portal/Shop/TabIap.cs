using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Shop;

/// <summary>Sells the coin packs of the device's store.</summary>
internal sealed class TabIap(Node root, PortalContext portal) : View(root)
{
    private const int Places = 5;

    private IReadOnlyList<IAPConfigModel>? packs;

    /// <summary>There is nothing to sell.</summary>
    public event Action? Empty;

    protected override void OnEnabled()
    {
        if (packs is null)
            portal.Hub.Load(this, HubRequestCode.MSG_CLIENT_GET_IAP_CONFIGS, (CoinPacks answer) => Open(answer.Packs));
        else
            Show(packs); // In the player's language, which may be another one now.
    }

    private void Open(IReadOnlyList<IAPConfigModel> offered)
    {
        if (offered.Count == 0)
        {
            Empty?.Invoke();
            return;
        }

        packs = offered;
        Show(packs);
    }

    private void Show(IReadOnlyList<IAPConfigModel> offered)
    {
        for (var place = 0; place < Places; place++)
            Show(Node.Get($"Item{place + 1}"), offered.ElementAtOrDefault(place));
    }

    private void Show(Node place, IAPConfigModel? pack)
    {
        place.Active = pack is not null;
        if (pack is null)
            return;
        place.Get<Label>("TextCoin").Text = $"{Money.Format(pack.GoldReward)} {portal.Texts.Get("FP_BALANCE_NAME")}";
        place.Get<Label>("Button/TextBuy").Text = $"{Money.Format((long)pack.VndCost)}VND";
        place.Get("Bonus").Active = pack.Bonus > 0;
        place.Get<Label>("Bonus/TextBonus").Text = $"Bonus: {pack.Bonus}";
        place.Get<Button>("Button").SetClicked(() => portal.PackSales?.Buy(pack));
    }
}
