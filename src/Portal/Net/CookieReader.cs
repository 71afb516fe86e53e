namespace HoaDang.Portal.Net;

public static class CookieReader
{
    /// <summary>Finds a cookie in the "Set-Cookie" headers of a response; null when none sets it.</summary>
    public static string? Read(IEnumerable<string> setCookieHeaders, string name) => setCookieHeaders
        .SelectMany(header => header.Split(';', StringSplitOptions.TrimEntries))
        .LastOrDefault(piece => piece.StartsWith(name + "=", StringComparison.OrdinalIgnoreCase))
        ?[(name.Length + 1)..];
}
