using HoaDang.Protocol;
using HoaDang.Protocol.Fish;

namespace HoaDang.PracticeServers.Fish;

/// <summary>What one of the two fish games has of its own here.</summary>
/// <param name="purseName">Under which accounts keep their hunting.</param>
public sealed class FishGameRules(FishGameTerms terms, string purseName)
{
    /// <summary>"Cá Kiếm".</summary>
    public static FishGameRules Fish2D { get; } = new(FishGameTerms.Fish2D, "Fish2D")
    {
        Crowd = 50,
        GunPrices = [100, 200, 300, 500, 700, 800, 1_000],
        FirstVisits = [TimeSpan.FromSeconds(75)],
    };

    /// <summary>"Tiểu Long Ngư".</summary>
    public static FishGameRules Fish3D { get; } = new(FishGameTerms.Fish3D, "Fish3D")
    {
        Crowd = 66,
        GunPrices = [100, 200, 300, 400, 500, 600, 800, 1_000, 5_000],
        FirstVisits = [TimeSpan.FromSeconds(75), TimeSpan.FromSeconds(110), TimeSpan.FromSeconds(10)],
    };

    /// <summary>What the client knows, too.</summary>
    public FishGameTerms Terms => terms;

    public GAME_CODE Game => terms.Game;

    public string PurseName => purseName;

    /// <summary>The roads of its fish.</summary>
    public SeaMap Map => terms.IsDeep ? SeaMap.Deep : SeaMap.Flat;

    /// <summary>How many fish a room holds.</summary>
    public required int Crowd { get; init; }

    /// <summary>What a bullet of each gun costs in the first room.</summary>
    public required IReadOnlyList<long> GunPrices
    {
        get;
        init => field = value.Count == terms.Guns ? value : throw new ArgumentException($"The game has {terms.Guns} guns.", nameof(value));
    }

    /// <summary>When each kind with a prize comes for the first time: never just as a wave begins.</summary>
    public required IReadOnlyList<TimeSpan> FirstVisits
    {
        get;
        init => field = value.Count == terms.PrizeKinds.Count ? value
            : throw new ArgumentException($"The game has {terms.PrizeKinds.Count} kinds of prize fish.", nameof(value));
    }

    public FishOdds Odds => field ??= new(this);

    internal FishSettings Settings => field ??= new(this);

    /// <summary>All kinds of fish that come in this game.</summary>
    public IReadOnlyList<SeaKind> Kinds => field ??= [.. SeaKind.Normal, .. terms.PrizeKinds.Select(SeaKind.Of)];

    /// <summary>The kind of a number; null if none comes that has it.</summary>
    public SeaKind? KindOf(int type) => Kinds.FirstOrDefault(kind => kind.Type == type);

    /// <summary>How much of the jackpot goes to whoever takes it, in per cent.</summary>
    /// <param name="price">That of the bullet in the first room.</param>
    public double JackpotShareOf(long price) => terms.HasJackpotShares ? 100.0 * price / GunPrices[^1] : 100;
}
