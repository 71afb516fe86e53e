namespace HoaDang.Games.Cards;

/// <summary>The chips with which bets lie on the table. They go by their place in the list.</summary>
internal static class Chips
{
    /// <summary>From the smallest to the largest. All but the last can be chosen for a bet.</summary>
    public static IReadOnlyList<long> Values { get; } = [1_000, 10_000, 100_000, 500_000, 1_000_000, 10_000_000, 50_000_000];

    /// <summary>The fewest chips that make an amount, the largest first. What is left under the smallest one is dropped.</summary>
    public static IEnumerable<int> Split(long amount)
    {
        for (var chip = Values.Count - 1; chip >= 0; chip--)
        {
            for (; amount >= Values[chip]; amount -= Values[chip])
                yield return chip;
        }
    }
}
