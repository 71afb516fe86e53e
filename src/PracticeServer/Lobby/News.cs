using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Lobby;

/// <summary>What runs across the lobby's news line.</summary>
internal static class News
{
    /// <summary>What is said all evening.</summary>
    public static IEnumerable<NotificationMessage> Standing(Func<string, string> translate) =>
        Texts.StandingNews.Select(text => new NotificationMessage { Message = translate(text) });

    /// <summary>What is said once.</summary>
    public static NotificationMessage Once(string message) => new() { Message = message, RepeatTimes = 1 };
}
