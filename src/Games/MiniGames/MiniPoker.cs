using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Protocol.MiniGames;

namespace HoaDang.Games.MiniGames;

/// <summary>Mini poker in the portal.</summary>
public sealed class MiniPoker(LobbyGame row)
    : FloatingGame(row, "MiniGame/MiniPoker", static (node, portal) => new MiniPokerWindow(node, portal))
{
    protected override void OnJoined()
    {
        base.OnJoined();
        // What was won counts also when nobody waits for it any more.
        Portal.Hub.Replies.On<MiniPokerSpin>(spin => Portal.Wallet.HearBalance(spin.Balance));
    }
}
