using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Protocol.MiniGames;

namespace HoaDang.Games.MiniGames;

/// <summary>High-low in the portal.</summary>
public sealed class HiLo(LobbyGame row) : FloatingGame(row, "HiLo/HiLo", static (node, portal) => new HiLoWindow(node, portal))
{
    protected override void OnJoined()
    {
        base.OnJoined();
        // What was won counts for a player who has closed the window, too.
        Portal.Hub.Replies.On<HiLoStep>(step => Portal.Wallet.UpdateWallet(step.Balance), when: () => !Portal.Windows.IsShown(Code));
    }
}
