using HoaDang.Portal.Net;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Portal.Tests.Net;

public sealed class ServerLinkTests
{
    private readonly ManualClock clock = new();
    private readonly QuietHost host = new();
    private readonly List<ScriptedPeer> peers = [];

    [Theory]
    [InlineData(LinkStatus.Disconnected)]
    [InlineData(LinkStatus.ReceiveFailure, LinkStatus.Disconnected)]
    [InlineData(LinkStatus.TimedOut, LinkStatus.Disconnected)]
    public void TheHubComesBackOnceAfterALoss(params LinkStatus[] news)
    {
        var link = Connected(LinkProfile.Hub);

        Tell(link, news);
        link.Service();

        Assert.Equal(2, peers.Count);
        Assert.True(peers[0].Dropped);
        Assert.Equal((1, 0), (host.Covers, host.Popups));
    }

    [Theory]
    [InlineData(LinkStatus.ClosedByServer, LinkStatus.Disconnected)]
    [InlineData(LinkStatus.ClosedByServerUserLimit, LinkStatus.Disconnected)]
    [InlineData(LinkStatus.ClosedByServerLogic)]
    public void AHubThatClosedIsNotCalledAgain(params LinkStatus[] news)
    {
        var link = Connected(LinkProfile.Hub);

        Tell(link, news);
        clock.Advance(TimeSpan.FromMinutes(1));
        link.Service();

        Assert.Single(peers);
        Assert.Equal((0, 1), (host.Covers, host.Popups));
    }

    [Theory]
    [InlineData(LinkStatus.Disconnected)]
    [InlineData(LinkStatus.TimedOut, LinkStatus.Disconnected)]
    [InlineData(LinkStatus.ClosedByServer, LinkStatus.Disconnected)]
    public void ALostFishServerSendsThePlayerToTheLobby(params LinkStatus[] news)
    {
        var link = Connected(LinkProfile.Fish2D);

        Tell(link, news);
        clock.Advance(TimeSpan.FromMinutes(1));
        link.Service();

        Assert.Single(peers);
        Assert.Equal((0, 1), (host.Covers, host.Popups));
    }

    [Fact]
    public void OnTheLoginScreenALostHubStaysAway()
    {
        var link = Connected(LinkProfile.Hub);
        host.WantsConnection = false;

        Tell(link, LinkStatus.Disconnected);
        clock.Advance(TimeSpan.FromMinutes(1));
        link.Service();

        Assert.Single(peers);
        Assert.Equal((0, 0), (host.Covers, host.Popups));
    }

    [Fact]
    public void AFarewellBeforeTheLoginDoesNotKeepALaterLossFromMending()
    {
        var link = Link(LinkProfile.Hub);
        link.Disconnect();
        link.Connect();
        Tell(link, LinkStatus.Connected, LinkStatus.Disconnected);

        link.Service();

        Assert.Equal(2, peers.Count);
    }

    [Fact]
    public void AttemptsAreMadeWithGrowingPauses()
    {
        var link = Connected(LinkProfile.Hub);
        Tell(link, LinkStatus.Disconnected);

        var attempts = new List<int>();
        for (var second = 0; second < 60; second++)
        {
            var before = peers.Count;
            link.Service();
            if (peers.Count > before)
            {
                attempts.Add(second);
                Tell(link, LinkStatus.Disconnected);
            }

            clock.Advance(TimeSpan.FromSeconds(1));
        }

        Assert.Equal([0, 1, 3, 7, 15, 30, 45], attempts);
        Assert.Equal(1, host.Covers);
    }

    [Fact]
    public void AHubThatDropsEveryConnectionIsNotCalledWithoutPause()
    {
        var link = Connected(LinkProfile.Hub);
        Tell(link, LinkStatus.Disconnected);

        for (var frame = 0; frame < 100; frame++)
        {
            link.Service();
            Tell(link, LinkStatus.Connected, LinkStatus.Disconnected);
        }

        Assert.Equal(2, peers.Count);
    }

    [Fact]
    public void DisconnectingEndsTheAttempts()
    {
        var link = Connected(LinkProfile.Hub);
        Tell(link, LinkStatus.Disconnected);

        link.Disconnect();
        clock.Advance(TimeSpan.FromMinutes(1));
        link.Service();

        Assert.Single(peers);
    }

    [Fact]
    public void OnlyTheFirstWaitingActionRunsAndOnlyOnce()
    {
        var link = Link(LinkProfile.Hub);
        var runs = new List<string>();
        link.LogInAgain = () => runs.Add("login again");
        link.SetConnectCallback(() => runs.Add("first"));
        link.SetConnectCallback(() => runs.Add("second"));

        link.Connect();
        Tell(link, LinkStatus.Connected, LinkStatus.Disconnected);
        link.Service();
        Tell(link, LinkStatus.Connected);

        Assert.Equal(["first", "login again"], runs);
    }

    private ServerLink Link(LinkProfile profile) => new(profile, host, NewPeer, clock);

    private ServerLink Connected(LinkProfile profile)
    {
        var link = Link(profile);
        link.Connect();
        Tell(link, LinkStatus.Connected);
        Assert.True(link.IsConnected);
        return link;
    }

    private ScriptedPeer NewPeer()
    {
        peers.Add(new());
        return peers[^1];
    }

    private void Tell(ServerLink link, params LinkStatus[] news)
    {
        foreach (var status in news)
            peers[^1].Inbox.Add(status);
        link.Service();
    }
}
