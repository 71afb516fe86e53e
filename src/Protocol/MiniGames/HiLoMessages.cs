using HoaDang.Protocol.Records;

namespace HoaDang.Protocol.MiniGames;

/// <summary>Asks for the game that the player has left unfinished.</summary>
[Message(HubRequestCode.MST_CLIENT_HILOW_GET_ACCOUNT_INFO)]
public sealed partial record GetHiLoGame;

/// <summary>The game that the player is in.</summary>
/// <param name="Id">0 if there is none.</param>
/// <param name="Cards">All cards dealt so far, the last one lies on the table: "12,3,40".</param>
/// <param name="SecondsLeft">How long the player may still think.</param>
/// <param name="UpOdds">What a right guess multiplies the prize by.</param>
[Message(HubServerCode.MST_SERVER_HILOW_GET_ACCOUNT_INFO)]
public sealed partial record HiLoState(
    [Key(1)] long Id,
    [Key(2)] int Step,
    [Key(3)] int Room,
    [Key(4)] long Prize,
    [Key(5)] string Cards,
    [Key(7)] int SecondsLeft,
    [Key(8)] float UpOdds,
    [Key(9)] float DownOdds);

/// <summary>What a player does in high-low.</summary>
public enum HiLoAction
{
    Start = 0,
    Guess = 1,
    Take = 2,
}

/// <param name="Choice">Of a guess: 1 for higher, 0 for lower.</param>
[Message(HubRequestCode.MST_CLIENT_HILOW_SET_BET)]
public sealed partial record PlayHiLo([Key(1)] int Room, [Key(2)] HiLoAction Action, [Key(3)] int Choice);

/// <summary>How a card has changed the game.</summary>
/// <param name="Prize">What the player holds now; nothing after a wrong guess.</param>
/// <param name="Jackpot">1 if this card has won it. That ends the game, and pays its prize with the jackpot.</param>
/// <param name="TurnId">The number that the player reads; it may be the game's.</param>
/// <param name="Step">1 for the first card.</param>
[Message(HubServerCode.MST_SERVER_HILOW_SET_BET)]
public sealed partial record HiLoStep(
    [Key(1)] long Id,
    [Key(2)] long Prize,
    [Key(3)] int Jackpot,
    [Key(4)] long TurnId,
    [Needed, Key(5)] int Step,
    [Needed, Key(6)] int Card,
    [Key(8)] float UpOdds,
    [Key(9)] float DownOdds,
    [Needed, Key(10)] long Balance,
    [Key(11)] HiLoAction Action);

[Message(HubRequestCode.MST_CLIENT_HILOW_GET_JACKPOT_INFO)]
public sealed partial record GetHiLoJackpots;

[Message(HubServerCode.MST_SERVER_HILOW_GET_JACKPOT_INFO)]
public sealed partial record HiLoJackpots(
    [Needed, Key(1)] long Room1,
    [Needed, Key(2)] long Room2,
    [Needed, Key(3)] long Room3,
    [Needed, Key(4)] long Room4,
    [Needed, Key(5)] long Room5);

[Message(HubRequestCode.MST_CLIENT_HILOW_GET_TOP_WINNER)]
public sealed partial record GetHiLoWinners;

[Message(HubServerCode.MST_SERVER_HILOW_GET_TOP_WINNER)]
public sealed partial record HiLoWinners([Each(1)] IReadOnlyList<HilowTopWinnerData> Wins);

/// <summary>A player's own steps, newest first.</summary>
[Message(HubServerCode.MSG_SERVER_GET_LOG_HILOW_IN_GAME)]
public sealed partial record HiLoHistory([Key(1)] IReadOnlyList<LogGameHiLowDetail> Steps);
