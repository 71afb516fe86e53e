namespace HoaDang.PracticeServers;

/// <summary>Results that a test has laid out for the next draws; no request reaches them.</summary>
public sealed class PreparedOutcomes
{
    private readonly Lock gate = new();
    private readonly List<object> outcomes = [];

    /// <summary>Lays out one result behind those of its type that already wait.</summary>
    public void Add<T>(T outcome)
        where T : class
    {
        lock (gate)
            outcomes.Add(outcome);
    }

    /// <summary>Takes back the results of a type that still wait.</summary>
    public void Clear<T>()
        where T : class
    {
        lock (gate)
            outcomes.RemoveAll(static outcome => outcome is T);
    }

    /// <summary>Takes the next result of the type, or null: then the game draws for itself.</summary>
    /// <param name="fits">Says which ones are for this game, if others lay out the same type.</param>
    public T? Take<T>(Func<T, bool>? fits = null)
        where T : class
    {
        lock (gate)
        {
            var next = outcomes.OfType<T>().FirstOrDefault(fits ?? (static _ => true));
            if (next is not null)
                outcomes.Remove(next);
            return next;
        }
    }
}
