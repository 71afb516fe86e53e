using HoaDang.Protocol;
using HoaDang.Protocol.Slots;

namespace HoaDang.PracticeServers.Slots;

/// <summary>The rules of all slot games. Change a number, then look at what <see cref="SlotSimulation"/> makes of it.</summary>
public static class SlotRulebook
{
    public static SlotRules Cowboy { get; } = new()
    {
        PayTable = SlotPayTables.Cowboy,
        Codes = new()
        {
            JoinRoom = HubServerCode.MST_SERVER_COWBOY_JOIN_ROOM,
            Jackpots = HubServerCode.MST_SERVER_COWBOY_GET_JACKPOT_INFO,
            Spin = HubServerCode.MST_SERVER_COWBOY_SPIN,
            Bonus = HubServerCode.MST_SERVER_COWBOY_PLAY_BONUS,
            Winners = HubServerCode.MST_SERVER_COWBOY_GET_JACKPOT_LOG,
            Meter = HubServerCode.MST_SERVER_COWBOY_GET_ACCUMULATE,
        },
        Format = new LineCountFormat(),
        Reels =
        [
            [7, 9, 11, 1, 10, 2, 8, 11, 9, 5, 1, 3, 11, 10, 4, 8, 7, 9, 11, 10, 6, 7, 9, 4, 10, 5, 11, 6, 8, 10],
            [8, 5, 11, 3, 7, 9, 10, 8, 11, 4, 9, 10, 7, 11, 4, 1, 8, 10, 11, 6, 5, 9, 10, 2, 11, 6, 9, 10, 1, 7],
            [5, 10, 11, 9, 7, 6, 10, 11, 9, 2, 3, 8, 4, 10, 5, 11, 1, 8, 10, 6, 9, 11, 7, 1, 10, 9, 11, 7, 8, 4],
            [5, 8, 10, 7, 6, 3, 1, 5, 10, 11, 9, 7, 4, 8, 1, 9, 2, 6, 10, 11, 4, 8, 9, 10, 7, 5, 11, 6, 9, 4],
            [6, 10, 1, 11, 8, 5, 7, 10, 6, 9, 1, 4, 3, 10, 9, 7, 4, 11, 2, 6, 10, 8, 5, 9, 11, 7, 4, 8, 5, 9],
        ],
        FreeReels =
        [
            [8, 2, 7, 5, 4, 1, 10, 8, 3, 7, 6, 5, 8, 11, 4, 7, 9, 6, 5, 4, 8, 10, 6, 7, 11, 5, 9, 1, 6, 4],
            [1, 7, 6, 4, 8, 10, 11, 3, 9, 5, 4, 8, 7, 2, 5, 9, 6, 4, 11, 5, 7, 8, 6, 4, 1, 7, 8, 6, 5, 10],
            [7, 6, 4, 9, 5, 7, 1, 8, 6, 2, 3, 11, 5, 10, 8, 6, 4, 9, 7, 5, 1, 10, 4, 8, 7, 11, 6, 4, 8, 5],
            [4, 6, 8, 5, 9, 10, 4, 6, 5, 7, 11, 8, 1, 4, 6, 2, 7, 5, 3, 11, 8, 7, 6, 4, 9, 5, 1, 8, 7, 10],
            [8, 10, 5, 4, 6, 7, 8, 5, 1, 11, 4, 6, 7, 9, 3, 11, 4, 8, 10, 5, 2, 7, 6, 9, 8, 5, 4, 7, 1, 6],
        ],
        Bonus = new MultipliedPrizes
        {
            MultiplierWeights = [50, 30, 20],
            Prizes = [(50, 30), (100, 35), (150, 20), (200, 10), (500, 5)],
            Places = 12,
            SurePrizes = 3,
            EmptyPercent = 20,
        },
        Meter = new() { SpinsPerItem = 25, SavedPercent = 2, Rate = 3, Period = TimeSpan.FromHours(3) },
    };

