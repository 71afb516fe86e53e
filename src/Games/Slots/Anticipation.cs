namespace HoaDang.Games.Slots;

/// <summary>Finds the reel from whose stop on the player hopes for one more special symbol.</summary>
public static class Anticipation
{
    private const int Reels = 5;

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
}
