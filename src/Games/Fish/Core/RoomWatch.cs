using HoaDang.Stages.Timing;

namespace HoaDang.Games.Fish.Core;

/// <summary>Notices a player who has gone, and a server that answers no more.</summary>
public sealed class RoomWatch
{
    private static readonly TimeSpan Limit = 60.Seconds();

    private TimeSpan? lastAction = TimeSpan.Zero;
    private TimeSpan? unanswered;

    /// <summary>The player does something, or says that he is still there.</summary>
    public void Act(TimeSpan now) => lastAction = now;

    /// <summary>A shot goes to the server.</summary>
    public void Ask(TimeSpan now) => unanswered ??= now;

    public void Answer() => unanswered = null;

    /// <summary>Whether the player was idle for too long; it is told once.</summary>
    public bool IsIdle(TimeSpan now) => IsOver(ref lastAction, now);

    /// <summary>Whether the oldest unanswered shot waits for too long; it is told once.</summary>
    public bool IsSilent(TimeSpan now) => IsOver(ref unanswered, now);

    private static bool IsOver(ref TimeSpan? since, TimeSpan now)
    {
        if (since is not { } start || now - start < Limit)
            return false;
        since = null;
        return true;
    }
}
