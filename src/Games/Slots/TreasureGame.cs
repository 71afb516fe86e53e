using HoaDang.Protocol.Slots;

namespace HoaDang.Games.Slots;

/// <summary>
/// The bonus game with keys. The server has decided it before it opens: whichever place is opened shows the next find.
/// </summary>
/// <param name="steps">The finds in their order; prizes are multiplied already.</param>
/// <param name="multiplier">The one with which the game begins.</param>
/// <param name="bet">What a spin costs; the gems that aren't chosen show shares of it.</param>
public sealed class TreasureGame(IReadOnlyList<BonusItem> steps, int multiplier, long bet)
{
    private int next;

    public int Multiplier { get; private set; } = Math.Max(1, multiplier);

    /// <summary>How many prizes can still be found.</summary>
    public int PicksLeft { get; private set; } = TreasureFinds.Picks;

    /// <summary>What the whole game wins.</summary>
    public long Total { get; } = steps.Sum(step => step.PrizeValue);

    /// <summary>What was found of it.</summary>
    public long Shown { get; private set; }

    /// <summary>Nothing is left to find.</summary>
    public bool IsOver => next >= steps.Count || PicksLeft == 0;

    /// <summary>What the next place holds.</summary>
    public Find Next => steps[next].PrizeID switch
    {
        > TreasureFinds.Key => Find.Coins,
        TreasureFinds.Key => Find.Key,
        _ => Find.Chest,
    };

    /// <summary>The next prize before multiplying.</summary>
    public long NextPlain => steps[next].PrizeValue / Multiplier;

    /// <summary>A key costs no pick; one at the very end opens nothing more.</summary>
    public void TakeKey()
    {
        next++;
        if (next < steps.Count)
            Multiplier++;
    }

    /// <returns>The prize, multiplied.</returns>
    public long TakePrize()
    {
        var prize = steps[next++].PrizeValue;
        PicksLeft--;
        Shown += prize;
        return prize;
    }

    /// <summary>What the five gems show when one of them is chosen: the prize in it, and the others that were possible.</summary>
    public IReadOnlyList<long> GemsAround(int chosen)
    {
        long[] gems = [bet / 2, bet / 2, bet * 3 / 4, bet * 3 / 4, bet];
        var usual = gems[chosen];
        var same = Array.FindIndex(gems, chosen % 2, gem => gem == NextPlain);
        if (same >= 0 && usual != NextPlain)
            gems[same] = usual;
        gems[chosen] = NextPlain;
        return gems;
    }
}

/// <summary>What a place of the bonus game with keys holds.</summary>
public enum Find
{
    Coins,
    Key,
    Chest,
}
