using System.Diagnostics;
using HoaDang.PracticeServers;
using HoaDang.Protocol;
using HoaDang.Protocol.Serving;

namespace HoaDang.Bench.Link;

/// <summary>How long a spin takes that is stored before it is answered, at a server with many accounts.</summary>
internal sealed class StoredSpins : ILinkClient
{
    private const int Accounts = 5_000;
    private const int Spins = 2_000;

    private int answers;

    public static IEnumerable<Figure> Measure()
    {
        var folder = Directory.CreateTempSubdirectory("bench").FullName;
        try
        {
            using var hub = PracticeServer.StartWithoutSockets(new() { Clock = TimeProvider.System, DataFolder = folder }).Hub;
            var times = new StoredSpins().Play(hub);
            yield return new("stored-spin", times[Spins / 2], "ms");
            yield return new("stored-spin-slow", times[Spins * 99 / 100], "ms");
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    void ILinkClient.Send(Operation reply) => answers++;

    void ILinkClient.Close(CloseReason reason)
    {
    }

    void ILinkClient.Cut()
    {
    }

    private double[] Play(Hub hub)
    {
        var session = hub.Open(this);
        for (var account = 0; account < Accounts; account++)
            Ask(HubRequestCode.MST_CLIENT_LOGIN, new() { [1] = "", [2] = "", [3] = $"device {account}", [6] = LOGIN_TYPE.QUICK });
        Ask(HubRequestCode.MST_CLIENT_SELECT_SLOT_GAME_TYPE, new() { [1] = GAME_CODE.COW_BOY });

        var times = new double[Spins];
        for (var spin = 0; spin < Spins; spin++)
        {
            var start = Stopwatch.GetTimestamp();
            Ask(HubRequestCode.MST_CLIENT_SLOT_MACHINE_SPIN, new() { [1] = 1, [2] = 1 });
            times[spin] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }

        Array.Sort(times);
        return times;

        void Ask(HubRequestCode code, ParameterTable request)
        {
            var before = answers;
            request[ProtocolTags.REQUEST_TAG] = code;
            session.Receive(new(ProtocolTags.BC_REQUEST_CODE, request));
            if (answers == before)
                throw new InvalidOperationException($"{code} wasn't answered.");
        }
    }
}
