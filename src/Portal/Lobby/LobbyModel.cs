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
        portal.Hub.Replies.On((NewsList news) => News.Add(news.News));
    }

    public LoginFlow Login { get; }

    public SocialAuthenManager SocialLogin { get; }

    public LobbyJackpots Jackpots { get; }

    public NewsSchedule News { get; }

    public RemotePictures Pictures { get; }
}
