namespace HoaDang.Protocol;

/// <summary>Asks for a player's own plays of a game.</summary>
/// <param name="Page">From 1.</param>
[Message(HubRequestCode.MSG_CLIENT_GET_GAME_DETAIL_HISTORY)]
public sealed partial record GetGameHistory([Key(1)] int Page, [Key(2)] int Rows, [Key(3)] GAME_CODE Game);
