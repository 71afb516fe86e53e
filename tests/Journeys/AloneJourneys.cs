using HoaDang.Games;
using HoaDang.Portal.Core;
using HoaDang.PracticeServers.Fish;
using HoaDang.PracticeServers.Login;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Timing;

namespace HoaDang.Journeys;

/// <summary>"Cá Kiếm", started by itself.</summary>
internal static class AloneJourneys
{
    private const string Login = "LoginTab";
    private const string Registration = "RegisterTab";
    private const string LogIn = $"{Login}/Content/Footer/ContentButton/btnLogin";
    private const string FastLogin = $"{Login}/Content/Footer/ContentButton/FastLogin";
    private const string SocialLogin = $"{Login}/Content/Footer/btnFacebook";
    private const string Lobby = "GroupButton/BtnShopCashIn";
    private const string Captcha = $"{Login}/Content/ContentCaptcha";

    public static Journey[] All { get; } =
    [
        new("fishing-by-itself", "Cá Kiếm without the portal: an account, a round, coins taken back, out and in again", ByItself),
        new("fishing-wrong-password", "its login with a wrong password, until a captcha comes", WrongPassword),
        new("fishing-elsewhere", "the same account logs in to the portal on another device", LogInElsewhere),
        new("fishing-maintenance", "its server is closed, then busy, then back", Maintenance),
        new("fishing-update", "a newer client is offered and declined, and later needed", Update),
        new("fishing-silence", "its web service doesn't answer, before the login and during it", Silence),
    ];

    /// <summary>Logs in with the device's own account, new or old.</summary>
    public static void PlayAtOnce(Player player)
    {
        player.Click(FastLogin);
        player.WaitUntil(() => player.Sees("SetNamePopup") || player.Sees(Lobby), "the player is in, or asked for a name");
        if (player.Sees("SetNamePopup"))
        {
            player.Type("SetNamePopup/InputField", "ThuyenGiay");
            player.Click("SetNamePopup/btnBack");
        }

        player.WaitUntilShown(Lobby);
        player.WaitForText("Avatar/imgBoxMoneyGame/textMoney", Money.Format(player.Account.Gold));
    }

    private static void ByItself(Player player)
    {
        Open(player);
        player.WaitUntilShown(LogIn);
        player.WaitUntilShown("TexHotline/Text");
        player.Picture("login");
        if (player.Sees(SocialLogin))
            throw new DrivingException("A social login is offered, though the service has none.");
        foreach (var language in new[] { "Eng", "Cam", "Vni" })
        {
            player.Click($"boxBtn/btn{language}");
            player.WaitUntil(() => $"{player.Portal.Texts.Language}" == language, $"it speaks {language}");
            player.Picture(language);
        }

        Register(player, "HoaDang27", "sen-hong-9");
        player.WaitForText("SetNamePopup/InputField", "Player1000001");
        ChooseName(player);
        player.Picture("lobby");

        player.Click("Content/btnPlayRoom1");
        player.WaitUntilShown("imgJackpot/jackpotValue");
        player.Wait(20.Seconds());
        player.Hub.Outcomes.Add(new Catch());
        FishJourneys.Shoot(player, 8);
        player.WaitUntil(() => FishingGame.Flat.Purse(player).Charged > 0, "shots are charged");
        player.Picture("room");
        player.Click("imgBoxListBtn/btnShowList");
        player.Wait(0.5.Seconds());
        FishJourneys.LeaveByMenu(player);

        FishingGame.Flat.OpenShopBack(player);
        player.Type("ShopPopup/Change/GoldIF", "100000");
        player.Click("ShopPopup/Change/btnAccept");
        player.Click("ConfirmPopup/btnAccept");
        player.WaitUntilHidden("ShopPopup");
        player.WaitForText("Avatar/imgBoxMoneyGame/textMoney", Money.Format(player.Account.Gold));

        // The link of the portal comes back with the same session.
        player.Hub.Mishaps.CutLinks();
        player.WaitUntilHidden("LoadingPopup");
        player.WaitUntil(() => player.IsLoggedIn, "the player is back");

        // The game's own link doesn't come back by itself, so he enters anew.
        FishingGame.Flat.Server(player).CutLinks();
        player.CloseMessage("Mất kết nối");
        player.WaitUntilShown(Lobby);
        FishingGame.Flat.CloseWheel(player);
        player.WaitForText("btnMail/background/Text", "1"); // The house has written to the new player.
        player.Click("Avatar/BtnAvata/imgAvata");
        player.Click("ProfileLobby/btnClose");

        LogOut(player);
        player.WaitForText($"{Login}/NickNameInputField", "hoadang27");
        player.Picture("remembered");
        player.Click(LogIn);
        player.WaitUntilShown(Lobby);
        player.Picture("back");
    }

