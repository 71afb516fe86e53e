using HoaDang.Portal.Core;
using HoaDang.Portal.Events;
using HoaDang.Portal.Profile;
using HoaDang.Portal.Screens;
using HoaDang.Portal.Shop;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Popups;

/// <summary>Holds the account popups of a screen, each built when it is first needed.</summary>
public sealed class PopupView(Node root, PortalContext portal) : View(root)
{
    private readonly Dictionary<Type, Panel<BasePopup>> popups = [];

    /// <summary>The popup of a class; asking builds it.</summary>
    public T Get<T>()
        where T : BasePopup => (T)Find<T>().View;

    /// <summary>Whether the popup of a class is open; asking builds nothing.</summary>
    public bool IsShown<T>()
        where T : BasePopup => Find<T>().Shown;

    /// <summary>Closes the popup of a class if it is open.</summary>
    public void Hide<T>()
        where T : BasePopup
    {
        if (IsShown<T>())
            Get<T>().Hide();
    }

    /// <summary>Lets the uppermost popup answer the back key, those of the mini games included; false if none is open.</summary>
    public bool CheckHidePopup()
    {
        if (Node.Children.LastOrDefault(static child => child.Shown && child.Find<Popup>() is not null) is not { } uppermost)
            return false;
        uppermost.Get<Popup>().OnBack();
        return true;
    }

    /// <summary>Lets the popups that are closed be built anew when they are next opened.</summary>
    public void ForgetClosed()
    {
        foreach (var popup in popups.Values.Where(static popup => !popup.Shown))
            popup.Destroy();
    }

    public void ShowShopPopup(ShopTab tab) => Get<ShopPopup>().Show(tab);

    public void ShowCashBoxPopup() => Get<CashBoxPopup>().Show();

    public void ShowHistory(ProfileTab tab) => Get<HistoryPopup>().Show(tab);

    public void ShowOtpPopup(OtpPopupTab tab) => Get<RegisOTPPopup>().Show(tab);

    public void ShowWheelPopup() => Get<WheelPopup>().Show();

    public void ShowGiftcodePopup() => Get<GiftCodePopup>().Show();

    public void ShowMail() => ShowProfile(ProfileTab.MAIL);

    public void ShowProfile(ProfileTab tab = ProfileTab.INFO) => Get<ProfilePopup>().Show(tab);

    public void ShowEventPopup(GAME_CODE game = GAME_CODE.NONE) => Get<EventPopup>().Show(game);

    public void ShowVipPopup() => Get<VipPopup>().Show();

    public void ShowAgentPopup() => Get<AgentPopup>().Show();

    public void ShowNotyfyEventPopup(EventSpecialInfoParse special) => Get<NotifyEventPopup>().Show(special);

    public void ShowSettingPopup() => Get<SettingPopup>().Show();

    public void ShowSetNamePopup() => Get<SetNamePopup>().Show();

    protected override void OnCreated()
    {
        Add<MailPopup>(PrefabControl.MailPopupPrefab, static (node, portal) => new(node, portal));
        Add<WheelPopup>(PrefabControl.LuckySpinPrefab, static (node, portal) => new(node, portal));
        Add<SmsPopup>(PrefabControl.SmsPopupPrefab, static (node, portal) => new(node, portal));
        Add<ShopPopup>(PrefabControl.ShopPopupPrefab, static (node, portal) => new(node, portal));
        Add<SettingPopup>(PrefabControl.SettingPopupPrefab, static (node, portal) => new(node, portal));
        Add<CashBoxPopup>(PrefabControl.CashBoxPopupPrefab, static (node, portal) => new(node, portal));
        Add<RegisOTPPopup>(PrefabControl.OtpPopupPrefab, static (node, portal) => new(node, portal));
        Add<GiftCodePopup>(PrefabControl.GiftcodePopupPrefab, static (node, portal) => new(node, portal));
        Add<AgentPopup>(PrefabControl.AgentPopupPrefab, static (node, portal) => new(node, portal));
        Add<VipPopup>(PrefabControl.VipPopupPrefab, static (node, portal) => new(node, portal));
        Add<ProfilePopup>(PrefabControl.ProfileLobbyPrefab, static (node, portal) => new(node, portal));
        Add<HistoryPopup>(PrefabControl.HistoryPopupPrefab, static (node, portal) => new(node, portal));
        Add<EventPopup>(PrefabControl.EventPopupPrefab, static (node, portal) => new(node, portal));
        Add<NotifyEventPopup>(PrefabControl.NotyfyEventPopupPrefab, static (node, portal) => new(node, portal));
        Add<SetNamePopup>(PrefabControl.SetNamePopupPrefab, static (node, portal) => new(node, portal));

        // Nothing opens it yet.
        portal.Views.Add(PrefabControl.EventRankingPrefab, static node => new EventRankContent(node));
    }

    private Panel<BasePopup> Find<T>() =>
        popups.GetValueOrDefault(typeof(T)) ?? throw new InvalidOperationException($"{typeof(T).Name} isn't among the popups: add a line in OnCreated.");

    private void Add<T>(string template, Func<Node, PortalContext, T> make)
        where T : BasePopup => popups.Add(typeof(T), new(portal, template, () => Node, make) { StartsHidden = true });
}
