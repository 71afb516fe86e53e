using HoaDang.Protocol.Records;

namespace HoaDang.Protocol.Messages;

/// <summary>Asks for a player's own plays of a game.</summary>
/// <param name="Page">From 1.</param>
[Message(HubRequestCode.MSG_CLIENT_GET_GAME_DETAIL_HISTORY)]
public sealed partial record GetGameHistory([Key(1)] int Page, [Key(2)] int Rows, [Key(3)] GAME_CODE Game);

/// <summary>A page of a player's own spins of one of the slots, newest first.</summary>
[Message(HubServerCode.MSG_SERVER_GET_LOG_SLOT_IN_GAME)]
public sealed partial record SlotHistory([Key(1)] IReadOnlyList<LogGameSlotDetail> Spins, [Key(2)] int Page, [Key(5)] GAME_CODE Game);
