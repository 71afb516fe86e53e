namespace HoaDang.Portal.Net;

/// <summary>What a peer tells about its connection.</summary>
public enum LinkStatus
{
    Connected = 1024,

    /// <summary>The connection is over, or never came about.</summary>
    Disconnected = 1025,

    ReceiveFailure = 1039,
    TimedOut = 1040,

    /// <summary>The server ended the session.</summary>
    ClosedByServer = 1041,

    /// <summary>The server has too many players.</summary>
    ClosedByServerUserLimit = 1042,

    /// <summary>The server doesn't want this player now, for example after a login elsewhere.</summary>
    ClosedByServerLogic = 1043,
}
