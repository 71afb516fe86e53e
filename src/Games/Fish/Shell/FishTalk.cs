using HoaDang.Stages.Text;

namespace HoaDang.Games.Fish.Shell;

/// <summary>Writes what is said in a fish game. Only our own tags colour it; what others wrote stands for itself.</summary>
internal static class FishTalk
{
    public static string Of(FishVisit visit, string name, string text)
    {
        var color = name == visit.Portal.Session.NickName ? "#ffa500" : "#ffff00";
        var words = text.ReplaceLineEndings(" "); // A line of its own could pass for the house's.
        return $"<b><color={color}>{Markup.Escape(visit.Profile.Shorten(name))}</color></b>: {Markup.Escape(words)}";
    }

    public static string OfHouse(string text) => $"<b><color=#ffff00>Admin</color>: <color=#ff5c4d>{Markup.KeepColors(text)}</color></b>";
}
