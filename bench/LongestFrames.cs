namespace HoaDang.Bench;

/// <summary>
/// The longest frames that a player has who comes into the lobby, and then into a game for the first time since the start: a slot
/// game, and the fish game with its lobby and a room. What the graphics card does with them is left out.
/// </summary>
internal static class LongestFrames
{
    private const int Runs = 7;
    private const string Enter = "click UILogin/btnFastLogin; wait UILobby; run 1";
    private const string EnterSea = "click btnPlayRoom5; wait GroupButton/BtnShopCashIn; run 1";
    private const string CloseWheel = "click LuckySpin/btnClose; run 1";
    private const string BuyCoins =
        "click GroupButton/BtnShopCashIn/btnShopCashIn; click ShopPopup/Change/btn100K; click ShopPopup/Change/btnAccept; click ConfirmPopup/btnAccept; run 1";

    public static IEnumerable<Figure> Measure()
    {
        var folder = Directory.CreateTempSubdirectory("longest-frames");
        ClientStart.Play(folder.FullName, $"{Enter}; type SetNamePopup/InputField ThuyenGiay; click SetNamePopup/btnBack; {ClientStart.ClearLobby}; {EnterSea}; {CloseWheel}; {BuyCoins}");

        var slot = Play("click btnPlayRoom3; wait MenuContainer; run 1; longest");
        var sea = Play($"{EnterSea}; longest; {CloseWheel}; click Content/btnPlayRoom1; wait imgJackpot/jackpotValue; run 1; longest");
        yield return new("longest-frame-lobby", Usual(slot.Concat(sea), 0), "ms");
        yield return new("longest-frame-game", Usual(slot, 1), "ms");
        yield return new("longest-frame-fish-lobby", Usual(sea, 1), "ms");
        yield return new("longest-frame-fish-room", Usual(sea, 2), "ms");
        folder.Delete(recursive: true);

        List<double[]> Play(string steps) =>
            [.. Enumerable.Range(0, Runs).Select(_ => ClientStart.Play(folder.FullName, $"{Enter}; longest; {ClientStart.ClearLobby}; {steps}"))];
    }

    /// <summary>What the middle one of the runs had.</summary>
    private static double Usual(IEnumerable<double[]> runs, int part)
    {
        double[] times = [.. runs.Select(run => run[part]).Order()];
        return times[times.Length / 2];
    }
}
