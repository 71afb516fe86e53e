using HoaDang.Games;
using HoaDang.Games.Slots;
using HoaDang.Protocol.Slots;

namespace HoaDang.Bench.Slots;

/// <summary>
/// The time from the click in the lobby until a slot game that was played before is on the screen; the slowest of all. And how many
/// frames of all openings lacked a picture.
/// </summary>
internal static class SlotOpening
{
    private const string Enter = "click UILogin/btnFastLogin; wait UILobby";

    public static IEnumerable<Figure> Measure()
    {
        var folder = Directory.CreateTempSubdirectory("slot-open");
        ClientStart.Measure(folder.FullName, $"{Enter}; type SetNamePopup/InputField ThuyenGiay; click SetNamePopup/btnBack; run 1");
        var games = new List<(string Name, double Time)>();
        var gaps = 0.0;
        foreach (var game in AllGames.Make().OfType<SlotModule>())
        {
            var first = game.Profile.FirstRoom == RoomOpener.Player ? "SelectRoom" : "MenuContainer";
            var open = $"click Scroll View/Viewport/Content/{game.Row.Button}; wait {first}";
            gaps += ClientStart.Play(folder.FullName, $"{Enter}; {ClientStart.ClearLobby}; gaps; {open}; run 3; gaps")[^1];
            games.Add((game.Row.Package, ClientStart.Median(3, () => ClientStart.Measure(folder.FullName, $"{Enter}; {ClientStart.ClearLobby}", open))));
        }

        folder.Delete(recursive: true);
        var (name, time) = games.MaxBy(game => game.Time);
        Console.Error.WriteLine($"{name} opens last of all slot games.");
        yield return new("slot-open", time, "ms");
        yield return new("slot-gaps", gaps, "frames");
    }
}
