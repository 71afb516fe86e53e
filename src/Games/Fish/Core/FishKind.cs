using System.Numerics;

namespace HoaDang.Games.Fish.Core;

/// <summary>What the client knows about a kind of fish.</summary>
/// <param name="Size">That of its picture.</param>
/// <param name="Speed">At this many units a second, it beats its tail once a second.</param>
public sealed record FishKind(Vector2 Size, float Speed)
{
    /// <summary>Fish of this kind carry the room's jackpot.</summary>
    public const int Jackpot = 100;

    public const int Electric = 15;

    public const int TreasureCrab = 110;

    public const int GoldToad = 115;

    /// <summary>The last kind that leaves when the background changes.</summary>
    public const int LastNormal = 99;

    /// <summary>Its looks stand in for those of kinds that are newer than this client.</summary>
    public const int Usual = 2;

    private static readonly Vector2 BodyShare = new(0.75f, 0.6f);

    private static readonly FishKind Unknown = new(new(100, 80), 80);

    private static readonly Dictionary<int, FishKind> Kinds = new()
    {
        [1] = new(new(64, 29), 110),
        [2] = new(new(76, 67), 80),
        [3] = new(new(88, 96), 70),
        [4] = new(new(86, 79), 55),
        [5] = new(new(90, 85), 70),
        [6] = new(new(94, 84), 45),
        [7] = new(new(116, 60), 100),
        [8] = new(new(124, 111), 60),
        [9] = new(new(146, 82), 55),
        [10] = new(new(146, 143), 60),
        [11] = new(new(176, 97), 40),
        [12] = new(new(196, 157), 80),
        [13] = new(new(232, 133), 170),
        [14] = new(new(240, 173), 100),
        [15] = new(new(262, 86), 90),
        [16] = new(new(268, 197), 90),
        [17] = new(new(316, 219), 60),
        [100] = new(new(452, 182), 70),
        [101] = new(new(410, 219), 70),
        [102] = new(new(392, 226), 70),
        [110] = new(new(270, 206), 50),
        [115] = new(new(330, 171), 60),
    };

    /// <summary>The part that bullets touch: fins and tails don't count.</summary>
    public Vector2 Body => Size * BodyShare;

    public static bool IsKnown(int kind) => Kinds.ContainsKey(kind);

    public static FishKind Of(int kind) => Kinds.GetValueOrDefault(kind, Unknown);
}
