using HoaDang.PracticeServers.Login;
using HoaDang.Protocol;
using HoaDang.Stages.Timing;

namespace HoaDang.Journeys;

/// <summary>Servers and links on a bad day: the player is told, or notices nothing, and can go on.</summary>
internal static class MishapJourneys
{
    private const string QuickPlay = "UILogin/btnFastLogin";

    public static Journey[] All { get; } =
    [
        new("hub-asleep", "the hub can't be reached at the start; later everything works at the first click", HubAsleep),
        new("login-late", "the login is answered late", LoginLate),
        new("login-twice", "the login is answered twice", LoginTwice),
        new("login-never", "the login isn't answered; the player tries again", LoginNever),
        new("login-cut", "the link breaks during the login", LoginCut),
        new("forms-cut", "the link breaks while forms are filled in: a registration, then a new password", FormsCut),
        new("lobby-cut-minute", "the link is gone for a minute", CutForAMinute),
    ];

    private static void HubAsleep(Player player)
    {
        player.Hub.Mishaps.IsUnreachable = true;
        player.Open();
        player.WaitUntilShown("CommandPopup");
        player.Picture("asleep");
        player.Click("CommandPopup/btnClose");

        player.Hub.Mishaps.IsUnreachable = false;
        player.Hub.Outcomes.Add(new CaptchaLetters("HKLM"));
        player.Click("UILogin/btnRegis");
        FillRegistration(player);
        player.Click("UIRegis/btnRegister");
        ChooseName(player);
    }

    private static void LoginLate(Player player)
    {
        player.Open();
        player.Hub.Mishaps.Delay(HubServerCode.MST_SERVER_LOGIN, 10.Seconds());
        player.Click(QuickPlay);
        player.WaitUntilShown("LoadingPopup");
        player.Wait(2.Seconds());
        player.Picture("waiting");
        player.Patience = 10.Seconds();
        ChooseName(player);
    }

    private static void LoginTwice(Player player)
    {
        player.Open();
        player.Hub.Mishaps.Repeat(HubServerCode.MST_SERVER_LOGIN);
        player.Click(QuickPlay);
        ChooseName(player);
    }

    private static void LoginNever(Player player)
    {
        player.Open();
        player.Hub.Mishaps.Lose(HubServerCode.MST_SERVER_LOGIN);
        player.Click(QuickPlay);
        player.Patience = 20.Seconds();
        player.WaitUntilShown("CommandPopup");
        player.Picture("failed");
        player.Click("CommandPopup/btnClose");

        // The server has opened the account, so it asks for the name, not the client.
        player.Click(QuickPlay);
        ChooseName(player);
    }

    private static void LoginCut(Player player)
    {
        player.Open();
        player.Hub.Mishaps.Lose(HubServerCode.MST_SERVER_LOGIN);
        player.Click(QuickPlay);
        player.Hub.Mishaps.CutLinks();
        player.Patience = 20.Seconds();
        player.WaitUntilShown("CommandPopup");
        player.Picture("failed");
        player.Click("CommandPopup/btnClose");
        player.Click(QuickPlay);
        ChooseName(player);
    }

    private static void FormsCut(Player player)
    {
        const string NewPassword = "UIForgotPasswork/Tab2";
        player.Open();
        player.Click("UILogin/btnRegis");
        player.WaitUntilHidden("MiniLoadingPopup");
        player.Hub.Mishaps.CutLinks();
        player.Hub.Outcomes.Add(new CaptchaLetters("HKLM"));
        player.Click("UIRegis/btnCaptcha");
        FillRegistration(player);
        player.Hub.Mishaps.CutLinks();
        player.Click("UIRegis/btnRegister");
        ChooseName(player);
        player.Account.ConfirmPhoneNumber("0900000001");
        player.Click("UILobby/BGRimTop/BtnLobby");
        player.Click("ConfirmPopup/btnAccept");

        player.Click("UILogin/btnLogin");
        player.Click("UILogin/UILoginPopup/ListButton/btnForgotPass");
        player.Type("UIForgotPasswork/Tab1/UserNameIF", "HoaDang27");
        player.Type("UIForgotPasswork/Tab1/mobileIF", "0900000001");
        player.Hub.Mishaps.CutLinks();
        player.Hub.Outcomes.Add(new OneTimeCode("270427"));
        player.Click("UIForgotPasswork/Tab1/btnAccept");
        player.Click("CommandPopup/btnClose");
        player.Type($"{NewPassword}/PassInputField", "sen-trang-9");
        player.Type($"{NewPassword}/PassAgainInputField", "sen-trang-9");
        player.Type($"{NewPassword}/OTPIF", "270427");
        player.Picture("new-password");
        player.Hub.Mishaps.CutLinks();
        player.Click($"{NewPassword}/btnAccept");
        player.Click("CommandPopup/btnClose");

        player.Click("UILogin/btnLogin");
        player.Type("UILogin/UILoginPopup/usernameIF", "HoaDang27");
        player.Type("UILogin/UILoginPopup/passIF", "sen-trang-9");
        player.Hub.Mishaps.CutLinks();
        player.Click("UILogin/UILoginPopup/ListButton/btnLogin");
        player.WaitUntilShown("UILobby");
        player.CheckMoney();
    }

    private static void CutForAMinute(Player player)
    {
        LoginJourneys.EnterLobby(player);
        player.Hub.Mishaps.IsUnreachable = true;
        player.Hub.Mishaps.CutLinks();
        player.Wait(60.Seconds());
        player.WaitUntilShown("CommandPopup");
        player.Picture("minute");

        // The message goes by itself when it no longer holds.
        player.Hub.Mishaps.IsUnreachable = false;
        player.Patience = 20.Seconds();
        player.WaitUntilHidden("CommandPopup");
        player.CheckMoney();
        player.Picture("back");
    }

    private static void FillRegistration(Player player)
    {
        player.Type("UIRegis/UserNameInputField", "HoaDang27");
        player.Type("UIRegis/PassInputField", "sen-hong-9");
        player.Type("UIRegis/PassAgainInputField", "sen-hong-9");
        player.Type("UIRegis/CaptchaIF", "HKLM");
    }

    private static void ChooseName(Player player)
    {
        LoginJourneys.ChooseName(player, "ThuyenGiay");
        player.CheckMoney();
        player.Picture("lobby");
    }
}
