using System.Net.Http.Headers;

namespace HoaDang.PracticeServers.Web;

/// <summary>A form that a client has sent to the game's web service.</summary>
/// <param name="Url">The whole address; the calls that an answer names stand beside it.</param>
/// <param name="Cookie">The "Cookie" header; empty without one.</param>
/// <param name="Device">By this a quick login finds its account.</param>
/// <param name="Domain">The site that the client thinks it is at; the session cookie is named after it.</param>
public sealed record WebCall(Uri Url, IReadOnlyDictionary<string, string> Form, string Cookie, string Device, string Domain)
{
    /// <summary>Reads a call that never leaves the process.</summary>
    public static WebCall Read(HttpRequestMessage request)
    {
        var form = request.Content?.ReadAsStringAsync().GetAwaiter().GetResult() ?? "";
        return new(request.RequestUri!, ReadForm(form), Header(request.Headers, "Cookie"), Header(request.Headers, "device-client-id"), Header(request.Headers, "domain"));
    }

    internal string Field(string name) => Form.GetValueOrDefault(name, "");

    private static Dictionary<string, string> ReadForm(string form)
    {
        Dictionary<string, string> fields = [];
        foreach (var pair in form.Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            if (pair.Split('=', 2) is [var name, var value])
                fields[Decode(name)] = Decode(value);
        }

        return fields;
    }

    private static string Decode(string text) => Uri.UnescapeDataString(text.Replace('+', ' '));

    private static string Header(HttpRequestHeaders headers, string name) =>
        headers.TryGetValues(name, out var values) ? string.Join("; ", values) : "";
}

/// <summary>What the web service says to a call.</summary>
/// <param name="Json">The body.</param>
/// <param name="SetCookie">The header that brings a new session; null without one.</param>
public sealed record WebAnswer(string Json, string? SetCookie = null);
