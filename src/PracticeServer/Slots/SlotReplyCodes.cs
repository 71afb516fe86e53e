using HoaDang.Protocol;

namespace HoaDang.PracticeServers.Slots;

/// <summary>The codes under which one slot game answers.</summary>
public sealed record SlotReplyCodes
{
    public required HubServerCode JoinRoom { get; init; }
    public required HubServerCode Jackpots { get; init; }
    public required HubServerCode Spin { get; init; }
    public required HubServerCode Bonus { get; init; }
    public required HubServerCode Winners { get; init; }

    /// <summary>Unused by a game without a collection meter.</summary>
    public HubServerCode Meter { get; init; }
}
