using HoaDang.Portal.Core;

namespace HoaDang.Portal.Slots;

/// <summary>One visit to a slot game: what all its views share.</summary>
public sealed record SlotGame(
    SlotProfile Profile, CoreData Model, GameController Controller, SoundManager Sounds, ISlotHub Hub, ISlotHost Host, PortalContext Portal)
{
    public static SlotGame Create(SlotProfile profile, SoundManager sounds, ISlotHub hub, ISlotHost host, PortalContext portal)
    {
        var model = new CoreData(profile, portal.Wallet);
        return new(profile, model, new(profile, model, hub, host, portal), sounds, hub, host, portal);
    }
}
