using HoaDang.Stages.Text;

namespace HoaDang.Games.Fish.Shell;

/// <summary>Writes what is said in a fish game. Only our own tags colour it; what others wrote stands for itself.</summary>
internal static class FishTalk
{
    public static string Of(FishVisit visit, string name, string text)
    {
        var color = name == visit.Portal.Session.NickName ? "#ffa500" : "#ffff00";
        var words = text.ReplaceLineEndings(" "); // A line of its own could pass for the house's.
        return $"<color={color}>{Markup.Escape(visit.Profile.Shorten(name))}</color>: {Markup.Escape(words)}";
    }

    public static string OfHouse(string text) => $"<color=#ffff00>Admin</color>: <color=#ff0000>{Markup.Escape(text)}</color>";
}
