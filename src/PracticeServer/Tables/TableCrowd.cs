namespace HoaDang.PracticeServers.Tables;

/// <summary>Keeps the tables busy: guests of the server, whose names say what they are.</summary>
internal static class TableCrowd
{
    private const double ChanceToPlay = 0.8;
    private const double ChanceForWeakerSide = 0.65;

    /// <summary>The last seconds belong to the players.</summary>
    private static readonly TimeSpan Quiet = TimeSpan.FromSeconds(5);

    // No player can choose a name with a blank in it.
    public static IReadOnlyList<string> Names { get; } =
    [
        .. "An Bình Cúc Đào Én Gió Huệ Khế Lan Lúa Mai Mận Me Mít Mưa Na Nắng Ngâu Nhài Ổi Quế Quýt Sao Sen Sóng Sung Sương Táo Trăng Tre Trúc Tùng"
            .Split(' ').Select(static word => $"Bot {word}"),
    ];

    private static readonly long[] Amounts =
        [10_000, 50_000, 100_000, 200_000, 500_000, 1_000_000, 1_000_000, 2_000_000, 5_000_000, 10_000_000, 20_000_000];

    /// <summary>All that the crowd bets in a round, in the order of time.</summary>
    public static IEnumerable<TableBet> Bets(TableRules rules, TableRound round)
    {
        var random = new Random(round.Seed);
        var sums = new long[rules.Sides + 1];
        var seconds = (rules.Betting - Quiet).TotalSeconds;
        var guests = Names.Where(_ => random.NextDouble() < ChanceToPlay).Select(name => (Name: name, Time: random.NextDouble() * seconds));
        foreach (var (name, time) in guests.OrderBy(static guest => guest.Time))
        {
            var side = random.Next(rules.Sides) + 1;
            var other = rules.Terms.OppositeOf(side);
            if (other > 0 && sums[side] > sums[other] && random.NextDouble() < ChanceForWeakerSide)
                side = other;
            var amount = Amounts[random.Next(Amounts.Length)];
            sums[side] += amount;
            yield return new(name, Player: 0, side, amount, round.Began + TimeSpan.FromSeconds(time));
        }
    }
}
