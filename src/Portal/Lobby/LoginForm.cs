using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Portal.Widgets;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Lobby;

/// <summary>The form for an account's name and password, with a captcha when the server wants one.</summary>
public sealed class LoginForm(Node root, PortalContext portal) : View(root)
{
    private const float CaptchaHeight = 100;
    private const float SocialHeight = 51;

    private readonly LoginFlow login = portal.Lobby.Login;
    private readonly Node window = root.Get("window");
    private readonly float fullHeight = root.Get("window").Height;
    private readonly AccountFields fields = new(root.Get<InputField>("usernameIF"), root.Get<InputField>("passIF"), portal.Lobby.Login.Remembered, portal.Checks);
    private readonly Node buttons = root.Get("ListButton");
    private readonly Node social = root.Get("ListButton/btnFb");
    private readonly Toggle remember = root.Get<Toggle>("ListButton/Toggle");
    private readonly CaptchaBox captcha = new(root.Get("UICaptcha"), portal);

    public void Show()
    {
        Node.Active = true;
        fields.Focus();
    }

    /// <summary>Takes the captcha away and fills in the remembered account.</summary>
    public void Reset()
    {
        ShowCaptcha(false);
        remember.IsOn = login.Remembered.Wanted;
        fields.Reset();
    }

    public void Clear() => fields.Clear();

    /// <summary>Makes the window as high as what is shown in it.</summary>
    public void Fit() => window.Height = fullHeight - (captcha.Node.Active ? 0 : CaptchaHeight) - (social.Active ? 0 : SocialHeight);

    protected override void OnCreated()
    {
        Node.Get<Button>("btnClose").Clicked += () => Node.Active = false;
        Node.Get<Button>("ListButton/btnLogin").Clicked += CheckAndLogIn;
        Node.Get<Button>("ListButton/btnFb").Clicked += login.LogInSocially;
        Node.Get<Button>("UICaptcha/btnLogin").Clicked += LogInWithCaptcha;
        FormKeys.LeadThrough(CheckAndLogIn, Node.Get<InputField>("usernameIF"), Node.Get<InputField>("passIF"));
        FormKeys.LeadThrough(LogInWithCaptcha, captcha.Field);
        remember.Changed += on => login.Remembered.Wanted = on;
    }

    private void CheckAndLogIn()
    {
        if (captcha.Node.Active)
            LogInWithCaptcha();
        else if (fields.Check())
            login.Connect(() => login.CheckLoginState(this, HandleCheckLogin));
    }

    /// <summary>Goes on with a login after the server has said whether it needs a captcha.</summary>
    private void HandleCheckLogin(bool needsCaptcha)
    {
        if (needsCaptcha)
            AskForCaptcha();
        else
            LogIn(answered: null);
    }

    private void AskForCaptcha()
    {
        captcha.Ask();
        ShowCaptcha(true);
        captcha.Field.Focus();
    }

    private void LogInWithCaptcha()
    {
        if (!fields.Check() || !captcha.CheckAnswer())
            return;
        login.Connect(() =>
        {
            LogIn(captcha);
            captcha.Ask(); // Each serves once, and this login may be refused.
        });
    }

    private void LogIn(CaptchaBox? answered)
    {
        if (!fields.Check())
            return;
        login.LogIn(fields.Name, fields.PasswordHash, answered, refused: () =>
        {
            // The server may want a captcha only for this account, which it didn't know before.
            if (answered is null)
                login.CheckLoginState(this, needsCaptcha => { if (needsCaptcha) AskForCaptcha(); }, Waiting.Unseen);
        });
    }

    private void ShowCaptcha(bool shown)
    {
        captcha.Node.Active = shown;
        buttons.Position = new(0, shown ? -CaptchaHeight : 0);
        Fit();
    }
}