    public static SlotRules Cowboy2 { get; } = Cowboy with
    {
        PayTable = SlotPayTables.Cowboy2,
        Codes = new()
        {
            JoinRoom = HubServerCode.MSG_SERVER_COWBOY_2_JOIN_ROOM,
            Jackpots = HubServerCode.MSG_SERVER_COWBOY_2_GET_JACKPOT_INFO,
            Spin = HubServerCode.MSG_SERVER_COWBOY_2_SPIN,
            Bonus = HubServerCode.MSG_SERVER_COWBOY_2_PLAY_BONUS,
            Winners = HubServerCode.MSG_SERVER_COWBOY_2_GET_JACKPOT_LOG,
            Meter = HubServerCode.MSG_SERVER_COWBOY_2_GET_ACCUMULATE,
        },
        Reels =
        [
            [9, 6, 10, 1, 11, 4, 5, 6, 1, 11, 8, 10, 2, 11, 7, 9, 10, 8, 3, 9, 5, 11, 8, 7, 11, 10, 7, 9, 11, 10],
            [7, 11, 9, 6, 11, 9, 4, 10, 11, 9, 5, 1, 8, 7, 11, 10, 9, 11, 10, 6, 8, 5, 3, 10, 7, 8, 1, 10, 11, 2],
            [9, 4, 11, 7, 8, 1, 5, 4, 10, 11, 6, 10, 2, 11, 5, 10, 11, 9, 8, 10, 9, 1, 7, 11, 10, 6, 9, 3, 8, 7],
            [10, 11, 7, 10, 1, 3, 11, 8, 10, 1, 9, 4, 8, 11, 7, 6, 11, 10, 2, 9, 8, 6, 9, 4, 5, 9, 7, 8, 4, 5],
            [11, 2, 8, 6, 9, 8, 11, 3, 4, 10, 1, 4, 10, 6, 7, 9, 5, 11, 7, 9, 6, 5, 8, 11, 5, 9, 7, 4, 1, 10],
        ],
        FreeReels =
        [
            [5, 10, 9, 7, 4, 5, 7, 11, 9, 8, 6, 10, 3, 1, 6, 4, 8, 2, 11, 1, 8, 11, 10, 5, 4, 9, 7, 8, 6, 7],
            [4, 8, 7, 2, 10, 6, 5, 4, 6, 10, 8, 1, 7, 11, 5, 1, 9, 6, 11, 5, 4, 9, 11, 8, 7, 9, 3, 8, 10, 7],
            [7, 1, 8, 4, 10, 9, 2, 7, 9, 6, 11, 7, 9, 6, 5, 11, 7, 4, 8, 11, 3, 5, 9, 10, 6, 8, 10, 4, 5, 8],
            [9, 7, 2, 10, 6, 5, 10, 4, 1, 5, 11, 9, 10, 11, 3, 9, 7, 4, 8, 9, 7, 8, 6, 7, 8, 11, 5, 8, 4, 6],
            [7, 8, 6, 5, 10, 7, 8, 10, 9, 1, 7, 11, 4, 8, 10, 2, 8, 9, 7, 6, 5, 11, 6, 9, 4, 5, 11, 9, 4, 3],
        ],
        Meter = new() { SpinsPerItem = 25, SavedPercent = 4, Rate = 3, PaidPercent = 50, Period = TimeSpan.FromHours(3) },
    };

