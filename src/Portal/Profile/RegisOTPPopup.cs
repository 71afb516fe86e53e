using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Profile;

/// <summary>What keeps an account safe: its phone number, a new password, and the safe.</summary>
public sealed class RegisOTPPopup(Node root, PortalContext portal) : BasePopup(root, portal)
{
    private readonly Tabs<OtpPopupTab> tabs = new();
    private readonly Tabs<ProfileTab> views = new();
    private readonly PhoneForm phone = new(root.Get("tabOtp/RegisOtp"), portal);
    private readonly PasswordForm password = new(root.Get("tabOtp/ChangePass"), portal);
    private readonly SafeForm safe = new(root.Get("CashBoxTab"), portal) { AddsUp = true };

    public void Show(OtpPopupTab tab)
    {
        BaseShow();
        phone.Confirmed = null;
        tabs.Allow(OtpPopupTab.CASHBOX, Portal.Config.FeatureConfig.SafeFeature is not (FEATURE_STATUS.None or FEATURE_STATUS.Close));
        tabs.Show(tab);
    }

    /// <summary>Lets the player confirm the phone number that he has just given elsewhere.</summary>
    /// <param name="confirmed">Leads back to there.</param>
    public void ShowCode(Action confirmed)
    {
        Show(OtpPopupTab.OTP);
        phone.Confirmed = confirmed;
        phone.SendCode();
    }

    protected override void OnCreated()
    {
        tabs.Add(OtpPopupTab.OTP, Node.Get<Toggle>("listButton/btnTabOtp"), Node.Get("tabOtp"), () => views.Show(ProfileTab.REGIS_PHONE));
        tabs.Add(OtpPopupTab.CASHBOX, Node.Get<Toggle>("listButton/btnTabCashBox"), safe.Node, safe.Show);
        views.Add(ProfileTab.REGIS_PHONE, Node.Get<Toggle>("tabOtp/listButton/BtnSMS"), phone.Node);
        views.Add(ProfileTab.CHANGE_PASS, Node.Get<Toggle>("tabOtp/listButton/BtnChangePass"), password.Node, password.Clear);
        Node.Get<Button>("btnClose").Clicked += Hide;
    }
}
