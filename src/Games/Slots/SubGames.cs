namespace HoaDang.Games.Slots;

/// <summary>The ways in which a slot game is played; each can interrupt those before it.</summary>
public enum SubGame
{
    Normal,
    Auto,
    Free,
    Bonus,
    X2,
}

/// <summary>The sub-game that is played, on top of those that it has interrupted. Normal play is always at the bottom.</summary>
public sealed class SubGames
{
    private readonly List<SubGame> games = [SubGame.Normal];

    public SubGame Current => games[^1];

    public bool Contains(SubGame game) => games.Contains(game);

    /// <summary>Starts a sub-game on top of the current one; one that waits below is moved up instead.</summary>
    public void Start(SubGame game)
    {
        End(game);
        games.Add(game);
    }

    /// <summary>Ends a sub-game wherever it stands. The others keep their order.</summary>
    public void End(SubGame game)
    {
        if (game != SubGame.Normal)
            games.Remove(game);
    }
}