    public static SlotRules Oracle { get; } = Cowboy2 with
    {
        PayTable = SlotPayTables.Oracle,
        Codes = new()
        {
            JoinRoom = HubServerCode.MSG_SERVER_ORACLE_JOIN_ROOM,
            Jackpots = HubServerCode.MSG_SERVER_ORACLE_GET_JACKPOT_INFO,
            Spin = HubServerCode.MSG_SERVER_ORACLE_SPIN,
            Bonus = HubServerCode.MSG_SERVER_ORACLE_PLAY_BONUS,
            Winners = HubServerCode.MSG_SERVER_ORACLE_GET_JACKPOT_LOG,
            Meter = HubServerCode.MSG_SERVER_ORACLE_GET_ACCUMULATE,
        },
        Reels =
        [
            [7, 9, 3, 8, 9, 10, 8, 1, 10, 5, 11, 8, 10, 4, 2, 1, 10, 8, 6, 11, 10, 4, 6, 7, 8, 6, 5, 10, 4, 6],
            [9, 5, 11, 9, 4, 7, 2, 8, 6, 4, 5, 9, 10, 7, 11, 9, 8, 1, 7, 11, 10, 9, 11, 6, 7, 11, 5, 1, 3, 7],
            [1, 2, 6, 4, 11, 10, 9, 4, 5, 11, 8, 1, 4, 11, 10, 7, 8, 11, 10, 6, 8, 9, 6, 7, 9, 10, 3, 6, 5, 8],
            [7, 9, 10, 8, 11, 1, 4, 9, 6, 4, 8, 10, 6, 11, 8, 10, 3, 6, 1, 5, 7, 11, 9, 8, 10, 5, 9, 2, 4, 7, 5, 11],
            [4, 10, 8, 11, 7, 8, 6, 10, 4, 8, 7, 9, 10, 4, 5, 2, 9, 6, 11, 7, 1, 5, 10, 3, 9, 5, 6, 11, 9, 8, 1],
        ],
        FreeReels =
        [
            [11, 6, 5, 10, 6, 4, 7, 3, 5, 9, 11, 4, 8, 9, 10, 2, 1, 6, 8, 7, 10, 4, 9, 8, 11, 7, 9, 8, 7, 5],
            [7, 6, 8, 10, 9, 6, 8, 1, 11, 4, 3, 8, 7, 5, 10, 2, 7, 10, 5, 9, 11, 4, 6, 7, 11, 8, 1, 4, 9, 5],
            [9, 5, 7, 3, 10, 1, 8, 6, 4, 7, 5, 8, 9, 7, 4, 1, 5, 10, 11, 2, 8, 9, 7, 11, 8, 6, 9, 10, 11, 4, 6],
            [8, 2, 1, 7, 11, 5, 10, 8, 5, 4, 6, 7, 11, 8, 10, 4, 3, 6, 1, 9, 10, 4, 8, 9, 5, 7, 9, 11, 7, 6],
            [5, 9, 4, 8, 11, 10, 8, 7, 1, 4, 11, 6, 8, 7, 11, 6, 2, 4, 10, 9, 3, 1, 7, 9, 5, 7, 10, 5, 9, 6, 8],
        ],
    };

