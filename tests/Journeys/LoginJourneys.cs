using HoaDang.PracticeServers.Login;
using HoaDang.Stages.Timing;

namespace HoaDang.Journeys;

/// <summary>All ways into the lobby.</summary>
internal static class LoginJourneys
{
    private const string Login = "UILogin/UILoginPopup";
    private const string Name = "UILobby/Avatar/imgBoxName/textName";
    private const string DiceTable = "PanelMinigame/TaiXiu";

    public static Journey[] All { get; } =
    [
        new("quick-play", "from the first start to the lobby, without an account", QuickPlay),
        new("registration", "a new account, with a wrong captcha and a right one", Registration),
        new("remembered-password", "a login with the password that the client remembers", RememberedPassword),
        new("login-elsewhere", "the same account logs in with another device", LoginElsewhere),
        new("lobby-link-cut", "the link breaks in the lobby and comes back", LobbyLinkCut),
        new("language", "the lobby in English, then in Khmer, and still so after a restart", Language),
        new("lobby-menu", "the lobby's menu above the dice table that has opened by itself; another table in the same place", LobbyMenu),
        new("closed-and-opened", "the window is closed and opened again; the balance is kept", ClosedAndOpened),
    ];

    /// <summary>Opens the client and plays with the device's own account.</summary>
    public static void EnterLobby(Player player, string name = "ThuyenGiay")
    {
        Enter(player, name);
        CloseGreetings(player);
    }

    /// <summary>Does so up to the lobby's greetings, which a client that leads straight to a game doesn't show.</summary>
    public static void Enter(Player player, string name = "ThuyenGiay")
    {
        player.Open();
        player.Click("UILogin/btnFastLogin");
        AnswerName(player, name);
    }

    /// <summary>Answers a new player's first question, and closes the notice that follows.</summary>
    public static void ChooseName(Player player, string name)
    {
        AnswerName(player, name);
        CloseGreetings(player);
    }

    /// <summary>Closes what opens by itself in the lobby: the festival, and the dice table if it is on the device already.</summary>
    public static void CloseGreetings(Player player)
    {
        player.Click("NotifyEventPopup/btnClose");
        player.WaitUntilHidden("NotifyEventPopup");
        CloseDiceTable(player);
    }

    /// <summary>Closes the dice table if it has opened by itself after the login.</summary>
    public static void CloseDiceTable(Player player)
    {
        player.Wait(1.Seconds());
        if (player.Sees(DiceTable))
            player.Click($"{DiceTable}/Game/BG/btnClose");
    }

    /// <summary>Opens the client and makes an account with a password.</summary>
    public static void EnterRegistered(Player player, string password)
    {
        player.Open();
        Register(player, "HoaDang27", password, answer: "HKLM");
        ChooseName(player, "ThuyenGiay");
    }

    private static void AnswerName(Player player, string name)
    {
        player.Type("SetNamePopup/InputField", name);
        player.Click("SetNamePopup/btnBack");
        player.WaitUntilHidden("SetNamePopup");
    }

    private static void LobbyMenu(Player player)
    {
        Enter(player, "ThuyenGiay");
        player.Click("NotifyEventPopup/btnClose");
        player.WaitUntilShown(DiceTable);
        player.Wait(1.Seconds());
        player.Click("UILobby/BGRimTop/BtnSetting");
        player.Wait(0.5.Seconds());
        player.Picture("menu");
        player.Click(new(169, 272), "the settings, where the table would be");
        player.WaitUntilShown("SettingPopup");
        player.Picture("settings");
        player.Click("SettingPopup/btnClose");

        // The button of a window that another one hides shows it; only the next click closes it.
        player.Click("ButtonMiniGame");
        player.Click("ButtonMiniGame/BG/ButtonTx2");
        player.WaitUntilShown("PanelMinigame/TaiXiu2");
        player.Click("ButtonMiniGame/BG/ButtonTx");
        player.Click("ButtonMiniGame");
        player.Picture("one-place");
        player.Click($"{DiceTable}/Game/BG/btnClose");
        player.WaitUntilHidden(DiceTable);
    }

    private static void QuickPlay(Player player)
    {
        player.Open();
        player.WaitUntilShown("UILogin/btnFastLogin");
        player.Picture("login");

        player.Click("UILogin/btnFastLogin");
        player.WaitUntilShown("SetNamePopup");
        player.Picture("name");

        // Too short, so the popup stays.
        player.Type("SetNamePopup/InputField", "Sen");
        player.Click("SetNamePopup/btnBack");
        player.Click("CommandPopup/btnClose");

        ChooseName(player, "ThuyenGiay");
        player.WaitForText(Name, "thuyengiay");
        player.CheckMoney();
        player.Picture("lobby");
    }

