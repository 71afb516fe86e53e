using System.Numerics;
using HoaDang.Protocol;

namespace HoaDang.PracticeServers.Fish;

/// <summary>What one of the two fish games has of its own here.</summary>
/// <param name="purseName">Under which accounts keep their hunting.</param>
public sealed class FishGameRules(GAME_CODE game, string purseName)
{
    /// <summary>"Cá Kiếm".</summary>
    public static FishGameRules Fish2D { get; } = new(GAME_CODE.DEZU_VIVIZE, "Fish2D")
    {
        Crowd = 50,
        GunPrices = [100, 200, 300, 500, 700, 800, 1_000],
        GunCorner = new(210, 280),
        PrizeFish = [new(FishKind.JackpotFish, TimeSpan.FromSeconds(75))],
        HasChests = true,
    };

    /// <summary>"Tiểu Long Ngư".</summary>
    public static FishGameRules Fish3D { get; } = new(GAME_CODE.DEZU_VIVIZE_2, "Fish3D")
    {
        IsDeep = true,
        Crowd = 66,
        GunPrices = [100, 200, 300, 400, 500, 600, 800, 1_000, 5_000],
        GunCorner = new(255, 280),
        PrizeFish =
        [
            new(FishKind.JackpotFish, TimeSpan.FromSeconds(75)),
            new(FishKind.Crab, TimeSpan.FromSeconds(110)),
            new(FishKind.Toad, TimeSpan.FromSeconds(10)),
        ],
        SharesJackpot = true,
    };

    public GAME_CODE Game => game;

    public string PurseName => purseName;

    /// <summary>Whether fish swim in three dimensions.</summary>
    public bool IsDeep { get; private init; }

    /// <summary>How many fish a room holds.</summary>
    public required int Crowd { get; init; }

    /// <summary>What a bullet of each gun costs in the first room.</summary>
    public required IReadOnlyList<long> GunPrices { get; init; }

    /// <summary>How far the guns stand from the middle of the room.</summary>
    public required Vector2 GunCorner { get; init; }

    /// <summary>Those that come by themselves, and when they do so for the first time: never just as a wave begins.</summary>
    public required IReadOnlyList<(FishKind Kind, TimeSpan FirstVisit)> PrizeFish { get; init; }

    /// <summary>Whether shots fill a charge that opens treasure chests.</summary>
    public bool HasChests { get; private init; }

    /// <summary>Whether small guns take only a share of the jackpot.</summary>
    public bool SharesJackpot { get; private init; }

    internal SeaMap Map => IsDeep ? SeaMap.Deep : SeaMap.Flat;

    public FishOdds Odds => field ??= new(this);

    internal FishSettings Settings => field ??= new(this);

    /// <summary>A kind of fish that comes in this game; null if there is none of this number.</summary>
    public FishKind? KindOf(int type) => FishKind.All.Concat(PrizeFish.Select(static visit => visit.Kind)).FirstOrDefault(kind => kind.Type == type);

    /// <summary>How much of the jackpot goes to whoever takes it, in per cent.</summary>
    /// <param name="price">That of the bullet in the first room.</param>
    public double JackpotShareOf(long price) => SharesJackpot ? 100.0 * price / GunPrices[^1] : 100;
}
