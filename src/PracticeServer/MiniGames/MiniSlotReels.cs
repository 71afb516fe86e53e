using HoaDang.Protocol.MiniGames;

namespace HoaDang.PracticeServers.MiniGames;

/// <summary>The nine cells of the mini slot, each drawn by itself.</summary>
public static class MiniSlotReels
{
    // How many of 72 draws show symbols 1 to 7.
    private static readonly int[] Weights = [1, 6, 8, 11, 13, 15, 18];

    private static readonly int[] Symbols = [.. Weights.SelectMany(static (weight, at) => Enumerable.Repeat(at + 1, weight))];

    public static int[] Draw(Random random) => random.GetItems(Symbols, MiniSlotRules.Cells);

    /// <summary>The symbol that fills a line, or 0.</summary>
    /// <param name="line">From 1 to 20.</param>
    public static int Read(ReadOnlySpan<int> symbols, int line)
    {
        var cells = MiniSlotRules.Lines[line - 1];
        var first = symbols[cells[0]];
        return symbols[cells[1]] == first && symbols[cells[2]] == first ? first : 0;
    }
}
