using HoaDang.Protocol.Fish;
using HoaDang.Stages.Nodes;

namespace HoaDang.Games.Fish.Room;

/// <summary>Where a room leads: the windows of the game around it, and the way out.</summary>
public sealed record FishRoomDoors
{
    /// <summary>The player has left the room; his balance is in the session already.</summary>
    public required Action Left { get; init; }

    /// <summary>A room was built; the game may add to it.</summary>
    public Action<Node> Entered { get; init; } = static _ => { };

    public Action OpenShop { get; init; } = static () => { };

    public Action OpenSettings { get; init; } = static () => { };

    public Action OpenHelp { get; init; } = static () => { };

    public Action OpenQuests { get; init; } = static () => { };

    public Action OpenWheel { get; init; } = static () => { };

    public Action<FishPlayer> ShowPlayer { get; init; } = static _ => { };
}
