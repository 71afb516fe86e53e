using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Protocol;
using HoaDang.Protocol.Serving;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Portal.Tests.Net;

public sealed class HubClientTests : ILinkServer, ILinkSession
{
    private readonly List<Operation> requests = [];
    private readonly QuietHost host = new();
    private readonly UserSession session = new(new ManualClock());
    private readonly HubClient hub;
    private ILinkClient? client;

    public HubClientTests()
    {
        var link = new ServerLink(LinkProfile.Hub, host, () => new InProcessPeer(this), new ManualClock());
        hub = new(link, host, () => session, new ClientIdentity("device", 3, "2.0.14"), new ManualClock());
        hub.SetClientAddress("10.0.0.7");
    }

    [Fact]
    public void RequestsCarryTheirCodeAndTheClientsAddress()
    {
        var table = new ParameterTable { [1] = 5 };
        hub.SendOperation(HubRequestCode.MSG_CLIENT_DICE_CHAT, table);
        Assert.Single(table);

        Connect();
        hub.SendOperation(HubRequestCode.MSG_CLIENT_DICE_CHAT, table);
        hub.SendOperation(HubRequestCode.MSG_CLIENT_DICE2_CHAT, table);

        Assert.Equal([49, 107], requests.Select(request => request.Table.Int(200)));
        Assert.All(requests, request => Assert.Equal(100, request.Code));
        Assert.All(requests, request => Assert.Equal("10.0.0.7", request.Table.Text(255)));
    }

    [Theory]
    [InlineData(LOGIN_TYPE.NORMAL, "lan", "0a1b", "lan", "0a1b", 0)]
    [InlineData(LOGIN_TYPE.QUICK, "", "", "", "", 0)]
    [InlineData(LOGIN_TYPE.FACEBOOK, "token", "", "token", "", 2)]
    public void ALostSessionLogsInAgain(LOGIN_TYPE type, string name, string hash, string key1, string key2, int key6)
    {
        session.SetSocialLogin(type, name, hash);
        Connect();

        // The peer reports a broken line as the network would.
        Break();

        var login = Assert.Single(requests).Table;
        Assert.Equal(95, login.Int(200));
        Assert.Equal((key1, key2, key6), (login.Text(1), login.Text(2), login.Int(6)));
        Assert.Equal(("device", 3, 3, "2.0.14"), (login.Text(3), login.Int(4), login.Int(5), login.Text(7)));
    }

    [Fact]
    public void NothingElseIsAskedUntilTheNewLoginIsAnswered()
    {
        Connect();
        Break();
        hub.SendOperation(HubRequestCode.MST_CLIENT_SLOT_MACHINE_GET_JACKPOT_INFO);
        Assert.Single(requests);

        client!.Send(new(126, new() { [127] = HubServerCode.MST_SERVER_LOGIN, [1] = """{"AccountId":7}""" }));
        hub.Service();
        hub.SendOperation(HubRequestCode.MST_CLIENT_SLOT_MACHINE_GET_JACKPOT_INFO);

        Assert.Equal(2, requests.Count);
    }

    [Fact]
    public void ABrokenReplyIsRefusedAndTheNextOneRuns()
    {
        var gold = new List<long>();
        hub.Replies.On(HubServerCode.MSG_SERVER_UPDATE_STOCK, reply => gold.Add(reply.Long(1)));
        Connect();

        client!.Send(new(126, new() { [127] = 80, [1] = 5 }));
        client.Send(new(126, new() { [127] = 80L, [1] = 6L }));
        client.Send(new(99, new() { [127] = 80, [1] = 7L }));
        client.Send(new(126, new() { [127] = 80, [1] = 8L }));
        hub.Service();

        Assert.Equal([8], gold);
        Assert.True(hub.IsConnecting);
    }

    ILinkSession ILinkServer.Open(ILinkClient client)
    {
        this.client = client;
        return this;
    }

    void ILinkSession.Receive(Operation request) => requests.Add(request);

    void ILinkSession.Closed() => client = null;

    private void Connect()
    {
        hub.Connect();
        hub.Service();
    }

    private void Break()
    {
        ((InProcessPeer)client!).Inbox.Add(LinkStatus.ReceiveFailure);
        hub.Service();
        hub.Service();
        hub.Service();
    }
}
