using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Protocol.Tables;

namespace HoaDang.Games.Cards;

/// <summary>"Ba Cây" in the portal.</summary>
public sealed class CardGame(LobbyGame row)
    : FloatingGame(row, "ThreeCard/Container/ThreeCard", static (node, portal) => new CardWindow(node, portal))
{
    protected override void OnJoined()
    {
        base.OnJoined();

        // An open window shows the balance when it has shown the cards.
        var replies = Portal.Hub.Replies;
        replies.On<GodCardBetTaken>(taken => Portal.Wallet.UpdateWallet(taken.Balance));
        replies.On<GodCardStakes>(own => Portal.Wallet.UpdateWallet(own.Balance), when: () => !Portal.Windows.IsShown(Code));
        replies.On<GodCardOwnResult>(own => Portal.Wallet.UpdateWallet(own.Balance), when: () => !Portal.Windows.IsShown(Code));
    }
}
