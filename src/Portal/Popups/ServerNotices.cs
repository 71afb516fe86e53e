using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;

namespace HoaDang.Portal.Popups;

/// <summary>Shows what the hub wants a player to read, on whatever screen that is.</summary>
public sealed class ServerNotices
{
    private readonly PortalContext portal;

    public ServerNotices(PortalContext portal)
    {
        this.portal = portal;
        var replies = portal.Hub.Replies;
        replies.On<ServerMessage>(ShowMessage);
        replies.On((TooFewCoins news) => portal.MiniGames.ShowBuyCoinsPopup(news.Text));
        replies.On<SafeMoved>(HubServerCode.MSG_SERVER_PAY_TO_SAFE, _ => Tell("SUCCESS_PAY_TO_SAVE"));
        replies.On<SafeMoved>(HubServerCode.MSG_SERVER_WITHDRAW_TO_SAFE, _ => Tell("SUCCESS_DRAW_TO_SAVE"));
        replies.On((PhoneChecked news) =>
        {
            if (!news.IsAccepted)
                portal.MiniGames.ShowCommandPopup(news.Text);
        }, when: () => portal.Screens.CurrentScreen == SCREEN_TYPE.LOBBY);
        replies.On((VipState news) =>
        {
            if (news.HasRisen)
                portal.MiniGames.ShowCommandPopup($"{portal.Texts.Get("UP_LEVEL_VIP")} {news.Vip.CurrentVipLevel}");
        });
        replies.On<UpdateOffered>(OfferUpdate);
        replies.On((JackpotNews news) => TellJackpot(news.News), when: () =>
            portal.MiniGames.TellsJackpots && portal.Screens.CurrentScreen is not (SCREEN_TYPE.NONE or SCREEN_TYPE.LOGIN));
    }

    private void ShowMessage(ServerMessage news)
    {
        // Who wasn't let in again after a lost connection reads why, and belongs at the login then.
        var isOut = !portal.Hub.IsConnecting;
        if (isOut)
            portal.MiniGames.HideLoading();
        portal.MiniGames.ShowTogetherConfirmMessenge(news.Text, isOut ? ConfirmAction.OUT_GAME : news.Action);
    }

    private void TellJackpot(JackpotNotification jackpot)
    {
        if (jackpot.Nickname == portal.Session.NickName)
            portal.Wallet.AfterResults(Show); // His reels may still turn.
        else
            Show();

        void Show() => portal.MiniGames.NotifyWinJackpot.Show(jackpot);
    }

    private void Tell(string key) => portal.MiniGames.ShowCommandPopup(portal.Texts.Get(key));

    private void OfferUpdate(UpdateOffered news)
    {
        if (news.Link is not { } link)
            portal.MiniGames.ShowCommandPopup(news.Text);
        else
            portal.OfferUpdate(news.Text, link, news.IsRequired);
    }
}
