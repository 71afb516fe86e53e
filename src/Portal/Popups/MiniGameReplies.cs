using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;

namespace HoaDang.Portal.Popups;

/// <summary>Takes what the hub says about the things that float over all screens. Each mini game adds its own replies.</summary>
public sealed class MiniGameReplies
{
    /// <summary>Bets and results of the timed tables; each brings the balance.</summary>
    private static readonly (GAME_CODE Game, HubServerCode[] Codes)[] Balances =
    [
        (GAME_CODE.TAI_XIU,
        [
            HubServerCode.MSG_SERVER_DICE_SET_BET,
            HubServerCode.MSG_SERVER_DICE_GET_ACCOUNT_RESULT,
            HubServerCode.MSG_SERVER_DICE_GET_BET_OF_ACCOUNT,
        ]),
        (GAME_CODE.TAI_XIU_2,
        [
            HubServerCode.MSG_SERVER_DICE2_SET_BET,
            HubServerCode.MSG_SERVER_DICE2_GET_ACCOUNT_RESULT,
            HubServerCode.MSG_SERVER_DICE2_GET_BET_OF_ACCOUNT,
        ]),
        (GAME_CODE.GOD_CARD,
        [
            HubServerCode.MSG_SERVER_GOD_CARD_SET_BET,
            HubServerCode.MSG_SERVER_GOD_CARD_GET_ACCOUNT_RESULT,
            HubServerCode.MSG_SERVER_GOD_CARD_GET_BET_OF_ACCOUNT,
        ]),
    ];

    private readonly PortalContext portal;

    public MiniGameReplies(PortalContext portal)
    {
        this.portal = portal;
        var replies = portal.Hub.Replies;
        replies.On(HubServerCode.MST_SERVER_LOGIN, _ => portal.MiniGames.Windows.Resume());
        replies.On(HubServerCode.MSG_SERVER_DICE_GET_CURRENT_SESSION_INFO, reply => UpdateRound(GAME_CODE.TAI_XIU, reply));
        replies.On(HubServerCode.MSG_SERVER_DICE2_GET_CURRENT_SESSION_INFO, reply => UpdateRound(GAME_CODE.TAI_XIU_2, reply));
        foreach (var (game, codes) in Balances)
        {
            // An open window shows the balance when it has shown the result.
            foreach (var code in codes)
                replies.On(code, reply => portal.Wallet.UpdateWallet(reply.Long(2)), when: () => !portal.MiniGames.Windows.IsShown(game));
        }

        replies.On(HubServerCode.MSG_SERVER_JACKPOT_NOTIFICATION, reply =>
            portal.MiniGames.NotifyWinJackpot.Show(reply.Json<JackpotNotification>(1)), when: () => IsLoggedIn() && portal.MiniGames.TellsJackpots);
        replies.On(HubServerCode.MSG_SERVER_UPDATE_VIPPOINT, reply =>
        {
            portal.Session.EventValue = reply.Int(1);
            if (portal.MiniGames.CheckShowBtnEvent())
                portal.MiniGames.ShowButtonEvent(portal.Session.EventValue);
        });
    }

    private bool IsLoggedIn() => portal.Screens.CurrentScreen is not (SCREEN_TYPE.NONE or SCREEN_TYPE.LOGIN);

    private void UpdateRound(GAME_CODE game, ParameterTable reply)
    {
        var (status, seconds) = ((RoundStatus)reply.Int(2), reply.Long(3));
        if (IsLoggedIn())
            portal.MiniGames.ButtonMiniGame.UpdateSessionInfo(game, status, seconds);
    }
}
