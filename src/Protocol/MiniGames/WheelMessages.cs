using HoaDang.Protocol.Records;

namespace HoaDang.Protocol.MiniGames;

/// <summary>The fields of the lucky wheel, clockwise.</summary>
[Message(HubServerCode.MST_SERVER_VONG_QUAY_GET_ITEM_COLLECTION)]
public sealed partial record WheelItems([Each(1)] IReadOnlyList<VongQuay_Item> Items);

[Message(HubServerCode.MST_SERVER_VONG_QUAY_CURRENT_SPIN_INFO)]
public sealed partial record WheelTurns([Key(1)] int Turns);

[Message(HubRequestCode.MST_CLIENT_VONG_QUAY_PLAY)]
public sealed partial record SpinWheel;

[Message(HubServerCode.MST_SERVER_VONG_QUAY_SPIN)]
public sealed partial record WheelSpin([Key(1)] long Prize, [Key(2)] int Turns, [Key(3)] long Balance);
