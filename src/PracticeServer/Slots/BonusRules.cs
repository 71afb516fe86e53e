using HoaDang.Protocol.Slots;

namespace HoaDang.PracticeServers.Slots;

/// <summary>How the bonus game of a slot is drawn.</summary>
public abstract record BonusRules
{
    /// <summary>Decides the whole game.</summary>
    /// <param name="multipliers">The three that the guide promises for as many signs as there are.</param>
    /// <param name="places">How many can be opened at most.</param>
    public abstract IReadOnlyList<BonusStep> Draw(IReadOnlyList<int> multipliers, int places, Random random);

    /// <summary>Draws one of several choices, each as often as its weight says.</summary>
    protected static T Pick<T>(IReadOnlyList<T> choices, Func<T, int> weight, Random random)
    {
        var left = random.Next(choices.Sum(weight));
        var at = 0;
        while ((left -= weight(choices[at])) >= 0)
            at++;
        return choices[at];
    }
}

/// <summary>A multiplier, then prizes until one is empty or all places are open.</summary>
public sealed record MultipliedPrizes : BonusRules
{
    private const int Nothing = 0;
    private const int Prize = 1;

    /// <summary>How often each of the three possible multipliers comes, relative to the others.</summary>
    public required IReadOnlyList<int> MultiplierWeights { get; init; }

    /// <summary>The prizes in percent of the total bet, and how often each comes.</summary>
    public required IReadOnlyList<(int Percent, int Weight)> Prizes { get; init; }

    /// <summary>So many places always hold a prize.</summary>
    public required int SurePrizes { get; init; }

    /// <summary>The chance in percent that a later place is empty, which ends the game.</summary>
    public required int EmptyPercent { get; init; }

    /// <summary>The last of all places is always empty.</summary>
    public bool EndsEmpty { get; init; }

    public override IReadOnlyList<BonusStep> Draw(IReadOnlyList<int> multipliers, int places, Random random)
    {
        var multiplier = Pick([.. multipliers.Zip(MultiplierWeights)], choice => choice.Second, random).First;
        var steps = new List<BonusStep> { new(Nothing, multiplier) };
        while (steps.Count <= places)
        {
            if ((steps.Count > SurePrizes && random.Next(100) < EmptyPercent) || (EndsEmpty && steps.Count == places))
            {
                steps.Add(new(Nothing, multiplier));
                break;
            }

            steps.Add(new(Prize, multiplier, Pick(Prizes, prize => prize.Weight, random).Percent));
        }

        return steps;
    }
}

/// <summary>Ten picks bring coins or chests; keys between them raise the multiplier and cost no pick.</summary>
public sealed record KeysAndChests : BonusRules
{
    /// <summary>The prizes of coins in percent of the total bet, and how often each comes.</summary>
    public required IReadOnlyList<(int Percent, int Weight)> CoinPrizes { get; init; }

    /// <summary>The prizes of chests, in the same way.</summary>
    public required IReadOnlyList<(int Percent, int Weight)> ChestPrizes { get; init; }

    /// <summary>The chance in percent that a pick finds a chest.</summary>
    public required int ChestPercent { get; init; }

    /// <summary>The chance in percent that a key comes before a pick.</summary>
    public required int KeyPercent { get; init; }

    public override IReadOnlyList<BonusStep> Draw(IReadOnlyList<int> multipliers, int places, Random random)
    {
        var multiplier = multipliers[0];
        var keys = 0;
        var steps = new List<BonusStep>();
        for (var pick = 0; pick < TreasureFinds.Picks; pick++)
        {
            // Keys never take a place that a pick needs.
            if (keys < places - TreasureFinds.Picks && random.Next(100) < KeyPercent)
            {
                steps.Add(new(TreasureFinds.Key, multiplier++));
                keys++;
            }

            var (kind, prizes) = random.Next(100) < ChestPercent ? (TreasureFinds.Key - 1, ChestPrizes) : (TreasureFinds.Key + 1, CoinPrizes);
            steps.Add(new(kind, multiplier, Pick(prizes, prize => prize.Weight, random).Percent));
        }

        return steps;
    }
}
