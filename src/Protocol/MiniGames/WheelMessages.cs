namespace HoaDang.Protocol.MiniGames;

[Message(HubRequestCode.MST_CLIENT_VONG_QUAY_PLAY)]
public sealed partial record SpinWheel;
