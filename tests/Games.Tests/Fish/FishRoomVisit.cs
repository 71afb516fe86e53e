using HoaDang.Games.Fish.Core;
using HoaDang.Games.Fish.Room;
using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Portal.Net;
using HoaDang.Portal.Popups;
using HoaDang.Portal.Tests.Lobby;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Timing;

namespace HoaDang.Games.Tests.Fish;

/// <summary>The client in a fish room, with the test as its fish server.</summary>
internal sealed class FishRoomVisit : ILinkPeer, IAsyncDisposable
{
    private readonly LobbyVisit lobby = new();
    private readonly FishClient client;

    /// <param name="isDeep">Whether it is the game with depth.</param>
    public FishRoomVisit(bool isDeep = false)
    {
        lobby.LogInQuickly();
        lobby.Portal.Screens.ShowScreen(SCREEN_TYPE.INGAME_SLOT);
        var clock = lobby.App.Stage.Clock.Source;
        var host = new Portal.Screens.LinkHost(lobby.Portal) { GoesOn = () => Room!.GoOnAlone() };
        client = new(new(LinkProfile.Fish2D, host, () => this, clock), host, clock);
        lobby.App.Stage.FrameBegan += client.Service;
        client.Connect();
        Room = new(new GamePortal(lobby.Portal), client, isDeep ? FishGameProfile.Fish3D : FishGameProfile.Fish2D, () => Rules ?? throw new InvalidOperationException("There are no roads."), new() { Left = () => TimesLeft++ });
        Player.Run(0.1.Seconds());
    }

    public LinkInbox Inbox { get; } = new();

    public FishRoom Room { get; }

    /// <summary>What the server has said of its game; null if it hasn't.</summary>
    public FishRules? Rules { get; set; } = FishTank.Rules;

    public StageDriver Player => lobby.Player;

    public Portal.PortalContext Portal => lobby.Portal;

    public int Account => (int)lobby.Portal.Session.AccountId;

    public int TimesLeft { get; private set; }

    public List<FishRequestCode> Asked { get; } = [];

    private DateTime Now => lobby.App.Stage.Clock.Source.GetUtcNow().UtcDateTime;

    /// <param name="frame">How long frames take meanwhile; they are quick if it isn't said.</param>
    public void Join(long balance = 1_000_000, TimeSpan frame = default, FishRoomType room = FishRoomType.ROOM_TYPE_1)
    {
        LetIn(balance, room);
        if (frame > TimeSpan.Zero)
            Portal.Stage.Run(frame * 5, frame);
        Player.WaitUntilShown("Room/Seats/Actor");
    }

    /// <summary>The server has given the player a seat.</summary>
    public void LetIn(long balance = 1_000_000, FishRoomType room = FishRoomType.ROOM_TYPE_1) => Say(new FishRoomJoined(
        [.. SeatMirror.Seats.Select(seat => FishTank.Player(seat, seat == 2 ? Account : 100 + seat, balance))],
        new() { RoomId = 18274, RoomType = room, RoomMulti = 100 },
        5_000_000,
        FishTank.Player(2, Account, balance)));

    public void AddFish(int id, int type, double ago) =>
        Say(new FishCame([new() { FishId = id, FishType = type, CreateTime = FishTime.Write(Now.AddSeconds(-ago)), PathId = FishTank.Across, FishSpeed = 1 }]));

    public void Say<T>(T message)
        where T : IMessage<T, FishServerCode>
    {
        var table = message.Write();
        table[ProtocolTags.CTP_TAG] = Convert.ToInt32(T.Code, null);
        Inbox.Add(FrameFormat.Write(new(ProtocolTags.OPERATION_CODE_FISH, table)));
    }

    void ILinkPeer.Connect(string address, LinkProfile profile) => Inbox.Add(LinkStatus.Connected);

    void ILinkPeer.Send(byte[] frame)
    {
        var table = FrameFormat.Read(frame).Table;
        var code = (FishRequestCode)table.Int(ProtocolTags.REQUEST_TAG);
        Asked.Add(code);
        if (code == FishRequestCode.MST_CLIENT_PING)
            Say(new FishPing(PingFishServer.Read(table).SentAt, FishTime.Write(Now)));
    }

    void IDisposable.Dispose()
    {
    }

    public async ValueTask DisposeAsync()
    {
        client.Dispose();
        await lobby.DisposeAsync();
    }
}
