namespace HoaDang.Bench;

/// <summary>
/// The longest frames that a player has who comes into the lobby, and then into a game for the first time since the start. What
/// the graphics card does with them is left out.
/// </summary>
internal static class LongestFrames
{
    private const int Runs = 5;
    private const string Enter = "click UILogin/btnFastLogin; wait UILobby; run 1";

    public static IEnumerable<Figure> Measure()
    {
        var folder = Directory.CreateTempSubdirectory("longest-frames");
        // The first click brings the game in.
        ClientStart.Play(folder.FullName, $"{Enter}; type SetNamePopup/InputField ThuyenGiay; click SetNamePopup/btnBack; {ClientStart.ClearLobby}; click btnPlayRoom3; run 3");
        var runs = Enumerable.Range(0, Runs)
            .Select(_ => ClientStart.Play(folder.FullName, $"{Enter}; longest; {ClientStart.ClearLobby}; click btnPlayRoom3; wait MenuContainer; run 1; longest")).ToList();
        yield return new("longest-frame-lobby", runs.Select(static run => run[0]).Order().ElementAt(Runs / 2), "ms");
        yield return new("longest-frame-game", runs.Select(static run => run[1]).Order().ElementAt(Runs / 2), "ms");
        folder.Delete(recursive: true);
    }
}
