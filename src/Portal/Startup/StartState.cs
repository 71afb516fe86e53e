using HoaDang.Portal.Core;

namespace HoaDang.Portal.Startup;

/// <summary>What a start has found out; coming back to the lobby doesn't ask for it again.</summary>
public sealed class StartState
{
    /// <summary>The first packages are there.</summary>
    public bool Started { get; set; }

    public ServerAddresses? Servers { get; set; }
}
