using HoaDang.Protocol.Records;

namespace HoaDang.Protocol.Messages;

/// <summary>What phone cards bring and cost.</summary>
[Message(HubServerCode.MSG_SERVER_TELCO_GET_TELCO_CONFIG)]
public sealed partial record CardPrices(
    [Each(1)] IReadOnlyList<CardCashinModel> TopUp,
    [Each(2)] IReadOnlyList<CashOutCard> CashOut);

/// <summary>Pays with a phone card. What it holds is never logged.</summary>
[Message(HubRequestCode.MSG_CLIENT_TELCO_CASHIN)]
public sealed partial record CardTopUp(
    [Key(1)] int Value,
    [Key(2)] TELCO_TYPE Network,
    [Key(3)] string Serial,
    [Key(4)] string Number,
    [Key(20)] string CaptchaAnswer,
    [Key(21)] string CaptchaToken,
    [Key(22)] string CaptchaId);

/// <summary>Exchanges coins for a phone card.</summary>
[Message(HubRequestCode.MSG_CLIENT_TELCO_CASHOUT)]
public sealed partial record CardOrder(
    [Key(1)] TELCO_TYPE Network,
    [Key(2)] long Value,
    [Key(3)] string OneTimeCode);

/// <summary>Asks for the cards that the player has sent and bought; pages count from 1.</summary>
[Message(HubRequestCode.MSG_CLIENT_GET_CASHINT_STATE)]
public sealed partial record CardLogRequest(
    [Key(1)] int Page,
    [Key(2)] int Count);

/// <summary>A page of the player's cards, newest first.</summary>
[Message(HubServerCode.MSG_SERVER_GET_CASHIN_STATE)]
public sealed partial record CardLog([Key(1)] IReadOnlyList<LogCashIn> Cards);

/// <summary>The agents by their level, and what transfers cost.</summary>
/// <param name="First">Those whom the client lists. It knows the others only to tell what a transfer costs.</param>
[Message(HubServerCode.MSG_SERVER_GET_AGENT_LIST)]
public sealed partial record AgentList(
    [Key(1)] IReadOnlyList<AgentInfo> First,
    [Key(2)] IReadOnlyList<AgentInfo> Second,
    [Key(3)] IReadOnlyList<AgentInfo> Highest,
    [Key(4)] IReadOnlyList<TransferRate> Rates)
{
    private const int Player = -1;

    /// <summary>The level of an agent, or that of an ordinary player.</summary>
    public int TierOf(string nickName) =>
        Has(Highest, nickName) ? 0 : Has(Second, nickName) ? 2 : Has(First, nickName) ? 1 : Player;

    /// <summary>The whole coins that the server keeps of a transfer.</summary>
    public long FeeOf(string sender, string receiver, long amount)
    {
        var (from, to) = (TierOf(sender), TierOf(receiver));
        var rate = Rates.LastOrDefault(rate => rate.SenderTier == from && rate.ReceiverTier == to)?.DisplayRate ?? 0;
        return (long)(amount * rate);
    }

    private static bool Has(IReadOnlyList<AgentInfo> agents, string nickName) => agents.Any(agent => agent.AgentNickName == nickName);
}

/// <summary>Has a transfer checked; the server then sends the player a code for it.</summary>
[Message(HubRequestCode.MSG_CLIENT_AGENT_TRANSFER_CONFIRMATION)]
public sealed partial record TransferCheck(
    [Key(1)] string Receiver,
    [Key(2)] long Amount,
    [Key(3)] string Note,
    [Key(20)] string CaptchaAnswer,
    [Key(21)] string CaptchaToken,
    [Key(22)] string CaptchaId);

/// <summary>The transfer is in order.</summary>
/// <param name="CodeSent">No if an earlier code still holds.</param>
[Message(HubServerCode.MSG_SERVER_AGENT_TRANSFER_CONFIRMATION)]
public sealed partial record TransferChecked([Key(1)] bool CodeSent);

/// <summary>Sends coins to another player.</summary>
[Message(HubRequestCode.MSG_CLIENT_AGENT_TRANSFER)]
public sealed partial record Transfer(
    [Key(1)] string Receiver,
    [Key(2)] long Amount,
    [Key(3)] string Note,
    [Key(4)] string OneTimeCode);

/// <summary>The coin packs of the device's store.</summary>
[Message(HubServerCode.MSG_SERVER_GET_IAP_CONFIGS)]
public sealed partial record CoinPacks([Key(1)] IReadOnlyList<IAPConfigModel> Packs);

/// <summary>Proves that a coin pack was paid. The receipt is never logged.</summary>
[Message(HubRequestCode.MSG_CLIENT_IAP_VALIDATION)]
public sealed partial record CoinPackReceipt(
    [Key(1)] string Store,
    [Key(2)] string Receipt,
    [Key(3)] string Product);

/// <summary>The page on which a payment goes on.</summary>
[Message(HubServerCode.MSG_SERVER_BILLING)]
public sealed partial record PaymentPage([Needed, Key(1)] string Link);
