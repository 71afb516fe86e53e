namespace HoaDang.Portal.Net;

/// <summary>The outcome of an HTTP call: a body, or what went wrong.</summary>
public sealed record ResponseData
{
    /// <summary>The text key of the message for a server that didn't answer.</summary>
    public const string ConnectionLost = "CONNECTION_LOST";

    /// <summary>The body as it came; empty unless the call succeeded.</summary>
    public byte[] File { get; init; } = [];

    /// <summary>The body as text.</summary>
    public string Data => new StreamReader(new MemoryStream(File)).ReadToEnd();

    /// <summary>0 for success, -1 for failure.</summary>
    public int ErrorCode { get; init; }

    public string ErrorMessage { get; init; } = "";

    public static ResponseData Failure(string message) => new() { ErrorCode = -1, ErrorMessage = message };
}
