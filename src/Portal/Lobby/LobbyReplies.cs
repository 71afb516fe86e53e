using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;

namespace HoaDang.Portal.Lobby;

/// <summary>Takes what the hub says about the account, the portal and its configuration.</summary>
public sealed class LobbyReplies
{
    private readonly PortalContext portal;

    public LobbyReplies(PortalContext portal)
    {
        this.portal = portal;
        AddLogin();
        AddAccount();
        AddConfiguration();
        AddLobby();
        portal.Hub.Replies.Ignore(
            HubServerCode.MSG_SERVER_TELCO_GET_TELCO_ACCOUNT_CASHIN_LIST, HubServerCode.MSG_SERVER_TELCO_GET_TELCO_ACCOUNT_CASHOUT_LIST);
    }

    private bool InLobby() => portal.Screens.CurrentScreen == SCREEN_TYPE.LOBBY;

    private bool InLogin() => portal.Screens.CurrentScreen == SCREEN_TYPE.LOGIN;

    private bool InPortal() => InLobby() || InLogin();

    private void On(HubServerCode code, Action<ParameterTable> handler, Func<bool>? when = null) =>
        portal.Hub.Replies.On(code, handler, when);

    private void Tell(string key) => portal.MiniGames.ShowCommandPopup(portal.Texts.Get(key));

    private void AddLogin()
    {
        On(HubServerCode.MST_SERVER_LOGIN, LogIn);
        On(HubServerCode.MSG_SERVER_CHECK_LOGIN_STATE, reply =>
            portal.UI.LobbyView.LoginForm.HandleCheckLogin(reply.Bool(1)), InLogin);
        On(HubServerCode.MSG_SERVER_GET_CAPCHA, reply =>
        {
            if (reply.Texts(1) is not [var picture, var first, var second, ..])
                throw new BadReplyException(1, "holds no picture with its two tokens");
            if (portal.UI.CurrentCaptcha is { Destroyed: false } captcha)
                captcha.Show(picture, first, second);
        });
        On(HubServerCode.MSG_SERVER_UPDATE_NEW_PASSWORD_UNAUTHENTICATION, _ =>
            portal.UI.LobbyView.ForgotPassword.ShowTabChangePass(), InLogin);
        On(HubServerCode.MSG_SERVER_CHANGE_PASS_SUCCESS_UNAUTHENTICATION, _ =>
        {
            portal.MiniGames.HideLoading();
            Tell("CHANGE_PASS_UNAUTHENT_SUCCESS");
            portal.UI.LobbyView.HideTabForgot();
        }, InLogin);
        On(HubServerCode.MSG_SERVER_NICK_NAME_REQUIRED, _ => portal.Lobby.Login.AskForNickName(), InPortal);
        On(HubServerCode.MSG_SERVER_SET_NICK_NAME_SUCCESS, reply =>
        {
            var (name, accepted) = (reply.Text(1), reply.Bool(2));
            portal.MiniGames.HideLoading();
            if (!accepted)
            {
                Tell("SET_NAME_FAIL");
                return;
            }

            portal.Session.NickName = name;
            portal.Popups.Hide<SetNamePopup>();
            if (InLobby())
                portal.UI.LobbyView.TopBar.UpdateInfoView();
        });
    }

    private void LogIn(ParameterTable reply)
    {
        var (account, isNew) = (reply.Json<UserProperties>(1), reply.Bool(2));
        portal.Lobby.Login.Accepted(account);
        portal.MiniGames.Windows.Resume();
        if (!InPortal())
        {
            if (portal.Screens.Game is { } game && portal.ForGames.HasScreen(game))
                game.OnLoggedIn();
            return;
        }

        portal.MiniGames.HideLoading();
        portal.Screens.ShowScreen(SCREEN_TYPE.LOBBY);
        if (isNew)
            portal.Lobby.Login.AskForNickName();
        portal.Lobby.News.Clear();
    }

