using System.Globalization;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Lobby;

/// <summary>What runs across the lobby's news line.</summary>
internal static class News
{
    private static readonly NumberFormatInfo Coins = new() { NumberGroupSeparator = ".", NumberDecimalDigits = 0 };

    /// <summary>What is said all evening.</summary>
    public static IEnumerable<NotificationMessage> Standing(Func<string, string> translate) =>
        Texts.StandingNews.Select(text => new NotificationMessage { Message = translate(text) });

    public static NotificationMessage JackpotWon(Func<string, string> translate, string nickName, GAME_CODE game, long value) => new()
    {
        Message = string.Format(Coins, translate(Texts.JackpotNews), nickName, value, GameNames.Of(game)),
        RepeatTimes = 1,
    };
}
