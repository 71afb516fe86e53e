using HoaDang.Protocol.Records;

namespace HoaDang.Protocol.MiniGames;

[Message(HubRequestCode.MST_CLIENT_MINIPOKER_GET_JACKPOT_INFO)]
public sealed partial record GetMiniPokerJackpots;

/// <summary>The jackpots of the three rooms, and the event that multiplies them.</summary>
[Message(HubServerCode.MST_SERVER_MINIPOKER_JACKPOT_INFO_NEW)]
public sealed partial record MiniPokerJackpots([Needed, Key(1)] long Room1, [Needed, Key(2)] long Room2, [Needed, Key(3)] long Room3, [Key(4)] XHu Event);

[Message(HubRequestCode.MST_CLIENT_MINIPOKER_SPIN)]
public sealed partial record SpinMiniPoker([Key(1)] int Room);

/// <param name="Jackpot">The room's jackpot after the spin.</param>
[Message(HubServerCode.MST_SERVER_MINIPOKER_SPIN)]
public sealed partial record MiniPokerSpin(
    [Key(1)] long Id, [Key(3)] long Prize, [Key(4)] long Jackpot, [Needed, Key(5)] MiniPokerResult Hand, [Needed, Key(6)] long Balance);

[Message(HubRequestCode.MST_CLIENT_MINIPOKER_GET_TOP_WINNER)]
public sealed partial record GetMiniPokerWinners;

[Message(HubServerCode.MST_SERVER_MINIPOKER_TOP_WINNER)]
public sealed partial record MiniPokerWinners([Each(1)] IReadOnlyList<MiniPokerTopWinnerData> Wins);

/// <summary>A player's own hands, newest first.</summary>
[Message(HubServerCode.MSG_SERVER_GET_LOG_MINIPOKER_IN_GAME)]
public sealed partial record MiniPokerHistory([Key(1)] IReadOnlyList<LogGameMiniPokerDetail> Hands);
