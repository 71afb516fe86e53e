using HoaDang.Desktop;
using HoaDang.Portal.Core;
using HoaDang.Portal.Events;
using HoaDang.Portal.Popups;
using HoaDang.PracticeServers;
using HoaDang.PracticeServers.Login;
using HoaDang.Protocol;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Timing;

namespace HoaDang.Portal.Tests.Lobby;

/// <summary>The real client from its login screen on, with a practice server of its own.</summary>
internal sealed class LobbyVisit : IAsyncDisposable
{
    private const string Login = "UILogin/UILoginPopup";

    public LobbyVisit(Func<Platform, Platform>? change = null, HttpMessageHandler? web = null)
    {
        App = ClientApp.Headless(change, web);
        Player = new(App.Stage);
        Player.WaitUntil(() => Portal.Config.IsKnown, "the portal knows what is open");
    }

    public ClientApp App { get; }

    public StageDriver Player { get; }

    public PortalContext Portal => App.Portal;

    public PracticeServer Server => App.Server!;

    /// <summary>What the player was told last.</summary>
    public string Message => Player.TextOf("CommandPopup/content");

    public void LogInQuickly()
    {
        Player.Click("UILogin/btnFastLogin");
        WaitForLobby();
    }

    public void Register(string name, string password, string answer, string letters)
    {
        if (Player.Find("UIRegis") is not { Shown: true })
        {
            Server.Hub.Outcomes.Add(new CaptchaLetters(letters));
            Player.Click("UILogin/btnRegis");
        }

        Player.Type("UIRegis/UserNameInputField", name);
        Player.Type("UIRegis/PassInputField", password);
        Player.Type("UIRegis/PassAgainInputField", password);
        Player.Type("UIRegis/CaptchaIF", answer);
        Server.Hub.Outcomes.Add(new CaptchaLetters(letters)); // The next one comes at once.
        Player.Click("UIRegis/btnRegister");
    }

    public void LogIn(string? name, string? password)
    {
        if (Player.Find(Login) is not { Shown: true })
            Player.Click("UILogin/btnLogin");
        if (name is not null)
            Player.Type($"{Login}/usernameIF", name);
        if (password is not null)
            Player.Type($"{Login}/passIF", password);
        Player.Click($"{Login}/ListButton/btnLogin");
    }

    public void LogOut()
    {
        Player.Click("UILobby/BGRimTop/BtnLobby");
        Player.Click("ConfirmPopup/btnAccept");
        Player.WaitUntilShown("UILogin/btnLogin");
    }

    public void CloseMessage()
    {
        Player.Click("CommandPopup/btnClose");
        Player.WaitUntilHidden("CommandPopup");
    }

    public void WaitForLobby()
    {
        Player.WaitUntilShown("UILobby/BGRimTop/BtnLobby");
        Player.Run(0.5.Seconds());
        Portal.Popups.Hide<SetNamePopup>();
        Player.Run(1.Seconds());
        Portal.Popups.Hide<NotifyEventPopup>();
        Player.Run(0.5.Seconds());
        Portal.MiniGames.Windows.Close(GAME_CODE.TAI_XIU); // It opens by itself.
    }

    public ValueTask DisposeAsync() => App.DisposeAsync();
}