    public static SlotRules Farm { get; } = new()
    {
        PayTable = SlotPayTables.Farm,
        Codes = new()
        {
            JoinRoom = HubServerCode.MST_SERVER_FARM_JOIN_ROOM,
            Jackpots = HubServerCode.MST_SERVER_FARM_GET_JACKPOT_INFO,
            Spin = HubServerCode.MST_SERVER_FARM_SPIN,
            Bonus = HubServerCode.MST_SERVER_FARM_PLAY_BONUS,
            Winners = HubServerCode.MST_SERVER_FARM_GET_JACKPOT_LOG,
        },
        Format = new FarmFormat(),
        Reels =
        [
            [10, 7, 5, 8, 10, 6, 4, 5, 8, 1, 6, 4, 10, 8, 4, 6, 10, 8, 9, 6, 10, 8, 1, 7, 9, 3, 8, 6, 2],
            [5, 9, 4, 5, 6, 9, 8, 7, 5, 9, 7, 10, 8, 7, 10, 9, 2, 10, 9, 5, 7, 1, 10, 6, 9, 4, 7, 3],
            [8, 10, 6, 1, 7, 9, 10, 6, 5, 7, 3, 9, 8, 4, 6, 7, 8, 6, 10, 4, 9, 8, 10, 5, 8, 10, 2, 4],
            [7, 9, 8, 4, 5, 8, 10, 5, 9, 10, 4, 8, 6, 3, 7, 10, 5, 2, 7, 9, 6, 4, 10, 9, 7, 1, 8, 6],
            [9, 6, 8, 9, 5, 4, 8, 2, 6, 10, 7, 1, 4, 3, 8, 4, 9, 10, 5, 6, 10, 7, 8, 5, 7, 9, 10, 1],
        ],
        FreeReels =
        [
            [10, 6, 5, 9, 10, 4, 7, 9, 6, 4, 5, 8, 4, 9, 5, 7, 6, 10, 8, 7, 4, 6, 8, 5, 4, 8, 3, 5, 7],
            [8, 6, 4, 7, 8, 5, 7, 9, 3, 4, 10, 5, 4, 1, 6, 7, 5, 6, 4, 8, 9, 5, 10, 6, 7, 4, 9, 5, 10],
            [6, 9, 5, 1, 8, 9, 5, 6, 10, 4, 7, 5, 4, 3, 9, 6, 10, 7, 4, 5, 6, 4, 7, 5, 8, 4, 10, 8, 7],
            [9, 6, 3, 7, 5, 1, 4, 5, 6, 10, 9, 8, 4, 7, 10, 4, 6, 7, 8, 10, 4, 5, 9, 8, 5, 4, 6, 5, 7],
            [10, 4, 6, 7, 8, 9, 4, 5, 8, 4, 6, 10, 7, 4, 5, 6, 10, 9, 8, 7, 5, 6, 7, 3, 5, 8, 4, 9, 5],
        ],
        Bonus = new MultipliedPrizes
        {
            MultiplierWeights = [50, 30, 20],
            Prizes = [(20, 30), (50, 35), (100, 25), (200, 8), (400, 2)],
            Places = 20,
            SurePrizes = 5,
            EmptyPercent = 12,
            EndsEmpty = true,
        },
    };

    public static SlotRules Farm2 { get; } = Farm with
    {
        PayTable = SlotPayTables.Farm2,
        Codes = new()
        {
            JoinRoom = HubServerCode.MSG_SERVER_FARM_2_JOIN_ROOM,
            Jackpots = HubServerCode.MSG_SERVER_FARM_2_GET_JACKPOT_INFO,
            Spin = HubServerCode.MSG_SERVER_FARM_2_SPIN,
            Bonus = HubServerCode.MSG_SERVER_FARM_2_PLAY_BONUS,
            Winners = HubServerCode.MSG_SERVER_FARM_2_GET_JACKPOT_LOG,
        },
        Reels =
        [
            [8, 4, 1, 8, 10, 1, 6, 3, 8, 4, 5, 2, 9, 7, 4, 6, 8, 10, 7, 6, 10, 5, 9, 10, 8, 4, 9, 8, 6, 10],
            [7, 2, 10, 6, 5, 7, 9, 5, 4, 9, 6, 8, 9, 5, 7, 6, 9, 7, 10, 9, 4, 10, 3, 1, 7, 9, 5, 8, 10],
            [2, 9, 10, 3, 1, 8, 4, 6, 7, 10, 6, 8, 7, 5, 4, 10, 5, 6, 10, 8, 9, 7, 10, 9, 5, 8, 9, 4, 6, 8],
            [9, 10, 7, 8, 2, 9, 6, 10, 4, 6, 8, 9, 10, 4, 1, 6, 4, 5, 8, 7, 5, 9, 7, 10, 6, 8, 5, 7, 3],
            [9, 2, 8, 10, 7, 8, 1, 9, 6, 8, 4, 7, 10, 9, 8, 6, 4, 5, 9, 7, 6, 5, 10, 4, 7, 5, 3, 9, 10, 1],
        ],
        FreeReels =
        [
            [4, 5, 6, 10, 9, 8, 4, 9, 6, 5, 7, 8, 10, 9, 4, 6, 7, 8, 4, 3, 8, 7, 5, 10, 7, 5, 10, 6, 9],
            [9, 7, 10, 5, 4, 9, 6, 10, 4, 6, 9, 4, 5, 6, 10, 8, 7, 5, 9, 8, 6, 1, 8, 3, 7, 8, 4, 7, 5, 10],
            [4, 7, 10, 5, 7, 6, 8, 9, 10, 7, 9, 4, 10, 6, 4, 8, 9, 7, 5, 3, 1, 6, 5, 8, 4, 5, 10, 6, 9, 8],
            [1, 10, 4, 9, 7, 10, 9, 3, 4, 6, 5, 8, 7, 5, 10, 6, 5, 8, 10, 5, 6, 7, 9, 4, 7, 9, 8, 6, 4, 8],
            [4, 8, 5, 7, 9, 4, 6, 7, 8, 5, 4, 10, 6, 9, 5, 10, 9, 3, 7, 10, 6, 8, 9, 4, 8, 6, 5, 7, 10],
        ],
    };

