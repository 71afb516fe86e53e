using System.Diagnostics;
using System.Globalization;
using HoaDang.PracticeServers;
using HoaDang.PracticeServers.Fish;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Serving;
using HoaDang.Stages.Timing;

namespace HoaDang.Bench.Fish;

/// <summary>What fishing pays back, and how many rooms with four shooting players a core of the practice server holds.</summary>
internal static class FishRooms
{
    private const int Rooms = 25;
    private const int Seconds = 20;
    private const int ShotsPerSecond = 4;

    public static IEnumerable<Figure> Measure()
    {
        foreach (var (game, rules) in new[] { ("fish", FishGameRules.Fish2D), ("fish3d", FishGameRules.Fish3D) })
        {
            yield return new($"{game}-return", rules.Odds.MeasureReturn(20_000_000, new(1)) * 100, "%");
            yield return new($"{game}-rooms", CountRooms(rules), "rooms");
        }
    }

    private static double CountRooms(FishGameRules rules)
    {
        var clock = new ManualClock();
        var server = PracticeServer.StartWithoutSockets(new() { Clock = clock, Seed = 7 });
        var hunters = Enumerable.Range(0, Rooms * 4).Select(i => new Hunter(server, rules, $"hunter-number-{i}")).ToArray();
        var start = Stopwatch.GetTimestamp();
        for (var shot = 0; shot < Seconds * ShotsPerSecond; shot++)
        {
            clock.Advance(1.Seconds() / ShotsPerSecond);
            foreach (var hunter in hunters)
                hunter.Shoot(shot);
        }

        var time = Stopwatch.GetElapsedTime(start).TotalSeconds;
        server.DisposeAsync().AsTask().GetAwaiter().GetResult();
        return Rooms * Seconds / time;
    }

    private sealed class Hunter : ILinkClient
    {
        private readonly ILinkSession session;
        private FishGameOpened? word;
        private int fish;

        public Hunter(PracticeServer server, FishGameRules rules, string device)
        {
            var hub = server.Hub.Open(this);
            Send(hub, HubRequestCode.MST_CLIENT_LOGIN, new LogIn("", "", device, 3, 1, LOGIN_TYPE.QUICK, "2.0.14").Write());
            Send(hub, rules.Terms.Entry.Request, []);
            session = (rules == FishGameRules.Fish3D ? server.Fish3D : server.Fish2D).Open(this);
            Send(session, FishRequestCode.MST_CLIENT_LOGIN, new LogInToFish(word!.First, word.Second, device, 3, 1, "2.0.14").Write());
            Send(session, FishRequestCode.MST_CLIENT_JOIN_ROOM, new JoinFishRoom(FishRoomType.ROOM_TYPE_1).Write());
        }

        public void Shoot(int number)
        {
            var bullet = number.ToString(CultureInfo.InvariantCulture);
            Send(session, FishRequestCode.MST_CLIENT_SHOOTING, new Shoot(new ShotText(2, new(0, 900), 1, bullet, default, -1, default, default).ToString()).Write());
            Send(session, FishRequestCode.MST_CLIENT_FISH_COLLISION, new HitFish(new HitText(fish, 1, bullet, default, 800, default).ToString()).Write());
        }

        // A real link writes every message, so that is part of the cost.
        void ILinkClient.Send(Operation reply)
        {
            _ = FrameFormat.Write(reply);
            if (reply.Code == ProtocolTags.OPERATION_CODE && (HubServerCode)reply.Table.Int(ProtocolTags.RESPONSE_TAG) is HubServerCode.MSG_SERVER_SELECT_BAN_CA or HubServerCode.MSG_SERVER_SELECT_BAN_CA3D)
                word = FishGameOpened.Read(reply.Table);
            else if (reply.Code == ProtocolTags.OPERATION_CODE_FISH && reply.Table.Int(ProtocolTags.CTP_TAG) == (int)FishServerCode.MST_SERVER_CREATE_FISH)
                fish = FishCame.Read(reply.Table).Fish is [.., var last] ? last.FishId : fish;
        }

        void ILinkClient.Close(CloseReason reason)
        {
        }

        void ILinkClient.Cut()
        {
        }

        private static void Send(ILinkSession to, Enum code, ParameterTable table)
        {
            table[ProtocolTags.REQUEST_TAG] = code;
            to.Receive(new(ProtocolTags.BC_REQUEST_CODE, table));
        }
    }
}
