using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Portal.Lobby;
using HoaDang.Portal.Net;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Text;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Login;

/// <summary>The way into "Cá Kiếm" for those who start it by itself. Its forms are there as soon as the game's service lets players in.</summary>
/// <param name="skipsUpdate">Whether the player doesn't want the newer client now; holds until the program ends.</param>
public sealed class LoginView(Node root, GamePortal portal, State<bool> skipsUpdate) : View(root)
{
    /// <summary>By so much the fields and the buttons come together while no captcha stands between them.</summary>
    private const float WithoutCaptcha = 24;

    /// <summary>By so much all of them come down while the last button isn't there, so that they stay in the middle of the window.</summary>
    private const float WithoutSocial = 29;

    private static readonly TimeSpan UntilAskedAgain = 15.Seconds();

    private static readonly (string Button, LANGUAGE_TYPE Language)[] Languages =
        [("btnVni", LANGUAGE_TYPE.Vni), ("btnEng", LANGUAGE_TYPE.Eng), ("btnCam", LANGUAGE_TYPE.Cam)];

    private readonly FishLoginFlow flow = new(portal.GameService, portal.Web, portal.Settings.FishVersion);
    private readonly Node loginTab = root.Get("LoginTab");
    private readonly Node registerTab = root.Get("RegisterTab");
    private readonly Node captchaPlace = root.Get("LoginTab/Content/ContentCaptcha");
    private readonly Button fastLogin = root.Get<Button>("LoginTab/Content/Footer/ContentButton/FastLogin");
    private readonly Button register = root.Get<Button>("LoginTab/Content/Footer/btnRegister");
    private readonly Button social = root.Get<Button>("LoginTab/Content/Footer/btnFacebook");
    private readonly InputField newName = root.Get<InputField>("RegisterTab/NickNameInputField");
    private readonly InputField newPassword = root.Get<InputField>("RegisterTab/PassInputField");
    private readonly InputField repeated = root.Get<InputField>("RegisterTab/PassAgainInputField");

    private (string Name, string PasswordHash)? asked;
    private string? told;
    private bool isOpen;

    private AccountFields Account => field ??= new(
        loginTab.Get<InputField>("NickNameInputField"), loginTab.Get<InputField>("PassInputField"), portal.Remembered, portal.Checks);

    private CaptchaBox LoginCaptcha => field ??= portal.MakeCaptchaBox(captchaPlace, flow.RequestCaptcha);

    private CaptchaBox RegisterCaptcha => field ??= portal.MakeCaptchaBox(registerTab, flow.RequestCaptcha);

    /// <summary>The back key.</summary>
    public void OnBack()
    {
        if (registerTab.Active)
            Open(loginTab);
        else
            portal.Quit();
    }

    protected override void OnCreated()
    {
        portal.Web.Cookies = "";
        Open(null);
        ShowCaptcha(false);
        BindButtons();
        WriteNotes();
        flow.OnConfigReady += Enter;
        flow.OnConfigFail += text => KeepOut(text, AskNow);
        flow.OnUpdateRequired += OfferUpdate;
        flow.OnLoginSuccess += _ => LogIn();
        flow.OnLoginFail += text => Refuse(text, captchaPlace.Active ? LoginCaptcha : null);
        flow.OnCaptchaRequired += () =>
        {
            ShowCaptcha(true);
            Refuse("CAPTCHA_INVALID", LoginCaptcha);
        };
        flow.OnNickNameRequired += opened =>
        {
            portal.Covers.HideLoading();
            portal.AskForName($"Player{opened.AccountId}", name => Ask(() => flow.SubmitNickName(name)));
        };
        flow.OnRegisterSuccess += () =>
        {
            portal.Covers.HideLoading();
            ShowCaptcha(false); // It was for another account; the service asks again if this one needs it.
            Open(loginTab);
            (loginTab.Get<InputField>("NickNameInputField").Text, loginTab.Get<InputField>("PassInputField").Text) = (newName.Text, newPassword.Text);
            TryLogIn();
        };
        flow.OnRegisterFail += text => Refuse(text, RegisterCaptcha);
    }

    protected override void OnStarted() => Start(Watch());

    protected override void OnDestroyed() => flow.Close();

    private void BindButtons()
    {
        loginTab.Get<Button>("Content/Footer/ContentButton/btnLogin").Clicked += TryLogIn;
        fastLogin.Clicked += () => Ask(() =>
        {
            asked = null;
            flow.FastLogin(Answered(LoginCaptcha));
        });
        social.Clicked += LogInSocially;
        register.Clicked += () =>
        {
            Open(registerTab);
            newPassword.Text = repeated.Text = "";
            newName.Focus();
            RegisterCaptcha.Ask();
        };
        registerTab.Get<Button>("btnRegister").Clicked += Register;
        registerTab.Get<Button>("btnBack").Clicked += () => Open(loginTab);
        FormKeys.LeadThrough(TryLogIn, loginTab.Get<InputField>("NickNameInputField"), loginTab.Get<InputField>("PassInputField"));
        FormKeys.LeadThrough(TryLogIn, LoginCaptcha.Field);
        FormKeys.LeadThrough(Register, newName, newPassword, repeated, RegisterCaptcha.Field);

        foreach (var (name, language) in Languages)
        {
            var button = Node.Get<Toggle>($"boxBtn/{name}");
            button.IsOn = portal.Texts.Language == language;
            button.Changed += on =>
            {
                ShowChosen(button);
                if (on)
                    portal.ChooseLanguage(language);
            };
            ShowChosen(button);
        }

        static void ShowChosen(Toggle button) => button.Node.Scale = new(button.IsOn ? 1.2f : 1);
    }

