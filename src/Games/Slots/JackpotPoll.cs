using HoaDang.Protocol;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;

namespace HoaDang.Games.Slots;

/// <summary>Asks for the rooms' jackpots as soon as the player is in the game, and then again and again.</summary>
public sealed class JackpotPoll(SlotGame game) : Component
{
    private static readonly TimeSpan Period = 10.Seconds();
    private static readonly TimeSpan Fresh = 15.Seconds();
    private static readonly TimeSpan UntilKnown = 2.Seconds();

    private TimeSpan? asked;

    protected override void OnEnabled() => game.Model.OnJoinGame += AskUnlessFresh;

    protected override void OnDisabled() => game.Model.OnJoinGame -= AskUnlessFresh;

    protected override void OnFixedStep()
    {
        if (asked is not { } time || Clock.GameNow - time > (game.Model.Jackpots[0] > 0 ? Period : UntilKnown))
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
