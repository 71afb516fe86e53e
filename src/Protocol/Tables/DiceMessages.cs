using HoaDang.Protocol.Records;

namespace HoaDang.Protocol.Tables;

// Each dice game says these under codes of its own; DiceCodes has them.

[Message]
public sealed partial record PlaceDiceBet([Key(1)] int Side, [Key(2)] long Amount);

/// <summary>Asks who has bet what in a round.</summary>
[Message]
public sealed partial record GetDiceRoundBets([Key(1)] long Round);

/// <summary>Says something to all at the table.</summary>
[Message]
public sealed partial record SayAtDice([Key(1)] string Text);

/// <summary>Where the round stands.</summary>
/// <param name="Seconds">Until that changes.</param>
[Message]
public sealed partial record DiceSession([Needed, Key(1)] long Round, [Key(2)] RoundStatus Status, [Key(3)] long Seconds);

/// <summary>A bet was taken.</summary>
/// <param name="Stake">All that the player has on this side now.</param>
[Message]
public sealed partial record DiceBetTaken([Needed, Key(1)] long Stake, [Needed, Key(2)] long Balance, [Key(3)] Dice_CurrentRoomInfo Totals, [Needed, Key(4)] int Side);

/// <summary>What all players have bet.</summary>
[Message]
public sealed partial record DiceTotals([Key(1)] Dice_CurrentRoomInfo Totals);

/// <summary>The player's own stakes.</summary>
[Message]
public sealed partial record DiceStakes([Key(1)] Dice_BetOfAccountModel Stakes, [Needed, Key(2)] long Balance);

/// <summary>The dice have fallen.</summary>
[Message]
public sealed partial record DiceResult([Key(1)] Dice_CurrentResult Dice);

/// <summary>What the round brought the player.</summary>
[Message]
public sealed partial record DiceOwnResult([Key(1)] Dice_AccountHistory Own, [Needed, Key(2)] long Balance);

/// <summary>A word of the server, such as why it takes no bet.</summary>
[Message]
public sealed partial record DiceNotice([Key(1)] string Text);

/// <summary>The last rounds, the newest first.</summary>
[Message]
public sealed partial record DicePast([Each(1)] IReadOnlyList<Dice_GameHistory> Rounds);

/// <summary>Who has bet what in a round. It doesn't say which one: answers come in the order of the questions.</summary>
[Message]
public sealed partial record DiceRoundBets([Each(1)] IReadOnlyList<Dice_BetDetail> Bets);

/// <summary>The day's best players.</summary>
[Message]
public sealed partial record DiceWinners([Each(1)] IReadOnlyList<Dice_TopDailyWinner> Winners);

/// <summary>A player says something.</summary>
[Message]
public sealed partial record DiceChatLine([Key(1)] string NickName, [Key(2)] string Text, [Key(3)] int VipLevel);

/// <summary>What was said before the player came.</summary>
[Message]
public sealed partial record DiceChatHistory([Each(1)] IReadOnlyList<Dice_Chat> Lines);

/// <summary>The player's streak.</summary>
[Message]
public sealed partial record DiceStreak([Key(1)] Dice_AccountChain Chain);

/// <summary>Somebody gets an award for a long streak.</summary>
[Message(HubServerCode.MSG_SERVER_DICE_CHAIN_AWARD)]
public sealed partial record DiceStreakAward([Needed, Key(1)] Dice_AccountChainExtend Award);

/// <summary>The player's own rounds of "Tài Xỉu".</summary>
[Message(HubServerCode.MSG_SERVER_GET_LOG_TAI_XIU_IN_GAME)]
public sealed partial record TaiXiuLog([Key(1)] IReadOnlyList<LogGameTaiXiuDetail> Rounds);

/// <summary>The player's own rounds of "Xóc Xóc".</summary>
[Message(HubServerCode.MSG_SERVER_GET_LOG_TAI_XIU_2_IN_GAME)]
public sealed partial record TaiXiu2Log([Key(1)] IReadOnlyList<LogGameTaiXiu2Detail> Rounds);
