using System.Numerics;
using HoaDang.Games.Fish.Core;
using HoaDang.Games.Fish.Room;
using HoaDang.Games.Fish.Shell;
using HoaDang.Portal.Games;
using HoaDang.Portal.Net;
using HoaDang.Portal.Screens;
using HoaDang.Portal.Tests.Lobby;
using HoaDang.PracticeServers.Fish;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Games.Tests.Fish;

/// <summary>The client's room in the practice server's sea.</summary>
public abstract class HuntTests : IAsyncLifetime
{
    private readonly FishGameProfile profile;
    private readonly LobbyVisit visit = new();
    private readonly FishClient client;
    private readonly Games.Fish.Room.FishRoom room;

    protected HuntTests(FishGameProfile profile)
    {
        this.profile = profile;
        visit.LogInQuickly();
        var (clock, host) = (visit.App.Stage.Clock.Source, new LinkHost(visit.Portal));
        var server = profile.Terms.IsDeep ? visit.Server.Fish3D : visit.Server.Fish2D;
        client = new(new(profile.Link, host, () => new InProcessPeer(server), clock), host, clock);
        var store = new FishStore(client, clock);
        visit.App.Stage.FrameBegan += client.Service;
        room = new(new GamePortal(visit.Portal), client, profile, () => store.Rules, new() { Left = static () => { } });

        client.Connect();
        string? ticket = null;
        visit.Portal.Hub.Ask<FishGameOpened>(null, profile.Terms.Entry.Request, [], profile.Terms.Entry.Answer, opened => ticket = opened.Second);
        visit.Player.WaitUntil(() => ticket is not null && client.IsConnecting, "the hub has given a ticket");
        client.Send(new LogInToFish("", ticket!, "", 3, 1, "1"));
        client.Send(new BuyHuntingCoins(1_000_000));
        client.Send(new JoinFishRoom(FishRoomType.ROOM_TYPE_1));
        visit.Player.WaitUntil(() => room.Play is not null, "the room is open");
    }

    public ValueTask InitializeAsync() => ValueTask.CompletedTask;

    public ValueTask DisposeAsync()
    {
        GC.SuppressFinalize(this);
        client.Dispose();
        return visit.DisposeAsync();
    }

    [Fact]
    public void WhatThePlayerSeesIsWhatTheServerCounts()
    {
        var play = room.Play!;
        var caught = 0;
        play.Caught.Raised += won => caught += won.Winner == play.Me ? 1 : 0;
        play.ChangeAuto(true);
        visit.Player.Run(90.Seconds());
        play.ChangeAuto(false);
        visit.Player.Run(2.Seconds());
        Assert.True(caught > 5, $"{caught} fish were caught.");
        Assert.InRange(play.School.Fish.Count, 5, 150);

        var seen = play.Me.Balance.Value;
        room.Leave();
        visit.Player.WaitUntil(() => room.Play is null, "the room is closed");
        Assert.Equal(seen, visit.Portal.Session.ExtraAmount);
        Assert.NotEqual(1_000_000, seen);
    }

    [Fact]
    public void AfterASleepAllFishAreWhereTheServerHasThem()
    {
        var told = new Dictionary<int, FishProperties>();
        client.Replies.On((FishRoomState state) => Hear(state.Fish));
        client.Replies.On((FishCame came) => Hear(came.Fish));
        visit.Player.Run(20.Seconds());
        ((ManualClock)visit.App.Stage.Clock.Source).Advance(90.Seconds());
        visit.Player.Run(1.Seconds());

        var now = FishTime.ToSeconds(visit.App.Stage.Clock.Source.GetUtcNow().UtcDateTime);
        var there = room.Play!.School.Fish.Where(fish => fish.CanMove && told.ContainsKey(fish.Id)).ToArray();
        Assert.NotEmpty(there);
        Assert.All(there, fish =>
        {
            var record = told[fish.Id];
            Assert.True(FishTime.TryRead(record.CreateTime, out var created));
            var road = new FishRoad((profile.Terms.IsDeep ? SeaMap.Deep : SeaMap.Flat).Roads, record.PathId, record.FishSpeed, record.Radius, Vector2.One, profile.Terms.IsDeep);
            var place = road.At((float)(now - FishTime.ToSeconds(created) - (record.TotalSkipTimeMinisecond / 1000.0))).Position;
            Assert.InRange(Vector2.Distance(new(place.X, place.Y), fish.Position), 0, 2);
        });
        Assert.Equal(4, room.Play.Seats.Count);

        void Hear(IEnumerable<FishProperties> fish)
        {
            foreach (var one in fish)
                told[one.FishId] = one;
        }
    }
}

public sealed class FlatHuntTests() : HuntTests(FishGameProfile.Fish2D);

public sealed class DeepHuntTests() : HuntTests(FishGameProfile.Fish3D);
