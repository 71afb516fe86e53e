namespace HoaDang.Protocol.Slots;

/// <summary>The line tables of the slot games: the server pays by them, the client draws them.</summary>
public static class Paylines
{
    /// <summary>The 25 lines of the Cowboy games and of Oracle.</summary>
    public static IReadOnlyList<Payline> Cowboy { get; } =
    [
        new(1, 6, 10),
        new(2, 1, 5),
        new(3, 11, 15),
        new(4, 15, 3, 11),
        new(5, 5, 13, 1),
        new(6, 10, 4, 2, 6),
        new(7, 6, 12, 14, 10),
        new(8, 1, 2, 14, 15),
        new(9, 11, 12, 4, 5),
        new(10, 6, 12, 4, 10),
        new(11, 10, 14, 2, 6),
        new(12, 5, 9, 7, 1),
        new(13, 15, 9, 7, 11),
        new(14, 1, 7, 3, 9, 5),
        new(15, 11, 7, 13, 9, 15),
        new(16, 10, 9, 3, 7, 6),
        new(17, 6, 7, 13, 9, 10),
        new(18, 5, 4, 13, 2, 1),
        new(19, 15, 14, 3, 12, 11),
        new(20, 1, 12, 14, 5),
        new(21, 11, 2, 4, 15),
        new(22, 10, 4, 13, 2, 6),
        new(23, 6, 12, 3, 14, 10),
        new(24, 5, 14, 3, 12, 1),
        new(25, 15, 4, 13, 2, 11),
    ];

    /// <summary>The 25 lines of the Farm games: four of them trade places with those of the Cowboy games.</summary>
    public static IReadOnlyList<Payline> Farm { get; } =
    [
        .. Cowboy.Take(3),
        new(4, 5, 13, 1),
        new(5, 15, 3, 11),
        .. Cowboy.Skip(5).Take(16),
        new(22, 6, 12, 3, 14, 10),
        new(23, 10, 4, 13, 2, 6),
        .. Cowboy.Skip(23),
    ];

    /// <summary>The 20 lines of Star and of Greek, whose players choose single ones.</summary>
    public static IReadOnlyList<Payline> Star { get; } =
    [
        new(1, 6, 10),
        new(2, 1, 5),
        new(3, 11, 15),
        new(4, 6, 7, 3, 9, 10),
        new(5, 6, 7, 13, 9, 10),
        new(6, 1, 2, 8, 4, 5),
        new(7, 11, 12, 8, 14, 15),
        new(8, 1, 12, 3, 14, 5),
        new(9, 11, 2, 13, 4, 15),
        new(10, 6, 2, 13, 4, 10),
        new(11, 15, 3, 11),
        new(12, 5, 13, 1),
        new(13, 10, 4, 12, 6),
        new(14, 10, 14, 2, 6),
        new(15, 15, 9, 7, 11),
        new(16, 5, 9, 7, 1),
        new(17, 10, 14, 12, 6),
        new(18, 10, 4, 2, 6),
        new(19, 5, 4, 12, 11),
        new(20, 15, 14, 2, 1),
    ];
}
