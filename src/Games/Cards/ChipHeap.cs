using System.Numerics;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Packages;

namespace HoaDang.Games.Cards;

/// <summary>The chips that lie on a side.</summary>
internal sealed class ChipHeap(IReadOnlyList<Sprite> pictures, Random random) : Drawable
{
    /// <summary>A larger heap is changed into the fewest chips.</summary>
    private const int MostChips = 30;

    private static readonly Vector2 ChipSize = new(23, 24.4f);

    private readonly List<(int Chip, Vector2 Place)> chips = [];

    public bool IsEmpty => chips.Count == 0;

    public static void DrawChip(Canvas canvas, Sprite picture, Vector2 middle) =>
        canvas.DrawSprite(picture, new(middle - (ChipSize / 2), ChipSize), Tint.None);

    /// <summary>A place for another chip, seen from the heap's middle.</summary>
    public Vector2 FindPlace() => new(random.Next(-45, 45), random.Next(-25, 25));

    /// <param name="sum">What all chips are worth with this one.</param>
    public void Add(int chip, Vector2 place, long sum)
    {
        chips.Add((chip, place));
        if (chips.Count > MostChips)
            Lay(sum);
    }

    public void Lay(long sum)
    {
        chips.Clear();
        chips.AddRange(Chips.Split(sum).Take(MostChips).Select(chip => (chip, FindPlace())));
    }

    public void Clear() => chips.Clear();

    public override void Draw(Canvas canvas)
    {
        foreach (var (chip, place) in chips)
            DrawChip(canvas, pictures[chip], place);
    }
}
