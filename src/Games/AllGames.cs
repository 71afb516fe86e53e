using HoaDang.Games.Cards;
using HoaDang.Games.Dice;
using HoaDang.Games.Fish.Core;
using HoaDang.Games.Fish.Shell;
using HoaDang.Games.MiniGames;
using HoaDang.Games.Slots;
using HoaDang.Portal.Games;
using HoaDang.Protocol;

namespace HoaDang.Games;

/// <summary>The games of this client.</summary>
public static class AllGames
{
    public static IReadOnlyList<GameModule> Make(ClientKind kind = ClientKind.Portal) =>
    [
        new SlotModule(
            new(GAME_CODE.KING_SLOT, "btnPlayRoom1", kind == ClientKind.Temple ? "TGC" : "Geek", "[OPEN_GAME_KINGSLOT]", static games => games.GameGeekFeature) { Entry = "GeekSlot" },
            kind == ClientKind.Temple ? SlotProfiles.Temple : SlotProfiles.Greek),
        new SlotModule(new(GAME_CODE.FARM, "btnPlayRoom2", "Farm", "[OPEN_GAME_FARM_SLOT]", static games => games.GameFarmFeature) { Entry = "Vorude", StaysLast = true }, SlotProfiles.Farm),
        new SlotModule(new(GAME_CODE.COW_BOY, "btnPlayRoom3", "Cowboy", "[OPEN_GAME_COW_BOY]", static games => games.GameCowboyFeature) { Entry = "Cowboy", StaysLast = true }, SlotProfiles.Cowboy),
        new SlotModule(new(GAME_CODE.STAR_SLOT, "btnPlayRoom4", "StarSlot", "[OPEN_GAME_STAR_SLOT]", static games => games.GameZodevuzFeature) { Entry = "Zodevuz" }, SlotProfiles.Star),
        new MiniPoker(new(GAME_CODE.MINI_POKER, "btnPlayRoomMiniPoker", "MiniGame", "[OPEN_GAME_MINI_POKER]", static games => games.GameMinipokerFeature) { Entry = "MiniPoker", Petal = "ButtonMiniPoker" }),
        new MiniSlot(new(GAME_CODE.MINI_SLOT, "btnPlayRoomMiniSlot", "MiniSlot", "[OPEN_GAME_MINI_SLOT]", static games => games.GameMiniSlotFeature) { Entry = "MiniSlot", Petal = "ButtonMiniSlot" }),
        new SlotModule(new(GAME_CODE.FARM_2, "btnPlayRoom6", "FarmVer2", "[OPEN_GAME_FARM_SLOT_2]", static games => games.GameFarm2Feature) { Entry = "Farm2" }, SlotProfiles.Farm2),
        new SlotModule(new(GAME_CODE.COW_BOY_2, "btnPlayRoom7", "Cowboy2", "[OPEN_GAME_COW_BOY_2]", static games => games.GameCowboy2Feature) { Entry = "Cowboy2" }, SlotProfiles.Cowboy2),
        new SlotModule(new(GAME_CODE.ORACLE, "btnPlayRoom8", "SamTruyen", "[OPEN_GAME_ORACLE]", static games => games.GameOracleFeature) { Entry = "Oracle" }, SlotProfiles.Oracle),
        new FishGame(new(GAME_CODE.DEZU_VIVIZE, "btnPlayRoom5", "Fish2D", "[OPEN_GAME_DEZU_VIVIZE]", static games => games.GameDezuVivizeFeature) { Entry = "DezuVivize" }, FishGameProfile.Fish2D, isAlone: kind == ClientKind.Fishing),
        new FishGame(new(GAME_CODE.DEZU_VIVIZE_2, "btnPlayRoom9", "Fish3D", "[OPEN_GAME_DEZU_VIVIZE_2]", static games => games.GameDezuVivizeFeature), FishGameProfile.Fish3D),
        new DiceGame(new(GAME_CODE.TAI_XIU, "btnPlayRoomTaiXiu", "TaiXiu", "[OPEN_GAME_TAI_XIU]", static games => games.GameTxFeature) { Entry = "TaiXiu", Petal = "ButtonTx", Greets = true }, DiceProfile.TaiXiu),
        new DiceGame(new(GAME_CODE.TAI_XIU_2, "btnXocXoc", "TaiXiu2", "[OPEN_GAME_TAI_XIU_2]", static games => games.GameTaiXiu2Feature) { Petal = "ButtonTx2" }, DiceProfile.XocXoc),
        new CardGame(new(GAME_CODE.GOD_CARD, "btnPlayRoomThreeCard", "ThreeCard", "", static games => games.GameTaiXiu2Feature) { Petal = "ButtonThreeCard" }),
        new HiLo(new(GAME_CODE.HIGH_LOW, "btnPlayRoomMiniHilo", "HiLo", "[OPEN_GAME_HI_LOW]", static games => games.GameHiloFeature) { Entry = "Hilo", Petal = "ButtonHiLo" }),
    ];
}
