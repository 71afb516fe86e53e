using System.Diagnostics;
using System.Text.Json.Nodes;
using HoaDang.Portal.Net;
using HoaDang.PracticeServers;
using HoaDang.Protocol;

namespace HoaDang.Bench.Link;

/// <summary>How many requests a second one client and the practice server manage over loopback.</summary>
internal static class LinkRequests
{
    private const int Count = 100_000;

    // Waiting for each reply would measure the system's scheduler, not the link.
    private const int InFlight = 64;

    public static IEnumerable<Figure> Measure()
    {
        yield return new("link-requests", CountPerSecond().GetAwaiter().GetResult(), "requests/s");
    }

    private static async Task<double> CountPerSecond()
    {
        await using var server = await PracticeServer.StartAsync(new() { Clock = TimeProvider.System });
        using var peer = new WebSocketPeer();
        peer.Connect(await LookUp(server), LinkProfile.Hub);
        await peer.Inbox.Take(CancellationToken.None);

        await Ask(peer, Count / 10); // Let the compiler finish.
        var start = Stopwatch.GetTimestamp();
        await Ask(peer, Count);
        return Count / Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    private static async Task<string> LookUp(PracticeServer server)
    {
        using var http = new HttpClient(new SocketsHttpHandler { UseProxy = false });
        using var reply = await http.PostAsync(server.LookupUrl, null);
        var addresses = await JsonNode.ParseAsync(await reply.Content.ReadAsStreamAsync());
        return TextCipher.Decrypt((string)addresses!["server"]!, TextCipher.PracticePassPhrase);
    }

    private static async Task Ask(WebSocketPeer peer, int count)
    {
        var table = new ParameterTable { [ProtocolTags.REQUEST_TAG] = HubRequestCode.MSG_CLIENT_CHECK_LOGIN_STATE };
        for (var (sent, answered) = (0, 0); answered < count;)
        {
            for (; sent < count && sent - answered < InFlight; sent++)
                peer.Send(FrameFormat.Write(new(ProtocolTags.BC_REQUEST_CODE, table)));
            if (await peer.Inbox.Take(CancellationToken.None) is not Operation)
                throw new InvalidOperationException("The server closed the connection.");
            answered++;
        }
    }
}