    private void AddAccount()
    {
        On(HubServerCode.MST_SERVER_CONFIRM_MESSAGE, reply =>
            portal.MiniGames.ShowTogetherConfirmMessenge(reply.Text(1), (ConfirmAction)reply.Int(2)));
        On(HubServerCode.MSG_SERVER_UPDATE_ACCOUNT_BALANCE, reply =>
        {
            var (account, balance) = (reply.Int(1), reply.Long(2));
            if (account != portal.Session.AccountId)
                return;
            // A game shows its own changes when it has played them out.
            if (portal.Screens.CurrentScreen is SCREEN_TYPE.LOBBY or SCREEN_TYPE.LOBBY_FISH_2D or SCREEN_TYPE.LOBBY_FISH_3D)
                portal.Wallet.UpdateWallet(balance);
            else
                portal.Session.SetGold(balance);
        });
        On(HubServerCode.MSG_SERVER_NOT_ENOUGHT_BALANCE, reply => portal.MiniGames.ShowBuyCoinsPopup(reply.Text(2)));
        On(HubServerCode.MSG_SERVER_UPDATE_STOCK, reply => portal.Session.SetGold(portal.Session.Gold, reply.Long(1)));
        On(HubServerCode.MSG_SERVER_PAY_TO_SAFE, reply => MoveSafe(reply, "SUCCESS_PAY_TO_SAVE"));
        On(HubServerCode.MSG_SERVER_WITHDRAW_TO_SAFE, reply => MoveSafe(reply, "SUCCESS_DRAW_TO_SAVE"));

        On(HubServerCode.MSG_SERVER_SET_PHONE_NUMBER_SUCCESS, TakeAccount);
        On(HubServerCode.MSG_SERVER_CLEAR_PHONE_NUMBER_SUCCESS, TakeAccount);
        On(HubServerCode.MSG_SERVER_CHECK_PHONE_NUMBER, reply =>
        {
            var (accepted, message, account) = (reply.Bool(1), reply.Text(2), reply.Json<UserProperties>(3));
            portal.Session.LoadFromUserProperties(account);
            if (!accepted)
                portal.MiniGames.ShowCommandPopup(message);
        }, InLobby);

        On(HubServerCode.MST_SERVER_EMAIL_GET_ACCOUNT_MAIL, reply =>
        {
            var mails = reply.JsonEach<MailObject>(1);
            portal.Session.SetMails(mails, mails.Count(static mail => mail.IsReaded == 0));
            ShowMailCount();
        });
        On(HubServerCode.MST_SERVER_EMAIL_DELETE_CONFIRM, reply =>
        {
            portal.Session.RemoveMail(reply.Long(1));
            ShowMailCount();
        });
        On(HubServerCode.MSG_SERVER_NEW_MAIL, reply =>
        {
            portal.Session.AddMail(reply.Json<MailObject>(1));
            ShowMailCount();
        });

        On(HubServerCode.MSG_SERVER_GET_VIP_INFO, reply =>
        {
            var (levels, vip, risen, exchangeLevel) = (reply.Json<List<VipConfig>>(1), reply.Json<VipInfo>(2), reply.Bool(3), reply.Int(4));
            portal.ServerConfig.ListVipConfig = levels;
            portal.ServerConfig.LevelChangeVSao = exchangeLevel;
            portal.Session.VipInfo = vip;
            if (InLobby())
                portal.UI.LobbyView.TopBar.SetIconVip();
            if (risen)
                portal.MiniGames.ShowCommandPopup($"{portal.Texts.Get("UP_LEVEL_VIP")} {vip.CurrentVipLevel}");
        });
        On(HubServerCode.MSG_SERVER_EXCHANGE_VSAO, reply =>
        {
            portal.Session.VipInfo = portal.Session.VipInfo! with { CurrentVSao = reply.Long(1) };
            portal.MiniGames.HideMiniLoading();
        }, () => portal.Session.VipInfo is not null);
    }

    private void TakeAccount(ParameterTable reply)
    {
        portal.Session.LoadFromUserProperties(reply.Json<UserProperties>(1));
        portal.MiniGames.HideMiniLoading();
    }

    private void MoveSafe(ParameterTable reply, string messageKey)
    {
        var (gold, stock) = (reply.Long(1), reply.Long(2));
        portal.Wallet.UpdateWallet(gold);
        portal.Session.SetGold(gold, stock);
        portal.MiniGames.HideMiniLoading();
        Tell(messageKey);
    }

    private void ShowMailCount()
    {
        if (InLobby())
            portal.UI.LobbyView.TopBar.UpdateNumberMail();
    }

