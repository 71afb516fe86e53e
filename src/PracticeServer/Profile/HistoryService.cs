using HoaDang.PracticeServers.Accounts;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Profile;

/// <summary>Tells players what moved their coins: in games, and otherwise.</summary>
internal sealed class HistoryService(Hub hub) : IHubService
{
    public void Register(RequestTable requests)
    {
        Add(HubRequestCode.MSG_CLIENT_GET_GAME_BALANCE_HISTORY, HubServerCode.MSG_SERVER_GAME_BALANCE_HISTORY, ofPlay: true);
        Add(HubRequestCode.MSG_CLIENT_GET_OTHER_BALANCE_HISTORY, HubServerCode.MSG_SERVER_OTHER_BALANCE_HISTORY, ofPlay: false);

        void Add(HubRequestCode request, HubServerCode reply, bool ofPlay) => requests.Add(request, (player, table) =>
            player.Send(reply, Page(player.Account, HistoryRequest.Read(table), ofPlay).Write()));
    }

    private HistoryPage Page(Account account, HistoryRequest asked, bool ofPlay)
    {
        var changes = account.History.Where(change => change.IsPlay == ofPlay).Reverse().Page(asked.Page, asked.Count);
        return new([.. changes.Select(change => Write(account, change))], asked.Page);
    }

    private LogGold Write(Account account, BalanceChange change)
    {
        var reason = TitleOf(change);
        return new()
        {
            UserId = account.Id,
            NickName = account.NickName,
            GameCode = change.Game,
            TurnId = change.Id,
            Before = change.Balance - change.Amount,
            Golds = change.Amount,
            After = change.Balance,
            CreatedAt = hub.LocalTime(change.Time),
            Code = change.Reason,
            Reason = hub.Translate(reason),
            Description = reason == change.Note ? "" : change.Note,
        };
    }

    private static string TitleOf(BalanceChange change) => change.Reason switch
    {
        TRANSACTION_TYPE.ADD_FROM_CMS => Texts.GiftOfTheHouse,
        TRANSACTION_TYPE.SUB_FROM_CMS => Texts.CoinsSent,
        TRANSACTION_TYPE.RECEIVE_BALANCE_FROM_AGENT => Texts.CoinsReceived,
        TRANSACTION_TYPE.CHARGE_CARD => Texts.CardTopUp,
        TRANSACTION_TYPE.CHARGE_SMS => Texts.PackBought,
        TRANSACTION_TYPE.CHARGE_IAP => Texts.PackFromStore,
        TRANSACTION_TYPE.ORDER_CASHOUT => Texts.CardOrder,
        TRANSACTION_TYPE.GIFT_CODE => Texts.GiftCode,
        _ => change.Note,
    };
}
