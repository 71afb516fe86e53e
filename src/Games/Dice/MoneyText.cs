using System.Globalization;
using HoaDang.Portal.Core;

namespace HoaDang.Games.Dice;

/// <summary>Writes amounts where the tables have little room.</summary>
internal static class MoneyText
{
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

    private static string Write(float number, string unit) => number.ToString("0.00", CultureInfo.InvariantCulture) + unit;
}
