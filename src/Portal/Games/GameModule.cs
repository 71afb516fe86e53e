using HoaDang.Protocol;

namespace HoaDang.Portal.Games;

/// <summary>A game as the portal knows it. All that belongs to the game alone stands in its own folder, behind this class.</summary>
public abstract class GameModule(LobbyGame row)
{
    private GamePortal? portal;

    public LobbyGame Row => row;

    public GAME_CODE Code => row.Code;

    /// <summary>What the portal offers; there from <see cref="OnJoined"/> on.</summary>
    protected GamePortal Portal => portal ?? throw new InvalidOperationException($"{Code} hasn't joined a portal yet.");

    /// <summary>The player wants to play. The package is there, and the server lets it.</summary>
    public abstract void Open();

    /// <summary>A game with a screen of its own begins here, after <see cref="GamePortal.Load"/> has opened its scene.</summary>
    public virtual void Begin()
    {
    }

    /// <summary>A lost connection is back, and the player logged in again, while this game has the screen.</summary>
    public virtual void OnLoggedIn()
    {
    }

    /// <summary>The back key on the screen for slot games.</summary>
    /// <returns>Whether it has closed something of the game; if not, the player leaves.</returns>
    public virtual bool OnBack() => false;

    internal void Join(GamePortal to)
    {
        portal = to;
        OnJoined();
    }

    /// <summary>The client starts: the place to say which replies the game takes, and how its window is made.</summary>
    protected virtual void OnJoined()
    {
    }
}
