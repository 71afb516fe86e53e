namespace HoaDang.Protocol;

/// <summary>Names every game of the portal in requests, records, events and histories.</summary>
public enum GAME_CODE
{
    NONE = 0,
    KING_SLOT = 1, // "Thần Thoại", a slot
    FARM = 2, // "Ngộ Không", a slot
    COW_BOY = 3, // "Thần Đèn", a slot
    STAR_SLOT = 4, // "Tiên Cá", a slot
    MINI_SLOT = 5, // "Mini Maya", a small slot
    MINI_POKER = 6, // "Mini Poker", a slot with cards
    TAI_XIU = 7, // "Tài Xỉu", dice
    HIGH_LOW = 8, // "Cao Thấp", higher or lower
    DEZU_VIVIZE = 9, // "Cá Kiếm", the flat fish game
    LUCKY_WHEEL = 10, // "Vòng Quay", the wheel in the lobby
    COW_BOY_2 = 11, // "Cao Bồi", a slot
    FARM_2 = 12, // "Nông Trại", a slot
    ORACLE = 13, // "Sấm Truyền", a slot
    TAI_XIU_2 = 14, // "Xóc Xóc", dice with odd and even
    DEZU_VIVIZE_2 = 15, // "Tiểu Long Ngư", the fish game with depth
    GOD_CARD = 16, // "Ba Cây", three cards
}
