using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Profile;

/// <summary>Registers the player's phone number: first the number, then the code that was sent to it. A number can also be removed.</summary>
public sealed class PhoneForm(Node root, PortalContext portal) : View(root)
{
    private readonly Node numberStep = root.Get("Tab1");
    private readonly Node codeStep = root.Get("Tab2");
    private readonly InputField number = root.Get<InputField>("Tab1/mobileIF");
    private readonly Label known = root.Get<Label>("Tab2/mobileText");
    private readonly InputField code = root.Get<InputField>("Tab2/OTPIF");
    private readonly Button confirm = root.Get<Button>("Tab2/listButton/btnAccept");
    private readonly Label how = root.Get<Label>("Tab2/how");
    private readonly CodeButton resend = new(root.Get("Tab2/ReSend"), portal, OTP_TYPE.UPDATE_PHONE_NUMBER);

    /// <summary>Goes on when the number is confirmed; null leads to the player's profile.</summary>
    public Action? Confirmed { get; set; }

    /// <summary>The code may be used up, answer or not; a login tells how the account stands.</summary>
    private Waiting ForCode => (Waiting.Usual with { Failure = "PHONE_UNSURE" }).WhenUnknown(portal.Hub.Renew);

    /// <summary>Sends the code for a number that the account has already.</summary>
    public void SendCode() => resend.Ask();

    protected override void OnCreated()
    {
        Node.Get<Button>("Tab1/btnAccept").Clicked += SubmitNumber;
        confirm.Clicked += Confirm;
        Node.Get<Button>("Tab2/listButton/btnClearNUmber").Clicked += AskToRemove;
        number.Submitted += _ => SubmitNumber();
        code.Submitted += _ =>
        {
            if (confirm.Node.Active)
                Confirm();
        };

        // The account tells how far it is, whoever has changed it.
        Follow(portal.Session.Account, account =>
        {
            numberStep.Active = account.PhoneNumber.Length == 0;
            codeStep.Active = account.PhoneNumber.Length > 0;
            known.Text = TextFormat.FormatPhoneNumber(account.PhoneNumber);
            confirm.Node.Active = !account.IsValidate;
            how.Key = account.IsValidate ? "UI_PHONE_REMOVE_HOW" : "UI_PHONE_HOW";
            number.Text = code.Text = "";
        });
    }

    private void SubmitNumber()
    {
        if (!portal.Checks.CheckPhoneNumber(number.Text))
            return;
        portal.Hub.Ask(this, new PhoneCheck(number.Text), (PhoneChecked answer) =>
        {
            if (!answer.IsAccepted)
                return;
            resend.Ask();
            code.Focus();
        });
    }

    private void Confirm()
    {
        if (!HasCode())
            return;
        portal.Hub.Ask(
            this,
            PhoneConfirmation.Code,
            new PhoneConfirmation(portal.Session.PhoneNumber, code.Text).Write(),
            HubServerCode.MSG_SERVER_SET_PHONE_NUMBER_SUCCESS,
            (AccountChanged _) =>
            {
                portal.Popups.Hide<RegisOTPPopup>();
                if (Confirmed is { } goOn)
                    goOn();
                else
                    portal.Popups.ShowProfile();
            },
            ForCode);
    }

    private void AskToRemove()
    {
        if (HasCode())
            portal.MiniGames.ShowConfirmPopup(portal.Texts.Get("CLEAR_MOBILE_INFO"), Remove);
    }

    private void Remove() => portal.Hub.Ask<AccountChanged>(
        this, PhoneRemoval.Code, new PhoneRemoval(code.Text).Write(), HubServerCode.MSG_SERVER_CLEAR_PHONE_NUMBER_SUCCESS, waiting: ForCode);

    private bool HasCode()
    {
        if (code.Text.Length > 0)
            return true;
        portal.MiniGames.ShowCommandPopup(portal.Texts.Get("OTP_NOT_NULL"));
        return false;
    }
}
