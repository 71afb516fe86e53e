using HoaDang.Games;
using HoaDang.Games.Slots;
using HoaDang.Protocol;

namespace HoaDang.Bench.Slots;

/// <summary>The time from the click in the lobby until a slot game that was played before is on the screen; the slowest of all.</summary>
internal static class SlotOpening
{
    private const string Enter = "click UILogin/btnFastLogin; wait UILobby";

    public static IEnumerable<Figure> Measure()
    {
        var folder = Directory.CreateTempSubdirectory("slot-open");
        ClientStart.Measure(folder.FullName, $"{Enter}; type SetNamePopup/InputField ThuyenGiay; click SetNamePopup/btnBack; run 1");
        var games = new List<(string Name, double Time)>();
        // "Thần Thoại" begins with the choice of a room.
        foreach (var game in AllGames.Make().OfType<SlotModule>().Where(static game => game.Code != GAME_CODE.KING_SLOT))
        {
            var click = $"click Scroll View/Viewport/Content/{game.Row.Button}";
            var open = $"{click}; wait MenuContainer";

            // The first click brings the game in.
            ClientStart.Measure(folder.FullName, $"{Enter}; {ClientStart.ClearLobby}; {click}; run 3; {open}");
            games.Add((game.Row.Package, ClientStart.Median(3, () => ClientStart.Measure(folder.FullName, $"{Enter}; {ClientStart.ClearLobby}", open))));
        }

        folder.Delete(recursive: true);
        var (name, time) = games.MaxBy(game => game.Time);
        Console.Error.WriteLine($"{name} opens last of all slot games.");
        yield return new("slot-open", time, "ms");
    }
}
