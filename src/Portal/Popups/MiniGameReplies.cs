using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;

namespace HoaDang.Portal.Popups;

/// <summary>Takes what the hub says about the things that float over all screens. Each mini game adds its own replies.</summary>
public sealed class MiniGameReplies
{
    private readonly PortalContext portal;

    public MiniGameReplies(PortalContext portal)
    {
        this.portal = portal;
        var replies = portal.Hub.Replies;
        replies.On(HubServerCode.MSG_SERVER_JACKPOT_NOTIFICATION, reply =>
            portal.MiniGames.NotifyWinJackpot.Show(reply.Json<JackpotNotification>(1)), when: () => IsLoggedIn() && portal.MiniGames.TellsJackpots);
        replies.On(HubServerCode.MSG_SERVER_UPDATE_VIPPOINT, reply =>
        {
            portal.Session.EventValue = reply.Int(1);
            if (portal.MiniGames.CheckShowBtnEvent())
                portal.MiniGames.ShowButtonEvent(portal.Session.EventValue);
        });
    }

    private bool IsLoggedIn() => portal.Screens.CurrentScreen is not (SCREEN_TYPE.NONE or SCREEN_TYPE.LOGIN);
}
