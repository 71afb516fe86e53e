using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;

namespace HoaDang.Portal.Net;

/// <summary>Speaks with the hub, and logs in again when a lost connection has come back.</summary>
public sealed class HubClient : RequestClient<HubRequestCode, HubServerCode>
{
    /// <summary>A server that says nothing is called again.</summary>
    private static readonly Waiting UntilLetIn = Waiting.Unseen with { LeavesDoubt = true };

    private readonly ILinkHost host;
    private readonly Func<UserSession> session;
    private readonly ClientIdentity identity;
    private bool isLoginDue;
    private bool isOut;

    public HubClient(ServerLink link, ILinkHost host, Func<UserSession> session, ClientIdentity identity, TimeProvider clock)
        : base(link, new("hub", ProtocolTags.RESPONSE_TAG) { ReportsUnknown = true }, host, clock)
    {
        this.host = host;
        this.session = session;
        this.identity = identity;
        link.LogInAgain = LogInAgain;
        link.Route(ProtocolTags.OPERATION_CODE, Replies.Handle);
        link.Dropped += _ =>
        {
            isLoginDue = isOut = false;
            session().WheelItems = null; // The next login tells them anew. Turns that come before them are no new day's.
        };
        Replies.On((LoggedIn _) =>
        {
            isLoginDue = false;
            link.EndLogin();
            host.ShowReturned();
        });
        Replies.On((ServerMessage news) =>
        {
            HearMessage(ServerMessage.Code, news.Refused, news.Action);
            if (isLoginDue)
                Disconnect(); // The server doesn't let the player in again, and says why.
            isOut = news.Action == ConfirmAction.OUT_GAME;
        });
        Replies.Handled += (code, _) =>
        {
            // Another device has taken the account over, say. When the link broke, this one would log in by itself and take it back.
            if (isOut)
                Disconnect();
            if (code == (int)HubServerCode.MST_SERVER_LOGIN && IsConnecting)
                AskAgain(); // After the open game has said where the player is.
        };
        Replies.On((TooFewCoins news) =>
        {
            if (news.Refused is { } request)
                HearRefusal(request);
            else
                HearTooFewCoins(); // It may name the game at most, not the request.
        });
        Replies.Ignore(
            HubServerCode.MST_SERVER_CHAT,
            HubServerCode.MST_SERVER_CHAT_LIST,
            HubServerCode.MSG_SERVER_DICE_OPEN_GAME,
            HubServerCode.MSG_SERVER_CONFIG_GET_LOBBY_NOTIFICATION,
            HubServerCode.MSG_SERVER_DICE2_OPEN_GAME);
    }

    private void LogInAgain()
    {
        isLoginDue = true;
        host.ShowWaiting(host.ShowDisconnected);
        var player = session();
        if (player.WebCookie.Length > 0)
        {
            Ask<LogInFromWeb, LoggedIn>(null, identity.LogInFromWeb(player.WebCookie), waiting: UntilLetIn);
            return;
        }

        var login = identity.LogIn(
            player.LoginType == LOGIN_TYPE.FACEBOOK ? LOGIN_TYPE.FACEBOOK : LOGIN_TYPE.NORMAL, player.LoginName, player.PasswordHash);
        Ask<LoggedIn>(null, HubRequestCode.MSG_CLIENT_RECONNECT, login.Write(), LoggedIn.Code, waiting: UntilLetIn);
    }
}
