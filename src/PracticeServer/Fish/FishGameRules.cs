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
        Entry = (HubRequestCode.MSG_CLIENT_SELECT_BAN_CA, HubServerCode.MSG_SERVER_SELECT_BAN_CA),
        Crowd = 50,
        GunPrices = [100, 200, 300, 500, 700, 800, 1_000],
        GunCorner = new(210, 280),
        PrizeFish = [new(FishKind.JackpotFish, TimeSpan.FromSeconds(75))],
        HasChests = true,
    };

    /// <summary>"Tiểu Long Ngư".</summary>
    public static FishGameRules Fish3D { get; } = new(GAME_CODE.DEZU_VIVIZE_2, "Fish3D")
    {
        Entry = (HubRequestCode.MSG_CLIENT_SELECT_BAN_CA_2, HubServerCode.MSG_SERVER_SELECT_BAN_CA3D),
        Map = SeaMap.Deep,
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

    /// <summary>With these a client asks the hub for the words of its login, and gets them.</summary>
    public required (HubRequestCode Request, HubServerCode Answer) Entry { get; init; }

    /// <summary>The roads of its fish.</summary>
    public SeaMap Map { get; private init; } = SeaMap.Flat;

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

    public FishOdds Odds => field ??= new(this);

    internal FishSettings Settings => field ??= new(this);

    /// <summary>All kinds of fish that come in this game.</summary>
    public IReadOnlyList<FishKind> Kinds => field ??= [.. FishKind.All, .. PrizeFish.Select(static visit => visit.Kind)];

    /// <summary>The kind of a number; null if none comes that has it.</summary>
    public FishKind? KindOf(int type) => Kinds.FirstOrDefault(kind => kind.Type == type);

    /// <summary>How much of the jackpot goes to whoever takes it, in per cent.</summary>
    /// <param name="price">That of the bullet in the first room.</param>
    public double JackpotShareOf(long price) => SharesJackpot ? 100.0 * price / GunPrices[^1] : 100;
}
