using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Profile;

/// <summary>The player's own account: who he is, a new password, and mail.</summary>
public sealed class ProfilePopup(Node root, PortalContext portal) : BasePopup(root, portal)
{
    private readonly Tabs<ProfileTab> tabs = new();
    private readonly PasswordForm password = new(root.Get("ChangePass"), portal);
    private readonly TabMail mail = new(root.Get("tabMail"), portal, root.Get("tabMail/Box"), "btnBackContent");
    private readonly Label name = root.Get<Label>("TabProfile/listInfo/boxName/nameText");
    private readonly Label id = root.Get<Label>("TabProfile/listInfo/BoxId/IdText");
    private readonly Label money = root.Get<Label>("TabProfile/listInfo/boxMoney/moneyText");
    private readonly Label phone = root.Get<Label>("TabProfile/listInfo/BoxMobile/mobileText");
    private readonly Image avatar = root.Get<Image>("TabProfile/boxAvata/Avata");
    private readonly Image frame = root.Get<Image>("TabProfile/boxAvata/Avata/frame");
    private readonly Button changePassword = root.Get<Button>("TabProfile/ListButton/btnTabChangePass");
    private readonly Node hasNoPhone = root.Get("TabProfile/ListButton/btnTabGift");
    private readonly Node hasPhone = root.Get("TabProfile/ListButton/btnClearPhone");

    public void Show(ProfileTab tab)
    {
        BaseShow();
        tabs.Allow(ProfileTab.MAIL, Portal.Config.FeatureConfig.MailFeature == FEATURE_STATUS.Open);
        tabs.Show(tab);
    }

    public override void OnBack()
    {
        if (mail.IsReading)
            mail.Show();
        else
            Hide();
    }

    protected override void OnCreated()
    {
        tabs.Add(ProfileTab.INFO, Node.Get<Toggle>("listButton/btnProfile"), Node.Get("TabProfile"));
        tabs.Add(ProfileTab.CHANGE_PASS, Node.Get<Toggle>("listButton/btnRegisOtp"), password.Node, password.Clear);
        tabs.Add(ProfileTab.MAIL, Node.Get<Toggle>("listButton/btnMail"), mail.Node, mail.Show);
        Node.Get<Button>("btnClose").Clicked += Hide;
        changePassword.Clicked += () => tabs.Show(ProfileTab.CHANGE_PASS);
        Node.Get<Button>("TabProfile/btnOtp").Clicked += () => GoTo(() => Portal.Popups.ShowOtpPopup(OtpPopupTab.OTP));
        Node.Get<Button>("TabProfile/btnVip").Clicked += () => GoTo(Portal.Popups.ShowVipPopup);

        Follow(Portal.Session.Account, account =>
        {
            name.Text = TextFormat.FormatUsername(account.NickName);
            id.Text = $"ID: {account.AccountId}";
            avatar.Sprite = Portal.Prefabs.AvatarSprite(CodeNames.GetAvata(account.AccountId));
            changePassword.Node.Active = Portal.Session.HasPassword;
            phone.Text = account.PhoneNumber.Length == 0 ? Portal.Texts.Get("NO_PHONE") : TextFormat.FormatPhoneNumber(account.PhoneNumber);
            hasNoPhone.Active = account.PhoneNumber.Length == 0;
            hasPhone.Active = account.PhoneNumber.Length > 0;
        });
        Follow(Portal.Wallet.Shown, gold => money.Text = Money.Format(gold));
        Follow(Portal.Session.Vip, known => frame.Show($"ui_vip_frame_{Math.Max(1, known?.Vip.CurrentVipLevel ?? 0)}"));
    }

    private void GoTo(Action show)
    {
        show();
        Hide();
    }
}
