namespace HoaDang.Protocol.MiniGames;

/// <summary>What client and server both know of high-low.</summary>
public static class HiLoRules
{
    /// <summary>So many aces in one game win the room's jackpot.</summary>
    public const int JackpotAces = 3;

    /// <summary>How long a player may think about a card.</summary>
    public static readonly TimeSpan TimeToGuess = TimeSpan.FromMinutes(2);

    private const float MostOdds = 1_000;

    /// <summary>The stakes of rooms 1 to 5.</summary>
    public static IReadOnlyList<long> Bets { get; } = [1_000, 10_000, 50_000, 100_000, 500_000];

    /// <summary>From 0, a two, to 12, an ace.</summary>
    public static int RankOf(int card) => card % 13;

    /// <summary>Whether the player may stop after so many cards: one has to be guessed.</summary>
    public static bool CanTakeAfter(int cards) => cards > 1;

    public static bool IsAce(int card) => RankOf(card) == 12;

    /// <summary>What a right guess makes of the prize held so far: the client shows it before, the server pays it after.</summary>
    /// <param name="odds">Impossible ones bring nothing.</param>
    public static long PrizeAfter(long prize, float odds) =>
        odds is > 0 and < MostOdds ? (long)Math.Clamp(prize * (decimal)odds, 0, long.MaxValue) : 0;
}
