using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Portal.Popups;
using HoaDang.Portal.Screens;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;

namespace HoaDang.Portal.Startup;

/// <summary>Lets the page or program that hosts a client steer it: by the name of an operation and one text.</summary>
public sealed class ConfigScene(PortalContext portal)
{
    private const int ConfigurationFields = 10;

    /// <summary>The host's player has pasted a text.</summary>
    public event Action<string>? OnCopy;

    /// <summary>Does what the host asks for. What can't be read changes nothing and is logged, without its text: that may be a token.</summary>
    public void Call(string operation, string text = "")
    {
        Action? action = operation switch
        {
            nameof(ReceiverConfig) => () => ReceiverConfig(text),
            "ReceiverCookie" => () => portal.Web.Cookies = text,
            nameof(Login) => () => Login(text),
            "CallBackLoginFacebook" => () => portal.Lobby.Login.SendRequestLoginFacebook(text),
            "CallBackOpenCashIn" => () => OpenInLobby(() => portal.Popups.ShowShopPopup(ShopTab.CASH_IN)),
            "CallBackOpenTransfer" => () => OpenInLobby(() => portal.Popups.ShowShopPopup(ShopTab.TRANFER)),
            "CallBackOpenAgent" => () => OpenInLobby(portal.Popups.ShowAgentPopup),
            "CallBackOpenVipPoint" => () => Tell("COMMING_SOON"),
            nameof(Setlobbybalance) => () => Setlobbybalance(text),
            "Paste" => () => OnCopy?.Invoke(text),
            nameof(CloseTab) => CloseTab,
            nameof(ActiveTab) => ActiveTab,
            "ReLogin" => () => portal.Screens.ShowScreen(SCREEN_TYPE.LOBBY),
            "ListenError" => static () => Log.Warn("host", "error web"),
            "CallBackPostWebGl" or "CheckActionBanner" => Ignore,
            _ => null,
        };

        try
        {
            if (action is null)
                Log.Warn("host", $"There is no operation {operation}.");
            else
                action();
        }
        catch (Exception problem) when (problem is FormatException or OverflowException)
        {
            Log.Warn("host", $"The text of {operation} can't be read.");
        }
    }

    private void ReceiverConfig(string text)
    {
        if (text.Split(',') is not { Length: >= ConfigurationFields } fields)
            throw new FormatException();
        var (debug, provider) = (ReadInt(fields[4]), ReadInt(fields[6]));

        (portal.Web.CookieName, portal.Web.DomainName, portal.Web.Cookies) = (fields[1], fields[2], fields[5]);
        (portal.Identity.ProviderId, portal.Identity.Version) = (provider, fields[8]);
        Log.IsDetailed = debug == 1;
        portal.Stage.Scenes.Load(ScreenManager.OutGame);
    }

    private void Login(string text)
    {
        if (text.Split(',') is not [var account, var token, ..])
            throw new FormatException();
        var accountId = ReadInt(account);

        portal.Lobby.Login.Connect(() => portal.Hub.Send(new WebLogIn(
            accountId, token, portal.Identity.DeviceId, ClientIdentity.PlatformId, portal.Identity.ProviderId, portal.Identity.Version)));
    }

    private void OpenInLobby(Action open)
    {
        if (portal.Screens.CurrentScreen != SCREEN_TYPE.LOBBY)
            Tell(portal.Screens.CurrentScreen == SCREEN_TYPE.LOGIN ? "NEED_LOGIN" : "NEED_BACK_TO_LOBBY");
        else if (portal.Checks.CheckFunction(portal.Config.FeatureConfig.TransferFeature))
            open();
    }

    private void Setlobbybalance(string text)
    {
        Log.Write("host", $"game ------- {text}");
        portal.Session.SetGoldRaw(long.Parse(text, CultureInfo.InvariantCulture));
    }

    private void CloseTab()
    {
        portal.Hub.Disconnect();
        portal.Platform.CallHost("DisconnectServerSuccess");
    }

    /// <summary>A page that was hidden gets no frames: its timed games have to hear where their rounds are.</summary>
    private void ActiveTab()
    {
        Ask(GAME_CODE.TAI_XIU, HubRequestCode.MSG_CLIENT_DICE_OPEN_GAME);
        Ask(GAME_CODE.TAI_XIU_2, HubRequestCode.MSG_CLIENT_DICE2_OPEN_GAME);
        Ask(GAME_CODE.GOD_CARD, HubRequestCode.MSG_CLIENT_GOD_CARD_OPEN_GAME);

        void Ask(GAME_CODE game, HubRequestCode request)
        {
            if (portal.MiniGames.Windows.IsShown(game))
                portal.Hub.SendOperation(request);
        }
    }

    private static void Ignore()
    {
    }

    private void Tell(string key) => portal.MiniGames.ShowCommandPopup(portal.Texts.Get(key));

    private static int ReadInt(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
