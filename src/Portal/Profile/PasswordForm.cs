using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Profile;

/// <summary>Gives the player a new password, with the old one and a one-time code.</summary>
public sealed class PasswordForm(Node root, PortalContext portal) : View(root)
{
    private readonly InputField old = root.Get<InputField>("OldPassInputField");
    private readonly InputField password = root.Get<InputField>("PassInputField");
    private readonly InputField repeated = root.Get<InputField>("PassAgainInputField");
    private readonly InputField code = root.Get<InputField>("OTPIF");

    public void Clear() => old.Text = password.Text = repeated.Text = code.Text = "";

    protected override void OnCreated()
    {
        _ = new CodeButton(Node.Get("ReSend"), portal, OTP_TYPE.UPDATE_PHONE_NUMBER);
        Node.Get<Button>("btnAccept").Clicked += Submit;
        FormKeys.LeadThrough(Submit, old, password, repeated, code);
    }

    private void Submit()
    {
        var checks = portal.Checks;
        if (!checks.CheckPassword(old.Text)
            || !checks.CheckPassword(password.Text)
            || !checks.CheckPassword(password.Text, repeated.Text)
            || !checks.CheckSpace(code.Text))
            return;

        // A login tells whether it has changed, if there is no answer.
        portal.Hub.Ask(
            this,
            new PasswordChange(Md5.Hex(old.Text), Md5.Hex(password.Text), Md5.Hex(repeated.Text), code.Text),
            (ServerMessage news) =>
            {
                // A new password leads to a new login, for which the old one must not be remembered.
                if (news.Action == ConfirmAction.OUT_GAME)
                    portal.Lobby.Login.Remembered.Forget();
            },
            Waiting.Usual with { LeavesDoubt = true, Failure = "PASSWORD_UNSURE" });
    }
}
