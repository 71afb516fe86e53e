using HoaDang.Portal.Core;
using HoaDang.Portal.Net;

namespace HoaDang.Portal.Screens;

/// <summary>Tells the player what happens to the link to the hub.</summary>
public sealed class LinkHost(PortalContext portal) : ILinkHost
{
    public bool WantsConnection => portal.Screens.CurrentScreen is not (SCREEN_TYPE.LOGIN or SCREEN_TYPE.NONE);

    // A server that takes calls and drops them again must not put off the end of the waiting for ever.
    public void ShowWaiting(Action timedOut)
    {
        if (!portal.Screens.Loading)
            portal.MiniGames.ShowLoading(timedOut);
    }

    public void ShowDisconnected()
    {
        portal.MiniGames.HideLoading();
        portal.MiniGames.ShowCommandPopup(portal.Texts.Get("DISCONNECT"), portal.Screens.LoadScreenLobby);
    }
}
