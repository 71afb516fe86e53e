using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Protocol;
using HoaDang.Protocol.Tables;

namespace HoaDang.Games.Dice;

/// <summary>A dice table in the portal: its window, and what counts while that is closed.</summary>
internal sealed class DiceGame(LobbyGame row, DiceProfile profile)
    : FloatingGame(row, $"{profile.Folder}/TaiXiu", (node, portal) => new DiceWindow(node, portal, profile))
{
    protected override void OnJoined()
    {
        base.OnJoined();
        var replies = Portal.Hub.Replies;
        replies.On<DiceSession>(profile.Codes.Session, session =>
            Portal.Session.Rounds[Code] = RoundTime.Of(session.Status, session.Seconds, Portal.Stage.Clock.Now));
        replies.On<DiceBetTaken>(profile.Codes.BetTaken, taken => Portal.Wallet.UpdateWallet(taken.Balance));

        // An open window shows the balance when it has shown the result.
        replies.On<DiceOwnResult>(profile.Codes.OwnResult, own => Portal.Wallet.UpdateWallet(own.Balance), when: () => !Portal.Windows.IsShown(Code));
        replies.On<DiceStakes>(profile.Codes.Stakes, own => Portal.Wallet.UpdateWallet(own.Balance), when: () => !Portal.Windows.IsShown(Code));
    }
}
