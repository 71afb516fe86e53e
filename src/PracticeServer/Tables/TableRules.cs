using HoaDang.Protocol;

namespace HoaDang.PracticeServers.Tables;

/// <summary>What tells one timed table from another. Its sides are numbered from 1.</summary>
/// <param name="Betting">How long a round takes bets.</param>
/// <param name="Showing">How long its result is shown then.</param>
/// <param name="PrizePercent">What a bet that has won brings back, the bet itself included.</param>
internal sealed record TableRules(GAME_CODE Game, int Sides, TimeSpan Betting, TimeSpan Showing, int PrizePercent)
{
    /// <summary>Dice: big against small.</summary>
    public static TableRules BigSmall { get; } = new(GAME_CODE.TAI_XIU, Sides: 2, TimeSpan.FromSeconds(50), TimeSpan.FromSeconds(15), PrizePercent: 198)
    {
        Pairs = [(1, 2)],
        Draw = ThrowDice,
        IsDraw = static dice => dice is [>= 1 and <= 6, >= 1 and <= 6, >= 1 and <= 6],
        Wins = WinsWithDice,
        StreakForAward = 8,
    };

    /// <summary>The same with odd against even beside it.</summary>
    public static TableRules BigSmallOddEven { get; } = BigSmall with { Game = GAME_CODE.TAI_XIU_2, Sides = 4, Pairs = [(1, 2), (3, 4)], StreakForAward = 0 };

    /// <summary>Cards: four sides, each against the banker.</summary>
    public static TableRules AgainstBanker { get; } = new(GAME_CODE.GOD_CARD, Sides: 4, TimeSpan.FromSeconds(30), TimeSpan.FromSeconds(20), PrizePercent: 197)
    {
        Draw = CardHand.Deal,
        IsDraw = CardHand.IsDeal,
        Wins = static (cards, side) => CardHand.Of(cards, side).Beats(CardHand.Of(cards, 0)),
        Jackpot = new(Start: 5_000_000, Share: 3, static (cards, side) => CardHand.Of(cards, side) is { IsTriple: true } hand && hand.Beats(CardHand.Of(cards, 0))),
    };

    /// <summary>Sides that play against each other: a player bets on one of them, and what the other one doesn't match is given back.</summary>
    public IReadOnlyList<(int One, int Other)> Pairs { get; init; } = [];

    /// <summary>Draws a result: dice or cards, by their numbers.</summary>
    public required Func<Random, int[]> Draw { get; init; }

    /// <summary>Whether numbers can be a result at all.</summary>
    public required Func<int[], bool> IsDraw { get; init; }

    public required Func<IReadOnlyList<int>, int, bool> Wins { get; init; }

    /// <summary>How many rounds won, or lost, in a row earn an award; 0 for none.</summary>
    public int StreakForAward { get; init; }

    /// <summary>What some results bring on top; null if there is none.</summary>
    public TableJackpot? Jackpot { get; init; }

    public TimeSpan Length => Betting + Showing;

    /// <summary>The side that a player can't bet on as well; 0 if there is none.</summary>
    public int Opposite(int side)
    {
        foreach (var (one, other) in Pairs)
        {
            if (side == one || side == other)
                return one + other - side;
        }

        return 0;
    }

    private static int[] ThrowDice(Random random) => [random.Next(1, 7), random.Next(1, 7), random.Next(1, 7)];

    private static bool WinsWithDice(IReadOnlyList<int> dice, int side)
    {
        var sum = dice.Sum();
        return side switch
        {
            1 => sum <= 10,
            2 => sum > 10,
            3 => sum % 2 == 1,
            _ => sum % 2 == 0,
        };
    }
}

/// <summary>A jackpot that grows with the bets and is shared by all who have bet on the side that wins it.</summary>
/// <param name="Start">What it begins with each time.</param>
/// <param name="Share">The thousandths of each bet that it grows by.</param>
/// <param name="Hits">Whether a side wins it.</param>
internal sealed record TableJackpot(long Start, int Share, Func<IReadOnlyList<int>, int, bool> Hits);
