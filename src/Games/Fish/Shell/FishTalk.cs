using HoaDang.Portal.Core;
using HoaDang.Stages.Text;

namespace HoaDang.Games.Fish.Shell;

/// <summary>Writes what is said in a fish game. Only our own tags colour it; what others wrote stands for itself.</summary>
internal static class FishTalk
{
    private const int LongestName = 14;

    public static string Of(string name, string text, bool isMe) =>
        $"<color={(isMe ? "#ffa500" : "#ffff00")}>{Markup.Escape(TextFormat.FormatUsername(name, LongestName))}</color>: {Markup.Escape(text)}";

    public static string OfHouse(string text) => $"<color=#ffff00>Admin</color>: <color=#ff0000>{Markup.Escape(text)}</color>";
}
