using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.Portal.Profile;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Shell;

/// <summary>The player's own account: who he is, a new password, gift codes, and the way out of the game.</summary>
public sealed class FishProfile(Node root, FishVisit visit) : Popup(root, visit.Portal.Backdrop)
{
    private readonly Node profile = root.Get("TabProfile");
    private readonly PasswordForm password = visit.Portal.MakePasswordForm(root.Get("tabChangePass"));
    private readonly GiftCodeForm gift = visit.Portal.MakeGiftCodeForm(root.Get("tabGiftCode"));
    private readonly InputField phone = root.Get<InputField>("TabProfile/BoxMobile/UIChangeMobile/InputField");

    public void Show()
    {
        BaseShow();
        profile.Get("ContentButton/btnTabGift").Active = visit.Portal.Config.FeatureConfig.GiftFeature == FEATURE_STATUS.Open;
        Open(profile);
    }

    public void ShowTabGift()
    {
        BaseShow();
        OpenGift();
    }

    public override void OnBack()
    {
        if (profile.Active)
            Hide();
        else
            Open(profile);
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("btnClose").Clicked += Hide;
        profile.Get<Button>("ContentButton/btnTabChangePass").Clicked += () =>
        {
            Open(password.Node);
            password.Clear();
        };
        profile.Get<Button>("ContentButton/btnTabGift").Clicked += OpenGift;
        profile.Get<Button>("btnLogout").Clicked += visit.Quit;
        profile.Get<Button>("BoxMobile/UIChangeMobile/Button").Clicked += AddPhoneNumber;
        phone.Submitted += _ => AddPhoneNumber();
        password.Node.Get<Button>("btnBack").Clicked += () => Open(profile);
        gift.Node.Get<Button>("btnBack").Clicked += () => Open(profile);

        Follow(visit.Portal.Session.Account, account =>
        {
            profile.Get<Image>("boxAvata/Avata").Show(visit.Profile.FaceOf(account.AccountId));
            profile.Get<Label>("boxName/nameText").Text = visit.Profile.Shorten(account.NickName);
            profile.Get<Label>("BoxId/IdText").Text = account.AccountId.ToString(CultureInfo.InvariantCulture);
            profile.Get("ContentButton/btnTabChangePass").Active = visit.Portal.Session.HasPassword;
            var hasPhone = account.PhoneNumber.Length > 0;
            profile.Get<Label>("BoxMobile/mobileText").Text = hasPhone ? TextFormat.FormatPhoneNumber(account.PhoneNumber) : "";
            profile.Get("BoxMobile/UIChangeMobile").Active = !hasPhone;
        });
        Follow(visit.Store.Balance, balance => profile.Get<Label>("boxMoney/moneyText").Markup = Money.Coloured(balance));
    }

    private void OpenGift()
    {
        Open(gift.Node);
        gift.Begin();
    }

    private void Open(Node page)
    {
        foreach (var other in (Node[])[profile, password.Node, gift.Node])
            other.Active = other == page;
    }

    private void AddPhoneNumber()
    {
        if (!visit.Portal.Checks.CheckPhoneNumber(phone.Text))
            return;
        visit.Client.Ask(this, new ChangeFishPhone(phone.Text), (FishPhoneChanged news) =>
        {
            Hide();
            phone.Text = "";
            visit.Portal.Session.AddPhoneNumber(news.Phone);
            visit.Portal.ConfirmPhoneNumber(visit.Windows.ShowProfile);
        });
    }
}
