using HoaDang.Protocol;

namespace HoaDang.Portal.Slots;

/// <summary>What a slot game asks of the portal around it.</summary>
public interface ISlotHost
{
    void LoadScreenLobby();

    /// <summary>Opens the shop where coins are bought.</summary>
    void OpenCashIn();

    /// <summary>Tells about the game's event, if it has one.</summary>
    void ShowEvent(GAME_CODE game);

    /// <summary>Covers the screen until an answer comes; after a while the action runs instead.</summary>
    void ShowMiniLoading(Action timedOut);

    void HideMiniLoading();
}
