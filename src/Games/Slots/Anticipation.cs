namespace HoaDang.Games.Slots;

/// <summary>Tells what the player hopes for while the reels stop one after the other.</summary>
public static class Anticipation
{
    private const int Reels = 5;
    private const int FewestToWin = 3;

    /// <summary>The reel, counted from 1, that brings the second such symbol; null when there is nothing to hope for.</summary>
    public static int? Find(IReadOnlyList<int> symbols, int awaited)
    {
        var reels = Enumerable.Range(0, symbols.Count).Where(cell => symbols[cell] == awaited).Select(cell => (cell % Reels) + 1).ToList();
        for (var i = 1; i < reels.Count; i++)
        {
            if (reels[i - 1] != reels[i] && reels[i - 1] != Reels && reels[i] != Reels)
                return reels.Order().ElementAt(1);
        }

        return null;
    }

    /// <summary>Enough of a special symbol have come.</summary>
    public static bool Wins(IReadOnlyList<int> symbols, int special) => symbols.Count(symbol => symbol == special) >= FewestToWin;

    /// <summary>How many special symbols of a kind stand after this reel, counted from 1; 0 if it brings none, or too late to win.</summary>
    public static int Step(IReadOnlyList<int> symbols, int special, int reel)
    {
        var standing = Enumerable.Range(0, symbols.Count).Where(cell => symbols[cell] == special && cell % Reels < reel).ToList();
        return standing.Any(cell => cell % Reels == reel - 1) && standing.Count + Reels - reel >= FewestToWin
            ? Math.Min(standing.Count, Reels)
            : 0;
    }
}
