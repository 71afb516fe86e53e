using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.PracticeServers;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Serving;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Portal.Tests.Net;

public sealed class CutLinkTests
{
    private readonly ManualClock clock = new();
    private readonly ClientIdentity identity = new("a-device-of-lan", 1, "2.0.14");
    private ILinkPeer? peer;
    private bool isCut;

    [Theory]
    [InlineData(1)]
    [InlineData(60)]
    public async Task AfterACutThePlayerIsBackWithTheSameAccount(int seconds)
    {
        await using var server = PracticeServer.StartWithoutSockets(new() { Clock = clock, Seed = 7 });
        var session = new UserSession(clock);
        using var hub = new HubClient(
            new ServerLink(LinkProfile.Hub, new QuietHost(), () => Call(server.Hub), clock), new QuietHost(), () => session, identity, clock);
        var logins = new List<UserProperties>();
        hub.Replies.On(HubServerCode.MST_SERVER_LOGIN, reply => logins.Add(reply.Json<UserProperties>(1)));
        hub.SetConnectCallback(() => hub.Send(identity.LogIn(LOGIN_TYPE.QUICK, "", "")));
        hub.Connect();
        Run(hub, 1);
        Assert.Single(logins);

        isCut = true;
        peer!.Inbox.Add(LinkStatus.ReceiveFailure);
        Run(hub, seconds);
        Assert.False(hub.IsConnecting);
        isCut = false;
        Run(hub, 20);

        Assert.Equal(2, logins.Count);
        Assert.Equal((logins[0].AccountId, logins[0].GoldBalance), (logins[1].AccountId, logins[1].GoldBalance));
    }

    private ILinkPeer Call(ILinkServer server)
    {
        peer = isCut ? new ScriptedPeer() : new InProcessPeer(server);
        if (isCut)
            peer.Inbox.Add(LinkStatus.Disconnected);
        return peer;
    }

    private void Run(HubClient hub, int seconds)
    {
        for (var frame = 0; frame < seconds * 10; frame++)
        {
            clock.Advance(TimeSpan.FromSeconds(0.1));
            hub.Service();
        }
    }
}
