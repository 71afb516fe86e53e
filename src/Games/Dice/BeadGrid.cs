using System.Numerics;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Drawing;

namespace HoaDang.Games.Dice;

/// <summary>Rounds as beads, five below each other.</summary>
internal sealed class BeadGrid(BeadPictures pictures, bool withSums) : Drawable
{
    private const int Rows = 5;
    private const float BeadSize = 22;

    private static readonly Vector2 Cell = new(23.78f, 24.94f);

    private readonly List<(int Column, int Row, Dice_GameHistory Round)> places = [];

    /// <summary>How many columns are taken.</summary>
    public int Columns { get; private set; }

    /// <summary>The width that all columns need.</summary>
    public float NeededWidth => Columns * Cell.X;

    /// <summary>The newest round first, column by column.</summary>
    public void ShowInOrder(IReadOnlyList<Dice_GameHistory> rounds)
    {
        places.Clear();
        for (var i = 0; i < rounds.Count; i++)
            places.Add((i / Rows, i % Rows, rounds[i]));
        Columns = (rounds.Count + Rows - 1) / Rows;
    }

    /// <summary>The oldest round first; each change of the winner begins a new column.</summary>
    public void ShowRuns(IReadOnlyList<Dice_GameHistory> rounds)
    {
        places.Clear();
        var (column, row) = (0, -1);
        for (var i = rounds.Count - 1; i >= 0; i--)
        {
            var goesOn = i == rounds.Count - 1 || rounds[i].Winner == rounds[i + 1].Winner;
            row = goesOn ? row + 1 : Rows;
            if (row == Rows)
                (column, row) = (column + 1, 0);
            places.Add((column, row, rounds[i]));
        }

        Columns = rounds.Count == 0 ? 0 : column + 1;
    }

    public override void Draw(Canvas canvas)
    {
        var top = Node.LowerLeft + new Vector2(0, Node.Height);
        foreach (var (column, row, round) in places)
        {
            var middle = top + new Vector2((column + 0.5f) * Cell.X, -(row + 0.5f) * Cell.Y);
            pictures.DrawBead(canvas, middle, BeadSize, round);
            if (withSums)
                pictures.DrawSum(canvas, middle, round);
        }
    }
}
