using HoaDang.Portal.Games;
using HoaDang.Portal.Net;
using HoaDang.Protocol;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;

namespace HoaDang.Games.Tables;

/// <summary>Sends a table's bets. While the server leaves one without an answer, the player can't bet again.</summary>
/// <param name="table">Takes the answers by itself, also those to bets of before.</param>
internal sealed class PlacedBets(Component table, GamePortal portal)
{
    /// <summary>Who clicks quickly bets as often.</summary>
    private static readonly TimeSpan Patience = 1.Seconds();

    // A round is short. The login that follows tells what was bet, so the player needn't read that it wasn't clear.
    private static readonly Waiting Answer = Waiting.Unseen with { LeavesDoubt = true, Limit = 5.Seconds() };

    private int open;
    private TimeSpan heard;

    /// <summary>Sends a bet; false if an earlier one has to be answered first.</summary>
    public bool Place<TAnswer>(HubRequestCode code, ParameterTable bet, HubServerCode answer)
        where TAnswer : IMessage<TAnswer>
    {
        var now = portal.Stage.Clock.Now;
        if (open == 0)
            heard = now;
        if (now - heard > Patience)
            return false;
        open++;
        portal.Hub.Ask(table, code, bet, answer, (TAnswer _) => Hear(), Answer with { Ended = _ => Hear() });
        return true;
    }

    /// <summary>The table is closed: whoever opens it hears what was bet.</summary>
    public void Forget() => open = 0;

    private void Hear() => (open, heard) = (Math.Max(0, open - 1), portal.Stage.Clock.Now);
}
