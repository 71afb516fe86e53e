using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Shop;

/// <summary>The portal's one window for money: coins for cards, cards for coins, transfers and coin packs.</summary>
public sealed class ShopPopup(Node root, PortalContext portal) : BasePopup(root, portal)
{
    private static readonly TimeSpan PricesLast = 60.Seconds();
    private static readonly TimeSpan AgentsLast = 30.Seconds();

    // They would lie over the shop.
    private static readonly GAME_CODE[] Covering = [GAME_CODE.MINI_POKER, GAME_CODE.MINI_SLOT, GAME_CODE.HIGH_LOW];

    private readonly Page[] pages =
    [
        new(ShopTab.CASH_IN, root.Get<Toggle>("listButtonCashIn/btnTabCard"), static on => on.CashInByCardFeature),
        new(ShopTab.CASH_OUT, root.Get<Toggle>("listButtonCashIn/btnTabOut"), static on => on.CashOutFeature),
        new(ShopTab.TRANFER, root.Get<Toggle>("listButtonCashIn/btnTabSendAgent"), static on => on.TransferFeature),
        new(ShopTab.IAP, root.Get<Toggle>("listButtonCashIn/btnTabIAP"), on => portal.PackSales is null ? FEATURE_STATUS.Close : on.CashInByIAPFeature),
    ];

    private readonly LoadingVeil loading = new(root.Get("Loading"));
    private readonly Dictionary<HubRequestCode, TimeSpan> asked = [];

    private TransferWindow LastStep => field ??= new(Node.Get("CommandOtp"), Portal);

    private TabSendAgent Transfers => field ??= new(Node.Get("TabSendAgent"), Portal, LastStep);

    /// <summary>Opens a tab. Who can't pay with a card is shown who sells coins, and then the store.</summary>
    public void Show(ShopTab tab)
    {
        ShopTab[] ways = tab switch
        {
            ShopTab.CASH_IN => [ShopTab.CASH_IN, ShopTab.TRANFER, ShopTab.IAP],
            ShopTab.AGENT => [ShopTab.TRANFER],
            ShopTab.CASH_OUT or ShopTab.TRANFER or ShopTab.IAP => [tab],
            _ => [.. pages.Select(static page => page.Tab)],
        };
        var features = Portal.Config.FeatureConfig;
        var wanted = ways.Select(way => pages.First(page => page.Tab == way)).ToArray();
        if (Array.Find(wanted, page => page.IsOpen(features)) is not { } open)
        {
            Portal.Checks.CheckFunction(wanted[0].Status(features));
            return;
        }

        foreach (var game in Covering)
            Portal.MiniGames.Windows.Close(game);
        foreach (var page in pages)
            page.Button.Node.Active = page.IsOpen(features);
        Portal.SmsShop.Load();
        open.Button.IsOn = true;
        BaseShow();
    }

    /// <summary>Opens the transfer to somebody.</summary>
    public void ShowTransfer(string receiver)
    {
        Show(ShopTab.TRANFER);
        Transfers.Choose(receiver);
    }

    public override void OnBack()
    {
        if (LastStep.Node.Active)
            LastStep.Hide();
        else
            base.OnBack();
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("btnClose").Clicked += Hide;
        Node.Get("title").MoveToIndex(Node.Get("Loading").SiblingIndex); // Half of the sign would lie under the veil.
        _ = new TabCashCard(Node.Get("TabCard"), Portal, loading);
        _ = new TabCashOut(Node.Get("TabCardOut"), Portal, loading);
        _ = Transfers;
        _ = new TabSmsShop(Node.Get("TabSMS"), Portal);
        Follow(Portal.SmsShop.Packs, packs => Node.Get("listButtonCashIn/btnTabSMS").Active = packs.Count > 0);
        new TabIap(Node.Get("TabIAP"), Portal).Empty += Hide;
        foreach (var page in pages)
            page.Button.Changed += _ => LoadLists();
        // On a game's screen nobody else shows coins that come in now.
        Portal.Hub.Replies.On(this, (BalanceChanged _) => Portal.Wallet.RefreshCache());
        Portal.Hub.Replies.On(this, (PaymentPage page) => Portal.OpenLink(page.Link));
    }

    protected override void OnEnabled()
    {
        LastStep.Node.Active = false; // The shop may have been closed over it.
        LoadLists();
    }

    private void LoadLists()
    {
        if (!Live)
            return;
        loading.Hide(); // What another tab has waited for doesn't cover this one.
        switch (Array.Find(pages, static page => page.Button.IsOn)?.Tab)
        {
            case ShopTab.CASH_IN or ShopTab.CASH_OUT:
                Load(HubRequestCode.MSG_CLIENT_TELCO_GET_TELCO_CONFIG, Portal.ServerConfig.CardPrices, PricesLast);
                break;
            case ShopTab.TRANFER:
                Load(HubRequestCode.MSG_CLIENT_GET_AGENT_LIST, Portal.ServerConfig.Agents, AgentsLast);
                break;
        }
    }

    /// <summary>Asks for a list, unless the last one is good enough.</summary>
    private void Load<T>(HubRequestCode code, State<T?> list, TimeSpan lasts)
        where T : class, IMessage<T, HubServerCode>
    {
        if (list.Value is not null && asked.TryGetValue(code, out var then) && Clock.Now - then < lasts)
            return;
        asked[code] = Clock.Now;
        Portal.Hub.Load(this, code, (T _) => loading.Hide(), loading.Show());
    }

    private sealed record Page(ShopTab Tab, Toggle Button, Func<VersionFeature, FEATURE_STATUS> Status)
    {
        public bool IsOpen(VersionFeature features) => Status(features) == FEATURE_STATUS.Open;
    }
}
