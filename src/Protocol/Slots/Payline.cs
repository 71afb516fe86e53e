namespace HoaDang.Protocol.Slots;

/// <summary>A winning line over five reels of three rows.</summary>
/// <remarks>Cells count from 1 at the top left, row by row: 1 to 5 are the top row.</remarks>
public sealed class Payline
{
    public const int Reels = 5;
    public const int Cells = 15;

    /// <param name="number">The line's number, from 1.</param>
    /// <param name="turns">The cells at which the line turns, from the side where it is drawn from to the other.</param>
    public Payline(int number, params IReadOnlyList<int> turns)
    {
        Number = number;
        Turns = turns;
        Path = PathThrough(turns);
    }

    public int Number { get; }

    public IReadOnlyList<int> Turns { get; }

    /// <summary>The cell on each reel, from left to right.</summary>
    public IReadOnlyList<int> Path { get; }

    /// <summary>The reel of a cell, from 0.</summary>
    public static int ReelOf(int cell) => (cell - 1) % Reels;

    /// <summary>The row of a cell, from 0 at the top.</summary>
    public static int RowOf(int cell) => (cell - 1) / Reels;

    private static int[] PathThrough(IReadOnlyList<int> turns)
    {
        var path = new int[Reels];
        path[ReelOf(turns[0])] = turns[0];
        for (var i = 1; i < turns.Count; i++)
        {
            var (from, to) = (turns[i - 1], turns[i]);
            var steps = Math.Abs(ReelOf(to) - ReelOf(from));
            for (var step = 1; step <= steps; step++)
                path[ReelOf(from) + ((ReelOf(to) - ReelOf(from)) * step / steps)] = from + ((to - from) * step / steps);
        }

        return path;
    }
}
