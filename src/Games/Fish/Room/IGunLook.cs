namespace HoaDang.Games.Fish.Room;

/// <summary>How the guns of a fish game look; what they do is the same in both.</summary>
internal interface IGunLook
{
    /// <summary>Shows another gun.</summary>
    void Show(int gun);

    /// <summary>Shows what a shot looks like some seconds after it.</summary>
    void Flash(float age);
}
