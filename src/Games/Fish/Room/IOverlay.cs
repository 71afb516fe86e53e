namespace HoaDang.Games.Fish.Room;

/// <summary>Lies over the lobby or a room of a fish game until the player puts it away.</summary>
public interface IOverlay
{
    /// <summary>Puts it away for the back key; false if it isn't open.</summary>
    bool CheckHide();
}
