namespace HoaDang.Protocol;

/// <summary>The bet level of a mini game.</summary>
public enum MINI_ROOM_TYPE
{
    NONE = 0,
    ROOM_1 = 1,
    ROOM_2 = 2,
    ROOM_3 = 3,
    ROOM_4 = 4,
    ROOM_5 = 5,
}
