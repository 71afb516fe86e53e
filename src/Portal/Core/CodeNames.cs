using System.Globalization;
using HoaDang.Protocol;

namespace HoaDang.Portal.Core;

/// <summary>Names codes for players. Hand a name to <see cref="TextLookup.Get(string)"/> before it is shown: other languages may translate it.</summary>
public static class CodeNames
{
    /// <summary>Names the reason of a balance change.</summary>
    public static string GetLogByCode(TRANSACTION_TYPE reason) => reason switch
    {
        TRANSACTION_TYPE.BET => "Cược",
        TRANSACTION_TYPE.WIN_REWARD => "Thắng",
        TRANSACTION_TYPE.MINI_GAME_BONUS => "Bonus",
        TRANSACTION_TYPE.WIN_JACPOT => "Nổ Hũ",
        TRANSACTION_TYPE.AWARD_MINI_GAME => "Mini Game",
        TRANSACTION_TYPE.REFUND => "Hoàn Sao",
        TRANSACTION_TYPE.SEND_AWARD_WINNER_TAIXIU => "Ăn chuỗi thắng",
        TRANSACTION_TYPE.SEND_AWARD_LOSER_TAIXIU => "Ăn chuỗi thua",
        _ => reason.ToString(),
    };

    /// <summary>The text key of a mini poker hand; empty for what is no hand.</summary>
    public static string HandKey(HAND_TYPE hand) =>
        hand != HAND_TYPE.NONE && Enum.IsDefined(hand) ? hand.ToString() : "";

    /// <summary>The avatar's sprite: ten pictures, by the last digit of the account.</summary>
    public static string GetAvata(long accountId) => Math.Abs(accountId % 10).ToString(CultureInfo.InvariantCulture);

    /// <summary>The sprite of a VIP badge; the first levels share one.</summary>
    public static string GetIconVip(int level) =>
        level < 3 ? "icv1-3" : string.Create(CultureInfo.InvariantCulture, $"icv{level + 1}");

    public static string GetIconGame(GAME_CODE game) => $"icon_{game}";
}
