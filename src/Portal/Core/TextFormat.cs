using System.Globalization;
using HoaDang.Stages.Text;

namespace HoaDang.Portal.Core;

/// <summary>Writes times, names and cards as players see them.</summary>
public static class TextFormat
{
    private static readonly string[] Ranks = ["2", "3", "4", "5", "6", "7", "8", "9", "10", "J", "Q", "K", "A"];
    private static readonly string[] Suits = ["♠", "♣", "♦", "♥"];

    /// <summary>A countdown such as "00:59", "01:00:00" or "1d 01:01:01"; hours are left out while there are none.</summary>
    public static string SecondToDateTime(long seconds)
    {
        var (days, rest) = Math.DivRem(seconds, 86_400);
        var (hours, left) = Math.DivRem(rest, 3_600);
        return string.Create(CultureInfo.InvariantCulture,
            $"{(days >= 1 ? $"{days}d " : "")}{(hours >= 1 ? $"{hours:00}:" : "")}{left / 60:00}:{left % 60:00}");
    }

    /// <summary>Day, month and time to the second.</summary>
    public static string FormatDateTime(DateTime time) => time.ToString("dd/MM HH:mm:ss", CultureInfo.InvariantCulture);

    /// <summary>The same with the year.</summary>
    public static string FormatFullDateTime(DateTime time) => time.ToString("dd/MM/yyyy HH:mm:ss", CultureInfo.InvariantCulture);

    /// <summary>Hour and minute, then day and month: "13:45 07/05".</summary>
    public static string FormatTimeFirst(DateTime time) => time.ToString("HH:mm dd/MM", CultureInfo.InvariantCulture);

    /// <summary>Cuts a name that is longer than the limit to its first twelve characters.</summary>
    public static string FormatUsername(string name, int limit = 12) => Clusters.Count(name) > limit ? $"{Clusters.Cut(name, 12)}..." : name;

    /// <summary>Cuts a text that reaches the limit.</summary>
    public static string FormatHeaderMail(string text, int limit = 25) => Clusters.Count(text) < limit ? text : $"{Clusters.Cut(text, limit)}...";

    /// <summary>Hides the end of a phone number.</summary>
    public static string FormatPhoneNumber(string phone) => $"{Clusters.Cut(phone, 6)}****";

    /// <summary>At most two decimals, halves to the even neighbour.</summary>
    public static string FormatNumberRound(float value) =>
        Math.Round((double)value, 2).ToString(CultureInfo.InvariantCulture);

    /// <summary>A card of the pack: 0 is "2♠", 51 is "A♥"; anything else is empty.</summary>
    public static string CardName(int card) => card is >= 0 and < 52 ? Ranks[card % 13] + Suits[card / 13] : "";
}
