using HoaDang.Portal.Core;

namespace HoaDang.Portal.Slots;

/// <summary>One visit to a slot game: what all its views share.</summary>
public sealed class SlotGame(SlotProfile profile, SoundManager sounds, PortalContext portal)
{
    public SlotProfile Profile { get; } = profile;

    public CoreData Model { get; } = new(profile, portal.Wallet);

    public GameController Controller => field ??= new(Profile, Model, Portal);

    public SoundManager Sounds { get; } = sounds;

    public PortalContext Portal { get; } = portal;
}
