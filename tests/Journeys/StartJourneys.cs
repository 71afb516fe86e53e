using HoaDang.Protocol;
using HoaDang.Stages.Packages;

namespace HoaDang.Journeys;

/// <summary>Starts over a real network, with packages that arrive well or badly.</summary>
internal static class StartJourneys
{
    public static Journey[] All { get; } =
    [
        new("first-start", "packages are fetched, and the lobby opens over real sockets", FirstStart) { Online = true },
        new("sockets-cut", "all sockets break in the lobby and in a game", SocketsCut) { Online = true },
        new("damaged-cache", "packages on the disk are broken; they are fetched again", DamagedCache) { Online = true },
        new("wrong-hash", "the server hands out a broken package, then a good one", WrongHash) { Online = true },
    ];

    private static void FirstStart(Player player)
    {
        player.Open();
        player.WaitUntilShown("ProgressLoading");
        player.Picture("loading");
        player.Patience = TimeSpan.FromSeconds(20);
        player.Click("UILogin/btnFastLogin");
        player.WaitUntilShown("SetNamePopup");
        player.CheckMoney();
        player.Picture("lobby");
    }

    private static void SocketsCut(Player player)
    {
        LoginJourneys.EnterLobby(player);
        player.Patience = TimeSpan.FromSeconds(20);
        player.Hub.Mishaps.CutLinks();
        player.WaitUntil(() => !player.IsLoggedIn, "the link is cut");
        player.WaitUntil(() => player.IsLoggedIn, "the client has logged in again");
        player.WaitUntilHidden("LoadingPopup");
        player.CheckMoney();

        // One click is enough: the game's package lies on this machine.
        player.Click(SlotJourneys.ButtonOf(GAME_CODE.COW_BOY));
        player.Click(SlotJourneys.Spin);
        player.Hub.Mishaps.CutLinks();
        player.WaitUntilOn(SlotJourneys.Spin);
        player.CheckMoney();
        player.Picture("back");
    }

    private static void DamagedCache(Player player)
    {
        player.Open();
        player.Patience = TimeSpan.FromSeconds(20);
        player.WaitUntilShown("UILogin/btnFastLogin");
        player.Close();

        var kept = Directory.GetFiles(((Online)player.Place).PackagesKept);
        foreach (var file in kept)
        {
            var content = File.ReadAllBytes(file);
            content[content.Length / 2] ^= 0xFF;
            File.WriteAllBytes(file, content);
        }

        player.Open();
        player.Patience = TimeSpan.FromSeconds(20);
        player.WaitUntilShown("UILogin/btnFastLogin");
        player.Picture("login");
        if (kept.Length == 0)
            throw new InvalidOperationException("The first start has kept no package, so none was damaged.");
    }

    private static void WrongHash(Player player)
    {
        var file = Path.Combine(((Online)player.Place).PackagesOffered, PackageNames.File("Lobby"));
        var content = File.ReadAllBytes(file);
        File.WriteAllBytes(file, content[..^1000]);
        player.Open();
        player.Patience = TimeSpan.FromSeconds(20);
        player.WaitUntilShown("StartCommandPopup");
        player.Picture("failed");

        File.WriteAllBytes(file, content);
        player.Click("StartCommandPopup/btnAccept");
        player.WaitUntilShown("UILogin/btnFastLogin");
        player.Picture("login");
    }
}
