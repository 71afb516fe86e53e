using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol.Messages;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Lobby;

/// <summary>Gives a player a new password: first the account and its phone number, then the code that was sent there.</summary>
/// <param name="changed">The login begins anew.</param>
public sealed class TabForgotPass(Node root, PortalContext portal, Action changed) : View(root)
{
    private static readonly TimeSpan ResendPause = TimeSpan.FromSeconds(30);

    private readonly Node accountStep = root.Get("Tab1");
    private readonly Node codeStep = root.Get("Tab2");
    private readonly InputField name = root.Get<InputField>("Tab1/UserNameIF");
    private readonly InputField phone = root.Get<InputField>("Tab1/mobileIF");
    private readonly Label nameLabel = root.Get<Label>("Tab2/UserNameIF/Text");
    private readonly InputField password = root.Get<InputField>("Tab2/PassInputField");
    private readonly InputField repeated = root.Get<InputField>("Tab2/PassAgainInputField");
    private readonly InputField code = root.Get<InputField>("Tab2/OTPIF");
    private string accountName = "";
    private string accountPhone = "";
    private long? resent;

    public void Show() => ShowStep(accountStep);

    public void Hide()
    {
        Node.Active = false;
        name.Text = phone.Text = "";
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("BtnClose").Clicked += Hide;
        Node.Get<Button>("Tab1/btnAccept").Clicked += SubmitAccount;
        Node.Get<Button>("Tab2/ReSend").Clicked += ResendOtp;
        Node.Get<Button>("Tab2/btnAccept").Clicked += SubmitNewPassword;
        FormKeys.LeadThrough(SubmitAccount, name, phone);
        FormKeys.LeadThrough(SubmitNewPassword, password, repeated, code);
    }

    private void ShowStep(Node step)
    {
        Node.Active = true;
        accountStep.Active = step == accountStep;
        codeStep.Active = step == codeStep;
        (step == codeStep ? password : name).Focus();
    }

    private void SubmitAccount()
    {
        var checks = portal.Checks;
        if (!checks.ValidateName(name.Text) || !checks.CheckSpace(phone.Text))
            return;

        (accountName, accountPhone) = (name.Text, phone.Text);
        portal.Lobby.Login.Connect(() => portal.Hub.Ask(this, new ForgotPassword(accountName, accountPhone), (RecoveryCodeSent _) =>
        {
            nameLabel.Text = accountName;
            ShowStep(codeStep);
        }, Waiting.Usual with { Failure = "FP_GET_DATA_FAIL" }));
    }

    private void ResendOtp()
    {
        if (resent is { } since && portal.Clock.GetElapsedTime(since) < ResendPause)
        {
            Tell("NOT_TIME_SEND");
            return;
        }

        resent = portal.Clock.GetTimestamp();
        portal.Lobby.Login.Connect(() => portal.Hub.Send(new SendRecoveryCodeAgain(accountName)));
    }

    private void SubmitNewPassword()
    {
        var checks = portal.Checks;
        if (!checks.CheckPassword(password.Text)
            || !checks.CheckSpace(code.Text)
            || !checks.CheckPassword(password.Text, repeated.Text, nameLabel.Text))
            return;

        portal.Lobby.Login.Connect(SendNewPassword);
    }

    private void SendNewPassword()
    {
        var request = new RecoverPassword(accountName, accountPhone, Md5.Hex(password.Text), Md5.Hex(repeated.Text), code.Text);
        portal.Hub.Ask(this, request, (PasswordRecovered _) =>
        {
            Tell("CHANGE_PASS_UNAUTHENT_SUCCESS");
            portal.Lobby.Login.Remembered.Forget();
            password.Text = repeated.Text = code.Text = "";
            Hide();
            changed();
        }, Waiting.Large with { Failure = "PASSWORD_UNSURE" });
    }

    private void Tell(string key) => portal.MiniGames.ShowCommandPopup(portal.Texts.Get(key));
}