    // Free spins of these two win no further ones: the client would begin the series anew.
    public static SlotRules Star { get; } = new()
    {
        PayTable = SlotPayTables.Star,
        Codes = new()
        {
            JoinRoom = HubServerCode.MST_SERVER_STAR_SLOT_ACCOUNT_INFO,
            Jackpots = HubServerCode.MST_SERVER_STAR_SLOT_JACKPOT_INFO,
            Spin = HubServerCode.MST_SERVER_STAR_SLOT_SPIN_RESULT,
            Bonus = HubServerCode.MST_SERVER_STAR_SLOT_BONUS_RESULT,
            Winners = HubServerCode.MST_SERVER_STAR_SLOT_TOP_TAKE_JACKPOT_INFO,
        },
        Format = new ChosenLinesFormat(),
        Reels =
        [
            [1, 6, 6, 6, 5, 5, 7, 7, 4, 7, 7, 3, 7, 7, 7, 6, 6, 1, 4, 4, 6, 6, 6, 2, 5, 7, 7, 7, 6, 6],
            [1, 6, 6, 5, 5, 6, 6, 5, 5, 3, 5, 5, 6, 6, 6, 7, 7, 2, 5, 5, 5, 6, 6, 1, 7, 5, 5, 4, 4, 4],
            [1, 7, 7, 7, 5, 4, 4, 1, 6, 7, 7, 7, 4, 4, 4, 3, 7, 2, 4, 4, 4, 5, 5, 7, 7, 7, 6, 6, 4, 4],
            [2, 7, 4, 7, 7, 4, 1, 6, 5, 7, 7, 7, 4, 3, 5, 5, 6, 6, 5, 5, 5, 1, 7, 7, 5, 5, 5, 7, 7, 5],
            [1, 5, 5, 7, 6, 6, 7, 2, 4, 4, 4, 7, 7, 7, 1, 7, 7, 7, 5, 6, 6, 6, 3, 6, 6, 7, 7, 6, 6, 6],
        ],
        FreeReels =
        [
            [1, 7, 4, 4, 5, 5, 5, 7, 7, 7, 3, 6, 6, 5, 5, 5, 4, 4, 5, 5, 4, 4, 4, 1, 5, 7, 6, 4, 4, 4],
            [1, 6, 6, 6, 5, 5, 6, 6, 6, 4, 4, 6, 6, 6, 3, 7, 5, 6, 5, 5, 4, 4, 1, 5, 4, 4, 7, 7, 5, 5],
            [3, 7, 7, 4, 7, 7, 6, 6, 5, 1, 6, 6, 6, 7, 7, 5, 5, 5, 4, 4, 1, 6, 6, 7, 7, 4, 7, 7, 6, 6],
            [3, 7, 7, 6, 6, 5, 5, 6, 6, 7, 7, 6, 6, 1, 6, 4, 4, 4, 6, 7, 7, 7, 1, 6, 7, 7, 5, 5, 5, 6],
            [3, 7, 7, 5, 5, 6, 6, 6, 7, 7, 1, 7, 7, 7, 4, 4, 5, 7, 5, 5, 5, 1, 6, 6, 6, 4, 4, 7, 7, 5],
        ],
        Bonus = new KeysAndChests
        {
            CoinPrizes = [(10, 30), (25, 45), (50, 25)],
            ChestPrizes = [(50, 40), (75, 40), (100, 20)],
            ChestPercent = 15,
            KeyPercent = 22,
            Places = 20,
        },
    };

