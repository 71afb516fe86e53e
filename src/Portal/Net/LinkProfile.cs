namespace HoaDang.Portal.Net;

/// <summary>What tells the links to the hub and to the fish servers apart.</summary>
/// <param name="Name">The link's name in the log.</param>
/// <param name="ApplicationName">The application that the client asks the server for.</param>
/// <param name="Reconnects">Whether a lost connection comes back by itself, or the player returns to the lobby.</param>
public sealed record LinkProfile(string Name, string ApplicationName, bool Reconnects)
{
    public static LinkProfile Hub { get; } = new("hub", "SlotMachine", Reconnects: true);

    public static LinkProfile Fish2D { get; } = new("fish", "DezuVivize", Reconnects: false);

    public static LinkProfile Fish3D { get; } = new("fish3d", "DezuVivize", Reconnects: false);
}
