using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Portal.Tests.Lobby;

/// <summary>What a player reads and can do when link and server don't do what the lobby hopes for.</summary>
public sealed class BadDayTests
{
    private const string Login = "UILogin/btnFastLogin";

    [Fact]
    public async Task WhoAsksForACaptchaWhileHisLinkIsAwayComesBackAsHimself()
    {
        await using var visit = new LobbyVisit();
        visit.LogInQuickly();
        visit.Server.Hub.Mishaps.IsUnreachable = true;
        visit.Server.Hub.Mishaps.CutLinks();
        visit.Player.Run(3.Seconds());
        var asked = false;
        visit.Portal.Lobby.Login.Connect(() => asked = true); // As a form does that needs a captcha.
        Assert.False(asked);

        visit.Server.Hub.Mishaps.IsUnreachable = false;
        visit.Player.WaitUntil(() => asked, "the form can ask");
        Assert.NotNull(visit.Server.Hub.PlayerOf(visit.Server.Hub.Accounts.ByNickName(visit.Portal.Session.NickName)!));
    }

    [Fact]
    public async Task WhoIsNotLetInAgainReadsWhyAndComesToTheLogin()
    {
        await using var visit = new LobbyVisit();
        visit.Register("lan_anh", "matkhau1", "KMPT", "KMPT");
        visit.WaitForLobby();
        visit.Server.Hub.Run(() => visit.Server.Hub.Accounts.ByUsername("lan_anh")!.ChangePassword(Md5.Hex("matkhau2")));
        visit.Server.Hub.Mishaps.CutLinks();

        visit.Player.WaitUntilShown("CommandPopup");
        Assert.Equal("Tên đăng nhập hoặc mật khẩu không đúng!", visit.Message);
        visit.Player.Run(20.Seconds());
        visit.CloseMessage();
        visit.Player.WaitUntilShown(Login);
        visit.LogIn("lan_anh", "matkhau2");
        visit.WaitForLobby();
    }

    [Fact]
    public async Task TheMessageOfALostLinkGoesWhenTheLinkIsBack()
    {
        await using var visit = new LobbyVisit();
        visit.LogInQuickly();
        visit.Server.Hub.Mishaps.IsUnreachable = true;
        visit.Server.Hub.Mishaps.CutLinks();
        visit.Player.Run(30.Seconds());
        Assert.Equal(visit.Portal.Texts.Get("DISCONNECT"), visit.Message);

        visit.Server.Hub.Mishaps.IsUnreachable = false;
        visit.Player.Patience = 20.Seconds();
        visit.Player.WaitUntilHidden("CommandPopup");
        Assert.Equal(SCREEN_TYPE.LOBBY, visit.Portal.Screens.CurrentScreen);
        visit.WaitForLobby();
        visit.Player.Click("UILobby/BGRimTop/BtnSetting");
    }

    [Fact]
    public async Task AShortBreakAsksNothingThatWasAskedBefore()
    {
        await using var visit = new LobbyVisit();
        visit.LogInQuickly(); // Without a name of his own.
        visit.Server.Hub.Mishaps.CutLinks();
        visit.Player.Run(3.Seconds());

        Assert.NotEmpty(visit.Server.Hub.Players);
        Assert.False(visit.Portal.MiniGames.Backdrop.Shown);
    }

    [Theory]
    [InlineData("https://portal.example/new", true)]
    [InlineData("new version", false)]
    public async Task ARequiredUpdateEndsTheProgramOnlyWhenItsPageOpens(string link, bool opens)
    {
        var (opened, ended) = (0, 0);
        await using var visit = new LobbyVisit(platform => platform with { OpenAddress = _ => ++opened > 0, Quit = () => ended++ });
        visit.LogInQuickly();
        visit.Server.Hub.Players[0].Send(HubServerCode.MSG_SERVER_SEND_UPDATE, new UpdateOffered("Đã có bản mới.", IsRequired: true, link).Write());
        visit.Player.Click("CommandPopup/btnClose");
        visit.Player.Run(1.Seconds());

        Assert.Equal(opens ? (1, 1) : (0, 0), (opened, ended));
        Assert.Equal(opens, visit.Player.Find("CommandPopup") is not { Shown: true });
    }

    [Fact]
    public async Task AJackpotFallsWhenThePlayerHasSeenWhoWinsIt()
    {
        await using var visit = new LobbyVisit();
        visit.LogInQuickly();
        visit.Portal.Wallet.AwaitResult("MINI_POKER");
        Assert.Equal(8_000_000, Tell(8_000_000));
        Assert.Equal(8_000_000, Tell(10_000));
        Assert.Equal(8_000_000, Tell(10_100));
        visit.Portal.Wallet.TakeBalance("MINI_POKER");
        Assert.Equal(10_100, visit.Portal.Lobby.Jackpots.Of(GAME_CODE.MINI_POKER, 1));

        long Tell(long jackpot)
        {
            visit.Server.Hub.Players[0].Send(HubServerCode.MSG_SERVER_GET_JACKPOT_IN_LOBBY, new() { [1] = $$$"""{"MINI_POKER":{"1":{{{jackpot}}}}}""", [2] = "" });
            visit.Player.Run(0.1.Seconds());
            return visit.Portal.Lobby.Jackpots.Of(GAME_CODE.MINI_POKER, 1);
        }
    }

    [Fact]
    public async Task JackpotsOfUnknownGamesLeaveTheOthersAlone()
    {
        await using var visit = new LobbyVisit();
        visit.LogInQuickly();
        visit.Server.Hub.Players[0].Send(HubServerCode.MSG_SERVER_GET_JACKPOT_IN_LOBBY, new()
        {
            [1] = """{"NEW_GAME":{"1":5},"COW_BOY":{"1":777}}""",
            [2] = """{"NEW_GAME":{"lan":5}}""",
        });
        visit.Player.Run(0.1.Seconds());

        Assert.Equal(777, visit.Portal.Lobby.Jackpots.Of(GAME_CODE.COW_BOY, 1));
    }
}
