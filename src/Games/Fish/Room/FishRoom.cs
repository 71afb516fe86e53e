using HoaDang.Games.Fish.Core;
using HoaDang.Games.Fish.Room.Solid;
using HoaDang.Portal.Games;
using HoaDang.Portal.Net;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;

namespace HoaDang.Games.Fish.Room;

/// <summary>The rooms of a fish game: opens one whenever the server says that the player has joined it, and closes it when he leaves.</summary>
/// <param name="client">It has to live as long as this.</param>
/// <param name="rules">Tells how the server has configured the game; asked at each joining.</param>
public sealed class FishRoom
{
    private readonly GamePortal portal;
    private readonly FishClient client;
    private readonly FishGameProfile profile;
    private readonly Func<FishRules> rules;
    private readonly FishRoomDoors doors;
    private readonly FishClock clock;
    private readonly Server server;
    private readonly SolidKinds? solids;
    private Node? node;
    private RoomPlay? play;

    /// <summary>Whether the player has asked to go.</summary>
    private bool isLeaving;

    public FishRoom(GamePortal portal, FishClient client, FishGameProfile profile, Func<FishRules> rules, FishRoomDoors doors)
    {
        (this.portal, this.client, this.profile, this.rules, this.doors) = (portal, client, profile, rules, doors);
        clock = new(portal.Clock);
        server = new(client);
        solids = profile.Terms.IsDeep ? new(portal.Packages, profile.Package) : null;
        client.Replies.On((FishRoomJoined joined) => TryOpen(() => Open(new(profile, rules(), clock, server, joined))));
        client.Replies.On((BattleStarted battle) => TryOpen(() => Open(new(profile, rules(), clock, server, battle), battle)));
        client.Replies.On((FishRoomLeft news) =>
        {
            // The answer to an earlier stay may come late; then the server still has him in this room.
            if (!isLeaving)
                server.Send(FishRequestCode.MST_CLIENT_LEAVE_ROOM);
            Close(news.Balance);
        }, when: () => Play is not null);
        // Who is logged in anew has no seat any more.
        client.Replies.On((LoggedInToFish _) =>
        {
            portal.Leave();
            portal.Tell("DISCONNECT");
        }, when: () => Play is not null);
        // A chance to set the clock again during a long stay.
        client.Replies.On((FishPlayer _) => server.Send(clock.Ask()), when: () => Play is not null);
    }

    /// <summary>The room that the player is in; null outside.</summary>
    public RoomPlay? Play => node is { Destroyed: false } ? play : null;

    /// <summary>Lets a trial room go on although the connection is lost.</summary>
    /// <returns>False if the player isn't in one.</returns>
    public bool GoOnAlone()
    {
        if (Play is not { IsTrial: true } trial)
            return false;
        if (server.Offline is null)
        {
            portal.Start(Live(server.Offline = new(trial, rules(), clock, portal.Random)));
            node!.Get<RoomView>().Say("CONNECTION_LOST");
        }

        return true;
    }

    /// <summary>Asks the server to let the player go. Without a connection, he goes at once.</summary>
    public void Leave()
    {
        if (Play is null)
            return; // An old question was answered late.
        if (server.Offline is not null)
        {
            Close(null);
        }
        else if (server.IsConnecting)
        {
            isLeaving = true;
            server.Send(FishRequestCode.MST_CLIENT_LEAVE_ROOM);
        }
        else
        {
            portal.CommandPopup.ShowCommandPopup(portal.Texts.Get("DISCONNECT"), () => Close(null));
        }
    }

    /// <summary>Closes the room without a word to the server, as when the connection is gone.</summary>
    /// <param name="balance">What the server has told last, if it has.</param>
    public void Close(long? balance)
    {
        if (balance is { } told)
            portal.Session.ExtraAmount = told;
        Clear();
        doors.Left();
    }

    private void TryOpen(Action open)
    {
        try
        {
            open();
        }
        catch (Exception problem)
        {
            // Wherever it came from, the player has to come back to the lobby, and his seat has to be free again.
            Log.Warn("fish", $"A room can't be shown. {problem}");
            server.Send(FishRequestCode.MST_CLIENT_LEAVE_ROOM);
            Close(null);
            portal.Tell("CREATE_ROOM_ERROR");
        }
    }

    private void Open(RoomPlay next, BattleStarted? battle = null)
    {
        // Whoever is in a room already leaves nothing of it behind.
        Clear();
        if (solids is { Made: { IsFaulted: true } made })
            made.GetAwaiter().GetResult(); // Nobody shall pay for shots at fish that he can't see.
        play = next;
        server.Send(clock.Ask());
        node = portal.Templates.Build($"{profile.Package}/InGame/Room", portal.Screen);
        _ = new RoomView(node, portal, client, profile, play, doors, Leave, Resume);
        _ = new SeaView(node.Get("Sea"), portal, profile, play, solids);
        if (battle is not null)
            _ = new BattleView(node, portal, client, play, battle, Leave);
        doors.Entered(node);
    }

    /// <summary>The computer has slept: much may have happened meanwhile.</summary>
    private void Resume()
    {
        server.Send(clock.Ask());
        if (profile.AsksForRoomOnResume)
            server.Send(FishRequestCode.MST_CLIENT_UPDATE_ROOM_INFO);
    }

    private void Clear()
    {
        node?.DestroyNow();
        (node, play, server.Offline, isLeaving) = (null, null, null, false);
    }

    private IEnumerable<Wait> Live(ServerOffline offline)
    {
        while (server.Offline == offline)
        {
            offline.Step();
            yield return Wait.For(1.Seconds());
        }
    }

    private sealed class Server(FishClient client) : IFishServer
    {
        /// <summary>Answers when the server is gone, in a trial room.</summary>
        public ServerOffline? Offline { get; set; }

        public bool IsConnecting => Offline is not null || client.IsConnecting;

        public void Send<T>(T message)
            where T : IMessage<T, FishRequestCode>
        {
            if (Offline is not null)
                Offline.Send(message);
            else
                client.Send(message);
        }

        public void Send(FishRequestCode request) => client.SendOperation(request);
    }
}
