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
            new(1, 100, 500, 0),
            new(4, 60, 250, 1_000),
            new(5, 50, 200, 800),
            new(6, 40, 150, 600),
            new(7, 25, 100, 400),
            new(8, 20, 80, 300),
            new(9, 15, 50, 150),
            new(10, 12, 40, 120),
            new(11, 10, 30, 100),
        ],
        JackpotSymbol = 1,
        FreeSymbol = 2,
        FreeSpins = [8, 12, 20],
        BonusSymbol = 3,
        BonusMultipliers = [[1, 2, 3], [2, 3, 4], [3, 4, 5]],
    };
}
