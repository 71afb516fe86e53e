using HoaDang.Portal.Core;
using HoaDang.Portal.Net;

namespace HoaDang.Portal.Screens;

/// <summary>Tells the player what happens to a link.</summary>
/// <param name="isHub">Whether it is the one without which there is no portal.</param>
public sealed class LinkHost(PortalContext portal, bool isHub = true) : ILinkHost
{
    private string? told;
    private AskCover shown;

    /// <summary>Asked when the connection is gone for good: whether the player can go on without it.</summary>
    public Func<bool> GoesOn { get; init; } = static () => false;

    public bool WantsConnection => portal.Session.IsLoggedIn;

    // Further attempts neither put off the end of the waiting nor cover the message that it has failed.
    public void ShowWaiting(Action timedOut)
    {
        if (!portal.MiniGames.CheckShowPopup())
            told = null;
        if (told is null && !portal.MiniGames.IsLoading)
            portal.MiniGames.ShowLoading(timedOut);
    }

    public void ShowUnreachable() => portal.MiniGames.GiveUpMiniLoading();

    public void ShowDisconnected()
    {
        if (GoesOn())
            return;
        portal.MiniGames.HideLoading();
        told = portal.Texts.Get("DISCONNECT");
        portal.MiniGames.ShowCommandPopup(told, () =>
        {
            if (isHub)
                portal.Hub.Disconnect();
            portal.Screens.LoadScreenLobby();
        });
    }

    public void ShowReturned()
    {
        if (told is not null)
            portal.MiniGames.WithdrawCommandPopup(told);
        told = null;
    }

    public void Cover(AskCover cover)
    {
        // What covers the screen for another reason stays.
        if (shown == AskCover.Large)
            portal.MiniGames.HideLoading();
        else if (shown == AskCover.Small)
            portal.MiniGames.HideMiniLoading();
        shown = cover;
        if (shown == AskCover.Large)
            portal.MiniGames.ShowLoading();
        else if (shown == AskCover.Small)
            portal.MiniGames.ShowMiniLoading();
    }

    public void Tell(string key) => portal.CommandPopup.ShowCommandPopup(portal.Texts.Get(key));
}
