using HoaDang.Protocol;
using HoaDang.Protocol.Slots;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;

namespace HoaDang.Games.Slots;

/// <summary>Asks for the rooms' jackpots when the player enters one, and then again and again.</summary>
public sealed class JackpotPoll(SlotGame game) : Component
{
    private static readonly TimeSpan Period = 10.Seconds();
    private static readonly TimeSpan Fresh = 15.Seconds();
    private static readonly TimeSpan UntilKnown = 2.Seconds();

    private TimeSpan? asked;

    protected override void OnEnabled() => game.Model.OnJoinGame += AskUnlessFresh;

    protected override void OnStarted()
    {
        if (game.Profile.FirstRoom == RoomOpener.Player)
            Ask();
    }

    protected override void OnDisabled() => game.Model.OnJoinGame -= AskUnlessFresh;

    protected override void OnFixedStep()
    {
        if (Clock.GameNow - asked > (game.Model.Jackpots[0] > 0 ? Period : UntilKnown))
            Ask();
    }

    private void AskUnlessFresh()
    {
        if (asked is not { } time || Clock.GameNow - time >= Fresh)
            Ask();
    }

    private void Ask()
    {
        if (game.Room.IsAwaited)
            return; // The room's answer asks again.
        asked = Clock.GameNow;
        game.Portal.Hub.SendOperation(HubRequestCode.MST_CLIENT_SLOT_MACHINE_GET_JACKPOT_INFO, []);
    }
}
