using System.Globalization;
using HoaDang.PracticeServers.Accounts;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Shop;

/// <summary>Sells coin packs that are paid by text message. It plays the phone network, too: each order is paid a few seconds later.</summary>
internal sealed class SmsService(Hub hub) : IHubService
{
    public const string Number = "8079";

    private const int MostOpen = 20;

    private static readonly TimeSpan UntilPaid = TimeSpan.FromSeconds(5);

    public static IReadOnlyList<TopupSmsConfig> Packs { get; } =
    [
        Pack(10_000, 10_000, 0),
        Pack(20_000, 20_000, 0),
        Pack(30_000, 31_500, 5),
        Pack(50_000, 52_500, 5),
        Pack(100_000, 110_000, 10),
        Pack(200_000, 230_000, 15),
        Pack(300_000, 345_000, 15),
        Pack(500_000, 600_000, 20),
    ];

    public void Register(RequestTable requests) => hub.PlayerCame += player => FinishOrders(player.Account);

    /// <summary>Takes an order.</summary>
    /// <returns>The message that pays for it.</returns>
    /// <exception cref="RefusedException">There is no such pack or network, or too many orders wait already.</exception>
    public SmsOrder Order(Account account, string code, string network)
    {
        if (Packs.FirstOrDefault(pack => pack.SmsCode == code) is not { } pack
            || !int.TryParse(network, CultureInfo.InvariantCulture, out var type) || (TELCO_TYPE)type is TELCO_TYPE.NONE || !Enum.IsDefined((TELCO_TYPE)type))
        {
            throw new RefusedException(Texts.BadRequest);
        }

        if (!hub.Accounts.Prepare(account))
            throw new RefusedException(Texts.CannotStore);
        var orders = OrdersOf(account);
        if (orders.Open.Count >= MostOpen)
            throw new RefusedException(Texts.TooManyOrders);

        var order = new SmsPurchase(++orders.Last, (TELCO_TYPE)type, pack.GoldBonus, hub.Clock.GetUtcNow() + UntilPaid);
        orders.Open.Add(order);
        hub.After(UntilPaid, () => FinishOrders(account));
        return new() { Content = string.Create(CultureInfo.InvariantCulture, $"{code} {account.Id}{order.Number:00}") };
    }

    private static TopupSmsConfig Pack(int price, long coins, double bonus) =>
        new() { SmsCode = $"XU {price / 1000}", MoneyVndCost = price, GoldBonus = coins, BonusPercent = bonus };

    private static SmsPurchases OrdersOf(Account account) => account.Keep<SmsPurchases>("sms");

    /// <summary>Brings the coins of the orders that are paid, also of one that was open when the server ended.</summary>
    private void FinishOrders(Account account)
    {
        if (account.Peek<SmsPurchases>("sms") is not { Open.Count: > 0 })
            return;
        var now = hub.Clock.GetUtcNow();
        foreach (var order in OrdersOf(account).Open.ToArray())
        {
            // No message takes longer, unless the clock was set back.
            if (order.PaidAt > now && order.PaidAt <= now + UntilPaid)
            {
                hub.After(order.PaidAt - now, () => FinishOrders(account));
                continue;
            }

            OrdersOf(account).Open.Remove(order);
            account.Book(now, GAME_CODE.NONE, TRANSACTION_TYPE.CHARGE_SMS, order.Coins, $"{order.Network}");
            if (hub.PlayerOf(account) is not { } player)
                continue;
            player.PushBalance();
            player.Session.Tell(hub.Say(Texts.PackPaid, order.Coins), ConfirmAction.DEFAULT);
        }
    }
}

/// <summary>The packs that a player has ordered; stored with the balance.</summary>
internal sealed class SmsPurchases : ICheckedRecord
{
    /// <summary>The number of the last order.</summary>
    public int Last { get; set; }

    /// <summary>Those whose message isn't there yet.</summary>
    public List<SmsPurchase> Open { get; set; } = [];

    public void Check()
    {
        if (Open.Exists(static order => order.Coins < 0))
            throw new System.Text.Json.JsonException("A pack holds less than no coins.");
    }
}

internal sealed record SmsPurchase(int Number, TELCO_TYPE Network, long Coins, DateTimeOffset PaidAt);
