using HoaDang.Protocol;
using HoaDang.Protocol.Tables;

namespace HoaDang.PracticeServers.Tables;

/// <summary>What tells one timed table from another.</summary>
/// <param name="Terms">What its players know, too.</param>
/// <param name="Betting">How long a round takes bets.</param>
/// <param name="Showing">How long its result is shown then.</param>
internal sealed record TableRules(TableTerms Terms, TimeSpan Betting, TimeSpan Showing)
{
    /// <summary>Dice: big against small.</summary>
    public static TableRules BigSmall { get; } = new(TableTerms.TaiXiu, TimeSpan.FromSeconds(50), TimeSpan.FromSeconds(15))
    {
        Draw = ThrowDice,
        IsDraw = static dice => dice is [>= 1 and <= 6, >= 1 and <= 6, >= 1 and <= 6],
        Wins = static (dice, side) => DiceRules.Wins(dice.Sum(), side),
        StreakForAward = 8,
    };

    /// <summary>The same with odd against even beside it.</summary>
    public static TableRules BigSmallOddEven { get; } = BigSmall with { Terms = TableTerms.TaiXiu2, StreakForAward = 0 };

    /// <summary>Cards: four sides, each against the banker.</summary>
    public static TableRules AgainstBanker { get; } = new(TableTerms.GodCard, TimeSpan.FromSeconds(30), TimeSpan.FromSeconds(20))
    {
        Draw = CardHand.Deal,
        IsDraw = CardHand.IsDeal,
        Wins = static (cards, side) => CardHand.Of(cards, side).Beats(CardHand.Of(cards, 0)),
        Jackpot = new(Start: 5_000_000, Share: 3, static (cards, side) => CardHand.Of(cards, side) is { IsTriple: true } hand && hand.Beats(CardHand.Of(cards, 0))),
    };

    public GAME_CODE Game => Terms.Game;

    public int Sides => Terms.Sides;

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

    private static int[] ThrowDice(Random random) => [random.Next(1, 7), random.Next(1, 7), random.Next(1, 7)];
}

/// <summary>A jackpot that grows with the bets and is shared by all who have bet on the side that wins it.</summary>
/// <param name="Start">What it begins with each time.</param>
/// <param name="Share">The thousandths of each bet that it grows by.</param>
/// <param name="Hits">Whether a side wins it.</param>
internal sealed record TableJackpot(long Start, int Share, Func<IReadOnlyList<int>, int, bool> Hits);
