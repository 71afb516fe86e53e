using System.Globalization;

namespace HoaDang.Stages.Drawing;

/// <summary>A colour with its opacity, not multiplied.</summary>
public readonly record struct Color(byte R, byte G, byte B, byte A = 255) : IParsable<Color>
{
    public static Color White => new(255, 255, 255);

    public static Color Black => new(0, 0, 0);

    public static Color Clear => default;

    /// <summary>Reads "#rrggbb" or "#rrggbbaa".</summary>
    /// <exception cref="FormatException">The text has another form.</exception>
    public static Color Parse(ReadOnlySpan<char> text) => TryParse(text, out var color)
        ? color
        : throw new FormatException($"\"{text}\" isn't a colour; write #rrggbb or #rrggbbaa.");

    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        color = default;
        if (text.Length is not (7 or 9) || text[0] != '#'
            || !uint.TryParse(text[1..], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value))
        {
            return false;
        }

        if (text.Length == 7)
            value = (value << 8) | 255;
        color = new((byte)(value >> 24), (byte)(value >> 16), (byte)(value >> 8), (byte)value);
        return true;
    }

    static Color IParsable<Color>.Parse(string s, IFormatProvider? provider) => Parse(s);

    static bool IParsable<Color>.TryParse(string? s, IFormatProvider? provider, out Color result) => TryParse(s, out result);

    /// <summary>The colour with its opacity multiplied by a share from 0 to 1.</summary>
    public Color Fade(float share) => this with { A = (byte)Math.Clamp((A * share) + 0.5f, 0, 255) };

    /// <summary>This colour seen through a tint: each part multiplied.</summary>
    public Color Times(Color tint) => tint == White
        ? this
        : new(Times(R, tint.R), Times(G, tint.G), Times(B, tint.B), Times(A, tint.A));

    /// <summary>The colour on the way to another one, at a share from 0 to 1.</summary>
    public Color Towards(Color other, float share)
    {
        share = Math.Clamp(share, 0, 1);
        return new(Between(R, other.R, share), Between(G, other.G, share), Between(B, other.B, share), Between(A, other.A, share));
    }

    public override string ToString() => A == 255 ? $"#{R:x2}{G:x2}{B:x2}" : $"#{R:x2}{G:x2}{B:x2}{A:x2}";

    private static byte Times(byte a, byte b) => (byte)(((a * b) + 127) / 255);

    private static byte Between(byte from, byte to, float share) => (byte)(from + ((to - from) * share) + 0.5f);
}
