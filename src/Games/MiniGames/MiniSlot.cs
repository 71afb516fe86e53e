using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Protocol.MiniGames;

namespace HoaDang.Games.MiniGames;

/// <summary>The mini slot in the portal.</summary>
public sealed class MiniSlot(LobbyGame row)
    : FloatingGame(row, "MiniSlot/MiniSlot", static (node, portal) => new MiniSlotWindow(node, portal))
{
    protected override void OnJoined()
    {
        base.OnJoined();
        // What was won counts also when nobody waits for it any more.
        Portal.Hub.Replies.On<MiniSlotSpin>(spin => Portal.Wallet.HearBalance(spin.Balance));
    }
}
