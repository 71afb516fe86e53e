using HoaDang.Protocol.Fish;

namespace HoaDang.PracticeServers.Fish;

/// <summary>How much of what shots cost comes back: 96 % in the long run, whatever is shot at.</summary>
public sealed class FishOdds(FishGameRules rules)
{
    private const double Return = 0.96;

    /// <summary>How much of a shot's price a free spin, an envelope and a chest pay on average.</summary>
    private const double Spin = 0.01;
    private const double Envelope = 0.005;
    private const double Chest = 0.02;

    /// <summary>So many shots fill the charge that opens a chest.</summary>
    public const int ShotsForChest = 300;

    private static readonly int[] SpinMultiples = [5, 10, 15, 20, 25, 8, 30, 12, 40, 60];
    private static readonly int[] EnvelopeMultiples = [50, 80, 100, 120, 150];

    /// <summary>What is left for the fish that a shot hits.</summary>
    private readonly double fish = Return - Spin - Envelope - (rules.Terms.HasCharge ? Chest : 0);

    /// <summary>The prizes of a free spin in a room where the smallest bullet costs so much.</summary>
    public static IReadOnlyList<long> SpinPrizes(long bullet) => [.. SpinMultiples.Select(multiple => multiple * bullet)];

    public static IReadOnlyList<long> EnvelopePrizes(long bullet) => [.. EnvelopeMultiples.Select(multiple => multiple * bullet)];

    public static bool WinsSpin(long price, long bullet, Random random) => random.NextDouble() < Spin * price / SpinPrizes(bullet).Average();

    public static bool WinsEnvelope(long price, long bullet, Random random) =>
        random.NextDouble() < Envelope * price / EnvelopePrizes(bullet).Average();

    /// <summary>The share of a full charge after one more shot. It counts whole shots, so that the last one fills it.</summary>
    public static float Charge(float share) => Math.Min(1, (MathF.Round(share * ShotsForChest) + 1) / ShotsForChest);

    /// <summary>What a chest pays after shots that have cost so much.</summary>
    public static long ChestPrize(long charged) => Math.Max(1, (long)(charged * Chest));

    /// <summary>Whether a shot that hits a fish makes it pay.</summary>
    public bool Pays(SeaKind kind, Random random) => random.NextDouble() < fish / kind.Multiple;

    /// <summary>Whether a shot at the jackpot fish takes the prize.</summary>
    public bool TakesJackpot(long price, double prize, Random random) => random.NextDouble() < fish * price / prize;

    /// <summary>The share of what many shots cost that comes back; each gun shoots at each fish.</summary>
    public double MeasureReturn(int shots, Random random)
    {
        var bullet = rules.GunPrices[0];
        var (spent, won) = (0.0, 0.0);
        for (var i = 0; i < shots; i++)
        {
            var (kind, price) = (rules.Kinds[i % rules.Kinds.Count], rules.GunPrices[i / rules.Kinds.Count % rules.GunPrices.Count]);
            spent += price;
            if (kind.Type == FishKind.Jackpot)
            {
                var prize = 50 * bullet * rules.JackpotShareOf(price);
                won += TakesJackpot(price, prize, random) ? prize : 0;
            }
            else if (Pays(kind, random))
            {
                won += kind.Multiple * price;
            }

            if (WinsSpin(price, bullet, random))
                won += SpinPrizes(bullet)[random.Next(SpinMultiples.Length)];
            if (WinsEnvelope(price, bullet, random))
                won += EnvelopePrizes(bullet)[random.Next(EnvelopeMultiples.Length)];
        }

        return (won / spent) + (rules.Terms.HasCharge ? Chest : 0);
    }
}
