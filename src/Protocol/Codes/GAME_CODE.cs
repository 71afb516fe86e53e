namespace HoaDang.Protocol;

/// <summary>Names every game of the portal in requests, records, events and histories.</summary>
public enum GAME_CODE
{
    NONE = 0,
    KING_SLOT = 1,
    FARM = 2,
    COW_BOY = 3,
    STAR_SLOT = 4,
    MINI_SLOT = 5,
    MINI_POKER = 6,
    TAI_XIU = 7,
    HIGH_LOW = 8,
    DEZU_VIVIZE = 9,
    LUCKY_WHEEL = 10,
    COW_BOY_2 = 11,
    FARM_2 = 12,
    ORACLE = 13,
    TAI_XIU_2 = 14,
    DEZU_VIVIZE_2 = 15,
    GOD_CARD = 16,
}
