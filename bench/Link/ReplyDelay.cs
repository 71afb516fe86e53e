using System.Diagnostics;
using HoaDang.Portal.Net;
using HoaDang.Protocol;
using HoaDang.Protocol.Serving;
using HoaDang.Stages;

namespace HoaDang.Bench.Link;

/// <summary>The time from a reply's arrival to its handler, while a stage draws sixty frames a second.</summary>
internal sealed class ReplyDelay : IFigure, ILinkServer, ILinkSession, ILinkHost
{
    private static readonly TimeSpan Frame = TimeSpan.FromSeconds(1) / 60;
    private static readonly TimeSpan Duration = TimeSpan.FromSeconds(5);

    private readonly List<TimeSpan> delays = [];
    private ILinkClient? client;

    public string Name => "reply-delay";

    bool ILinkHost.WantsConnection => false;

    public async Task<string> Measure()
    {
        var router = new ReplyRouter<HubServerCode>("hub", ProtocolTags.RESPONSE_TAG);
        router.On(HubServerCode.MSG_SERVER_UPDATE_STOCK, reply => delays.Add(Stopwatch.GetElapsedTime(reply.Long(1))));
        using var link = new ServerLink(LinkProfile.Hub, this, () => new InProcessPeer(this), TimeProvider.System);
        link.Route(ProtocolTags.OPERATION_CODE, router.Handle);
        link.Connect();

        // Replies come at times that have nothing to do with the frames.
        using var pushes = new Timer(_ => Push(), null, dueTime: 0, period: 7);
        var stage = new Stage(TimeProvider.System);
        stage.FrameBegan += link.Service;
        using var frames = new PeriodicTimer(Frame);
        var start = Stopwatch.GetTimestamp();
        var count = 0;
        for (; Stopwatch.GetElapsedTime(start) < Duration; count++)
        {
            stage.Step();
            await frames.WaitForNextTickAsync();
        }

        var frame = Stopwatch.GetElapsedTime(start) / count;
        delays.Sort();
        return $"{delays[delays.Count / 2].TotalMilliseconds:F1} ms in the middle, "
            + $"{delays[delays.Count * 99 / 100].TotalMilliseconds:F1} ms for 99 of 100 replies; "
            + $"a frame took {frame.TotalMilliseconds:F1} ms";
    }

    ILinkSession ILinkServer.Open(ILinkClient client)
    {
        this.client = client;
        return this;
    }

    void ILinkSession.Receive(Operation request)
    {
    }

    void ILinkSession.Closed()
    {
    }

    void ILinkHost.ShowWaiting(Action timedOut)
    {
    }

    void ILinkHost.ShowDisconnected()
    {
    }

    private void Push() => client?.Send(new(ProtocolTags.OPERATION_CODE, new()
    {
        [ProtocolTags.RESPONSE_TAG] = HubServerCode.MSG_SERVER_UPDATE_STOCK,
        [1] = Stopwatch.GetTimestamp(),
    }));
}
