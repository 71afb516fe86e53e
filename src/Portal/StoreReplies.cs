using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;

namespace HoaDang.Portal;

/// <summary>Writes what the hub says about account and portal into the client's stores. Views follow these.</summary>
public sealed class StoreReplies
{
    public StoreReplies(PortalContext portal)
    {
        var (replies, config) = (portal.Hub.Replies, portal.Config);

        replies.On((BalanceChanged news) =>
        {
            if (news.Account == portal.Session.AccountId)
                portal.Wallet.HearBalance(news.Gold, news.Word.Length > 0 ? () => portal.CommandPopup.ShowCommandPopup(news.Word) : null);
        });
        replies.On((StockChanged news) => portal.Session.Stock.Value = Math.Max(0, news.Stock));
        replies.On<SafeMoved>(HubServerCode.MSG_SERVER_PAY_TO_SAFE, MoveSafe);
        replies.On<SafeMoved>(HubServerCode.MSG_SERVER_WITHDRAW_TO_SAFE, MoveSafe);
        replies.On<AccountChanged>(HubServerCode.MSG_SERVER_SET_PHONE_NUMBER_SUCCESS, news => TakeAccount(news.Account));
        replies.On<AccountChanged>(HubServerCode.MSG_SERVER_CLEAR_PHONE_NUMBER_SUCCESS, news => TakeAccount(news.Account));
        replies.On((PhoneChecked news) =>
        {
            if (news.Account is { } account)
                TakeAccount(account);
        });
        replies.On((NickNameSet news) =>
        {
            if (news.IsAccepted)
                portal.Session.Rename(news.Name);
        });

        replies.On((MailList news) => portal.Session.Mails.Value = new(news.Mails));
        replies.On((MailArrived news) => portal.Session.Mails.Value = portal.Session.Mails.Value.With(news.Mail));
        replies.On((MailRemoved news) => portal.Session.Mails.Value = portal.Session.Mails.Value.Without(news.Mail));

        replies.On((VipState news) => portal.Session.Vip.Value = news);
        replies.On((VSaoExchanged news) =>
        {
            if (portal.Session.Vip.Value is { } known)
                portal.Session.Vip.Value = known with { Vip = known.Vip with { CurrentVSao = news.VSao } };
        });

        replies.On((Configuration news) => config.Known.Value = news);
        replies.On((ContactsChanged news) => config.Change(known => known with { Contacts = news.Contacts }));
        replies.On((EventList news) => config.Events.Value = news.Special is null ? news with { Special = config.EventSpecial } : news);
        replies.On((CardPrices prices) => portal.ServerConfig.CardPrices.Value = prices);
        replies.On((AgentList agents) => portal.ServerConfig.Agents.Value = agents);

        replies.On((EventPoints news) => portal.Session.EventPoints.Value = news.Points);
        replies.On((WheelPrizes news) => portal.Session.WheelItems = news.Items);
        replies.On((WheelTurns news) => portal.Session.WheelTurns.Value = news.Turns);

        void MoveSafe(SafeMoved news)
        {
            portal.Wallet.UpdateWallet(news.Gold);
            portal.Session.Stock.Value = news.Stock;
        }

        void TakeAccount(UserProperties account)
        {
            portal.Wallet.HearBalance(account.GoldBalance);
            portal.Session.LoadFromUserProperties(account);
        }
    }
}
