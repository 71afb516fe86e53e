namespace HoaDang.Games.Tables;

/// <summary>The last rounds of a table, the newest first. One whose result the player is still to see is left out until then.</summary>
/// <param name="isSecret">Whether that holds for a round, by its number.</param>
/// <param name="changed">Called when others may be seen.</param>
internal sealed class PastRounds<T>(Func<T, long> numberOf, Func<long, bool> isSecret, Action changed)
{
    private const int Most = 100;

    private IReadOnlyList<T> all = [];

    public IReadOnlyList<T> Seen { get; private set; } = [];

    /// <summary>Takes them from the server.</summary>
    public void Take(IReadOnlyList<T> rounds)
    {
        all = rounds;
        Show();
    }

    /// <summary>Adds a round that the player has seen, unless the server has told it.</summary>
    public void Add(T newest)
    {
        if (all.All(old => numberOf(old) != numberOf(newest)))
            Take([newest, .. all.Take(Most - 1)]);
        else
            Refresh();
    }

    /// <summary>Looks again which are secret.</summary>
    public void Refresh()
    {
        if (all.Count(IsOpen) != Seen.Count)
            Show();
    }

    private bool IsOpen(T round) => !isSecret(numberOf(round));

    private void Show()
    {
        Seen = [.. all.Where(IsOpen)];
        changed();
    }
}
