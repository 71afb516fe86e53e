using HoaDang.Protocol;
using HoaDang.Protocol.Messages;

namespace HoaDang.Portal.Net;

/// <summary>What a client says about itself to every server.</summary>
/// <param name="DeviceId">Stays the same on one device: quick login finds its account by it.</param>
public sealed record ClientIdentity(string DeviceId, int ProviderId, string Version)
{
    public const int PlatformId = 3;

    /// <summary>The provider (merchant) that the player belongs to; a hosting page may name another.</summary>
    public int ProviderId { get; set; } = ProviderId;

    public string Version { get; set; } = Version;

    /// <summary>Makes the question what is open to this client.</summary>
    public GetConfiguration GetConfiguration() => new(Version, PlatformId, ProviderId, DeviceId);

    /// <summary>Makes the login that comes first, and again after each lost connection.</summary>
    /// <param name="name">The account name or the social login's access token; empty for a quick login.</param>
    /// <param name="passwordHash">Empty unless there is an account name.</param>
    public LogIn LogIn(LOGIN_TYPE type, string name, string passwordHash) =>
        new(name, passwordHash, DeviceId, PlatformId, ProviderId, type, Version);

    /// <summary>Makes the login of a player whom the web service has let in, the first and all later ones.</summary>
    public LogInFromWeb LogInFromWeb(string cookie) => new(cookie, ProviderId, PlatformId, Version);
}