    public static SlotRules Greek { get; } = new()
    {
        PayTable = SlotPayTables.Greek,
        Codes = new()
        {
            JoinRoom = HubServerCode.MST_SERVER_VQR_ACCOUNT_INFO,
            Jackpots = HubServerCode.MST_SERVER_VQR_JACKPOT_INFO,
            Spin = HubServerCode.MST_SERVER_VQR_SPIN_RESULT,
            Bonus = HubServerCode.MST_SERVER_VQR_BONUS_RESULT,
            Winners = HubServerCode.MST_SERVER_VQR_TOP_TAKE_JACKPOT_INFO,
        },
        Format = new ChosenLinesFormat(),
        Reels =
        [
            [1, 5, 5, 7, 7, 7, 6, 6, 6, 2, 6, 7, 4, 4, 4, 1, 6, 6, 6, 7, 5, 5, 3, 5, 5, 6, 6, 6, 5, 5],
            [1, 6, 6, 5, 5, 5, 4, 2, 7, 7, 7, 6, 6, 7, 3, 7, 7, 4, 4, 5, 5, 5, 6, 6, 6, 1, 6, 6, 6, 5],
            [1, 5, 5, 6, 6, 7, 5, 5, 3, 5, 5, 5, 7, 7, 7, 1, 6, 6, 6, 4, 4, 4, 6, 6, 2, 7, 7, 6, 6, 6],
            [2, 6, 7, 7, 7, 5, 5, 4, 4, 4, 3, 7, 7, 4, 6, 1, 6, 6, 6, 5, 6, 5, 1, 4, 4, 5, 5, 5, 6, 5],
            [3, 7, 2, 7, 5, 7, 7, 5, 4, 6, 6, 6, 4, 4, 4, 7, 7, 5, 5, 1, 4, 7, 7, 5, 5, 6, 1, 7, 5, 7, 6, 6, 6],
        ],
        FreeReels =
        [
            [3, 5, 5, 4, 4, 4, 6, 6, 6, 5, 5, 5, 1, 6, 6, 6, 5, 6, 6, 5, 5, 5, 7, 7, 1, 6, 7, 6, 5, 5],
            [1, 6, 6, 6, 5, 6, 5, 5, 4, 4, 3, 5, 4, 5, 5, 6, 6, 7, 1, 5, 5, 6, 5, 5, 6, 6, 6, 7, 7, 7],
            [3, 5, 7, 6, 6, 6, 5, 5, 5, 6, 1, 5, 7, 7, 5, 5, 6, 6, 1, 6, 6, 6, 7, 4, 4, 4, 5, 5, 5, 6],
            [3, 5, 6, 6, 6, 7, 7, 7, 6, 1, 7, 6, 6, 6, 7, 7, 4, 4, 4, 5, 5, 1, 5, 5, 5, 6, 6, 6, 4, 4],
            [3, 4, 4, 4, 5, 5, 5, 4, 4, 4, 7, 7, 7, 1, 4, 4, 5, 5, 6, 7, 7, 6, 6, 6, 1, 5, 5, 7, 7, 7, 4, 4, 7],
        ],
        Bonus = new KeysAndChests
        {
            CoinPrizes = [(10, 30), (25, 45), (50, 25)],
            ChestPrizes = [(50, 40), (75, 40), (100, 20)],
            ChestPercent = 25,
            KeyPercent = 20,
            Places = 18,
        },
    };

    public static IReadOnlyList<SlotRules> All { get; } = [Cowboy, Cowboy2, Oracle, Farm, Farm2, Star, Greek];
}
