using System.Collections.Concurrent;
using HoaDang.Portal.Net;
using HoaDang.Protocol;
using HoaDang.Protocol.Serving;
using HoaDang.Stages.Timing;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.Logging;
using Xunit;

namespace HoaDang.Portal.Tests.Net;

public sealed class WebSocketPeerTests : ILinkServer
{
    private readonly TaskCompletionSource closed = new(TaskCreationOptions.RunContinuationsAsynchronously);

    [Theory]
    [InlineData("127.0.0.1:4530", "ws://127.0.0.1:4530/SlotMachine")]
    [InlineData("localhost:4530", "ws://localhost:4530/SlotMachine")]
    [InlineData("hub.example:4530", "wss://hub.example:4530/SlotMachine")]
    [InlineData("127.0.0.1.hub.example:4530", "wss://127.0.0.1.hub.example:4530/SlotMachine")]
    public void OnlyThisMachineIsCalledWithoutTls(string address, string uri) =>
        Assert.Equal(uri, WebSocketPeer.ToUri(address, "SlotMachine").ToString());

    [Fact(Timeout = 30_000)]
    public async Task FramesTravelOverLoopbackUntilTheServerCloses()
    {
        await using var server = await Serve();
        using var peer = new WebSocketPeer();
        peer.Connect(new Uri(server.Urls.First()).Authority, LinkProfile.Hub);
        Assert.Equal(LinkStatus.Connected, await peer.Inbox.Take(TestContext.Current.CancellationToken));

        var text = new string('đ', 10_000); // Longer than one piece of a message.
        peer.Send(FrameFormat.Write(new(100, new() { [1] = text })));
        Assert.Equal(text, Assert.IsType<Operation>(await peer.Inbox.Take(TestContext.Current.CancellationToken)).Table.Text(1));

        peer.Send(FrameFormat.Write(new(100, new() { [2] = (int)CloseReason.Full })));
        Assert.Equal(LinkStatus.ClosedByServerUserLimit, await peer.Inbox.Take(TestContext.Current.CancellationToken));
        await closed.Task.WaitAsync(TestContext.Current.CancellationToken);
    }

    [Fact(Timeout = 30_000)]
    public async Task AClientThatSendsRubbishIsLetGo()
    {
        await using var server = await Serve();
        using var peer = new WebSocketPeer();
        peer.Connect(new Uri(server.Urls.First()).Authority, LinkProfile.Hub);
        await peer.Inbox.Take(TestContext.Current.CancellationToken);

        peer.Send([1, 2, 3]);

        Assert.Equal(LinkStatus.ClosedByServerLogic, await peer.Inbox.Take(TestContext.Current.CancellationToken));
    }

    [Fact(Timeout = 30_000)]
    public async Task AServerThatDiesWithoutAWordIsMissedSoon()
    {
        await using var server = await Serve(isDead: true);
        using var peer = new WebSocketPeer { PingInterval = 0.1.Seconds(), LongestSilence = 0.2.Seconds() };
        peer.Connect(new Uri(server.Urls.First()).Authority, LinkProfile.Hub);
        Assert.Equal(LinkStatus.Connected, await peer.Inbox.Take(TestContext.Current.CancellationToken));

        Assert.Equal(LinkStatus.ReceiveFailure, await peer.Inbox.Take(TestContext.Current.CancellationToken));
    }

    ILinkSession ILinkServer.Open(ILinkClient client) => new Echo(client, closed);

    private async Task<WebApplication> Serve(bool isDead = false)
    {
        var builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        var server = builder.Build();
        server.Urls.Add("http://127.0.0.1:0");
        server.UseWebSockets();
        server.Run(async (HttpContext context) =>
        {
            using var socket = await context.WebSockets.AcceptWebSocketAsync();
            if (isDead)
                await Task.Delay(Timeout.Infinite, server.Lifetime.ApplicationStopping);
            else
                await WebSocketServing.Serve(socket, this, context.RequestAborted);
        });
        await server.StartAsync(TestContext.Current.CancellationToken);
        return server;
    }

    private sealed class Echo(ILinkClient client, TaskCompletionSource closed) : ILinkSession
    {
        public void Receive(Operation request)
        {
            if (request.Table.Has(2))
                client.Close((CloseReason)request.Table.Int(2));
            else
                client.Send(request);
        }

        public void Closed() => closed.SetResult();
    }
}
