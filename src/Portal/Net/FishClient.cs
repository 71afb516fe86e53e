using HoaDang.Protocol;
using HoaDang.Protocol.Fish;

namespace HoaDang.Portal.Net;

/// <summary>Speaks with the server of one fish game for as long as the game is open.</summary>
public sealed class FishClient : RequestClient<FishRequestCode, FishServerCode>
{
    public FishClient(ServerLink link, ILinkHost host, TimeProvider clock)
        : base(link, new("fish", ProtocolTags.CTP_TAG), host, clock)
    {
        link.Route(ProtocolTags.OPERATION_CODE_FISH, Replies.Handle);
        Replies.On((FishServerMessage news) => HearMessage(FishServerMessage.Code, news.Refused, news.Action));
    }
}
