using HoaDang.Portal.Core;

namespace HoaDang.Portal.Lobby;

/// <summary>What the lobby keeps while its screen comes and goes.</summary>
public sealed class LobbyModel(PortalContext portal)
{
    public LoginFlow Login { get; } = new(portal);

    public SocialAuthenManager SocialLogin { get; } = new(portal);

    public LobbyJackpots Jackpots { get; } = new(portal);

    public NewsSchedule News { get; } = new(portal.Clock);

    public RemotePictures Pictures { get; } = new(portal.Web);
}
