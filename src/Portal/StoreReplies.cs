using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;

namespace HoaDang.Portal;

/// <summary>Writes what the hub says about account and portal into the client's stores. Views follow these.</summary>
public sealed class StoreReplies
{
    public StoreReplies(PortalContext portal)
    {
        var (replies, session, config) = (portal.Hub.Replies, portal.Session, portal.Config);

        replies.On((BalanceChanged news) =>
        {
            if (news.Account == session.AccountId)
                portal.Wallet.HearBalance(news.Gold);
        });
        replies.On((StockChanged news) => session.Stock.Value = Math.Max(0, news.Stock));
        replies.On<SafeMoved>(HubServerCode.MSG_SERVER_PAY_TO_SAFE, MoveSafe);
        replies.On<SafeMoved>(HubServerCode.MSG_SERVER_WITHDRAW_TO_SAFE, MoveSafe);
        replies.On<AccountChanged>(HubServerCode.MSG_SERVER_SET_PHONE_NUMBER_SUCCESS, TakeAccount);
        replies.On<AccountChanged>(HubServerCode.MSG_SERVER_CLEAR_PHONE_NUMBER_SUCCESS, TakeAccount);
        replies.On((PhoneChecked news) => session.LoadFromUserProperties(news.Account));
        replies.On((NickNameSet news) =>
        {
            if (news.IsAccepted)
                session.Rename(news.Name);
        });

        replies.On((MailList news) => session.Mails.Value = new(news.Mails));
        replies.On((MailArrived news) => session.Mails.Value = session.Mails.Value.With(news.Mail));
        replies.On((MailRemoved news) => session.Mails.Value = session.Mails.Value.Without(news.Mail));

        replies.On((VipState news) =>
        {
            portal.ServerConfig.Vip.Value = news;
            session.Vip.Value = news.Vip;
        });
        replies.On((VSaoExchanged news) =>
        {
            if (session.Vip.Value is { } vip)
                session.Vip.Value = vip with { CurrentVSao = news.VSao };
        });

        replies.On((Configuration news) => config.Known.Value = news);
        replies.On((ContactsChanged news) => config.Change(known => known with { Contacts = news.Contacts }));
        replies.On((EventList news) => config.Events.Value = news.Special is null ? news with { Special = config.EventSpecial } : news);
        replies.On((CardPrices prices) => portal.ServerConfig.CardPrices.Value = prices);
        replies.On((AgentList agents) => portal.ServerConfig.Agents.Value = agents);

        replies.On((EventPoints news) => session.EventPoints.Value = news.Points);
        replies.On((WheelPrizes news) => session.WheelItems = news.Items);
        replies.On((WheelTurns news) => session.WheelTurns.Value = news.Turns);

        void MoveSafe(SafeMoved news)
        {
            portal.Wallet.UpdateWallet(news.Gold);
            session.Stock.Value = news.Stock;
        }

        void TakeAccount(AccountChanged news) => session.LoadFromUserProperties(news.Account);
    }
}
