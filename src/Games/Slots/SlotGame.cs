using HoaDang.Portal.Core;
using HoaDang.Portal.Games;

namespace HoaDang.Games.Slots;

/// <summary>One visit to a slot game: what all its views share.</summary>
public sealed class SlotGame(SlotProfile profile, GamePortal portal)
{
    public SlotProfile Profile { get; } = profile;

    public CoreData Model { get; } = new(profile, portal.Wallet);

    public RoomEntry Room => field ??= new(Profile, Model, Portal);

    public Spinner Spinner => field ??= new(Profile, Model, Room, Portal);

    public DoubleUp DoubleUp => field ??= new(Profile, Model, Portal);

    public GameController Controller => field ??= new(this);

    public SoundManager Sounds { get; } = new(profile, portal);

    public GamePortal Portal { get; } = portal;

    /// <summary>The way out: to the lobby, or back to the choice of room.</summary>
    public Action Leave { get; init; } = portal.Leave;
}
