namespace HoaDang.Protocol.Tables;

/// <summary>What the players of a timed table know of its rules. Its sides are numbered from 1.</summary>
/// <param name="PrizePercent">What a bet that has won brings back, the bet itself included.</param>
public sealed record TableTerms(GAME_CODE Game, int Sides, int PrizePercent)
{
    /// <summary>Dice: small against big.</summary>
    public static TableTerms TaiXiu { get; } = new(GAME_CODE.TAI_XIU, Sides: 2, PrizePercent: 198) { Pairs = [(DiceRules.Small, DiceRules.Big)] };

    /// <summary>The same with odd against even beside it.</summary>
    public static TableTerms TaiXiu2 { get; } = TaiXiu with
    {
        Game = GAME_CODE.TAI_XIU_2,
        Sides = 4,
        Pairs = [(DiceRules.Small, DiceRules.Big), (DiceRules.Odd, DiceRules.Even)],
    };

    /// <summary>Cards: four sides, each against the banker.</summary>
    public static TableTerms GodCard { get; } = new(GAME_CODE.GOD_CARD, Sides: 4, PrizePercent: 197);

    /// <summary>Sides that play against each other: a player bets on one of them, and what the other one doesn't match is given back.</summary>
    public IReadOnlyList<(int One, int Other)> Pairs { get; private init; } = [];

    /// <summary>What bets that have won bring back.</summary>
    public long PrizeOf(long bets) => bets * PrizePercent / 100;

    /// <summary>The side that a player can't bet on as well; 0 if there is none.</summary>
    public int OppositeOf(int side)
    {
        foreach (var (one, other) in Pairs)
        {
            if (side == one || side == other)
                return one + other - side;
        }

        return 0;
    }
}
