namespace HoaDang.PracticeServers.Fish;

/// <summary>How a kind of fish swims, and what it pays.</summary>
/// <param name="Multiple">How many times the price of the bullet it pays.</param>
/// <param name="Speed">In units of the canvas per second.</param>
/// <param name="School">How many swim together at the most.</param>
/// <param name="Weight">How often it comes, beside the others.</param>
public sealed record FishKind(int Type, int Multiple, int Speed, int School, int Weight, SeaWay Way = SeaWay.Across)
{
    public const int Electric = 15;
    public const int Jackpot = 100;
    public const int TreasureCrab = 110;
    public const int GoldToad = 115;

    /// <summary>All that swim in every room.</summary>
    public static IReadOnlyList<FishKind> All { get; } =
    [
        new(1, 2, 110, 8, 12),
        new(2, 3, 80, 6, 8),
        new(3, 4, 70, 5, 8),
        new(4, 5, 55, 2, 8),
        new(5, 6, 70, 2, 8),
        new(6, 7, 45, 2, 7),
        new(7, 8, 100, 2, 7),
        new(8, 10, 60, 1, 8),
        new(9, 12, 55, 1, 6, SeaWay.Low),
        new(10, 15, 60, 1, 8),
        new(11, 18, 40, 1, 9, SeaWay.Up),
        new(12, 25, 80, 1, 14, SeaWay.Flat),
        new(13, 30, 170, 1, 20, SeaWay.Flat),
        new(14, 40, 100, 1, 14, SeaWay.Flat),
        new(Electric, 50, 90, 1, 12, SeaWay.Middle),
        new(16, 60, 90, 1, 12, SeaWay.Flat),
        new(17, 100, 60, 1, 8, SeaWay.Flat),
    ];

    /// <summary>Whoever catches it takes the room's jackpot, or his gun's share of it.</summary>
    public static FishKind JackpotFish { get; } = new(Jackpot, 0, 70, 1, 0, SeaWay.Round);

    /// <summary>Brings an item along with its coins.</summary>
    public static FishKind Crab { get; } = new(TreasureCrab, 200, 50, 1, 0, SeaWay.Round);

    /// <summary>Pays again and again, and swims on.</summary>
    public static FishKind Toad { get; } = new(GoldToad, 5, 60, 1, 0, SeaWay.Round);

    /// <summary>A room holds no more of it at once.</summary>
    public int Most => School > 1 ? 2 * School : Multiple < 40 ? 2 : 1;

    /// <summary>Whether it comes by itself, swims in large rounds, and doesn't leave with the others.</summary>
    public bool IsPrize => Way == SeaWay.Round;
}

/// <summary>Where in the sea a fish swims.</summary>
public enum SeaWay
{
    Across,
    Low,
    Up,
    Flat,
    Middle,
    Round,
}
