using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;

namespace HoaDang.Portal.Shop;

/// <summary>The store of the practice server: it asks, takes no money, and hands over a receipt.</summary>
public sealed class PracticeStore(PortalContext portal) : IPurchaseStore
{
    private const string KeptKey = "PracticePurchases";

    private IReadOnlyList<IAPConfigModel> packs = [];
    private Action<PaidPack>? whenPaid;

    public StoreTrouble? Trouble => null;

    /// <summary>The receipts that no server has taken yet.</summary>
    private List<string> Kept
    {
        get => portal.Platform.Preferences.GetString(KeptKey) is { Length: > 0 } kept ? ServerJson.ReadOrNull<List<string>>(kept) ?? [] : [];
        set => portal.Platform.Preferences.SetString(KeptKey, ServerJson.Write(value));
    }

    public void Open(IReadOnlyList<IAPConfigModel> packs, Action<PaidPack> paid)
    {
        (this.packs, whenPaid) = (packs, paid);
        foreach (var receipt in Kept)
            HandOver(receipt);
    }

    public bool TryBuy(string product, long buyer)
    {
        if (packs.FirstOrDefault(pack => pack.ProductId == product) is not { } pack)
            return false;
        var question = portal.Texts.Get("PRACTICE_PURCHASE", Money.Format(pack.GoldReward), Money.Format((long)pack.VndCost));
        portal.MiniGames.ShowConfirmPopup(question, () =>
        {
            var receipt = ServerJson.Write(new PracticeReceipt($"{Guid.NewGuid():N}", product, buyer));
            Kept = [.. Kept, receipt];
            HandOver(receipt);
        });
        return true;
    }

    public void Finish(string receipt) => Kept = [.. Kept.Where(kept => kept != receipt)];

    private void HandOver(string receipt)
    {
        if (ServerJson.ReadOrNull<PracticeReceipt>(receipt) is { } purchase)
            whenPaid?.Invoke(new(purchase.Product, receipt, purchase.Buyer));
    }
}
