using HoaDang.Games.Tests.Slots;
using HoaDang.Portal.Tests.Lobby;
using HoaDang.PracticeServers;
using HoaDang.PracticeServers.Slots;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.MiniGames;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using Xunit;

namespace HoaDang.Games.Tests;

/// <summary>A server that never answers one of its requests doesn't cost the player his link again and again.</summary>
public sealed class SilentServerTests
{
    [Fact]
    public async Task HighLowOutOfOrderLeavesTheLinkAlone()
    {
        await using var visit = new LobbyVisit();
        visit.LogInQuickly();
        var logins = CountLogins(visit.Server.Hub, HubServerCode.MST_SERVER_HILOW_GET_ACCOUNT_INFO);
        visit.Portal.Games.Find(GAME_CODE.HIGH_LOW)!.Open();
        visit.Player.Run(180.Seconds());
        Assert.InRange(logins(), 0, 1);
    }

    [Fact]
    public async Task HighLowThatIsRefusedCloses()
    {
        await using var visit = new LobbyVisit();
        visit.LogInQuickly();
        _ = CountLogins(visit.Server.Hub, HubServerCode.MST_SERVER_HILOW_GET_ACCOUNT_INFO);
        visit.Portal.Games.Find(GAME_CODE.HIGH_LOW)!.Open();
        visit.Player.Run(1.Seconds());
        visit.Server.Hub.Run(() => visit.Server.Hub.Players[0].Send(new ServerMessage("Tạm nghỉ.", ConfirmAction.DEFAULT, GetHiLoGame.Code)));
        visit.Player.Run(1.Seconds());
        Assert.False(visit.Portal.MiniGames.Windows.IsShown(GAME_CODE.HIGH_LOW));
        Assert.Equal("Tạm nghỉ.", visit.Message);
    }

    [Fact]
    public async Task ADoubleUpThatIsNeverToldEnds()
    {
        await using var visit = new SlotVisit(GAME_CODE.COW_BOY_2);
        visit.Prepare(PreparedSpin.Win);
        visit.Spin();
        visit.Player.Click("MenuContainer/Dock/Bar/Sums/btnDouble");
        var logins = CountLogins(visit.Server.Hub, HubServerCode.MSG_SERVER_COWBOY_2_PLAY_X2);
        visit.Player.Click("X2Container/BtnRed");
        visit.Player.Run(180.Seconds());
        Assert.InRange(logins(), 0, 2);
        Assert.True(visit.CanPlay, "the player can play on");
    }

    [Fact]
    public async Task APackThatIsNeverConfirmedLeavesTheLinkAlone()
    {
        await using var visit = new LobbyVisit();
        visit.LogInQuickly();
        visit.Portal.Popups.ShowShopPopup(HoaDang.Portal.Popups.ShopTab.CASH_IN);
        visit.Player.Click("ShopPopup/listButtonCashIn/btnTabIAP");
        visit.Player.Click("ShopPopup/TabIAP/Item4/Button");
        var logins = CountLogins(visit.Server.Hub, HubServerCode.MST_SERVER_CONFIRM_MESSAGE);
        visit.Player.Click("ConfirmPopup/btnAccept");
        visit.Player.Run(180.Seconds());
        Assert.InRange(logins(), 0, 1);
    }

    [Fact]
    public async Task AFreeSeriesThatIsNeverToldEnds()
    {
        await using var visit = new SlotVisit();
        visit.Prepare(PreparedSpin.FreeSpins);
        visit.Spin();
        visit.Player.WaitUntil(() => visit.Game.Controller.IsFreeSpining, "the free spins begin");
        var logins = CountLogins(visit.Server.Hub, HubServerCode.MST_SERVER_COWBOY_SPIN);
        visit.Player.Run(300.Seconds());
        Assert.InRange(logins(), 0, 2);
        visit.Player.WaitUntilShown("UILobby");
    }

    private static Func<int> CountLogins(Hub hub, HubServerCode silent)
    {
        var logins = 0;
        hub.PlayerCame += _ => logins++;
        for (var i = 0; i < 500; i++)
            hub.Mishaps.Lose(silent);
        return () => logins;
    }
}
