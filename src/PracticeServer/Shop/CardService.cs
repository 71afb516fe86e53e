using System.Security.Cryptography;
using HoaDang.PracticeServers.Accounts;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Shop;

/// <summary>Takes phone cards for coins and gives coins for phone cards. All of them are made up.</summary>
internal sealed class CardService(Hub hub) : IHubService
{
    private const int LongestSerial = 30;

    private static readonly TimeSpan TimeToCheck = TimeSpan.FromSeconds(20);

    public void Register(RequestTable requests)
    {
        hub.PlayerCame += player => FinishChecks(player.Account);
        requests.Add(HubRequestCode.MSG_CLIENT_TELCO_GET_TELCO_CONFIG, (player, _) => player.Send(PriceList.At(hub.Clock.GetUtcNow())));
        requests.Add<CardTopUp>(TopUp);
        requests.Add<CardOrder>(Order);
        requests.Add<CardLogRequest>(SendLog);
    }

    private static CardShelf ShelfOf(Account account) => account.Keep<CardShelf>("cards");

    private static RefusedException Refuse(string text) => new(text, ConfirmAction.HIDE_MINILOADING);

    private void TopUp(Player player, CardTopUp topUp)
    {
        player.Prepare();
        hub.Captchas.Check(topUp.CaptchaAnswer, topUp.CaptchaToken, topUp.CaptchaId);
        var now = hub.Clock.GetUtcNow();
        var price = PriceList.At(now).TopUp.Find(topUp.Network, topUp.Value) ?? throw Refuse(Texts.UnknownCard);
        if (topUp.Serial.Length is 0 or > LongestSerial)
            throw Refuse(Texts.BadRequest);

        var shelf = ShelfOf(player.Account);
        if (topUp.Number == CardNumbers.Used || shelf.HasSent(topUp.Serial))
            throw Refuse(Texts.UsedCard);

        var card = new PhoneCard(topUp.Network, topUp.Serial, topUp.Value, now) { Coins = price.CoinsAt(now) };
        shelf.Add(card);
        switch (topUp.Number)
        {
            case CardNumbers.Good:
                Take(player.Account, card, ConfirmAction.HIDE_MINILOADING);
                break;
            case CardNumbers.Slow:
                (card.State, card.CheckedAt) = (CardTask.PEDING, now + TimeToCheck);
                hub.After(TimeToCheck, () => FinishChecks(player.Account));
                player.Session.Tell(Texts.CardBeingChecked, ConfirmAction.HIDE_MINILOADING);
                break;
            default:
                card.State = CardTask.FAIL;
                player.Session.Tell(hub.Say(Texts.WrongCard, CardNumbers.Good), ConfirmAction.HIDE_MINILOADING);
                break;
        }
    }

    /// <summary>Pays for the cards whose check is over, also one that was under way when the server ended.</summary>
    private void FinishChecks(Account account)
    {
        var now = hub.Clock.GetUtcNow();
        foreach (var card in ShelfOf(account).Cards.Where(static card => card.State == CardTask.PEDING))
        {
            // No check takes longer, unless the clock was set back.
            if (card.CheckedAt <= now || card.CheckedAt > now + TimeToCheck)
                Take(account, card, ConfirmAction.DEFAULT);
            else
                hub.After(card.CheckedAt!.Value - now, () => FinishChecks(account));
        }
    }

    private void Take(Account account, PhoneCard card, ConfirmAction action)
    {
        card.State = CardTask.SUCCESS;
        account.Book(hub.Clock.GetUtcNow(), GAME_CODE.NONE, TRANSACTION_TYPE.CHARGE_CARD, card.Coins, $"{card.Network} {card.Serial}");
        if (hub.PlayerOf(account) is not { } player)
            return;
        player.PushBalance();
        player.Session.Tell(hub.Say(Texts.CardTaken, card.Coins), action);
    }

    private void Order(Player player, CardOrder order)
    {
        var (account, now) = (player.Account, hub.Clock.GetUtcNow());
        var price = PriceList.At(now).CashOut.Find(order.Network, order.Value) ?? throw Refuse(Texts.UnknownCard);
        if (price.GoldAmount > account.Gold)
            throw Refuse(Texts.NotEnoughForCard);
        player.Prepare();
        hub.Codes.Check(account, order.OneTimeCode);

        var serial = RandomNumberGenerator.GetString("0123456789", 11);
        account.Book(now, GAME_CODE.NONE, TRANSACTION_TYPE.ORDER_CASHOUT, -price.GoldAmount, $"{order.Network} {serial}");
        ShelfOf(account).Add(new(order.Network, serial, (int)order.Value, now) { State = CardTask.SUCCESS, WasBought = true });
        hub.SendMail(
            account, Texts.House, hub.Say(Texts.CardMailHeader, order.Network, order.Value), hub.Say(Texts.CardMail, serial, CardNumbers.Good));
        player.PushBalance();
        player.Session.Tell(Texts.CardBought, ConfirmAction.HIDE_MINILOADING);
        hub.TellOfCard(account.NickName, order.Network, order.Value);
    }

    private void SendLog(Player player, CardLogRequest request)
    {
        var cards = ShelfOf(player.Account).Cards.Page(request.Page, request.Count);
        player.Send(new CardLog([.. cards.Select(card => new LogCashIn
        {
            UserId = player.Account.Id,
            NspType = card.Network,
            Serial = card.Serial,
            CardAmount = card.Value,
            State = card.State,
            CreatedAt = hub.LocalTime(card.Time),
        })]));
    }
}
