using HoaDang.Protocol.Records;

namespace HoaDang.Protocol.Tables;

[Message(HubRequestCode.MSG_CLIENT_GOD_CARD_OPEN_GAME)]
public sealed partial record OpenGodCard;

/// <summary>Asks how the round stands, after a sleep.</summary>
[Message(HubRequestCode.MSG_CLIENT_GOD_CARD_GET_CURRENT_TURN_INFO)]
public sealed partial record GetGodCardSession;

[Message(HubRequestCode.MSG_CLIENT_GOD_CARD_CLOSE_GAME)]
public sealed partial record CloseGodCard;

[Message(HubRequestCode.MSG_CLIENT_GOD_CARD_SET_BET)]
public sealed partial record PlaceGodCardBet([Key(1)] int Side, [Key(2)] long Amount);

[Message(HubRequestCode.MSG_CLIENT_GOD_CARD_GET_GAME_HISTORY)]
public sealed partial record GetGodCardPast;

[Message(HubRequestCode.MSG_CLIENT_GOD_CARD_GET_TRANSACTION_DETAIL)]
public sealed partial record GetGodCardRoundBets([Key(1)] long Round);

[Message(HubRequestCode.MSG_CLIENT_GOD_CARD_GET_TOP_DAILY_WINNER)]
public sealed partial record GetGodCardWinners;

[Message(HubRequestCode.MSG_CLIENT_GOD_CARD_GET_TOP_JACKPOT)]
public sealed partial record GetGodCardJackpotWins;

/// <summary>Where the round stands.</summary>
[Message(HubServerCode.MSG_SERVER_GOD_CARD_GET_CURRENT_SESSION_INFO)]
public sealed partial record GodCardSession(
    [Needed, Key(1)] long Round, [Key(2)] RoundStatus Status, [Key(3)] int BettingLeft, [Key(4)] int ShowingLeft, [Key(5)] long Jackpot);

/// <summary>A bet was taken.</summary>
/// <param name="Amount">This bet alone.</param>
[Message(HubServerCode.MSG_SERVER_GOD_CARD_SET_BET)]
public sealed partial record GodCardBetTaken([Needed, Key(1)] long Amount, [Needed, Key(2)] long Balance, [Key(3)] GodCard_CurrentRoomInfo Totals, [Needed, Key(4)] int Side);

/// <summary>The cards of the round, and where it stands now.</summary>
[Message(HubServerCode.MSG_SERVER_GOD_CARD_GET_RESULT)]
public sealed partial record GodCardResult(
    [Needed, Key(1)] GodCard_CurrentResult Hands, [Needed, Key(2)] long Round, [Key(3)] RoundStatus Status, [Key(4)] int BettingLeft, [Key(5)] int ShowingLeft);

/// <summary>What the round brought the player.</summary>
/// <param name="Sides">The player reads the sum of their prizes, so the jackpot belongs to these.</param>
[Message(HubServerCode.MSG_SERVER_GOD_CARD_GET_ACCOUNT_RESULT)]
public sealed partial record GodCardOwnResult([Key(1)] IReadOnlyList<ThreeCardAccountResult> Sides, [Needed, Key(2)] long Balance);

[Message(HubServerCode.MSG_SERVER_GOD_CARD_GET_TOP_WINNER)]
public sealed partial record GodCardWinners([Each(1)] IReadOnlyList<ThreeCardTopWinners> Winners);

/// <summary>The player's own bets.</summary>
[Message(HubServerCode.MSG_SERVER_GOD_CARD_GET_BET_OF_ACCOUNT)]
public sealed partial record GodCardStakes([Key(1)] GodCard_BetOfAccountModel Stakes, [Needed, Key(2)] long Balance);

/// <summary>What all players have bet.</summary>
[Message(HubServerCode.MSG_SERVER_GOD_CARD_GET_CURRENT_BET_SESSION_INFO)]
public sealed partial record GodCardTotals([Key(1)] GodCard_CurrentRoomInfo Totals, [Key(2)] long Jackpot);

/// <summary>A word of the server, such as why it takes no bet.</summary>
[Message(HubServerCode.MSG_SERVER_GOD_CARD_SERVER_MESSAGE)]
public sealed partial record GodCardNotice([Key(1)] string Text);

/// <summary>The last rounds.</summary>
[Message(HubServerCode.MSG_SERVER_GOD_CARD_GET_GAME_HISTORY)]
public sealed partial record GodCardPast([Each(1)] IReadOnlyList<ThreeCardGameHistory> Rounds);

/// <summary>Who has bet what in a round.</summary>
[Message(HubServerCode.MSG_SERVER_GOD_CARD_GET_TRANSACTION_DETAIL)]
public sealed partial record GodCardRoundBets([Packed(1)] ThreeCardGameResultModel Round);

[Message(HubServerCode.MSG_SERVER_GOD_CARD_GET_TOP_JACKPOT)]
public sealed partial record GodCardJackpotWins([Each(1)] IReadOnlyList<ThreeCardJackpotWin> Wins);

/// <summary>The player's own rounds.</summary>
[Message(HubServerCode.MSG_SERVER_GET_LOG_GOD_CARD_IN_GAME)]
public sealed partial record GodCardLog([Packed(1)] IReadOnlyList<LogGameGodCardDetail> Rounds);
