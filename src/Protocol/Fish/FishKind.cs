using System.Numerics;

namespace HoaDang.Protocol.Fish;

/// <summary>A kind of fish, as the clients and servers of both games know it. All there are stand here.</summary>
public sealed record FishKind
{
    public const int Electric = 15;

    /// <summary>Fish of this kind carry the room's jackpot.</summary>
    public const int Jackpot = 100;

    /// <summary>How the jackpot fish looks in the dearer rooms of "Cá Kiếm"; no fish is sent with this number.</summary>
    public const int JackpotInRoom2 = 101;

    public const int JackpotInRoom3 = 102;

    public const int TreasureCrab = 110;

    public const int GoldToad = 115;

    /// <summary>Kinds up to this one leave when the background changes; the others are worth a hunt of their own.</summary>
    public const int LastNormal = 99;

    /// <summary>Its looks stand in for those of kinds that are newer than this client.</summary>
    public const int Usual = 2;

    private static readonly FishKind Unknown = new(0, 100, 80, speed: 80);

    private static readonly Dictionary<int, FishKind> Known = ((FishKind[])
    [
        new(1, 64, 29, speed: 110),
        new(2, 76, 67, speed: 80),
        new(3, 88, 96, speed: 70),
        new(4, 86, 79, speed: 55),
        new(5, 90, 85, speed: 70),
        new(6, 94, 84, speed: 45),
        new(7, 116, 60, speed: 100),
        new(8, 124, 111, speed: 60),
        new(9, 146, 82, speed: 55),
        new(10, 146, 143, speed: 60),
        new(11, 176, 97, speed: 40),
        new(12, 196, 157, speed: 80),
        new(13, 232, 133, speed: 170),
        new(14, 240, 173, speed: 100),
        new(Electric, 262, 86, speed: 90),
        new(16, 268, 197, speed: 90),
        new(17, 316, 219, speed: 60),
        new(Jackpot, 452, 182, speed: 70),
        new(JackpotInRoom2, 410, 219, speed: 70),
        new(JackpotInRoom3, 392, 226, speed: 70),
        new(TreasureCrab, 270, 206, speed: 50),
        new(GoldToad, 330, 171, speed: 60),
    ]).ToDictionary(static kind => kind.Type);

    private FishKind(int type, float width, float height, int speed) => (Type, Size, Speed) = (type, new(width, height), speed);

    public static IReadOnlyCollection<FishKind> All => Known.Values;

    /// <summary>All that swim in every room of both games. Their numbers follow each other, for quests go by them.</summary>
    public static IReadOnlyList<FishKind> Normal { get; } = [.. Known.Values.Where(static kind => !kind.IsPrize)];

    /// <summary>Its number on the way, and in the names of its pictures.</summary>
    public int Type { get; }

    /// <summary>That of its picture.</summary>
    public Vector2 Size { get; }

    /// <summary>In units of the canvas a second.</summary>
    public int Speed { get; }

    /// <summary>Whether it comes by itself, and doesn't leave with the others.</summary>
    public bool IsPrize => Type > LastNormal;

    /// <summary>The size of its picture where there is only so much room for it.</summary>
    public Vector2 SizeWithin(float width, float height) => Size * MathF.Min(width / Size.X, height / Size.Y);

    public static bool IsKnown(int type) => Known.ContainsKey(type);

    public static FishKind Of(int type) => Known.GetValueOrDefault(type, Unknown);
}
