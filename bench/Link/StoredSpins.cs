using System.Diagnostics;
using HoaDang.PracticeServers;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Serving;
using HoaDang.Protocol.Slots;

namespace HoaDang.Bench.Link;

/// <summary>How long a spin takes that is stored before it is answered, at a server with many accounts.</summary>
internal sealed class StoredSpins : ILinkClient
{
    private const int Accounts = 1_000;
    private const int Spins = 2_000;

    private readonly HashSet<HubServerCode> answers = [];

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

    void ILinkClient.Send(Operation reply) => answers.Add((HubServerCode)reply.Table.Int(ProtocolTags.RESPONSE_TAG));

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
        {
            var login = new LogIn("", "", $"device {account}", 3, 1, LOGIN_TYPE.QUICK, "2.0.14");
            Ask(HubRequestCode.MST_CLIENT_LOGIN, login.Write(), HubServerCode.MST_SERVER_LOGIN);
        }

        Ask(HubRequestCode.MST_CLIENT_SELECT_SLOT_GAME_TYPE, new SelectSlotGame(GAME_CODE.COW_BOY).Write(), HubServerCode.MST_SERVER_COWBOY_JOIN_ROOM);

        var times = new double[Spins];
        for (var spin = 0; spin < Spins; spin++)
        {
            var start = Stopwatch.GetTimestamp();
            Ask(HubRequestCode.MST_CLIENT_SLOT_MACHINE_SPIN, new SpinFirstLines(1, 1).Write(), HubServerCode.MST_SERVER_COWBOY_SPIN);
            times[spin] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }

        Array.Sort(times);
        return times;

        void Ask(HubRequestCode code, ParameterTable request, HubServerCode answer)
        {
            answers.Clear();
            request[ProtocolTags.REQUEST_TAG] = code;
            session.Receive(new(ProtocolTags.BC_REQUEST_CODE, request));
            if (!answers.Contains(answer))
                throw new InvalidOperationException($"{code} was refused.");
        }
    }
}
