namespace HoaDang.Portal.Net;

/// <summary>What a link needs of the screens, which it doesn't know.</summary>
public interface ILinkHost
{
    /// <summary>Whether a lost connection should come back by itself, because somebody is logged in.</summary>
    bool WantsConnection { get; }

    /// <summary>Covers the screen until the next reply that uncovers it; after 15 seconds the action runs instead.</summary>
    void ShowWaiting(Action timedOut);

    /// <summary>The server can't be reached, and isn't called again by itself: nobody needs to wait for it.</summary>
    void ShowUnreachable();

    /// <summary>Tells the player that the connection is gone; the button leads to the lobby.</summary>
    void ShowDisconnected();

    /// <summary>The connection is back and the player logged in again: what was said about its loss no longer holds.</summary>
    void ShowReturned();

    /// <summary>Covers the screen while an answer is awaited, or uncovers it.</summary>
    void Cover(AskCover cover);

    /// <summary>Shows the text of a key in a message.</summary>
    void Tell(string key);
}