    private static void WrongPassword(Player player)
    {
        Open(player);
        Register(player, "HoaDang27", "sen-hong-9");
        ChooseName(player);
        LogOut(player);

        player.Type($"{Login}/PassInputField", "sen-trang-1");
        for (var i = 0; i < 3; i++)
        {
            player.Click(LogIn);
            player.CloseMessage("mật khẩu không đúng");
        }

        player.Type($"{Login}/PassInputField", "sen-hong-9");
        player.Hub.Outcomes.Add(new CaptchaLetters("HKLM"));
        player.Hub.Outcomes.Add(new CaptchaLetters("TUVX"));
        player.Click(LogIn);
        player.CloseMessage("mã xác nhận");
        player.Type($"{Captcha}/CaptchaIF", "AAAA");
        player.Picture("captcha");
        player.Click(LogIn);
        player.CloseMessage("Mã xác nhận không đúng");
        player.Type($"{Captcha}/CaptchaIF", "TUVX");
        player.Click(LogIn);
        player.WaitUntilShown(Lobby);
        FishingGame.Flat.CloseWheel(player);
        LogOut(player);

        // A new account has made no mistakes.
        for (var i = 0; i < 4; i++)
        {
            player.Type($"{Login}/PassInputField", "sen-trang-1");
            player.Click(LogIn);
            player.CloseMessage("mật khẩu không đúng", "mã xác nhận");
        }

        Register(player, "SenVang28", "sen-vang-9");
        player.Type("SetNamePopup/InputField", "DenGio");
        player.Click("SetNamePopup/btnBack");
        player.WaitUntilShown(Lobby);
    }

    private static void LogInElsewhere(Player player)
    {
        Open(player);
        Register(player, "HoaDang27", "sen-hong-9");
        ChooseName(player);

        using var phone = player.OnAnotherDevice();
        phone.Open();
        phone.Click("UILogin/btnLogin");
        phone.Type("UILogin/UILoginPopup/usernameIF", "HoaDang27");
        phone.Type("UILogin/UILoginPopup/passIF", "sen-hong-9");
        phone.Click("UILogin/UILoginPopup/ListButton/btnLogin");
        phone.WaitForText("UILobby/Avatar/imgBoxName/textName", "thuyengiay");

        player.CloseMessage("thiết bị khác");
        player.WaitUntilShown(LogIn);
        player.Wait(20.Seconds());
        phone.Wait(1.Seconds());
        if (phone.Sees("CommandPopup"))
            throw new DrivingException("The first device has thrown the second one out.");
    }

    private static void Maintenance(Player player)
    {
        player.Hub.GameService.Status = EServerStatus.Maintain;
        Open(player);
        player.WaitUntilShown("CommandPopup");
        player.Picture("maintenance");
        player.Hub.GameService.Status = EServerStatus.Busy;
        player.Wait(16.Seconds());
        player.Picture("busy");
        (player.Hub.GameService.Status, player.Hub.GameService.HasSocialLogin) = (EServerStatus.Ready, true);
        player.Patience = 20.Seconds();
        player.WaitUntilHidden("CommandPopup");
        player.WaitUntilShown(SocialLogin);
        player.Picture("open");
        player.Click(FastLogin);
        ChooseName(player);
    }

    private static void Update(Player player)
    {
        player.Hub.GameService.Newest = ("1.1.0", IsNeeded: false);
        Open(player);
        player.WaitUntilShown("ConfirmPopup");
        player.Picture("offered");
        player.Click("ConfirmPopup/btnCancel");
        player.Click(FastLogin);
        ChooseName(player);
        LogOut(player);
        player.WaitUntilShown(LogIn);
        player.Wait(1.Seconds());
        if (player.Sees("ConfirmPopup"))
            throw new DrivingException("Who has declined the update is asked again before the next start.");

        player.Close();
        player.Open();
        player.WaitUntilShown("ConfirmPopup");
        player.Close();

        player.Hub.GameService.Newest = ("1.1.0", IsNeeded: true);
        player.Open();
        player.WaitUntilShown("CommandPopup");
        player.Picture("needed");
        if (player.Sees(Login))
            throw new DrivingException("There is a login behind the news that this client is too old.");
        player.Click("CommandPopup/btnClose");
        player.WaitUntil(() => player.HasQuit, "the program has ended");
    }

    private static void Silence(Player player)
    {
        var service = player.Hub.GameService;
        service.IsSilent = true;
        Open(player);
        player.Patience = 20.Seconds();
        player.CloseMessage("Mất kết nối");
        player.WaitUntilShown("CommandPopup");
        player.Picture("silent");
        service.IsSilent = false;
        player.WaitUntilHidden("CommandPopup");

        service.IsSilent = true;
        player.Click(FastLogin);
        player.CloseMessage("Mất kết nối");
        service.IsSilent = false;
        player.Click(FastLogin);
        ChooseName(player);
    }

    private static void Open(Player player)
    {
        player.Kind = ClientKind.Fishing;
        player.Open();
    }

    private static void Register(Player player, string name, string password)
    {
        player.Hub.Outcomes.Add(new CaptchaLetters("HKLM"));
        player.Hub.Outcomes.Add(new CaptchaLetters("TUVX"));
        player.Click($"{Login}/Content/Footer/btnRegister");
        player.Type($"{Registration}/NickNameInputField", name);
        player.Type($"{Registration}/PassInputField", password);
        player.Type($"{Registration}/PassAgainInputField", password);
        player.Type($"{Registration}/CaptchaIF", "AAAA");
        player.Click($"{Registration}/btnRegister");
        player.CloseMessage("Mã xác nhận không đúng");
        player.Type($"{Registration}/CaptchaIF", "TUVX");
        player.Picture("registration");
        player.Click($"{Registration}/btnRegister");
    }

    private static void ChooseName(Player player)
    {
        player.Type("SetNamePopup/InputField", "ThuyenGiay");
        player.Click("SetNamePopup/btnBack");
        player.WaitUntilShown(Lobby);
        FishingGame.Flat.CloseWheel(player);
    }

    private static void LogOut(Player player)
    {
        player.Click("Lobby/btnBack");
        player.Click("ConfirmPopup/btnAccept");
        player.WaitUntilShown(LogIn);
    }
}
