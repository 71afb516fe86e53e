using HoaDang.Protocol;
using HoaDang.Protocol.Records;

namespace HoaDang.Portal.Lobby;

/// <summary>A game as the lobby offers it.</summary>
/// <param name="Button">Its button; what that shows beside the picture (jackpots, a mark for events) is the template's choice.</param>
/// <param name="Package">What must be on the device before it opens.</param>
/// <param name="Tag">The link of a banner that leads to it.</param>
/// <param name="Switch">The server's word on whether it is open.</param>
public sealed record LobbyGame(GAME_CODE Code, string Button, string Package, string Tag, Func<VersionGame, FEATURE_STATUS> Switch)
{
    /// <summary>All games. Jackpots of the same size are listed in the opposite order.</summary>
    public static IReadOnlyList<LobbyGame> All { get; } =
    [
        new(GAME_CODE.KING_SLOT, "btnPlayRoom1", "Geek", "[OPEN_GAME_KINGSLOT]", static games => games.GameGeekFeature) { Entry = "GeekSlot" },
        new(GAME_CODE.FARM, "btnPlayRoom2", "Farm", "[OPEN_GAME_FARM_SLOT]", static games => games.GameFarmFeature) { Entry = "Vorude", StaysLast = true },
        new(GAME_CODE.COW_BOY, "btnPlayRoom3", "Cowboy", "[OPEN_GAME_COW_BOY]", static games => games.GameCowboyFeature) { Entry = "Cowboy", StaysLast = true },
        new(GAME_CODE.STAR_SLOT, "btnPlayRoom4", "StarSlot", "[OPEN_GAME_STAR_SLOT]", static games => games.GameZodevuzFeature) { Entry = "Zodevuz" },
        new(GAME_CODE.MINI_POKER, "btnPlayRoomMiniPoker", "MiniGame", "[OPEN_GAME_MINI_POKER]", static games => games.GameMinipokerFeature) { Entry = "MiniPoker", IsFloating = true },
        new(GAME_CODE.MINI_SLOT, "btnPlayRoomMiniSlot", "MiniSlot", "[OPEN_GAME_MINI_SLOT]", static games => games.GameMiniSlotFeature) { Entry = "MiniSlot", IsFloating = true },
        new(GAME_CODE.FARM_2, "btnPlayRoom6", "FarmVer2", "[OPEN_GAME_FARM_SLOT_2]", static games => games.GameFarm2Feature) { Entry = "Farm2" },
        new(GAME_CODE.COW_BOY_2, "btnPlayRoom7", "Cowboy2", "[OPEN_GAME_COW_BOY_2]", static games => games.GameCowboy2Feature) { Entry = "Cowboy2" },
        new(GAME_CODE.ORACLE, "btnPlayRoom8", "SamTruyen", "[OPEN_GAME_ORACLE]", static games => games.GameOracleFeature) { Entry = "Oracle" },
        new(GAME_CODE.DEZU_VIVIZE, "btnPlayRoom5", "Fish2D", "[OPEN_GAME_DEZU_VIVIZE]", static games => games.GameDezuVivizeFeature) { Entry = "DezuVivize" },
        new(GAME_CODE.DEZU_VIVIZE_2, "btnPlayRoom9", "Fish3D", "[OPEN_GAME_DEZU_VIVIZE_2]", static games => games.GameDezuVivizeFeature),
        new(GAME_CODE.TAI_XIU, "btnPlayRoomTaiXiu", "TaiXiu", "[OPEN_GAME_TAI_XIU]", static games => games.GameTxFeature) { Entry = "TaiXiu", IsFloating = true },
        new(GAME_CODE.TAI_XIU_2, "btnXocXoc", "TaiXiu2", "[OPEN_GAME_TAI_XIU_2]", static games => games.GameTaiXiu2Feature) { IsFloating = true },
        new(GAME_CODE.GOD_CARD, "btnPlayRoomThreeCard", "ThreeCard", "", static games => games.GameTaiXiu2Feature) { IsFloating = true },
        new(GAME_CODE.HIGH_LOW, "btnPlayRoomMiniHilo", "HiLo", "[OPEN_GAME_HI_LOW]", static games => games.GameHiloFeature) { Entry = "Hilo", IsFloating = true },
    ];

    /// <summary>Its entry in the lists of jackpots and winners, of which it may be in one only.</summary>
    public string? Entry { get; init; }

    /// <summary>Whether its jackpot stands behind the others, however large it is.</summary>
    public bool StaysLast { get; init; }

    /// <summary>Whether it opens as a window over any screen.</summary>
    public bool IsFloating { get; init; }

    public static LobbyGame Of(GAME_CODE code) => All.First(game => game.Code == code);
}
