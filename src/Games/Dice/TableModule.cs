using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Protocol;

namespace HoaDang.Games.Dice;

/// <summary>A table whose rounds run for everybody at once, watched or not.</summary>
/// <param name="session">The code under which the hub tells how long the round still lasts, if the lobby shows that.</param>
/// <param name="balances">Bets and results that bring the balance.</param>
public sealed class TableModule(LobbyGame row, HubServerCode? session, params HubServerCode[] balances) : ComingGame(row)
{
    protected override void OnJoined()
    {
        var replies = Portal.Hub.Replies;
        if (session is { } code)
            replies.On(code, reply => Portal.Session.Rounds[Code] = RoundTime.Of((RoundStatus)reply.Int(2), reply.Long(3), Portal.Stage.Clock.Now));

        // An open window shows the balance when it has shown the result.
        foreach (var balance in balances)
            replies.On(balance, reply => Portal.Wallet.UpdateWallet(reply.Long(2)), when: () => !Portal.Windows.IsShown(Code));
    }
}
