namespace HoaDang.PracticeServers.Shop;

/// <summary>The numbers of phone cards that say something to the practice server; all others are wrong.</summary>
public static class CardNumbers
{
    /// <summary>Brings its coins at once.</summary>
    public const string Good = "111122223333";

    /// <summary>Brings them after a while.</summary>
    public const string Slow = "444455556666";

    /// <summary>Somebody has used it.</summary>
    public const string Used = "777788889999";
}
