using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Lobby;

/// <summary>The buttons around the games: account, shop, events, contacts and the menu that folds out.</summary>
public sealed class LobbyMenu(Node root, PortalContext portal) : View(root)
{
    private const FEATURE_STATUS On = FEATURE_STATUS.Open;

    private static readonly TimeSpan FoldTime = TimeSpan.FromSeconds(0.1);

    /// <summary>Which buttons are there, by the server's switches. Those that aren't listed always are.</summary>
    private static readonly (string Path, Func<VersionFeature, bool> IsSeen)[] Seen =
    [
        ("UILogin/btnFb", static features => Shows(features.LoginFBFeature)),
        ("UILogin/btnRegis", static features => Shows(features.RegisterFeature)),
        ("UILogin/UILoginPopup/ListButton/btnFb", static features => Shows(features.LoginFBFeature)),
        ("RimBot/btnShopCash", static features => Shows(features.CashinLobbyFeature)),
        ("RimBot/btnShop", static features => Shows(features.TransferFeature)),
        ("RimBot/btnAngen", static features => Shows(features.TransferFeature)),
        ("RimBot/ButtonCashBox", static features => Shows(features.SafeFeature)),
        ("RimBot/ButtonVip", static features => Shows(features.OpenFanPageFeature)),
        ("RimBot/BG", HasDock),
        ("RimBot/btnEvent", HasDock),
        ("UILobby/btnGift", static features => Shows(features.GiftFeature)),
        ("UILobby/btnVip", static features => Shows(features.GiftFeature)),
        ("UILobby/btnMail", static features => features.MailFeature == On),
        ("UILobby/boxNotifi", static features => features.AdminChatFeature == On),
        ("UILobby/HeaderContainer/MainInfo/BtnBuyCoin",
            static features => features.CashinLobbyFeature == On || features.CashInByIAPFeature == On),
    ];

    /// <summary>The ways to the operators.</summary>
    private static readonly (string Path, Func<HotConfigModel, string> Address, string Scheme, Func<VersionFeature, FEATURE_STATUS> Status)[] Contacts =
    [
        ("boxRimBot/ButtonHotline", static contacts => contacts.HotLine, "tel://", static features => features.OpenCallHotlineFeature),
        ("boxRimBot/ButtonChatFp", static contacts => contacts.Messager, "", static features => features.OpenFanPageFeature),
        ("RimBot/ButtonFanpage", static contacts => contacts.Fanpage, "", static features => features.OpenFanPageFeature),
    ];

    private readonly Node moreLayer = root.Get("UILobby/BGMore");
    private readonly Node more = root.Get("UILobby/BGMore/BG");
    private readonly Node moreMask = root.Get("UILobby/BGMore/maskHide");
    private readonly LoginRow logins = new(root.Get("UILogin/btnLogin"), root.Get("UILogin/btnRegis"), root.Get("UILogin/btnFastLogin"), root.Get("UILogin/btnFb"));

    /// <summary>Shows the buttons that the server wants to be there.</summary>
    public void CheckListFeature()
    {
        if (portal.Config.IsKnown)
            ShowButtons();
        logins.Fill();
    }

    private void ShowButtons()
    {
        foreach (var (path, isSeen) in Seen)
            Node.Get(path).Active = isSeen(portal.Config.FeatureConfig);
        foreach (var (path, _, _, _) in Contacts)
            Node.Get(path).Active = Shows(portal.Config.FeatureConfig.OpenFanPageFeature);
    }

    /// <summary>Follows the link of a banner that leads to none of the games; false if it leads nowhere in the portal.</summary>
    public bool Follow(string tag)
    {
        switch (tag)
        {
            case BannerLinks.Shop:
                Click("UILobby/HeaderContainer/MainInfo/BtnBuyCoin");
                return true;
            case BannerLinks.Mail:
                Click("UILobby/btnMail");
                return true;
            case BannerLinks.Wheel:
                Click("UILobby/HeaderContainer/MainInfo/BtnLuckyWheel");
                return true;
            case BannerLinks.Events:
                portal.Popups.ShowEventPopup();
                return true;
            default:
                return false;
        }
    }

    /// <summary>Folds the menu of further buttons; false if it isn't open.</summary>
    public bool FoldMore()
    {
        var wasOpen = moreMask.Active;
        if (wasOpen)
            FoldMore(open: false);
        return wasOpen;
    }

