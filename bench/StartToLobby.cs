namespace HoaDang.Bench;

/// <summary>
/// The time from the start of the client until a player who has been here before, and clicks as soon as possible, can use
/// the lobby.
/// </summary>
internal static class StartToLobby
{
    private const string Enter = "click UILogin/btnFastLogin; wait UILobby";

    public static IEnumerable<Figure> Measure()
    {
        var folder = Directory.CreateTempSubdirectory("start-to-lobby");
        ClientStart.Measure(
            folder.FullName, $"{Enter}; type SetNamePopup/InputField ThuyenGiay; click SetNamePopup/btnBack; run 1");
        yield return new("start-to-lobby", ClientStart.Median(5, () => ClientStart.Measure(folder.FullName, Enter)), "ms");
        folder.Delete(recursive: true);
    }
}
