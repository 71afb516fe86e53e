namespace HoaDang.Protocol.Slots;

/// <summary>The codes under which a slot game answers; null where the game has no such thing.</summary>
public sealed record SlotCodes(
    HubServerCode JoinRoom,
    HubServerCode JackpotInfo,
    HubServerCode Spin,
    HubServerCode PlayBonus,
    HubServerCode JackpotLog,
    HubServerCode? AccountInfo = null,
    HubServerCode? Accumulate = null,
    HubServerCode? PlayX2 = null)
{
    public static SlotCodes Cowboy { get; } = new(
        HubServerCode.MST_SERVER_COWBOY_JOIN_ROOM,
        HubServerCode.MST_SERVER_COWBOY_GET_JACKPOT_INFO,
        HubServerCode.MST_SERVER_COWBOY_SPIN,
        HubServerCode.MST_SERVER_COWBOY_PLAY_BONUS,
        HubServerCode.MST_SERVER_COWBOY_GET_JACKPOT_LOG,
        HubServerCode.MST_SERVER_COWBOY_GET_ACCOUNT_INFO,
        HubServerCode.MST_SERVER_COWBOY_GET_ACCUMULATE,
        HubServerCode.MST_SERVER_COWBOY_PLAY_X2);

    public static SlotCodes Cowboy2 { get; } = new(
        HubServerCode.MSG_SERVER_COWBOY_2_JOIN_ROOM,
        HubServerCode.MSG_SERVER_COWBOY_2_GET_JACKPOT_INFO,
        HubServerCode.MSG_SERVER_COWBOY_2_SPIN,
        HubServerCode.MSG_SERVER_COWBOY_2_PLAY_BONUS,
        HubServerCode.MSG_SERVER_COWBOY_2_GET_JACKPOT_LOG,
        HubServerCode.MSG_SERVER_COWBOY_2_GET_ACCOUNT_INFO,
        HubServerCode.MSG_SERVER_COWBOY_2_GET_ACCUMULATE,
        HubServerCode.MSG_SERVER_COWBOY_2_PLAY_X2);

    public static SlotCodes Oracle { get; } = new(
        HubServerCode.MSG_SERVER_ORACLE_JOIN_ROOM,
        HubServerCode.MSG_SERVER_ORACLE_GET_JACKPOT_INFO,
        HubServerCode.MSG_SERVER_ORACLE_SPIN,
        HubServerCode.MSG_SERVER_ORACLE_PLAY_BONUS,
        HubServerCode.MSG_SERVER_ORACLE_GET_JACKPOT_LOG,
        HubServerCode.MSG_SERVER_ORACLE_GET_ACCOUNT_INFO,
        HubServerCode.MSG_SERVER_ORACLE_GET_ACCUMULATE,
        HubServerCode.MSG_SERVER_ORACLE_PLAY_X2);

    public static SlotCodes Farm { get; } = new(
        HubServerCode.MST_SERVER_FARM_JOIN_ROOM,
        HubServerCode.MST_SERVER_FARM_GET_JACKPOT_INFO,
        HubServerCode.MST_SERVER_FARM_SPIN,
        HubServerCode.MST_SERVER_FARM_PLAY_BONUS,
        HubServerCode.MST_SERVER_FARM_GET_JACKPOT_LOG,
        HubServerCode.MST_SERVER_FARM_GET_ACCOUNT_INFO);

    public static SlotCodes Farm2 { get; } = new(
        HubServerCode.MSG_SERVER_FARM_2_JOIN_ROOM,
        HubServerCode.MSG_SERVER_FARM_2_GET_JACKPOT_INFO,
        HubServerCode.MSG_SERVER_FARM_2_SPIN,
        HubServerCode.MSG_SERVER_FARM_2_PLAY_BONUS,
        HubServerCode.MSG_SERVER_FARM_2_GET_JACKPOT_LOG,
        HubServerCode.MSG_SERVER_FARM_2_GET_ACCOUNT_INFO);

    public static SlotCodes Star { get; } = new(
        HubServerCode.MST_SERVER_STAR_SLOT_ACCOUNT_INFO,
        HubServerCode.MST_SERVER_STAR_SLOT_JACKPOT_INFO,
        HubServerCode.MST_SERVER_STAR_SLOT_SPIN_RESULT,
        HubServerCode.MST_SERVER_STAR_SLOT_BONUS_RESULT,
        HubServerCode.MST_SERVER_STAR_SLOT_TOP_TAKE_JACKPOT_INFO);

    public static SlotCodes Greek { get; } = new(
        HubServerCode.MST_SERVER_VQR_ACCOUNT_INFO,
        HubServerCode.MST_SERVER_VQR_JACKPOT_INFO,
        HubServerCode.MST_SERVER_VQR_SPIN_RESULT,
        HubServerCode.MST_SERVER_VQR_BONUS_RESULT,
        HubServerCode.MST_SERVER_VQR_TOP_TAKE_JACKPOT_INFO);
}
