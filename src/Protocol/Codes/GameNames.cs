/*
 * Maps each game's code to its Vietnamese title through a single switch that keeps no state.
 */
namespace HoaDang.Protocol;

/// <summary>What players call the games.</summary>
public static class GameNames
{
    /// <summary>
    /// A code without an arm doesn't throw but comes back as its enum text: NONE gives "NONE", an
    /// undefined 17 gives "17". So a new game shows its raw identifier until it has an arm here.
    /// </summary>
    public static string Of(GAME_CODE game) => game switch
    {
        GAME_CODE.KING_SLOT => "Thần Thoại",
        GAME_CODE.FARM => "Ngộ Không",
        GAME_CODE.COW_BOY => "Thần Đèn",
        GAME_CODE.STAR_SLOT => "Tiên Cá",
        GAME_CODE.MINI_SLOT => "Mini Maya",
        GAME_CODE.MINI_POKER => "Mini Poker",
        GAME_CODE.TAI_XIU => "Tài Xỉu",
        GAME_CODE.HIGH_LOW => "Cao Thấp",
        GAME_CODE.DEZU_VIVIZE => "Cá Kiếm",
        GAME_CODE.LUCKY_WHEEL => "Vòng Quay",
        GAME_CODE.COW_BOY_2 => "Cao Bồi",
        GAME_CODE.FARM_2 => "Nông Trại",
        GAME_CODE.ORACLE => "Sấm Truyền",
        GAME_CODE.TAI_XIU_2 => "Xóc Xóc",
        GAME_CODE.DEZU_VIVIZE_2 => "Tiểu Long Ngư",
        GAME_CODE.GOD_CARD => "Ba Cây",
        _ => game.ToString(),
    };
}
