using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;

namespace HoaDang.Portal.Lobby;

/// <summary>What the lobby keeps while its screen comes and goes.</summary>
public sealed class LobbyModel
{
    private readonly PortalContext portal;

    public LobbyModel(PortalContext portal)
    {
        this.portal = portal;
        Login = new(portal);
        SocialLogin = new(portal);
        Jackpots = new(portal);
        News = new(portal.Clock);
        Pictures = new(portal.Web);
        // In a game it would pile up, and be old when the player comes back.
        portal.Hub.Replies.On((NewsList news) => News.Add(news.News), when: () => Login.IsInPortal);
    }

    public LoginFlow Login { get; }

    public SocialAuthenManager SocialLogin { get; }

    public LobbyJackpots Jackpots { get; }

    public NewsSchedule News { get; }

    public RemotePictures Pictures { get; }

    /// <summary>Asks for what a player wants to know when he comes in: mails, the dice table's round, news and his VIP level.</summary>
    public void AskForNews()
    {
        portal.Hub.SendOperation(HubRequestCode.MST_CLIENT_GET_ACCOUNT_MAIL);
        portal.Hub.SendOperation(HubRequestCode.MSG_CLIENT_DICE_GET_CURRENT_TURN_INFO);
        portal.Hub.SendOperation(HubRequestCode.MSG_CLIENT_GET_NOTIFICATION);
        portal.Hub.SendOperation(HubRequestCode.MSG_CLIENT_GET_VIP_INFO);
    }
}
