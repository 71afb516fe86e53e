namespace HoaDang.Protocol.MiniGames;

/// <summary>The lines of the mini slot and what they pay: the server pays by them, the client's help shows them.</summary>
public static class MiniSlotRules
{
    public const int Reels = 3;
    public const int Cells = 9;

    /// <summary>Three of these on a played line win the room's jackpot.</summary>
    public const int JackpotSymbol = 1;

    // The row on each reel, 1 at the top.
    private const string Rows = "222 111 333 123 321 121 323 212 232 112 332 221 223 122 322 211 233 131 313 213";

    /// <summary>The bet per line in rooms 1, 2 and 3.</summary>
    public static IReadOnlyList<long> Bets { get; } = [100, 1_000, 10_000];

    /// <summary>The three cells of lines 1 to 20; cells count from 0 at the top left, row by row.</summary>
    public static IReadOnlyList<IReadOnlyList<int>> Lines { get; } =
        [.. Rows.Split(' ').Select(static rows => rows.Select(static (row, reel) => ((row - '1') * Reels) + reel).ToArray())];

    /// <summary>What three equal symbols on a line pay, in bets per line.</summary>
    public static int PrizeOf(int symbol) => symbol switch { 2 => 200, 3 => 100, 4 => 50, 5 => 30, 6 => 20, 7 => 10, _ => 0 };
}
