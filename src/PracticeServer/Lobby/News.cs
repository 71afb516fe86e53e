using System.Globalization;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Lobby;

/// <summary>What runs across the lobby's news line.</summary>
internal static class News
{
    private static readonly NumberFormatInfo Coins = new() { NumberGroupSeparator = ".", NumberDecimalDigits = 0 };

    /// <summary>What is said all evening.</summary>
    public static IReadOnlyList<NotificationMessage> Standing { get; } =
    [
        new() { Message = "Chào mừng bạn đến với Hoa Đăng, đêm hội thả đèn trên dòng sông quê!" },
        new() { Message = "Thần Đèn đã thức giấc: xoay đèn, gom báu vật và rinh hũ lớn về nhà!" },
        new() { Message = "Xu trong Hoa Đăng là xu chơi vui, không mua bán và không quy đổi." },
    ];

    public static NotificationMessage JackpotWon(string nickName, GAME_CODE game, long value) => new()
    {
        Message = $"Chúc mừng {nickName} nổ hũ {value.ToString("N", Coins)} xu tại {GameNames.Of(game)}!",
        RepeatTimes = 1,
    };
}
