using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Numerics;
using HoaDang.Stages.Drawing;

namespace HoaDang.Stages.Text;

/// <summary>A line around each letter. Written as "#5a1e08 2".</summary>
public readonly record struct TextOutline(Color Color, float Width) : IParsable<TextOutline>
{
    public static TextOutline Parse(string s, IFormatProvider? provider) =>
        TryParse(s, provider, out var outline) ? outline : throw new FormatException($"\"{s}\" isn't an outline; write #rrggbb width.");

    public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, out TextOutline result)
    {
        result = default;
        if (!Effects.TrySplit(s, out var color, out var numbers) || numbers is not [var width])
            return false;

        result = new(color, width);
        return true;
    }
}

/// <summary>
/// A copy of the text below it. Written as "#00000080 0,-2" or, with a blur of 3, as "#00000080 0,-2 3"; a fourth number makes
/// the copy thicker before it is blurred.
/// </summary>
public readonly record struct TextShadow(Color Color, Vector2 Offset, float Blur = 0, float Spread = 0) : IParsable<TextShadow>
{
    public static TextShadow Parse(string s, IFormatProvider? provider) =>
        TryParse(s, provider, out var shadow) ? shadow : throw new FormatException($"\"{s}\" isn't a shadow; write #rrggbbaa x,y blur spread.");

    public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, out TextShadow result)
    {
        result = default;
        if (!Effects.TrySplit(s, out var color, out var numbers) || numbers.Length is < 2 or > 4)
            return false;

        result = new(color, new(numbers[0], numbers[1]), numbers.ElementAtOrDefault(2), numbers.ElementAtOrDefault(3));
        return true;
    }
}

/// <summary>
/// Colours of a letter's face from top to bottom, with an optional one in the middle. Written as "#fff3c8 #e8920a", the
/// middle one between them.
/// </summary>
public readonly record struct TextGradient(Color Top, Color Bottom, Color? Middle = null) : IParsable<TextGradient>
{
    public static TextGradient Parse(string s, IFormatProvider? provider) =>
        TryParse(s, provider, out var gradient) ? gradient : throw new FormatException($"\"{s}\" isn't a gradient; write two or three colours.");

    public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, out TextGradient result)
    {
        result = default;
        var parts = (s ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (parts.Length is not (2 or 3) || !Color.TryParse(parts[0], out var top) || !Color.TryParse(parts[^1], out var bottom))
            return false;

        Color middle = default;
        if (parts.Length == 3 && !Color.TryParse(parts[1], out middle))
            return false;

        result = new(top, bottom, parts.Length == 3 ? middle : null);
        return true;
    }
}

file static class Effects
{
    /// <summary>Reads a colour and the numbers after it.</summary>
    public static bool TrySplit(string? text, out Color color, out float[] numbers)
    {
        color = default;
        numbers = [];
        var parts = (text ?? "").Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
        if (parts.Length == 0 || !Color.TryParse(parts[0], out color))
            return false;

        numbers = new float[parts.Length - 1];
        for (var i = 0; i < numbers.Length; i++)
        {
            if (!float.TryParse(parts[i + 1], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i]))
                return false;
        }

        return true;
    }
}