    protected override void OnCreated()
    {
        var popups = () => portal.Popups; // Each screen has its own.
        Bind("UILobby/Avatar/BtnAvata/imgAvata", () => popups().ShowProfile());
        Bind("UILobby/btnVip", ShowVip);
        Bind("UILobby/HeaderContainer/MainInfo/BtnBuyCoin", () => popups().ShowShopPopup(ShopTab.CASH_IN));
        Bind("UILobby/HeaderContainer/MainInfo/BtnLuckyWheel", () => popups().ShowWheelPopup(), static features => features.DaillySpinFeature);
        Bind("UILobby/BGRimTop/BtnHistory", () => popups().ShowHistory(ProfileTab.HISTORY_PLAY), static features => features.PlayerHistoryFeature);
        Bind("UILobby/btnMail", () => popups().ShowMail(), static features => features.MailFeature);
        Bind("UILobby/btnGift", () => popups().ShowGiftcodePopup(), static features => features.GiftFeature);
        Bind("RimBot/btnShopCash", () => popups().ShowShopPopup(ShopTab.CASH_OUT), static features => features.CashOutLobbyFeature);
        Bind("RimBot/btnShop", () => popups().ShowShopPopup(ShopTab.TRANFER), static features => features.TransferFeature);
        Bind("RimBot/btnAngen", () => popups().ShowAgentPopup(), static features => features.TransferFeature);
        Bind("RimBot/ButtonCashBox", () => popups().ShowOtpPopup(OtpPopupTab.CASHBOX));
        Bind("RimBot/btnEvent", () => popups().ShowEventPopup());

        BindFree("RimBot/ButtonVip", () => popups().ShowOtpPopup(OtpPopupTab.OTP));
        BindFree("UILobby/BGRimTop/BtnSetting", () => FoldMore(open: true));
        BindFree("UILobby/BGMore/maskHide", () => FoldMore(open: false));
        BindFree("UILobby/BGMore/BG/btnSetting", () => popups().ShowSettingPopup());
        BindFree("UILobby/BGMore/BG/btnHistory", () => popups().ShowHistory(ProfileTab.HISTORY_PLAY), static features => features.PlayerHistoryFeature);
        BindFree("UILobby/BGMore/BG/btnHelp", () => popups().ShowOtpPopup(OtpPopupTab.OTP));

        foreach (var (path, address, scheme, status) in Contacts)
            BindFree(path, () => Contact(address, scheme, status));
    }

    private void Contact(Func<HotConfigModel, string> address, string scheme, Func<VersionFeature, FEATURE_STATUS> status)
    {
        // Nobody needs a link to see an address that is known.
        if (portal.Config.IsKnown)
            Open();
        else
            portal.Lobby.Login.Connect(Open);

        void Open()
        {
            if (IsOpen(status))
                portal.OpenContact(address(portal.Config.HotConfigModel), scheme);
        }
    }

    private static bool Shows(FEATURE_STATUS status) => status is not (FEATURE_STATUS.None or FEATURE_STATUS.Close);

    private static bool HasDock(VersionFeature features) =>
        features.CashinLobbyFeature == On || features.TransferFeature == On || features.OpenFanPageFeature == On || features.GiftFeature == On;

    /// <summary>Gives a button its work for players who are logged in.</summary>
    private void Bind(string path, Action work, Func<VersionFeature, FEATURE_STATUS>? status = null) =>
        Node.Get<Button>(path).Clicked += () =>
        {
            if (portal.CheckButtonScreenLobby() && IsOpen(status))
                work();
        };

    /// <summary>Gives a button its work for everybody.</summary>
    private void BindFree(string path, Action work, Func<VersionFeature, FEATURE_STATUS>? status = null) =>
        Node.Get<Button>(path).Clicked += () =>
        {
            FoldMore(open: false);
            if (IsOpen(status))
                work();
        };

    private bool IsOpen(Func<VersionFeature, FEATURE_STATUS>? status) =>
        status is null || portal.Checks.CheckFunction(status(portal.Config.FeatureConfig));

    private void Click(string path) => Node.Get<Button>(path).Click();

    private void ShowVip()
    {
        if (portal.Session.Vip.Value is null)
        {
            portal.Hub.Load<VipState>(this, HubRequestCode.MSG_CLIENT_GET_VIP_INFO, _ => portal.Popups.ShowVipPopup());
            return;
        }

        portal.Hub.SendOperation(HubRequestCode.MSG_CLIENT_GET_VIP_INFO);
        portal.Popups.ShowVipPopup();
    }

    private void FoldMore(bool open)
    {
        var windows = portal.MiniGames.Windows;
        if (open)
            windows.MoveBehind(moreLayer);
        moreMask.Active = open;
        more.TweenScale(open ? 1 : 0, FoldTime).Ease(Ease.Linear).Delay(FoldTime).OnCompleted(() =>
        {
            if (!moreMask.Active && windows.Panel.Parent == moreLayer.Parent)
                windows.MoveTo(portal.Popups.Node);
        });
    }
}