    private static void Registration(Player player)
    {
        player.Open();
        Register(player, "HoaDang27", "sen-hong-9", answer: "AAAA");
        player.WaitUntilShown("CommandPopup");
        player.Picture("wrong-captcha");
        player.Click("CommandPopup/btnClose");

        // A new captcha is there already; what was typed remains.
        player.Type("UIRegis/CaptchaIF", "HKLM");
        player.Picture("form");
        player.Click("UIRegis/btnRegister");
        player.WaitUntilShown("SetNamePopup");
        player.CheckMoney();
        player.Picture("lobby");
    }

    private static void RememberedPassword(Player player)
    {
        EnterRegistered(player, "sen-hong-9");

        player.Close();
        player.Open();
        player.Click("UILogin/btnLogin");
        player.WaitForText($"{Login}/usernameIF", "hoadang27");
        player.Picture("remembered");
        player.Click($"{Login}/ListButton/btnLogin");
        player.WaitForText(Name, "thuyengiay");
        CloseGreetings(player);
        player.CheckMoney();
        player.Picture("lobby");
    }

    private static void LoginElsewhere(Player player)
    {
        EnterRegistered(player, "sen-hong-9");

        using var phone = player.OnAnotherDevice();
        phone.Open();
        phone.Click("UILogin/btnLogin");
        phone.Type($"{Login}/usernameIF", "HoaDang27");
        phone.Type($"{Login}/passIF", "sen-hong-9");
        phone.Click($"{Login}/ListButton/btnLogin");
        phone.WaitForText(Name, "thuyengiay");

        player.WaitUntilShown("CommandPopup");
        player.Picture("logged-out");

        // Nobody is at the first device. When all links break, only the second one comes back.
        player.Hub.Mishaps.CutLinks();
        player.Wait(1.Seconds());
        phone.WaitUntil(() => phone.IsLoggedIn, "the link is back");
        player.Wait(1.Seconds());
        phone.WaitUntilHidden("CommandPopup");
        player.Click("CommandPopup/btnClose");
        player.WaitUntilShown("UILogin");
        player.Picture("login");
        phone.CheckMoney();
    }

    private static void LobbyLinkCut(Player player)
    {
        EnterLobby(player);
        var account = player.Account;
        player.Hub.Mishaps.IsUnreachable = true;
        player.Hub.Mishaps.CutLinks();
        player.WaitUntilShown("LoadingPopup");
        player.Wait(TimeSpan.FromSeconds(3));
        player.Picture("waiting");

        player.Hub.Run(() => account.Book(player.Hub.Clock.GetUtcNow(), default, default, 12_345));
        player.Hub.Mishaps.IsUnreachable = false;
        player.Patience = TimeSpan.FromSeconds(20);
        player.WaitUntilHidden("LoadingPopup");
        player.WaitForText(Name, "thuyengiay");
        player.CheckMoney();
        player.Picture("back");
    }

    private static void Language(Player player)
    {
        EnterLobby(player);
        player.Click("UILobby/BGRimTop/BtnSetting");
        player.Click("UILobby/BGMore/BG/btnSetting");
        player.WaitForText("SettingPopup/title/Text", "Cài đặt");
        player.Picture("vietnamese");

        player.Click("SettingPopup/Language/choice");
        player.Wait(TimeSpan.FromSeconds(0.2));
        player.Picture("languages");
        player.Click("SettingPopup/Language/choice/list/English");
        player.WaitForText("SettingPopup/title/Text", "Settings");
        player.WaitForText("SettingPopup/Sound/value", "On");
        player.Picture("english");
        player.Click("SettingPopup/Language/choice");
        player.Click("SettingPopup/Language/choice/list/Cambodia");
        player.WaitForText("SettingPopup/title/Text", "ការកំណត់");
        player.Picture("khmer");
        player.Click("SettingPopup/btnClose");
        player.WaitUntilHidden("SettingPopup");
        player.Picture("lobby");

        player.Close();
        player.Open();
        player.WaitForText("UILogin/btnLogin", "ចូល\u200Bគណនី");
        player.Picture("login");
    }

    private static void ClosedAndOpened(Player player)
    {
        EnterLobby(player);
        player.Hub.Run(() => player.Account.Book(player.Hub.Clock.GetUtcNow(), default, default, 12_345));
        player.Close();
        player.Open();
        player.Click("UILogin/btnFastLogin");
        player.WaitForText(Name, "thuyengiay");
        player.CheckMoney();
        player.Picture("lobby");
    }

    private static void Register(Player player, string name, string password, string answer)
    {
        player.Hub.Outcomes.Add(new CaptchaLetters("HKLM"));
        player.Hub.Outcomes.Add(new CaptchaLetters("HKLM"));
        player.Click("UILogin/btnRegis");
        player.Type("UIRegis/UserNameInputField", name);
        player.Type("UIRegis/PassInputField", password);
        player.Type("UIRegis/PassAgainInputField", password);
        player.Type("UIRegis/CaptchaIF", answer);
        player.Click("UIRegis/btnRegister");
    }
}
