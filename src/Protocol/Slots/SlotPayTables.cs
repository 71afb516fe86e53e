namespace HoaDang.Protocol.Slots;

/// <summary>The pay tables of all slot games.</summary>
public static class SlotPayTables
{
    public static SlotPayTable Cowboy { get; } = new()
    {
        Game = GAME_CODE.COW_BOY,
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

    /// <summary>The mermaid stands for the other symbols, too.</summary>
    public static SlotPayTable Star { get; } = new()
    {
        Game = GAME_CODE.STAR_SLOT,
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
}
