namespace HoaDang.PracticeServers.MiniGames;

/// <summary>The fields of the lucky wheel, clockwise, and how often each comes.</summary>
public static class WheelRules
{
    public static IReadOnlyList<(long Prize, int Weight)> Fields { get; } =
    [
        (10_000, 25), (50_000, 15), (5_000, 20), (100_000, 8), (20_000, 20), (500_000, 2), (10_000, 9), (1_000_000, 1),
    ];

    public static double AveragePrize => Fields.Sum(static at => (double)at.Prize * at.Weight) / Total;

    private static int Total => Fields.Sum(static at => at.Weight);

    public static long Draw(Random random)
    {
        var at = random.Next(Total);
        foreach (var (prize, weight) in Fields)
        {
            at -= weight;
            if (at < 0)
                return prize;
        }

        throw new InvalidOperationException("The weights have changed.");
    }
}
