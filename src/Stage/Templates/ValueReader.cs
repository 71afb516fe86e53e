/*
 * Turns the text of an attribute into a value of the type asked for. Read chooses by type: some
 * types have a notation of their own here, built from shared helpers for numbers, words and
 * colours, and the rest go to the type's own Parse method, found by reflection. Numbers are read
 * with the invariant culture, so a template means the same on every machine. Text that doesn't fit
 * a notation ends in a FormatException that says what was expected. The only state kept is the
 * concurrent cache of parsers.
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using System.Reflection;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Text;

namespace HoaDang.Stages.Templates;

/// <summary>Reads what an attribute holds.</summary>
internal static class ValueReader
{
    /// <summary>
    /// Holds null for a type without a fitting Parse, so that a failed search isn't repeated
    /// either.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, Func<string, object?>?> Parsers = new();

    /// <exception cref="FormatException">The message says what was expected.</exception>
    public static object? Read(Type type, string text)
    {
        // A nullable type is read as the type within it: float? takes the same text as float.
        var kind = Nullable.GetUnderlyingType(type) ?? type;
        if (kind == typeof(string))
            return text;
        // Empty text counts as false, and case matters: "True" is refused.
        if (kind == typeof(bool))
            return text switch { "true" or "1" => true, "false" or "0" or "" => false, _ => throw Expected("true or false", text) };
        if (kind.IsEnum)
        {
            // Compares names first because Enum.Parse alone would also take numbers and lists with
            // commas. Case is ignored, and the message shows names with a small first letter,
            // TopLeft as topLeft.
            return Enum.GetNames(kind).FirstOrDefault(name => name.Equals(text, StringComparison.OrdinalIgnoreCase)) is { } name
                ? Enum.Parse(kind, name)
                : throw Expected($"one of {string.Join(", ", Enum.GetNames(kind).Select(n => char.ToLowerInvariant(n[0]) + n[1..]))}", text);
        }

        // The first character decides: "top left" goes by name, "0.5,1" by numbers. Empty text
        // goes to Vector, which refuses it.
        if (kind == typeof(Vector2))
            return text.Length > 0 && char.IsAsciiLetter(text[0]) ? Point(text) : Vector(text);
        if (kind == typeof(TimeSpan))
            return TimeSpan.FromSeconds(Number(text));
        // "8" gives 8, 8, 8, 8; "8,4" gives 8, 4, 8, 4; four numbers keep their order.
        if (kind == typeof(Margins))
            return Numbers(text) is { Length: 1 or 2 or 4 } m ? new Margins(m[0], m[Math.Min(1, m.Length - 1)], m[m.Length > 2 ? 2 : 0], m[^1]) : throw Expected("one, two or four numbers", text);
        if (kind == typeof(Color))
            return Colour(text);
        if (kind == typeof(Tint))
            return ReadTint(text);
        if (kind == typeof(TextGradient))
            return ReadGradient(text);
        if (kind == typeof(TextOutline))
            return ReadOutline(text);
        if (kind == typeof(TextShadow))
            return ReadShadow(text);
        return Parser(kind) is { } parse
            ? Parse(parse, kind, text)
            : throw new FormatException($"a template can't hold a {kind.Name}; give the property another type.");
    }

    /// <summary>
    /// The style allows no thousands separators, so "1,5" fails instead of becoming 15. The check
    /// for finite numbers refuses "NaN" and also "1e99", which parses to infinity.
    /// </summary>
    public static float Number(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number)
            ? number
            : throw Expected("a number", text);

    /// <summary>"x,y", or one number for both.</summary>
    public static Vector2 Vector(string text) => Numbers(text) switch
    {
        [var both] => new Vector2(both),
        [var x, var y] => new Vector2(x, y),
        _ => throw Expected("one or two numbers", text),
    };

    /// <summary>A point of a rectangle by its name, such as "top left", or as shares of its size.</summary>
    public static Vector2 Point(string text)
    {
        if (text.Length > 0 && (char.IsDigit(text[0]) || text[0] is '-' or '.'))
            return Vector(text);
        // Starts in the middle, and each word sets one axis: "top" gives (0.5, 1), "top left" and
        // "left top" both (0, 1). Y grows upwards.
        var point = new Vector2(0.5f);
        foreach (var word in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            point = word switch
            {
                "left" => point with { X = 0 },
                "right" => point with { X = 1 },
                "top" => point with { Y = 1 },
                "bottom" => point with { Y = 0 },
                "middle" => point,
                _ => throw Expected("left, right, top, bottom, middle, two of them, or two shares", text),
            };
        }

        return point;
    }

    /// <summary>
    /// Returns the exception instead of throwing it, so that callers can write throw within an
    /// expression.
    /// </summary>
    public static FormatException Expected(string what, string text) => new($"expected {what}, not \"{text}\".");

    private static Tint ReadTint(string text) => Words(text) switch
    {
        [var all] => Tint.Of(Colour(all)),
        [var top, var bottom] => Tint.TopToBottom(Colour(top), Colour(bottom)),
        _ => throw Expected("#rrggbb, #rrggbbaa, or two of them from top to bottom", text),
    };

    /// <summary>
    /// The middle colour is written second but passed last.
    /// </summary>
    private static TextGradient ReadGradient(string text) => Words(text) switch
    {
        [var top, var bottom] => new TextGradient(Colour(top), Colour(bottom)),
        [var top, var middle, var bottom] => new TextGradient(Colour(top), Colour(bottom), Colour(middle)),
        _ => throw Expected("two or three colours from top to bottom", text),
    };

    private static TextOutline ReadOutline(string text) => Words(text) is [var colour, var width]
        ? new TextOutline(Colour(colour), Number(width))
        : throw Expected("a colour and a width, such as \"#0A0618 1.5\"", text);

    private static TextShadow ReadShadow(string text) => TextShadow.TryParse(text, null, out var shadow)
        ? shadow
        : throw Expected("a colour, a distance and perhaps a blur and a spread, such as \"#0A0618 0,-1 2\"", text);

    private static Color Colour(string text) => Color.TryParse(text, out var color) ? color : throw Expected("#rrggbb or #rrggbbaa", text);

    /// <summary>
    /// Several spaces in a row part words like one; empty text gives no words, which no caller's
    /// pattern accepts.
    /// </summary>
    private static string[] Words(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>
    /// Spaces around a comma do no harm, but an empty part, as in "1,", fails in Number.
    /// </summary>
    private static float[] Numbers(string text) => [.. text.Split(',').Select(part => Number(part.Trim()))];

    private static object? Parse(Func<string, object?> parse, Type kind, string text)
    {
        try
        {
            // Invoke wraps what the parser throws in a TargetInvocationException, hence the filter
            // on the inner one.
            return parse(text);
        }
        catch (TargetInvocationException e) when (e.InnerException is FormatException or OverflowException)
        {
            // A type outside the System namespace keeps its own message for bad format. For System
            // types, and for overflow in any type, the message is made here: "abc" for an int
            // gives "expected a number, not "abc"."
            throw e.InnerException is FormatException && kind.Namespace != "System"
                ? new FormatException(e.InnerException.Message)
                : Expected(kind.IsPrimitive ? "a number" : kind.Name, text);
        }
    }

    private static Func<string, object?>? Parser(Type type) => Parsers.GetOrAdd(type, static kind =>
        kind.GetMethod("Parse", [typeof(string), typeof(IFormatProvider)]) is { IsStatic: true } parse
            ? text => parse.Invoke(null, [text, CultureInfo.InvariantCulture])
            : null);
}
