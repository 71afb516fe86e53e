using HoaDang.Protocol.Records;

namespace HoaDang.Protocol.Slots;

// What all slot games say. Replies come under codes of each game's own.

/// <summary>Enters a game; what follows belongs to it. The hub answers with the room.</summary>
[Message(HubRequestCode.MST_CLIENT_SELECT_SLOT_GAME_TYPE)]
public sealed partial record SelectSlotGame([Key(1)] GAME_CODE Game);

[Message(HubRequestCode.MST_CLIENT_SLOTMACHINE_JOIN_ROOM)]
public sealed partial record EnterSlotRoom([Key(1)] int Room);

/// <summary>The bonus game was played to its end.</summary>
[Message(HubRequestCode.MST_CLIENT_SLOT_MACHINE_PLAY_BONUS)]
public sealed partial record ClaimSlotBonus([Key(1)] int Room);

/// <summary>Stakes the last win on a colour. Asked for again, a turn gets the same answer.</summary>
/// <param name="Turn">Counted from 1.</param>
/// <param name="Colour">1 for red, 2 for black.</param>
[Message(HubRequestCode.MST_CLIENT_SLOT_MACHINE_PLAY_X2)]
public sealed partial record PlaySlotX2([Key(1)] GAME_CODE Game, [Key(2)] long Spin, [Key(3)] int Turn, [Key(4)] int Colour);

/// <summary>What a turn has brought.</summary>
[Message]
public sealed partial record SlotX2Played([Needed, Key(1)] CowboyX2Data Result);

[Message(HubRequestCode.MST_CLIENT_SLOT_MACHINE_GET_TOP_JACKPOT)]
public sealed partial record GetSlotWinners([Key(1)] int Room);

/// <summary>Who has won a room's jackpot of late, newest first.</summary>
[Message]
public sealed partial record SlotWinners([Each(1)] IReadOnlyList<CowBoy_JackpotLog> Jackpots);

/// <summary>The jackpots of the three rooms.</summary>
[Message]
public sealed partial record SlotJackpots([Needed, Key(1)] long First, [Needed, Key(2)] long Second, [Needed, Key(3)] long Third, [Key(4)] XHu Event);
