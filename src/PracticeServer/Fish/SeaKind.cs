using HoaDang.Protocol.Fish;

namespace HoaDang.PracticeServers.Fish;

/// <summary>How a kind of fish lives in the practice server's sea, and what it pays.</summary>
/// <param name="Name">What quests call it; prize fish have none.</param>
/// <param name="Multiple">How many times the price of the bullet it pays.</param>
/// <param name="School">How many swim together at the most.</param>
/// <param name="Weight">How often it comes, beside the others.</param>
public sealed record SeaKind(int Type, string Name, int Multiple, int School, int Weight, SeaWay Way = SeaWay.Across)
{
    private static readonly Dictionary<int, SeaKind> Known = ((SeaKind[])
    [
        new(1, "cá cơm", 2, 8, 12),
        new(2, "cá hề", 3, 6, 8),
        new(3, "cá thần tiên", 4, 5, 8),
        new(4, "cá nóc", 5, 2, 8),
        new(5, "cá bướm", 6, 2, 8),
        new(6, "cá ngựa", 7, 2, 7),
        new(7, "mực ống", 8, 2, 7),
        new(8, "cá mao tiên", 10, 1, 8),
        new(9, "tôm hùm", 12, 1, 6, SeaWay.Low),
        new(10, "rùa biển", 15, 1, 8),
        new(11, "sứa", 18, 1, 9, SeaWay.Up),
        new(12, "cá đuối", 25, 1, 14, SeaWay.Flat),
        new(13, "cá kiếm", 30, 1, 20, SeaWay.Flat),
        new(14, "cá mập đầu búa", 40, 1, 14, SeaWay.Flat),
        new(FishKind.Electric, "lươn điện", 50, 1, 12, SeaWay.Middle),
        new(16, "cá voi sát thủ", 60, 1, 12, SeaWay.Flat),
        new(17, "cá voi vàng", 100, 1, 8, SeaWay.Flat),

        // Whoever catches it takes the room's jackpot, or his gun's share of it.
        new(FishKind.Jackpot, "", 0, 1, 0, SeaWay.Round),

        // Brings an item along with its coins.
        new(FishKind.TreasureCrab, "", 200, 1, 0, SeaWay.Round),

        // Pays again and again, and swims on.
        new(FishKind.GoldToad, "", 5, 1, 0, SeaWay.Round),
    ]).ToDictionary(static kind => kind.Type);

    /// <summary>All that swim in every room.</summary>
    public static IReadOnlyList<SeaKind> Normal { get; } = [.. FishKind.Normal.Select(static kind => Of(kind.Type))];

    /// <summary>In units of the canvas a second.</summary>
    public int Speed { get; } = FishKind.IsKnown(Type) ? FishKind.Of(Type).Speed
        : throw new ArgumentException($"No client knows fish of kind {Type}: add it to {nameof(FishKind)}.", nameof(Type));

    /// <summary>Whether everybody hears who has caught one.</summary>
    public bool IsGreat => Multiple >= 30;

    /// <summary>A room holds no more of it at once.</summary>
    public int Most => School > 1 ? 2 * School : Multiple < 40 ? 2 : 1;

    /// <summary>Whether it comes by itself, swims in large rounds, and doesn't leave with the others.</summary>
    public bool IsPrize => Type > FishKind.LastNormal;

    public static SeaKind Of(int type) => Known.GetValueOrDefault(type)
        ?? throw new ArgumentException($"Nothing says how fish of kind {type} live and what they pay: add them to {nameof(SeaKind)}.", nameof(type));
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
