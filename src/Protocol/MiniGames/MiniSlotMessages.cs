using HoaDang.Protocol.Records;

namespace HoaDang.Protocol.MiniGames;

[Message(HubRequestCode.MST_CLIENT_MINISLOT_GET_JACKPOT_INFO)]
public sealed partial record GetMiniSlotJackpots;

[Message(HubServerCode.MST_SERVER_MINISLOT_JACKPOT_INFO_NEW)]
public sealed partial record MiniSlotJackpots([Each(1)] IReadOnlyList<MiniSlotJackpotModel> Rooms, [Key(4)] XHu Event);

/// <param name="Lines">The played lines, such as "1,2,20".</param>
[Message(HubRequestCode.MST_CLIENT_MINISLOT_SPIN)]
public sealed partial record SpinMiniSlot([Key(1)] int Room, [Key(2)] string Lines);

/// <param name="Symbols">The nine cells, row by row: "4,6,2,1,1,1,7,3,5".</param>
/// <param name="Wins">Each line that won, the symbol on it and the prize: "1,4,5000;8,7,1000".</param>
/// <param name="Bet">For all lines together.</param>
/// <param name="Jackpots">How many lines have hit the jackpot.</param>
/// <param name="Fund">The room's jackpot after the spin.</param>
[Message(HubServerCode.MST_SERVER_MINISLOT_SPIN)]
public sealed partial record MiniSlotSpin(
    [Key(1)] long Id,
    [Needed, Key(2)] string Symbols,
    [Key(3)] string Wins,
    [Key(4)] int Bet,
    [Key(5)] long Prize,
    [Key(6)] int Jackpots,
    [Key(7)] long Fund,
    [Needed, Key(8)] long Balance);

[Message(HubRequestCode.MST_CLIENT_MINISLOT_GET_TOP_WINNER)]
public sealed partial record GetMiniSlotWinners;

[Message(HubServerCode.MST_SERVER_MINISLOT_TOP_WINNER)]
public sealed partial record MiniSlotWinners([Each(1)] IReadOnlyList<MiniSlotTopWinnerData> Wins);
