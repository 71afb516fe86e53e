namespace HoaDang.Protocol.Slots;

/// <summary>The pay tables of all slot games.</summary>
public static class SlotPayTables
{
    public static SlotPayTable Cowboy { get; } = new()
    {
        Game = GAME_CODE.COW_BOY,
        Codes = SlotCodes.Cowboy,
        Lines = Paylines.Cowboy,
        Prizes =
        [
            new(1, 200, 1_000, 0),
            new(4, 100, 500, 2_500),
            new(5, 80, 400, 2_000),
            new(6, 60, 300, 1_200),
            new(7, 50, 200, 800),
            new(8, 40, 150, 600),
            new(9, 30, 100, 300),
            new(10, 20, 60, 200),
            new(11, 15, 50, 150),
        ],
        JackpotSymbol = 1,
        FreeSymbol = 2,
        FreeSpins = [8, 12, 20],
        BonusSymbol = 3,
        BonusMultipliers = [[1, 2, 3], [2, 3, 4], [3, 4, 5]],
    };

    /// <summary>The best symbols pay more than at "Thần Đèn", the small ones less.</summary>
    public static SlotPayTable Cowboy2 { get; } = Cowboy with
    {
        Game = GAME_CODE.COW_BOY_2,
        Codes = SlotCodes.Cowboy2,
        Prizes =
        [
            new(1, 250, 1_500, 0),
            new(4, 150, 750, 4_000),
            new(5, 100, 450, 2_500),
            new(6, 70, 300, 1_200),
            new(7, 45, 180, 700),
            new(8, 35, 140, 500),
            new(9, 25, 90, 300),
            new(10, 20, 60, 200),
            new(11, 15, 50, 150),
        ],
        FreeSpins = [10, 15, 25],
    };

    /// <summary>The owl stands for the other symbols, too.</summary>
    public static SlotPayTable Oracle { get; } = Cowboy with
    {
        Game = GAME_CODE.ORACLE,
        Codes = SlotCodes.Oracle,
        Prizes =
        [
            new(1, 60, 300, 0),
            new(4, 25, 100, 500),
            new(5, 20, 80, 400),
            new(6, 12, 50, 250),
            new(7, 10, 35, 150),
            new(8, 8, 30, 100),
            new(9, 5, 20, 100),
            new(10, 4, 15, 50),
            new(11, 3, 10, 40),
        ],
        WildSymbol = 1,
        FreeSpins = [10, 15, 20],
    };

    /// <summary>The Monkey King grows over his reel, and stays through free spins.</summary>
    public static SlotPayTable Farm { get; } = Cowboy with
    {
        Game = GAME_CODE.FARM,
        Codes = SlotCodes.Farm,
        BonusPlaces = 20,
        Lines = Paylines.Farm,
        Prizes =
        [
            new(1, 30, 150, 0),
            new(4, 15, 50, 250),
            new(5, 10, 40, 150),
            new(6, 8, 25, 100),
            new(7, 5, 18, 60),
            new(8, 3, 10, 35),
            new(9, 2, 8, 25),
            new(10, 2, 6, 20),
        ],
        WildSymbol = 1,
        GrowingReels = [2, 3, 4],
    };

    /// <summary>The cow does as the Monkey King; small prizes come more often.</summary>
    public static SlotPayTable Farm2 { get; } = Farm with
    {
        Game = GAME_CODE.FARM_2,
        Codes = SlotCodes.Farm2,
        Prizes =
        [
            new(1, 25, 120, 0),
            new(4, 12, 50, 200),
            new(5, 10, 35, 120),
            new(6, 8, 25, 100),
            new(7, 6, 18, 60),
            new(8, 5, 15, 50),
            new(9, 3, 10, 35),
            new(10, 3, 8, 25),
        ],
        FreeSpins = [10, 15, 20],
    };

    /// <summary>The mermaid stands for the other symbols, too.</summary>
    public static SlotPayTable Star { get; } = new()
    {
        Game = GAME_CODE.STAR_SLOT,
        Codes = SlotCodes.Star,
        FirstRoom = RoomOpener.Client,
        BonusPlaces = 20,
        Lines = Paylines.Star,
        Prizes =
        [
            new(1, 15, 100, 0),
            new(4, 8, 40, 250),
            new(5, 5, 20, 100),
            new(6, 3, 12, 50),
            new(7, 2, 8, 30),
        ],
        JackpotSymbol = 1,
        WildSymbol = 1,
        FreeSymbol = 2,
        FreeSpins = [8, 12, 20],
        BonusSymbol = 3,
        BonusMultipliers = [[1], [2], [3]],
    };

    public static SlotPayTable Greek { get; } = new()
    {
        Game = GAME_CODE.KING_SLOT,
        Codes = SlotCodes.Greek,
        FirstRoom = RoomOpener.Player,
        BonusPlaces = 18,
        Lines = Paylines.Star,
        Prizes =
        [
            new(1, 20, 200, 0),
            new(4, 10, 50, 500),
            new(5, 5, 30, 200),
            new(6, 3, 20, 100),
            new(7, 2, 10, 50),
        ],
        JackpotSymbol = 1,
        FreeSymbol = 2,
        FreeSpins = [8, 12, 20],
        BonusSymbol = 3,
        BonusMultipliers = [[1], [2], [3]],
    };
}
