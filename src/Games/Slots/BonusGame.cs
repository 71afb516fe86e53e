namespace HoaDang.Games.Slots;

/// <summary>
/// The pick game of a bonus. The server has decided it before it opens: whatever is picked shows the next item.
/// </summary>
/// <param name="items">The multiplier's item first, then the prizes, multiplied already.</param>
/// <param name="signs">How many signs on the reels have opened the bonus.</param>
/// <param name="targets">How many prizes can be picked.</param>
public sealed class BonusGame(IReadOnlyList<BonusItem> items, int signs, int targets)
{
    private int next = 1;

    public decimal Multiplier { get; } = items[0].Multiplier > 0 ? (decimal)items[0].Multiplier : 1;

    /// <summary>What the whole bonus wins.</summary>
    public long Total { get; } = items.Sum(item => item.PrizeValue);

    /// <summary>What the picks have shown of it.</summary>
    public long Shown { get; private set; }

    /// <summary>The same before the multiplier.</summary>
    public long ShownPlain => Unmultiplied(Shown);

    /// <summary>Nothing is left to pick.</summary>
    public bool IsOver => next >= items.Count || next > targets;

    /// <summary>The total before the multiplier.</summary>
    public long Plain => Unmultiplied(Total);

    /// <summary>What stands behind the two first choices that weren't made, from left to right.</summary>
    public IReadOnlyList<int> OtherMultipliers => (signs, (int)Multiplier) switch
    {
        (3, 1) => [3, 2],
        (3, 2) => [3, 1],
        (3, _) => [1, 2],
        (4, 2) => [4, 3],
        (4, 3) => [2, 4],
        (4, _) => [2, 3],
        (5, 3) => [4, 5],
        (5, 4) => [3, 5],
        (5, _) => [4, 3],
        _ => [],
    };

    /// <summary>Shows the next prize as it was before the multiplier; null when nothing is left.</summary>
    public long? Pick()
    {
        if (IsOver)
            return null;

        var prize = items[next++].PrizeValue;
        Shown += prize;
        return Unmultiplied(prize);
    }

    private long Unmultiplied(long prize) => (long)(prize / Multiplier);
}
