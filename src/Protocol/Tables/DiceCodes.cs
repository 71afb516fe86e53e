namespace HoaDang.Protocol.Tables;

/// <summary>The codes under which a dice game says the same as the other one.</summary>
public sealed record DiceCodes
{
    public static DiceCodes TaiXiu { get; } = new()
    {
        Open = HubRequestCode.MSG_CLIENT_DICE_OPEN_GAME,
        Close = HubRequestCode.MSG_CLIENT_DICE_CLOSE_GAME,
        Bet = HubRequestCode.MSG_CLIENT_DICE_SET_BET,
        AskRoundBets = HubRequestCode.MSG_CLIENT_DICE_GET_TRANSACTION_DETAIL,
        AskWinners = HubRequestCode.MSG_CLIENT_DICE_GET_TOP_DAILY_WINNER,
        Say = HubRequestCode.MSG_CLIENT_DICE_CHAT,
        Session = HubServerCode.MSG_SERVER_DICE_GET_CURRENT_SESSION_INFO,
        BetTaken = HubServerCode.MSG_SERVER_DICE_SET_BET,
        Totals = HubServerCode.MSG_SERVER_DICE_GET_CURRENT_BET_SESSION_INFO,
        Stakes = HubServerCode.MSG_SERVER_DICE_GET_BET_OF_ACCOUNT,
        Result = HubServerCode.MSG_SERVER_DICE_GET_RESULT,
        OwnResult = HubServerCode.MSG_SERVER_DICE_GET_ACCOUNT_RESULT,
        Notice = HubServerCode.MSG_SERVER_DICE_SERVER_MESSAGE,
        Past = HubServerCode.MSG_SERVER_DICE_GET_GAME_HISTORY,
        RoundBets = HubServerCode.MSG_SERVER_DICE_GET_TRANSACTION_DETAIL,
        Winners = HubServerCode.MSG_SERVER_DICE_GET_TOP_WINNER,
        ChatLine = HubServerCode.MSG_SERVER_DICE_CHAT,
        ChatHistory = HubServerCode.MSG_SERVER_DICE_CHAT_HISTORY,
        Streak = HubServerCode.MSG_SERVER_DICE_GET_CHAIN,
    };

    public static DiceCodes TaiXiu2 { get; } = new()
    {
        Open = HubRequestCode.MSG_CLIENT_DICE2_OPEN_GAME,
        Close = HubRequestCode.MSG_CLIENT_DICE2_CLOSE_GAME,
        Bet = HubRequestCode.MSG_CLIENT_DICE2_SET_BET,
        AskRoundBets = HubRequestCode.MSG_CLIENT_DICE2_GET_TRANSACTION_DETAIL,
        AskWinners = HubRequestCode.MSG_CLIENT_DICE2_GET_TOP_DAILY_WINNER,
        Say = HubRequestCode.MSG_CLIENT_DICE2_CHAT,
        Session = HubServerCode.MSG_SERVER_DICE2_GET_CURRENT_SESSION_INFO,
        BetTaken = HubServerCode.MSG_SERVER_DICE2_SET_BET,
        Totals = HubServerCode.MSG_SERVER_DICE2_GET_CURRENT_BET_SESSION_INFO,
        Stakes = HubServerCode.MSG_SERVER_DICE2_GET_BET_OF_ACCOUNT,
        Result = HubServerCode.MSG_SERVER_DICE2_GET_RESULT,
        OwnResult = HubServerCode.MSG_SERVER_DICE2_GET_ACCOUNT_RESULT,
        Notice = HubServerCode.MSG_SERVER_DICE2_SERVER_MESSAGE,
        Past = HubServerCode.MSG_SERVER_DICE2_GET_GAME_HISTORY,
        RoundBets = HubServerCode.MSG_SERVER_DICE2_GET_TRANSACTION_DETAIL,
        Winners = HubServerCode.MSG_SERVER_DICE2_GET_TOP_WINNER,
        ChatLine = HubServerCode.MSG_SERVER_DICE2_CHAT,
        ChatHistory = HubServerCode.MSG_SERVER_DICE2_CHAT_HISTORY,
        Streak = HubServerCode.MSG_SERVER_DICE2_GET_CHAIN,
    };

    public required HubRequestCode Open { get; init; }
    public required HubRequestCode Close { get; init; }
    public required HubRequestCode Bet { get; init; }
    public required HubRequestCode AskRoundBets { get; init; }
    public required HubRequestCode AskWinners { get; init; }
    public required HubRequestCode Say { get; init; }
    public required HubServerCode Session { get; init; }
    public required HubServerCode BetTaken { get; init; }
    public required HubServerCode Totals { get; init; }
    public required HubServerCode Stakes { get; init; }
    public required HubServerCode Result { get; init; }
    public required HubServerCode OwnResult { get; init; }
    public required HubServerCode Notice { get; init; }
    public required HubServerCode Past { get; init; }
    public required HubServerCode RoundBets { get; init; }
    public required HubServerCode Winners { get; init; }
    public required HubServerCode ChatLine { get; init; }
    public required HubServerCode ChatHistory { get; init; }
    public required HubServerCode Streak { get; init; }
}
