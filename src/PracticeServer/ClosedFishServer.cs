using HoaDang.Protocol;
using HoaDang.Protocol.Serving;

namespace HoaDang.PracticeServers;

/// <summary>Stands in for a fish server until its game opens: it answers, but lets nobody in.</summary>
internal sealed class ClosedFishServer : ILinkServer
{
    public ILinkSession Open(ILinkClient client) => new Session(client);

    private sealed class Session(ILinkClient client) : ILinkSession
    {
        public void Receive(Operation request) => client.Send(new(ProtocolTags.OPERATION_CODE_FISH, new()
        {
            [ProtocolTags.CTP_TAG] = FishServerCode.MST_SERVER_CONFIRM_MESSAGE,
            [1] = Texts.ComingSoon,
            [2] = ConfirmAction.HIDE_LOADING,
        }));

        public void Closed()
        {
        }
    }
}
