using HoaDang.Protocol.Records;

namespace HoaDang.Protocol.Messages;

/// <summary>A text that the player has to read, such as a refusal, and what the client does next.</summary>
[Message(HubServerCode.MST_SERVER_CONFIRM_MESSAGE)]
public sealed partial record ServerMessage([Key(1)] string Text, [Key(2)] ConfirmAction Action, [Key(3)] HubRequestCode? Refused = null);

/// <param name="Word">What the player reads with it, where the result of a game is the reason: not before he has seen that.</param>
[Message(HubServerCode.MSG_SERVER_UPDATE_ACCOUNT_BALANCE)]
public sealed partial record BalanceChanged([Needed, Key(1)] int Account, [Needed, Key(2)] long Gold, [Key(3)] string Word = "");

[Message(HubServerCode.MSG_SERVER_NOT_ENOUGHT_BALANCE)]
public sealed partial record TooFewCoins([Key(2)] string Text, [Key(3)] HubRequestCode? Refused = null);

/// <summary>How many coins lie in the safe.</summary>
[Message(HubServerCode.MSG_SERVER_UPDATE_STOCK)]
public sealed partial record StockChanged([Needed, Key(1)] long Stock);

/// <summary>Coins went into the safe or came out of it.</summary>
[Message]
public sealed partial record SafeMoved([Needed, Key(1)] long Gold, [Needed, Key(2)] long Stock);

/// <summary>The account after its phone number has changed.</summary>
[Message]
public sealed partial record AccountChanged([Key(1)] UserProperties Account);

[Message(HubServerCode.MSG_SERVER_CHECK_PHONE_NUMBER)]
public sealed partial record PhoneChecked([Key(1)] bool IsAccepted, [Key(2)] string Text, [Key(3)] UserProperties? Account);

[Message(HubServerCode.MST_SERVER_EMAIL_GET_ACCOUNT_MAIL)]
public sealed partial record MailList([Each(1)] IReadOnlyList<MailObject> Mails);

[Message(HubServerCode.MSG_SERVER_NEW_MAIL)]
public sealed partial record MailArrived([Needed, Key(1)] MailObject Mail);

[Message(HubRequestCode.MST_CLIENT_GET_OPEN_MAIL)]
public sealed partial record OpenMail([Key(1)] long Mail);

[Message(HubRequestCode.MST_CLIENT_REVMOVE_MAIL)]
public sealed partial record RemoveMail([Key(1)] long Mail);

[Message(HubServerCode.MST_SERVER_EMAIL_DELETE_CONFIRM)]
public sealed partial record MailRemoved([Needed, Key(1)] long Mail);

/// <param name="Levels">The ten there are, from 0 to 9.</param>
/// <param name="HasRisen">Whether the player has just reached a new level.</param>
/// <param name="ExchangeLevel">From which level on points can be exchanged.</param>
[Message(HubServerCode.MSG_SERVER_GET_VIP_INFO)]
public sealed partial record VipState(
    [Key(1)] IReadOnlyList<VipConfig> Levels, [Key(2)] VipInfo Vip, [Key(3)] bool HasRisen, [Key(4)] int ExchangeLevel);

/// <param name="VSao">What is left to exchange.</param>
[Message(HubServerCode.MSG_SERVER_EXCHANGE_VSAO)]
public sealed partial record VSaoExchanged([Needed, Key(1)] long VSao);
