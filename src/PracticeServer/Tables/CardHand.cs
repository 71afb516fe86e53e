namespace HoaDang.PracticeServers.Tables;

/// <summary>Three cards of "Ba Cây". Cards are numbered by suit, from two to ace; the pack has aces to nines.</summary>
internal readonly record struct CardHand(int First, int Second, int Third)
{
    private const int Hands = 5;
    private const int Ranks = 13;
    private const int Ace = 12;
    private const int Nine = 7;

    /// <summary>Spades, clubs, diamonds, hearts; diamonds are the highest.</summary>
    private static readonly int[] SuitOrder = [0, 1, 3, 2];

    private static readonly int[] Pack = [.. Enumerable.Range(0, 4 * Ranks).Where(static card => card % Ranks is <= Nine or Ace)];

    /// <summary>The last digit of what the cards count together.</summary>
    public int Points => (ValueOf(First) + ValueOf(Second) + ValueOf(Third)) % 10;

    /// <summary>Three equal cards beat everything else.</summary>
    public bool IsTriple => First % Ranks == Second % Ranks && Second % Ranks == Third % Ranks;

    /// <summary>No two hands are equal: of the same points, the highest card decides.</summary>
    private int Strength => ((((IsTriple ? 1 : 0) * 10) + Points) * 100) + Math.Max(StrengthOf(First), Math.Max(StrengthOf(Second), StrengthOf(Third)));

    /// <summary>Deals three cards each to the banker and the four sides, from one pack.</summary>
    public static int[] Deal(Random random)
    {
        var cards = Pack.ToArray();
        random.Shuffle(cards);
        return cards[..(3 * Hands)];
    }

    public static bool IsDeal(int[] cards) => cards.Length == 3 * Hands && !cards.Except(Pack).Any();

    /// <summary>The hand of a side, or of the banker, who is side 0.</summary>
    public static CardHand Of(IReadOnlyList<int> cards, int side) => new(cards[3 * side], cards[(3 * side) + 1], cards[(3 * side) + 2]);

    public bool Beats(CardHand other) => Strength > other.Strength;

    private static int ValueOf(int card) => card % Ranks == Ace ? 1 : (card % Ranks) + 2;

    private static int StrengthOf(int card) => (SuitOrder[card / Ranks] * 10) + (card % Ranks == Ace ? 9 : card % Ranks);
}
