namespace HoaDang.Portal.Net;

/// <summary>How a player waits for the answer to a request.</summary>
public sealed record Waiting
{
    /// <summary>A small cover, and a message when no answer comes.</summary>
    public static Waiting Usual { get; } = new();

    /// <summary>The same with the cover of a login or a new screen.</summary>
    public static Waiting Large { get; } = new() { Cover = AskCover.Large };

    /// <summary>The player needn't know: nothing covers the screen, and nobody hears that the answer didn't come.</summary>
    public static Waiting Unseen { get; } = new() { Cover = AskCover.None, Failure = null };

    /// <summary>For whatever costs, moves or brings coins.</summary>
    public static Waiting ForCoins { get; } = new() { LeavesDoubt = true, Failure = "COINS_UNSURE" };

    public AskCover Cover { get; init; } = AskCover.Small;

    /// <summary>The key of the text that tells that no answer came; null to say nothing.</summary>
    public string? Failure { get; init; } = "FP_NOT_LOAD_INFO";

    public TimeSpan Limit { get; init; } = TimeSpan.FromSeconds(15);

    /// <summary>
    /// Whether it matters that nobody knows what became of the request: it costs or brings coins, or later requests build on it,
    /// as on a room or a turn. Only a login tells how things stand then, so the link is renewed when no answer comes. That also
    /// keeps a late answer away from later questions.
    /// </summary>
    public bool LeavesDoubt { get; init; }

    /// <summary>
    /// Whether the question may be asked twice, since it changes nothing. While a lost connection comes back it waits, and is asked
    /// again then.
    /// </summary>
    public bool AsksAgain { get; init; }

    /// <summary>Runs when the waiting ends without an answer, and says how.</summary>
    public Action<NoAnswer>? Ended { get; init; }

    /// <summary>The same, with something to do when nobody knows what became of the request.</summary>
    public Waiting WhenUnknown(Action action) => this with
    {
        Ended = how =>
        {
            if (how == NoAnswer.Unknown)
                action();
        },
    };
}

/// <summary>How a question ends that gets no answer.</summary>
public enum NoAnswer
{
    /// <summary>The server has refused, or was never asked: nothing has happened.</summary>
    Refused,

    /// <summary>Nobody knows what has happened: the answer is late, lost or unreadable.</summary>
    Unknown,
}

public enum AskCover
{
    None,

    /// <summary>The asker itself takes no other wish meanwhile.</summary>
    Own,
    Small,
    Large,
}
