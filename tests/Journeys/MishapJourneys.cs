using HoaDang.Protocol;
using HoaDang.Stages.Timing;

namespace HoaDang.Journeys;

/// <summary>Servers and links on a bad day: the player is told, or notices nothing, and can go on.</summary>
internal static class MishapJourneys
{
    private const string QuickPlay = "UILogin/btnFastLogin";

    public static Journey[] All { get; } =
    [
        new("login-late", "the login is answered late", LoginLate),
        new("login-twice", "the login is answered twice", LoginTwice),
        new("login-never", "the login isn't answered; the player tries again", LoginNever),
        new("login-cut", "the link breaks during the login", LoginCut),
        new("lobby-cut-minute", "the link is gone for a minute", CutForAMinute),
    ];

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

    private static void CutForAMinute(Player player)
    {
        LoginJourneys.EnterLobby(player);
        player.Hub.Mishaps.IsUnreachable = true;
        player.Hub.Mishaps.CutLinks();
        player.Wait(60.Seconds());
        player.WaitUntilShown("CommandPopup");
        player.Picture("minute");

        player.Hub.Mishaps.IsUnreachable = false;
        player.Wait(20.Seconds());
        player.Click("CommandPopup/btnClose");
        player.CheckMoney();
        player.Picture("back");
    }

    private static void ChooseName(Player player)
    {
        player.Type("SetNamePopup/InputField", "ThuyenGiay");
        player.Click("SetNamePopup/btnBack");
        player.WaitUntilHidden("SetNamePopup");
        player.CheckMoney();
        player.Picture("lobby");
    }
}
