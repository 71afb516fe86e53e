using HoaDang.Portal.Core;
using HoaDang.Portal.Widgets;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Lobby;

/// <summary>Opens a new account.</summary>
public sealed class RegisterForm(Node root, PortalContext portal) : View(root)
{
    private readonly InputField name = root.Get<InputField>("UserNameInputField");
    private readonly InputField password = root.Get<InputField>("PassInputField");
    private readonly InputField repeated = root.Get<InputField>("PassAgainInputField");
    private readonly CaptchaBox captcha = new(root, portal);

    public void Show()
    {
        Node.Active = true;
        password.Text = repeated.Text = "";
        (name.Text.Length == 0 ? name : password).Focus();
        portal.Lobby.Login.Connect(captcha.Ask);
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("btnRegister").Clicked += Submit;
        FormKeys.LeadThrough(Submit, name, password, repeated, captcha.Field);
    }

    private void Submit() => portal.Lobby.Login.Connect(Register);

    private void Register()
    {
        var checks = portal.Checks;
        if (!checks.CheckFunction(portal.Config.FeatureConfig.RegisterFeature)
            || !checks.ValidateName(name.Text)
            || !checks.CheckPassword(password.Text)
            || !checks.CheckPassword(password.Text, repeated.Text, name.Text)
            || !captcha.CheckAnswer())
            return;

        name.Text = name.Text.ToLowerInvariant();
        portal.Lobby.Login.Register(name.Text, Md5.Hex(password.Text), captcha);
        captcha.Ask(); // Each serves once, and the account may be refused.
    }
}
