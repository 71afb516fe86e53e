using HoaDang.Games.Slots;
using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Portal.Tests.Lobby;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Slots;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Games.Tests.Slots;

/// <summary>A slot game whose link or room gets lost.</summary>
public sealed class SlotLinkTests
{
    [Fact]
    public async Task ALostRoomLeadsBackToTheLobbyWithAWord()
    {
        await using var visit = new LobbyVisit();
        visit.LogInQuickly();
        visit.Server.Hub.Mishaps.Lose(HubServerCode.MST_SERVER_COWBOY_JOIN_ROOM);
        visit.Portal.Games.Find(GAME_CODE.COW_BOY)!.Open();
        visit.Player.Run(18.Seconds());

        Assert.Equal(SCREEN_TYPE.LOBBY, visit.Portal.Screens.CurrentScreen);
        Assert.Equal(visit.Portal.Texts.Get("CREATE_ROOM_ERROR"), visit.Message);
        visit.CloseMessage();
        visit.Player.Click("btnPlayRoom3");
        visit.Player.WaitUntil(() => ((SlotModule)visit.Portal.Games.Find(GAME_CODE.COW_BOY)!).Game?.Controller.CanPlay == true, "the room is open");
    }

    [Fact]
    public async Task ARefusedGameLeadsBackToTheLobby()
    {
        await using var visit = new LobbyVisit();
        visit.LogInQuickly();
        visit.Server.Hub.Mishaps.Lose(HubServerCode.MST_SERVER_COWBOY_JOIN_ROOM);
        visit.Portal.Games.Find(GAME_CODE.COW_BOY)!.Open();
        visit.Player.Run(1.Seconds());
        visit.Server.Hub.Run(() => visit.Server.Hub.Players[0].Send(new ServerMessage("Tạm nghỉ.", ConfirmAction.DEFAULT, SelectSlotGame.Code)));
        visit.Player.Run(1.Seconds());
        visit.Player.Click("CommandPopup/btnClose");
        visit.CloseMessage(); // The server's own words.
        visit.Player.Run(1.Seconds());

        Assert.Equal(SCREEN_TYPE.LOBBY, visit.Portal.Screens.CurrentScreen);
    }

    [Fact]
    public async Task ThePlayerStaysInTheGameWhenTheLinkIsBackAfterItsMessage()
    {
        await using var visit = new SlotVisit();
        visit.Server.Hub.Mishaps.IsUnreachable = true;
        visit.Server.Hub.Mishaps.CutLinks();
        visit.Player.Run(30.Seconds());
        visit.Player.WaitUntilShown("CommandPopup");

        visit.Server.Hub.Mishaps.IsUnreachable = false;
        visit.Player.WaitUntilHidden("CommandPopup");
        visit.Player.WaitUntil(() => visit.CanPlay, "the room is open again");
        visit.Spin();
        visit.WaitForRest();
        visit.CheckMoney();
    }

    [Fact]
    public async Task AfterANewLoginTheGameAsksBeforeTheFloatingWindows()
    {
        var requests = new List<HubRequestCode>();
        await using var visit = new LobbyVisit(platform => platform with { MakePeer = () => new Listener(platform.MakePeer(), requests) });
        visit.LogInQuickly();
        visit.Portal.Games.Find(GAME_CODE.COW_BOY)!.Open();
        visit.Player.Run(3.Seconds());
        visit.Portal.MiniGames.Windows.EnsureOpen(GAME_CODE.MINI_POKER);
        visit.Player.Run(1.Seconds());
        requests.Clear();
        visit.Server.Hub.Mishaps.CutLinks();
        visit.Player.Run(2.Seconds());

        Assert.Equal(
            [HubRequestCode.MSG_CLIENT_RECONNECT, HubRequestCode.MST_CLIENT_SELECT_SLOT_GAME_TYPE, HubRequestCode.MST_CLIENT_MINIPOKER_GET_JACKPOT_INFO],
            requests.Take(3));
    }

    private sealed class Listener(ILinkPeer peer, List<HubRequestCode> requests) : ILinkPeer
    {
        public LinkInbox Inbox => peer.Inbox;

        public void Connect(string address, LinkProfile profile) => peer.Connect(address, profile);

        public void Send(byte[] frame)
        {
            requests.Add((HubRequestCode)FrameFormat.Read(frame).Table.Int(ProtocolTags.REQUEST_TAG));
            peer.Send(frame);
        }

        public void Dispose() => peer.Dispose();
    }
}
