namespace HoaDang.Bench;

/// <summary>The program's own memory after a tour of all fifteen games.</summary>
internal static class TourMemory
{
    private const string Enter = "click UILogin/btnFastLogin; wait UILobby; run 1; type SetNamePopup/InputField ThuyenGiay; click SetNamePopup/btnBack; run 1; click NotifyEventPopup/btnClose";

    private static readonly string[] Slots = ["2", "3", "4", "7", "6", "8"];
    private static readonly string[] FishGames = ["5", "9"];

    public static IEnumerable<Figure> Measure()
    {
        var folder = Directory.CreateTempSubdirectory("tour-memory");
        string[] steps =
        [
            Enter,
            "wait PanelMinigame/TaiXiu; run 1; click PanelMinigame/TaiXiu/Game/BG/btnClose", // It opens by itself.
            "click btnXocXoc; wait PanelMinigame/TaiXiu2; run 2; click PanelMinigame/TaiXiu2/Game/BG/btnClose",
            "click btnPlayRoomThreeCard; wait PanelMinigame/ThreeCard; run 2; click PanelMinigame/ThreeCard/btnClose",
            "click btnPlayRoomMiniPoker; wait MiniPoker/BtnClose; run 2; click MiniPoker/BtnClose",
            "click btnPlayRoomMiniSlot; wait MiniSlot/Bg/ButtonClose; run 2; click MiniSlot/Bg/ButtonClose",
            "click btnPlayRoomMiniHilo; wait HiLo/Game/Close; run 2; click HiLo/Game/Close",
            "click btnPlayRoom1; wait SelectRoom/ButtonRoom1; run 1; click SelectRoom/ButtonRoom1; run 3; press Escape; wait UILobby; run 1",
            .. Slots.Select(static room => $"click Scroll View/Viewport/Content/btnPlayRoom{room}; wait MenuContainer; run 3; press Escape; wait UILobby; run 1"),
            .. FishGames.Select(static room => $"click btnPlayRoom{room}; wait GroupButton/BtnShopCashIn; run 1; click LuckySpin/btnClose; click Content/btnPlayRoom1; wait imgJackpot/jackpotValue; run 5; press Escape; wait GroupButton/BtnShopCashIn; run 1; press Escape; click ConfirmPopup/btnAccept; wait UILobby; run 1"),
        ];
        yield return new("tour-memory", ClientStart.Play(folder.FullName, string.Join("; ", steps) + "; run 35; memory")[^1], "MB");
        folder.Delete(recursive: true);
    }
}
