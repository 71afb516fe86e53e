namespace HoaDang.PracticeServers.Fish;

/// <summary>What shots cost, and how much of it comes back: 96 % in the long run, whatever is shot at.</summary>
public static class FishOdds
{
    /// <summary>How much of a shot's price the fish that it hits pays on average.</summary>
    private const double Fish = 0.925;

    /// <summary>How much a free spin and an envelope add.</summary>
    private const double Spin = 0.01;
    private const double Envelope = 0.005;

    /// <summary>How much a chest adds.</summary>
    public const double Chest = 0.02;

    /// <summary>So many shots fill the charge that opens a chest.</summary>
    public const int ShotsForChest = 300;

    private static readonly long[] Prices = [100, 200, 300, 500, 700, 800, 1_000];
    private static readonly int[] SpinMultiples = [5, 10, 15, 20, 25, 8, 30, 12, 40, 60];
    private static readonly int[] EnvelopeMultiples = [50, 80, 100, 120, 150];

    /// <summary>The prices of the guns in the first room.</summary>
    public static IReadOnlyList<long> GunPrices => Prices;

    /// <summary>The prizes of a free spin in a room where the smallest bullet costs so much.</summary>
    public static IReadOnlyList<long> SpinPrizes(long bullet) => [.. SpinMultiples.Select(multiple => multiple * bullet)];

    public static IReadOnlyList<long> EnvelopePrizes(long bullet) => [.. EnvelopeMultiples.Select(multiple => multiple * bullet)];

    public static bool Kills(FishKind fish, Random random) => random.NextDouble() < Fish / fish.Multiple;

    /// <summary>Whether a shot at the jackpot fish takes the jackpot.</summary>
    public static bool TakesJackpot(long price, long jackpot, Random random) => random.NextDouble() < Fish * price / jackpot;

    public static bool WinsSpin(long price, long bullet, Random random) => random.NextDouble() < Spin * price / SpinPrizes(bullet).Average();

    public static bool WinsEnvelope(long price, long bullet, Random random) =>
        random.NextDouble() < Envelope * price / EnvelopePrizes(bullet).Average();

    /// <summary>The share of what many shots cost that comes back, the jackpot left aside.</summary>
    public static double MeasureReturn(int shots, Random random)
    {
        var bullet = Prices[0];
        var total = shots * Chest * bullet;
        for (var i = 0; i < shots; i++)
        {
            var fish = FishKind.All[i % FishKind.All.Count];
            if (Kills(fish, random))
                total += fish.Multiple * bullet;
            if (WinsSpin(bullet, bullet, random))
                total += SpinPrizes(bullet)[random.Next(SpinMultiples.Length)];
            if (WinsEnvelope(bullet, bullet, random))
                total += EnvelopePrizes(bullet)[random.Next(EnvelopeMultiples.Length)];
        }

        return total / shots / bullet;
    }
}
