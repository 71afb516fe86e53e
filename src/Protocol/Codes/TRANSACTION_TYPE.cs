namespace HoaDang.Protocol;

/// <summary>Why a balance changed, in the player's balance history.</summary>
public enum TRANSACTION_TYPE
{
    NONE = 0,
    BET = 1,
    WIN_REWARD = 2,
    MINI_GAME_BONUS = 3,
    WIN_JACPOT = 4, // a jackpot
    AWARD_MINI_GAME = 5,
    REFUND = 6,
    GIFT_CODE = 7,
    CHARGE_CARD = 8,
    CHARGE_IAP = 9,
    CHARGE_SMS = 10,
    ORDER_CASHOUT = 11, // coins for a phone card
    ADD_FROM_CMS = 12, // given by the house
    REFUND_CASHOUT = 13,
    SUB_FROM_CMS = 14, // sent to another player
    RECEIVE_BALANCE_FROM_AGENT = 15, // sent by another player
    SEND_AWARD_WINNER_TAIXIU = 21,
    SEND_AWARD_LOSER_TAIXIU = 22,
}
