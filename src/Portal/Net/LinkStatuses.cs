using HoaDang.Protocol;

namespace HoaDang.Portal.Net;

internal static class LinkStatuses
{
    /// <summary>What it means for the link that the server closed for a reason.</summary>
    public static LinkStatus ToStatus(this CloseReason reason) => reason switch
    {
        CloseReason.Full => LinkStatus.ClosedByServerUserLimit,
        CloseReason.Refused => LinkStatus.ClosedByServerLogic,
        _ => LinkStatus.ClosedByServer,
    };
}
