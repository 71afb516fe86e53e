using System.Globalization;

namespace HoaDang.Portal.Core;

/// <summary>Writes amounts of coins as players see them, whatever the device's language.</summary>
public static class Money
{
    private static readonly NumberFormatInfo Points = new() { NumberGroupSeparator = ".", NumberGroupSizes = [3] };

    /// <summary>All digits in groups of three: -1234567 is "-1.234.567".</summary>
    public static string Format(long amount) => amount.ToString("#,0", Points);

    /// <summary>The same in the colour of money, as a tagged text; on request with a "+" in front of zero and more.</summary>
    public static string Coloured(long amount, bool plus = false) =>
        $"<color=#ffff1a>{(plus && amount >= 0 ? "+" : "")}{Format(amount)}</color>";

    /// <summary>Whole thousands or millions: 1999 is "1K". Nothing and less is "0".</summary>
    public static string Compact(long amount) => amount <= 0 ? "0" : CompactSigned(amount);

    /// <summary>As <see cref="Compact"/>, but a negative amount keeps all its digits.</summary>
    public static string CompactSigned(long amount) => amount switch
    {
        >= 1_000_000 => string.Create(CultureInfo.InvariantCulture, $"{amount / 1_000_000}M"),
        >= 1_000 => string.Create(CultureInfo.InvariantCulture, $"{amount / 1_000}K"),
        _ => amount.ToString(CultureInfo.InvariantCulture),
    };

    /// <summary>Reads what a player typed, with or without separators.</summary>
    public static bool TryParse(string text, out long amount) =>
        long.TryParse(text.Replace(",", "").Replace(".", ""), NumberStyles.AllowLeadingSign | NumberStyles.AllowLeadingWhite | NumberStyles.AllowTrailingWhite, CultureInfo.InvariantCulture, out amount);
}
