using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Tables;

/// <summary>Writes amounts as the timed tables do.</summary>
internal static class MoneyText
{
    public static readonly Color Won = Color.Parse("#9CF08A");
    public static readonly Color Gold = Color.Parse("#FFE27A");

    private static readonly Color Nothing = Color.Parse("#8296DA");

    /// <summary>Two decimals from a thousand on: 1500 is "1.50K". Nothing and less is "0".</summary>
    public static string Short(long amount) => amount switch
    {
        >= 1_000_000_000 => Write(amount / 1e9f, "B"),
        >= 1_000_000 => Write(amount / 1e6f, "M"),
        >= 1_000 => Write(amount / 1e3f, "K"),
        _ => Money.Format(Math.Max(0, amount)),
    };

    /// <summary>Whole thousands from ten thousand on: 12345 is "12K". Nothing and less is "0".</summary>
    public static string Thousands(long amount) => amount >= 10_000 ? $"{Money.Format(amount / 1000)}K" : Money.Format(Math.Max(0, amount));

    /// <summary>Writes an amount into a list; nothing is grey.</summary>
    public static void Write(Label label, long amount, Color color)
    {
        label.Write(amount);
        label.Color = amount > 0 ? color : Nothing;
    }

    private static string Write(float number, string unit) => number.ToString("0.00", CultureInfo.InvariantCulture) + unit;
}
