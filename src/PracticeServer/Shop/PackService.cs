using System.Text.Json;
using HoaDang.PracticeServers.Accounts;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Shop;

/// <summary>Credits the coin packs of the practice store, each receipt once.</summary>
internal sealed class PackService(Hub hub) : IHubService
{
    private const string Name = "packs";

    private static readonly CoinPacks Packs = new(
    [
        Pack(1, 20_000, 20_000, 0),
        Pack(2, 52_000, 50_000, 4),
        Pack(3, 110_000, 100_000, 10),
        Pack(4, 240_000, 200_000, 20),
        Pack(5, 650_000, 500_000, 30),
    ]);

    public void Register(RequestTable requests)
    {
        requests.Add(HubRequestCode.MSG_CLIENT_GET_IAP_CONFIGS, static (player, _) => player.Send(Packs));
        requests.Add<CoinPackReceipt>(Take);
    }

    private static IAPConfigModel Pack(int number, int coins, int price, int bonus) =>
        new() { ProductId = $"coins_{number}", GoldReward = coins, VndCost = price, Bonus = bonus };

    private void Take(Player player, CoinPackReceipt request)
    {
        var order = Read(request);
        var pack = Packs.Packs.FirstOrDefault(pack => pack.ProductId == request.Product);
        if (order is null || pack is null || hub.Accounts.Keeping(Name).Any(account => account != player.Account && account.Peek<Purchases>(Name)?.Orders.Contains(order) == true))
        {
            // An answer, not a refusal: nobody will ever take this receipt, so the store needn't keep it.
            player.Session.Tell(Texts.BadReceipt, ConfirmAction.HIDE_MINILOADING);
            return;
        }

        // Who asks again has missed the answer, and gets the same one.
        if (!player.Account.Keep<Purchases>(Name).Orders.Contains(order))
        {
            player.Prepare();
            player.Account.Keep<Purchases>(Name).Orders.Add(order);
            player.Account.Book(hub.Clock.GetUtcNow(), GAME_CODE.NONE, TRANSACTION_TYPE.CHARGE_IAP, pack.GoldReward);
        }

        player.PushBalance();
        player.Session.Tell(hub.Say(Texts.PackTaken, pack.GoldReward), ConfirmAction.HIDE_MINILOADING);
    }

    /// <summary>The number of the purchase; null if the receipt isn't one of the practice store's, or belongs to another pack.</summary>
    private static string? Read(CoinPackReceipt request)
    {
        try
        {
            var receipt = ServerJson.Read<PracticeReceipt>(request.Receipt);
            return receipt.Product == request.Product && Guid.TryParseExact(receipt.Order, "N", out var order) ? $"{order:N}" : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private sealed class Purchases
    {
        public HashSet<string> Orders { get; set; } = [];
    }
}