    private void WriteNotes()
    {
        var hotline = portal.GameService.Config.Value?.HotLine ?? "";
        Node.Get("TexHotline").Active = hotline.Length > 0;
        Node.Get<Label>("TexHotline/Text").Words = () => $"{portal.Texts.Get("UI_HOTLINE")} {Markup.Escape(hotline)}";
        Node.Get<Label>("version").Words = () => $"{portal.Texts.Get("UI_VERSION")} {portal.Settings.FishVersion}";
    }

    /// <summary>Asks the service until it lets players in: soon after it is back, they are there, too.</summary>
    private IEnumerable<Wait> Watch()
    {
        AskNow();
        while (!isOpen)
        {
            yield return Wait.For(UntilAskedAgain);
            if (!isOpen)
                flow.RequestConfig();
        }
    }

    private void AskNow()
    {
        told = null;
        Ask(flow.RequestConfig);
    }

    private void Ask(Action ask)
    {
        portal.Covers.ShowLoading();
        ask();
    }

    private void Enter(ConfigUrlModel config)
    {
        if (config.ServerLogicStatus is EServerStatus.Maintain or EServerStatus.Busy)
        {
            KeepOut(config.ServerLogicStatus == EServerStatus.Maintain ? "SERVER_MAINTAIN" : "SERVER_BUSY", portal.Quit);
            return;
        }

        Withdraw();
        portal.Covers.HideLoading();
        if (isOpen)
            return;
        isOpen = true;
        ShowWaysIn(config);
        WriteNotes();
        Open(loginTab);
        Account.Reset();
        Account.Focus();
    }

    /// <summary>Shows the buttons of those that the service knows.</summary>
    private void ShowWaysIn(ConfigUrlModel config)
    {
        social.Node.Active = config.LoginFbUrl.Length > 0;
        register.Node.Active = config.RegisterFeature == 1;
        new LoginRow(fastLogin.Node, register.Node).Fill();
        ShowCaptcha(captchaPlace.Active);
    }

    private void OfferUpdate(bool isNeeded, ConfigUrlModel config)
    {
        if (!isNeeded)
        {
            Enter(config);
            if (!isOpen || skipsUpdate.Value)
                return;
            skipsUpdate.Value = true;
            portal.OfferUpdate(portal.Texts.Get("FP_CAN_UPDATE"), config.UpdateNewestPc, isRequired: false);
            return;
        }

        KeepOut("FP_FORCE_UPDATE", () => portal.Update(config.UpdateNewestPc));
    }

    /// <summary>Tells why nobody can come in now, until that is over.</summary>
    private void KeepOut(string reason, Action action)
    {
        portal.Covers.HideLoading();
        var text = portal.Texts.Get(reason);
        if (text == told)
            return;
        Withdraw();
        told = text;
        portal.CommandPopup.ShowCommandPopup(text, () =>
        {
            told = null;
            action();
        });
    }

    private void Withdraw()
    {
        if (told is not null)
            portal.Withdraw(told);
        told = null;
    }

    private void TryLogIn()
    {
        var needsCaptcha = captchaPlace.Active;
        if (!Account.Check() || (needsCaptcha && !LoginCaptcha.CheckAnswer()))
            return;
        asked = (Account.Name, Account.PasswordHash);
        Ask(() => flow.Login(Account.Name, Account.PasswordHash, needsCaptcha ? Answered(LoginCaptcha) : new()));
    }

    private void Register()
    {
        var checks = portal.Checks;
        if (!checks.ValidateName(newName.Text)
            || !checks.CheckPassword(newPassword.Text)
            || !checks.CheckPassword(newPassword.Text, repeated.Text, newName.Text)
            || !RegisterCaptcha.CheckAnswer())
        {
            return;
        }

        Ask(() => flow.Register(newName.Text.ToLowerInvariant(), Md5.Hex(newPassword.Text), Answered(RegisterCaptcha)));
    }

    private void LogInSocially() => portal.AskSocialNetwork(token => Ask(() =>
    {
        asked = null;
        flow.LoginWithFacebookToken(token);
    }));

    /// <summary>The service knows the player, and so do the servers of portal and game, by the same session.</summary>
    private void LogIn()
    {
        portal.Covers.HideLoading();
        portal.LogInFromWeb(asked);
    }

    /// <param name="captcha">Serves once, so another one comes.</param>
    private void Refuse(string text, CaptchaBox? captcha)
    {
        portal.Covers.HideLoading();
        captcha?.Ask();
        portal.Tell(text.Length > 0 ? text : "FP_GET_DATA_FAIL");
    }

    private void ShowCaptcha(bool shown)
    {
        captchaPlace.Active = shown;
        var (way, down) = (shown ? 0 : WithoutCaptcha, social.Node.Active ? 0 : WithoutSocial);
        loginTab.Get("NickNameInputField").Offset = loginTab.Get("PassInputField").Offset = new(0, -way - down);
        captchaPlace.Offset = new(0, -down);
        loginTab.Get("Content/Footer").Offset = new(0, way - down);
    }

    private void Open(Node? tab)
    {
        loginTab.Active = tab == loginTab;
        registerTab.Active = tab == registerTab;
    }

    private static WebCaptcha Answered(CaptchaBox captcha) => new(captcha.Answer, captcha.FirstToken, captcha.SecondToken);
}
