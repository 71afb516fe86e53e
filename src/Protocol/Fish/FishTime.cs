using System.Globalization;

namespace HoaDang.Protocol.Fish;

/// <summary>The time of the fish servers: as text, and as seconds since the year 1, by which all fish swim.</summary>
public static class FishTime
{
    private const string Form = "dd/MM/yyyy HH:mm:ss.ffff";

    // Every client counts with this factor, and a fish's place follows from it: it must not become more exact.
    private const double SecondsInMillisecond = 0.001f;

    public static double ToSeconds(DateTime time) => (time - DateTime.MinValue).TotalMilliseconds * SecondsInMillisecond;

    public static string Write(DateTime time) => time.ToString(Form, CultureInfo.InvariantCulture);

    /// <summary>False if the text holds no time.</summary>
    public static bool TryRead(ReadOnlySpan<char> text, out DateTime time) =>
        DateTime.TryParseExact(text, Form, CultureInfo.InvariantCulture, DateTimeStyles.None, out time);
}
