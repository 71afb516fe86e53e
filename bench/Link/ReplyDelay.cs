using System.Diagnostics;
using HoaDang.Portal.Net;
using HoaDang.Protocol;
using HoaDang.Protocol.Serving;
using HoaDang.Stages;

namespace HoaDang.Bench.Link;

/// <summary>The time from a reply's arrival to its handler, while a stage runs sixty frames a second.</summary>
internal sealed class ReplyDelay : ILinkServer, ILinkSession, ILinkHost
{
    private const int Frames = 300;

    private static readonly TimeSpan Frame = TimeSpan.FromSeconds(1) / 60;

    private readonly List<(TimeSpan Time, int Frames)> delays = [];
    private ILinkClient? client;
    private int frame;

    bool ILinkHost.WantsConnection => false;

    public static IEnumerable<Figure> Measure()
    {
        var delays = new ReplyDelay().Run();
        yield return new("reply-delay", delays.Select(delay => delay.Time).Order().ElementAt(delays.Count / 2).TotalMilliseconds, "ms");
        yield return new("reply-delay-longest", delays.Max(delay => delay.Frames), "frames");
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

    void ILinkHost.ShowUnreachable()
    {
    }

    void ILinkHost.ShowReturned()
    {
    }

    void ILinkHost.ShowDisconnected()
    {
    }

    void ILinkHost.Cover(AskCover cover)
    {
    }

    void ILinkHost.Tell(string key)
    {
    }

    private List<(TimeSpan Time, int Frames)> Run()
    {
        var router = new ReplyRouter<HubServerCode>("hub", ProtocolTags.RESPONSE_TAG);
        router.On(HubServerCode.MSG_SERVER_UPDATE_STOCK, reply =>
            delays.Add((Stopwatch.GetElapsedTime(reply.Long(1)), frame - reply.Int(2))));
        using var link = new ServerLink(LinkProfile.Hub, this, () => new InProcessPeer(this), TimeProvider.System);
        link.Route(ProtocolTags.OPERATION_CODE, router.Handle);
        link.Connect();
        var stage = new Stage(TimeProvider.System);
        stage.FrameBegan += link.Service;

        // Replies come at times that have nothing to do with the frames.
        using var pushes = new Timer(_ => Push(), null, dueTime: 0, period: 7);
        for (var start = Stopwatch.GetTimestamp(); frame < Frames;)
        {
            stage.Step();
            Interlocked.Increment(ref frame);

            // Timers and sleeps miss the frame's end by milliseconds, which would count as the link's delay.
            while (Stopwatch.GetElapsedTime(start) < frame * Frame)
                Thread.SpinWait(20);
        }

        return delays;
    }

    private void Push() => client?.Send(new(ProtocolTags.OPERATION_CODE, new()
    {
        [ProtocolTags.RESPONSE_TAG] = HubServerCode.MSG_SERVER_UPDATE_STOCK,
        [1] = Stopwatch.GetTimestamp(),
        [2] = Volatile.Read(ref frame),
    }));
}
