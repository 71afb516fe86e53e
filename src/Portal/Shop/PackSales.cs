using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;

namespace HoaDang.Portal.Shop;

/// <summary>Sells coin packs through the device's store, and shows each receipt to the hub until that has taken it.</summary>
/// <remarks>If the link breaks in between, nobody knows whether the pack was credited; so the next login shows it again. The hub credits it once.</remarks>
public sealed class PackSales
{
    private const string StoreName = "GooglePlay";

    private readonly PortalContext portal;
    private readonly IPurchaseStore store;

    /// <summary>The receipts that the hub is looking at.</summary>
    private readonly HashSet<string> shown = [];

    /// <summary>Those that it has seen. It may credit a pack without a word, and no login would tell more.</summary>
    private readonly HashSet<string> seen = [];

    public PackSales(PortalContext portal, IPurchaseStore store)
    {
        (this.portal, this.store) = (portal, store);
        portal.Hub.Replies.On((CoinPacks news) => store.Open([.. news.Packs.Where(static pack => pack.GoldReward > 0)], Show));
        portal.Hub.Replies.On((LoggedIn _) =>
        {
            if (portal.Config.FeatureConfig.CashInByIAPFeature == FEATURE_STATUS.Open)
                portal.Hub.SendOperation(HubRequestCode.MSG_CLIENT_GET_IAP_CONFIGS);
        });
    }

    public void Buy(IAPConfigModel pack)
    {
        if (store.TryBuy(pack.ProductId, portal.Session.AccountId))
            return;
        portal.CommandPopup.ShowCommandPopup(portal.Texts.Get(store.Trouble switch
        {
            StoreTrouble.Unavailable => "Your Billing failed to initialize.Billing disabled, Please check your device settings!",
            StoreTrouble.NoProducts => "At this time no products available for purchase!",
            StoreTrouble.UnknownProgram => "Your Billing failed to initialize. Please check your network!",
            StoreTrouble.Other => "Your Billing failed to initialize!",
            _ => "Hệ thống đang khởi tạo giao dịch, vui lòng chờ",
        }));
    }

    private void Show(PaidPack pack)
    {
        var isOthers = pack.Buyer != 0 && pack.Buyer != portal.Session.AccountId;
        if (isOthers || !portal.Session.IsLoggedIn || !portal.Hub.IsConnecting || !shown.Add(pack.Receipt))
            return; // Its buyer's next login shows it.
        var receipt = pack.Receipt;
        var waiting = seen.Add(receipt) ? Waiting.ForCoins with { Failure = "PACK_UNSURE" } : Waiting.Unseen;
        portal.Hub.Ask(
            null,
            new CoinPackReceipt(StoreName, receipt, pack.Product),
            (ServerMessage news) =>
            {
                shown.Remove(receipt);
                if (news.Action == ConfirmAction.HIDE_MINILOADING) // Other news, or a fault, leaves open whether the hub has taken it.
                    store.Finish(receipt);
            },
            waiting with { Ended = _ => shown.Remove(receipt) });
    }
}
