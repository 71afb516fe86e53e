using System.Numerics;
using HoaDang.Games.Fish.Core;
using HoaDang.Portal.Net;
using HoaDang.PracticeServers.Fish;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;

namespace HoaDang.Bench.Fish;

/// <summary>The link to a fish server that takes over from the practice server, once the player is in a room: there is always more going on in it than anywhere else.</summary>
internal sealed class CrowdedRoom(ILinkPeer practice) : ILinkPeer
{
    private const int Fish = 120;
    private const int Bullets = 60;
    private const int FramesBetweenCatches = 12; // So that some forty coins fly.
    private const long Balance = 1_000_000;
    private const long Jackpot = 5_000_000;

    private static readonly SeaKind[] Kinds = [.. SeaKind.Normal.Where(static kind => kind.Type is > 2 and not FishKind.Electric)];

    private readonly Random random = new(5);
    private readonly Queue<byte[]> asked = [];
    private readonly Queue<byte[]> told = [];
    private RoomPlay? play;
    private int lastId = 100_000;
    private int frames;

    public LinkInbox Inbox => practice.Inbox;

    public void Connect(string address, LinkProfile profile) => practice.Connect(address, profile);

    public void Send(byte[] frame)
    {
        if (play is null)
            practice.Send(frame);
        else
            asked.Enqueue(frame);
    }

    public void TakeOver(RoomPlay room)
    {
        play = room;
        practice.Dispose();
    }

    /// <summary>Writes what the client hears in the next frame.</summary>
    public void Serve(DateTime now)
    {
        while (asked.TryDequeue(out var frame))
        {
            var request = FrameFormat.Read(frame).Table;
            if (request.Int(ProtocolTags.REQUEST_TAG) == (int)FishRequestCode.MST_CLIENT_SHOOTING)
                Tell(new ShotFired(Shoot.Read(request).Shot, Balance, 0, Jackpot));
        }

        if (Fish - play!.School.Fish.Count is > 0 and var missing)
            Tell(new FishCame([.. Swim(Kinds[random.Next(Kinds.Length)], Math.Min(missing, SeaMap.Lanes), now)]));
        if (play.Bullets.Bullets.Count < Bullets)
        {
            // Along the edges it meets few fish, and turns back often.
            var (seat, way) = (play.Seats[random.Next(1, play.Seats.Count)], new Vector2(random.Next(2) == 0 ? 900 : -900, 0));
            Tell(new ShotFired(new ShotText(seat.Number, way, 1, $"{++lastId}", now, ShotText.NoTarget, default, now).ToString(), Balance, 0, Jackpot));
        }

        if (++frames % FramesBetweenCatches == 0 && play.School.PickTarget() is { } caught)
            Tell(new FishKilled(new KillText(caught.Id, 1, "1").ToString(), play.Seats[random.Next(play.Seats.Count)].Account, Balance, 2_500, Jackpot));
    }

    /// <summary>Lets it arrive. Reading it is the client's work.</summary>
    public void Deliver()
    {
        while (told.TryDequeue(out var frame))
            Inbox.Add(frame);
    }

    public void Dispose() => practice.Dispose();

    private IEnumerable<FishProperties> Swim(SeaKind kind, int count, DateTime now)
    {
        var road = SeaMap.Pick(SeaWay.Middle, random);
        for (var lane = 0; lane < count; lane++)
            yield return new() { FishId = ++lastId, FishType = kind.Type, CreateTime = FishTime.Write(now), PathId = road + lane, FishSpeed = SeaMap.Slowness(kind) };
    }

    private void Tell<T>(T message)
        where T : IMessage<T, FishServerCode>
    {
        var table = message.Write();
        table[ProtocolTags.CTP_TAG] = T.Code;
        told.Enqueue(FrameFormat.Write(new(ProtocolTags.OPERATION_CODE_FISH, table)));
    }
}
