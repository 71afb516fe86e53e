namespace HoaDang.Protocol;

/// <summary>The kinds of rooms in both fish games.</summary>
public enum FishRoomType
{
    NONE = 0,
    ROOM_TYPE_1 = 1,
    ROOM_TYPE_2 = 2,
    ROOM_TYPE_3 = 3,
    BOSS = 4,
    OFFLINE = 5,
}
