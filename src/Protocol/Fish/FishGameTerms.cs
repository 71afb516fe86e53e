using System.Numerics;

namespace HoaDang.Protocol.Fish;

/// <summary>What the client and the server of a fish game have to agree on.</summary>
public sealed record FishGameTerms
{
    /// <summary>How fast a bullet flies.</summary>
    public const float BulletSpeed = 900;

    /// <summary>With so much a player begins in the trial room, and again whenever he has shot it all away.</summary>
    public const long TrialCoins = 2_000_000;

    /// <summary>"Cá Kiếm".</summary>
    public static FishGameTerms Fish2D { get; } = new()
    {
        Game = GAME_CODE.DEZU_VIVIZE,
        Entry = (HubRequestCode.MSG_CLIENT_SELECT_BAN_CA, HubServerCode.MSG_SERVER_SELECT_BAN_CA),
        Guns = 7,
        GunCorner = new(210, 280),
        PrizeKinds = [FishKind.Jackpot],
        HasCharge = true,
    };

    /// <summary>"Tiểu Long Ngư".</summary>
    public static FishGameTerms Fish3D { get; } = new()
    {
        Game = GAME_CODE.DEZU_VIVIZE_2,
        Entry = (HubRequestCode.MSG_CLIENT_SELECT_BAN_CA_2, HubServerCode.MSG_SERVER_SELECT_BAN_CA3D),
        Guns = 9,
        GunCorner = new(255, 280),
        PrizeKinds = [FishKind.Jackpot, FishKind.TreasureCrab, FishKind.GoldToad],
        HasJackpotShares = true,
        IsDeep = true,
    };

    public required GAME_CODE Game { get; init; }

    /// <summary>With these the hub is asked for the words of the login, and answers.</summary>
    public required (HubRequestCode Request, HubServerCode Answer) Entry { get; init; }

    /// <summary>How many guns there are. Their numbers begin with 1.</summary>
    public required int Guns { get; init; }

    /// <summary>How far the guns stand from the middle of the room.</summary>
    public required Vector2 GunCorner { get; init; }

    /// <summary>The kinds that come beside <see cref="FishKind.Normal"/>. Hits of them are reported as shots at the jackpot.</summary>
    public required IReadOnlyList<int> PrizeKinds { get; init; }

    /// <summary>Whether shots charge a player's picture; a full one opens the treasure chests.</summary>
    public bool HasCharge { get; init; }

    /// <summary>Whether each gun takes a share of the jackpot of its own.</summary>
    public bool HasJackpotShares { get; init; }

    /// <summary>Whether fish swim in three dimensions.</summary>
    public bool IsDeep { get; init; }
}
