namespace HoaDang.Games.Tables;

/// <summary>Keeps what the server tells of a table until it has said which round is played there, and how that stands.</summary>
internal sealed class RoundNews
{
    private bool isKnown;
    private Action? early;

    /// <summary>The server is about to say it anew.</summary>
    public void Expect() => (isKnown, early) = (false, null);

    /// <summary>Takes what was told: now, or when its round is known.</summary>
    public void Take(Action take)
    {
        if (isKnown)
            take();
        else
            early += take;
    }

    /// <summary>The server has said which round is played.</summary>
    public void Begin()
    {
        var told = early;
        (isKnown, early) = (true, null);
        told?.Invoke();
    }
}
