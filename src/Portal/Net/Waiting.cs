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

    public AskCover Cover { get; init; } = AskCover.Small;

    /// <summary>The key of the text that tells that no answer came; null to say nothing.</summary>
    public string? Failure { get; init; } = "FP_NOT_LOAD_INFO";

    public TimeSpan Limit { get; init; } = TimeSpan.FromSeconds(15);

    /// <summary>Runs when the waiting ends without an answer: refused, too late, unreadable, or the connection is gone.</summary>
    public Action? Ended { get; init; }
}

public enum AskCover
{
    None,
    Small,
    Large,
}
