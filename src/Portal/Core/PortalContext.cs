namespace HoaDang.Portal.Core;

/// <summary>Carries the shared services to the portal's views. The program makes one.</summary>
public sealed class PortalContext
{
    public required ClientSettings Settings { get; init; }

    public required TimeProvider Clock { get; init; }

    public required TextLookup Texts { get; init; }

    public required CheckedPrefs Prefs { get; init; }

    public required UserSession Session { get; init; }

    public required BalanceManager Wallet { get; init; }

    public required GameConfig Config { get; init; }

    public required GameConfigServer ServerConfig { get; init; }
}
