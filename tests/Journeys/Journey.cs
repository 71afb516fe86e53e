namespace HoaDang.Journeys;

/// <summary>A way through the real client, as a player goes it.</summary>
/// <param name="Name">Names it on the command line.</param>
/// <param name="About">What happens, in a few words.</param>
internal sealed record Journey(string Name, string About, Action<Player> Go)
{
    /// <summary>
    /// Whether client and server speak over real sockets, by the machine's clock, with packages that are fetched. The
    /// others share a process and a clock that is moved by hand, which takes a hundredth of the time.
    /// </summary>
    public bool Online { get; init; }

    /// <summary>Whether the servers speak as others may; see <see cref="PracticeServers.Mishaps.HasAccent"/>.</summary>
    public bool HasAccent { get; init; }
}