    private void AddConfiguration()
    {
        On(HubServerCode.MSG_SERVER_GET_CONFIGS, reply =>
        {
            var (features, games, contacts) = (reply.Json<VersionFeature>(1), reply.Json<VersionGame>(2), reply.Json<HotConfigModel>(3));
            var (banners, diceTimes) = (reply.Json<List<Banner>>(4), reply.Json<TaiXiuConfigTime>(5));
            var noteSendGold = reply.Has(6) ? reply.Text(6) : "";
            var config = portal.Config;
            (config.FeatureConfig, config.GameSwitches, config.HotConfigModel) = (features, games, contacts);
            (config.ListBanner, config.TaiXiuConfigTime, config.NoteSendGold) = (banners, diceTimes, noteSendGold);
            var isFirst = !config.IsKnown;
            config.IsKnown = true;
            if (InPortal())
                portal.UI.LobbyView.ShowConfiguration();
            if (isFirst)
                portal.Lobby.Login.GoOn();
        });
        On(HubServerCode.MSG_SERVER_CONFIG_GET_HOT_CONFIG, reply =>
            portal.Config.HotConfigModel = reply.Json<HotConfigModel>(1));
        On(HubServerCode.MSG_SERVER_GET_EVENTS, reply =>
        {
            var events = reply.Json<List<EventInfoParse>>(1);
            var special = reply.Has(2) ? reply.Json<EventSpecialInfoParse>(2) : portal.Config.EventSpecial;
            (portal.Config.ListEvent, portal.Config.EventSpecial) = (events, special);
        });
        portal.Hub.Replies.On((CardPrices prices) => portal.ServerConfig.CardPrices.Value = prices);
        portal.Hub.Replies.On((AgentList agents) => portal.ServerConfig.Agents.Value = agents);
        On(HubServerCode.MSG_SERVER_SEND_UPDATE, reply =>
        {
            var (message, required) = (reply.Text(1), reply.Bool(3));
            if (!reply.Has(4))
            {
                portal.MiniGames.ShowCommandPopup(message);
                return;
            }

            var link = reply.Text(4);
            if (required)
                portal.MiniGames.ShowCommandPopup(message, Update);
            else
                portal.MiniGames.ShowConfirmPopup(message, Update, null, new("UI_UPDATE", "UI_LATER"));

            void Update()
            {
                portal.OpenLink(link);
                portal.Platform.Quit();
            }
        });
    }

    private void AddLobby()
    {
        On(HubServerCode.MSG_SERVER_GET_JACKPOT_IN_LOBBY, reply => portal.Lobby.Jackpots.Take(
            reply.Json<Dictionary<GAME_CODE, Dictionary<int, long>>>(1),
            reply.Json<Dictionary<GAME_CODE, Dictionary<string, long>>>(2)), InPortal);
        On(HubServerCode.MSG_SERVER_EVENT_MARKS, reply =>
            portal.Lobby.Jackpots.TakeMarks(reply.Json<Dictionary<GAME_CODE, int>>(1)), InPortal);
        On(HubServerCode.MSG_SERVER_NOTIFICATION, reply =>
            portal.Lobby.News.Add(reply.Json<List<NotificationMessage>>(1)), InPortal);

        On(HubServerCode.MST_SERVER_VONG_QUAY_GET_ITEM_COLLECTION, reply =>
            portal.Session.WheelItems = reply.JsonEach<VongQuay_Item>(1));
        On(HubServerCode.MST_SERVER_VONG_QUAY_CURRENT_SPIN_INFO, reply =>
        {
            portal.Session.WheelTurns = reply.Int(1);
            if (!InLobby())
                return;
            portal.UI.LobbyView.TopBar.SetStatusSpin();
            if (portal.Session is { WheelItems: not null, WheelTurns: > 0 } && portal.Config.FeatureConfig.DaillySpinFeature == FEATURE_STATUS.Open)
                portal.Popups.ShowWheelPopup();
        });
        On(HubServerCode.MST_SERVER_VONG_QUAY_SPIN, reply =>
        {
            var (turns, balance) = (reply.Int(2), reply.Long(3));
            portal.Session.WheelTurns = turns;
            portal.Wallet.UpdateWallet(balance);
        });
    }
}
