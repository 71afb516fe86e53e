using HoaDang.Protocol.Records;

namespace HoaDang.Protocol.Messages;

/// <summary>Asks for a one-time code.</summary>
[Message(HubRequestCode.MSG_CLIENT_GET_OTP)]
public sealed partial record CodeRequest([Key(1)] OTP_TYPE Purpose);

/// <summary>Gives the account a new password; passwords travel as digests.</summary>
[Message(HubRequestCode.MSG_CLIENT_ACCOUNT_INFO_SET_NEW_PASSWORD)]
public sealed partial record PasswordChange([Key(1)] string Old, [Key(2)] string New, [Key(3)] string Repeated, [Key(4)] string OneTimeCode);

/// <summary>Asks whether the account may have this phone number.</summary>
[Message(HubRequestCode.MSG_CLIENT_ACCOUNT_INFO_CHECK_PHONE_NUMBER)]
public sealed partial record PhoneCheck([Key(1)] string Number);

/// <summary>Confirms a phone number with the code that was sent to it.</summary>
[Message(HubRequestCode.MSG_CLIENT_ACCOUNT_INFO_SET_NEW_PHONE_NUMBER)]
public sealed partial record PhoneConfirmation([Key(1)] string Number, [Key(2)] string OneTimeCode);

/// <summary>Takes the phone number from the account.</summary>
[Message(HubRequestCode.MSG_CLIENT_ACCOUNT_INFO_CLEAR_PHONE_NUMBER)]
public sealed partial record PhoneRemoval([Key(1)] string OneTimeCode);

/// <summary>Asks for a page of a history; pages count from 1.</summary>
[Message]
public sealed partial record HistoryRequest([Key(1)] int Page, [Key(2)] int Count);

/// <summary>Changes of the balance, newest first.</summary>
[Message]
public sealed partial record HistoryPage([Key(1)] IReadOnlyList<LogGold> Changes, [Key(2)] int Page);

/// <summary>Puts coins into the safe.</summary>
[Message(HubRequestCode.MSG_CLIENT_PAY_TO_SAFE)]
public sealed partial record SafeDeposit([Key(1)] long Amount);

/// <summary>Takes coins out of the safe.</summary>
[Message(HubRequestCode.MSG_CLIENT_WITHDRAW_TO_SAFE)]
public sealed partial record SafeWithdrawal([Key(1)] long Amount, [Key(2)] string OneTimeCode);

/// <summary>Redeems a gift code.</summary>
[Message(HubRequestCode.MSG_CLIENT_GIFTCODE_CHECK_GIFTCODE)]
public sealed partial record GiftCodeEntry(
    [Key(1)] string GiftCode, [Key(20)] string CaptchaAnswer, [Key(21)] string CaptchaToken, [Key(22)] string CaptchaId);

/// <summary>Exchanges VSao for coins.</summary>
[Message(HubRequestCode.MSG_CLIENT_EXCHANGE_VSAO)]
public sealed partial record VSaoExchange([Key(1)] long Amount);

/// <summary>How the monthly gift stands.</summary>
/// <param name="State">-1 when there is none for this level, 0 when it waits, 1 when it was taken.</param>
[Message(HubServerCode.MSG_SERVER_CHECK_REWARD_IN_MONTH)]
public sealed partial record MonthlyGift([Key(1)] int Month, [Key(2)] long Amount, [Key(3)] int State, [Key(4)] int NextMonth);

/// <summary>The monthly gift is in the wallet.</summary>
[Message(HubServerCode.MSG_SERVER_RECEIVER_REWARD_IN_MONTH)]
public sealed partial record MonthlyGiftTaken;
