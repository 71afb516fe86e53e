using HoaDang.Portal.Core;
using HoaDang.Portal.Widgets;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Lobby;

/// <summary>The form for an account's name and password, with a captcha when the server wants one.</summary>
public sealed class LoginForm(Node root, PortalContext portal) : View(root)
{
    private const string HiddenPassword = "••••••••••";
    private const float CaptchaHeight = 100;

    private readonly LoginFlow login = portal.Lobby.Login;
    private readonly Node window = root.Get("window");
    private readonly InputField name = root.Get<InputField>("usernameIF");
    private readonly InputField password = root.Get<InputField>("passIF");
    private readonly Node buttons = root.Get("ListButton");
    private readonly Toggle remember = root.Get<Toggle>("ListButton/Toggle");
    private readonly CaptchaBox captcha = new(root.Get("UICaptcha"), portal);
    private string rememberedHash = "";

    public void Show()
    {
        Node.Active = true;
        (name.Text.Length == 0 ? name : password).Focus();
    }

    /// <summary>Takes the captcha away and fills in the remembered account.</summary>
    public void Reset()
    {
        ShowCaptcha(false);
        remember.IsOn = login.Remembered.Wanted;
        password.Text = "";
        name.Text = login.Remembered.Name;
        Hold(remember.IsOn ? login.Remembered.PasswordHash : "");
    }

    public void Clear() => name.Text = password.Text = "";

    protected override void OnCreated()
    {
        Node.Get<Button>("btnClose").Clicked += () => Node.Active = false;
        Node.Get<Button>("ListButton/btnLogin").Clicked += CheckAndLogIn;
        Node.Get<Button>("ListButton/btnFb").Clicked += login.LogInSocially;
        Node.Get<Button>("UICaptcha/btnLogin").Clicked += LogInWithCaptcha;
        FormKeys.LeadThrough(CheckAndLogIn, name, password);
        FormKeys.LeadThrough(LogInWithCaptcha, captcha.Field);
        remember.Changed += on => login.Remembered.Wanted = on;

        // The remembered password belongs to the remembered name, and gives way to a typed one.
        name.Changed += text => Hold(remember.IsOn && password.Text.Length == 0 && text == login.Remembered.Name ? login.Remembered.PasswordHash : "");
        password.Changed += _ => Hold("");
    }

    private void CheckAndLogIn()
    {
        if (captcha.Node.Active)
            LogInWithCaptcha();
        else if (CheckFields())
            login.Connect(() => login.CheckLoginState(this, HandleCheckLogin));
    }

    /// <summary>Goes on with a login after the server has said whether it needs a captcha.</summary>
    private void HandleCheckLogin(bool needsCaptcha)
    {
        if (!needsCaptcha)
        {
            LogIn(answered: null);
            return;
        }

        captcha.Ask();
        ShowCaptcha(true);
        captcha.Field.Focus();
    }

    private void LogInWithCaptcha()
    {
        if (!CheckFields() || !captcha.CheckAnswer())
            return;
        login.Connect(() =>
        {
            LogIn(captcha);
            captcha.Ask(); // Each serves once, and this login may be refused.
        });
    }

    private void LogIn(CaptchaBox? answered)
    {
        if (!CheckFields())
            return;
        name.Text = name.Text.ToLowerInvariant();
        login.LogIn(name.Text, rememberedHash.Length > 0 ? rememberedHash : Md5.Hex(password.Text), answered);
    }

    private bool CheckFields() =>
        (rememberedHash.Length > 0 || portal.Checks.CheckPassword(password.Text)) && portal.Checks.CheckLoginName(name.Text);

    private void Hold(string hash)
    {
        rememberedHash = hash;
        password.Hint = HiddenPassword;
        password.HintKey = hash.Length > 0 ? null : "UI_PASSWORD";
    }

    private void ShowCaptcha(bool shown)
    {
        captcha.Node.Active = shown;
        buttons.Position = new(0, shown ? -CaptchaHeight : 0);
        window.Height = shown ? 566 : 566 - CaptchaHeight;
    }
}
