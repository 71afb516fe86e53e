using HoaDang.Portal.Core;
using HoaDang.Protocol.Messages;

namespace HoaDang.Portal.Lobby;

/// <summary>What the lobby keeps while its screen comes and goes.</summary>
public sealed class LobbyModel
{
    public LobbyModel(PortalContext portal)
    {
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
}
