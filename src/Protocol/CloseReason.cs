namespace HoaDang.Protocol;

/// <summary>Why a server ends a connection; the values are WebSocket close codes.</summary>
public enum CloseReason
{
    /// <summary>The server ends the session.</summary>
    Closed = 1000,

    /// <summary>The player broke a rule or logged in elsewhere.</summary>
    Refused = 1008,

    /// <summary>There are too many players.</summary>
    Full = 1013,
}
