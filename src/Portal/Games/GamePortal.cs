using HoaDang.Portal.Core;
using HoaDang.Portal.Lobby;
using HoaDang.Portal.Net;
using HoaDang.Portal.Popups;
using HoaDang.Portal.Profile;
using HoaDang.Portal.Screens;
using HoaDang.Portal.Shop;
using HoaDang.Protocol;
using HoaDang.Stages;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Templates;
using HoaDang.Stages.Timing;

namespace HoaDang.Portal.Games;

/// <summary>The portal as games see it: the services that they share, and the few ways out of a game.</summary>
public sealed class GamePortal(PortalContext portal)
{
    private static readonly TimeSpan NextFrame = 0.001.Seconds();
    private static readonly TimeSpan LongestWait = 5.Seconds();

    public Stage Stage => portal.Stage;

    public TimeProvider Clock => portal.Clock;

    /// <inheritdoc cref="PortalContext.Today"/>
    public State<DateOnly> Today => portal.Today;

    /// <summary>What the servers' calendar and clock show.</summary>
    public DateTime ServerNow => ServerTime.At(portal.Web.ServerNow).DateTime;

    public Random Random => portal.Platform.Random;

    /// <summary>What the client says about itself to every server.</summary>
    public ClientIdentity Identity => portal.Identity;

    public PackageStore Packages => portal.Packages;

    public TemplateStore Templates => portal.Templates;

    public ViewRegister Views => portal.Views;

    public TextLookup Texts => portal.Texts;

    public CheckedPrefs Prefs => portal.Prefs;

    public AudioManager Audio => portal.Audio;

    public HubClient Hub => portal.Hub;

    public ClientSettings Settings => portal.Settings;

    /// <summary>Makes the client's HTTP calls.</summary>
    public MyConnector Web => portal.Web;

    public GameServiceClient GameService => portal.GameService;

    public UserSession Session => portal.Session;

    public BalanceManager Wallet => portal.Wallet;

    public GameConfig Config => portal.Config;

    public PlayerChecks Checks => portal.Checks;

    public ICommandPopup CommandPopup => portal.CommandPopup;

    public ICovers Covers => portal.MiniGames;

    public FloatingWindows Windows => portal.MiniGames.Windows;

    /// <summary>Darkens what lies behind popups.</summary>
    public Backdrop Backdrop => portal.MiniGames.Backdrop;

    /// <summary>Whether neither a window nor a message nor a cover lies over the screen.</summary>
    public bool IsScreenFree => !Backdrop.Shown && !Windows.IsAnyOpen && !portal.MiniGames.IsLoading;

    /// <summary>The picture behind a game with a screen of its own.</summary>
    public BackgroundManager Background => portal.Background;

    /// <summary>Where a game with a screen of its own builds it. Each visit brings a new one.</summary>
    public Node Screen => portal.UI.InGameView.Node;

    /// <summary>Where a game builds windows of its own that cover the floating ones.</summary>
    public Node PopupLayer => portal.Popups.Node;

    /// <summary>Shows a text of the client in a message.</summary>
    public void Tell(string key) => CommandPopup.ShowCommandPopup(Texts.Get(key));

    /// <summary>Asks the player a question with a yes and a no.</summary>
    public void Ask(string key, Action accept, Action? cancel = null) => portal.MiniGames.ShowConfirmPopup(Texts.Get(key), accept, cancel);

    /// <summary>The same with a text that is made up already.</summary>
    public void AskText(string text, Action accept) => portal.MiniGames.ShowConfirmPopup(text, accept, null);

    /// <summary>Closes a message that no longer holds.</summary>
    public void Withdraw(string text) => portal.MiniGames.WithdrawCommandPopup(text);

    /// <summary>Shows a message of a server, and does what it asks for.</summary>
    public void Show(string text, ConfirmAction action) => portal.MiniGames.ShowTogetherConfirmMessenge(text, action);

    /// <summary>Starts a routine that lasts as long as the game's screen.</summary>
    public Routine Start(IEnumerable<Wait> steps) => portal.UI.InGameView.Start(steps);

    /// <summary>Opens the scene of a game with a screen of its own; there it goes on with <see cref="GameModule.Begin"/>.</summary>
    public void Load(GameModule game) => portal.Screens.Load(game);

    /// <summary>Takes the cover away as soon as the screen behind it can be seen as a whole.</summary>
    public void Uncover()
    {
        var start = Stage.Clock.Now;
        Look(drawn: 0);

        void Look(int drawn) => Stage.After(NextFrame, () =>
        {
            if (drawn < 2 || (Stage.AwaitsPictures && Stage.Clock.Now - start < LongestWait))
                Look(drawn + 1);
            else
                Covers.HideLoading();
        });
    }

    /// <summary>Shows the screen on which slot games are played.</summary>
    public void ShowSlotScreen() => portal.Screens.ShowScreen(SCREEN_TYPE.INGAME_SLOT);

    /// <summary>Shows the screen on which fish games are played. They bring their own music and background.</summary>
    /// <param name="back">Answers the back key.</param>
    public void ShowFishScreen(SCREEN_TYPE screen, Action back) => portal.Screens.ShowGame(screen, back);

    /// <summary>Makes the client of a fish server. Whoever asks for it services and ends it.</summary>
    /// <param name="goesOn">Asked when its connection is lost: whether the player can go on without it.</param>
    public FishClient MakeFishClient(LinkProfile link, Func<bool> goesOn)
    {
        var host = new LinkHost(portal, isHub: false) { GoesOn = goesOn };
        var client = new FishClient(new(link, host, portal.Platform.MakePeer, Clock), host, Clock);
        client.ChangeConnectString((link == LinkProfile.Fish2D ? portal.Servers?.Fish : portal.Servers?.Fish3D) ?? "");
        client.SetClientAddress(portal.Servers?.Client ?? "");
        return client;
    }

    /// <summary>Makes the portal's form for a new password on a template of the game.</summary>
    public PasswordForm MakePasswordForm(Node root) => new(root, portal);

    /// <summary>Makes the portal's form for gift codes on a template of the game.</summary>
    public GiftCodeForm MakeGiftCodeForm(Node root) => new(root, portal);

    /// <summary>Makes a captcha box on a template of the game.</summary>
    /// <param name="source">Brings the picture and its two tokens.</param>
    public CaptchaBox MakeCaptchaBox(Node root, Action<Action<IReadOnlyList<string>>> source) => new(root, portal, source);

    /// <summary>Sells coin packs that are paid by text message.</summary>
    public SmsShop SmsShop => portal.SmsShop;

    /// <summary>Shows these packs on a template of the game.</summary>
    /// <inheritdoc cref="SmsPackList"/>
    public SmsPackList MakePackList(Node root, Func<TELCO_TYPE> network) => new(root, portal, network);

    /// <summary>Lets the player choose the name that others see. The question stays open until another screen comes.</summary>
    public void AskForName(string suggested, Action<string> chosen) => portal.Popups.Get<SetNamePopup>().Show(suggested, chosen);

    /// <summary>Gets the player's token from the social network. Without one he is told so, and nothing follows.</summary>
    public void AskSocialNetwork(Action<string> done) => portal.Lobby.Login.AskSocialNetwork(done);

    /// <summary>Logs the player in to the portal with the session that the web service has opened. The lobby's screen follows.</summary>
    /// <param name="account">The name and the password's digest, if he came with them.</param>
    public void LogInFromWeb((string Name, string PasswordHash)? account) => portal.Lobby.Login.LogInFromWeb(portal.Web.Cookies, account);

    /// <inheritdoc cref="LoginFlow.Remembered"/>
    public RememberedLogin Remembered
    {
        get => portal.Lobby.Login.Remembered;
        set => portal.Lobby.Login.Remembered = value;
    }

    public void ChooseLanguage(LANGUAGE_TYPE language) => portal.ChooseLanguage(language);

    /// <inheritdoc cref="PortalContext.OfferUpdate"/>
    public void OfferUpdate(string text, string link, bool isRequired) => portal.OfferUpdate(text, link, isRequired);

    /// <inheritdoc cref="PortalContext.Update"/>
    public void Update(string link) => portal.Update(link);

    /// <summary>Puts a game in the place of the portal's login and lobby: the program has nothing else.</summary>
    /// <param name="showLogin">Builds the login on <see cref="Screen"/>.</param>
    /// <param name="back">Answers the back key there.</param>
    public void StandAlone(GameModule game, Action showLogin, Action back) => portal.Screens.StandAlone(game, showLogin, back);

    /// <summary>Whether a game has the screen now.</summary>
    public bool HasScreen(GameModule game) =>
        portal.Screens.Game == game && portal.Screens.CurrentScreen is not (SCREEN_TYPE.NONE or SCREEN_TYPE.LOGIN or SCREEN_TYPE.LOBBY);

    /// <summary>Goes back to the lobby. Where a game stands alone there is none, so the player logs out.</summary>
    public void Leave()
    {
        if (portal.Screens.Alone is not null)
            portal.Hub.Disconnect();
        portal.Screens.LoadScreenLobby();
    }

    /// <summary>Closes the program.</summary>
    public void Quit() => portal.Platform.Quit();

    public void OpenShop() => portal.Popups.ShowShopPopup(ShopTab.CASH_IN);

    /// <summary>Lets the player confirm a phone number that he gave in the game, with a code.</summary>
    /// <param name="confirmed">Leads back to the game.</param>
    public void ConfirmPhoneNumber(Action confirmed) => portal.Popups.Get<RegisOTPPopup>().ShowCode(confirmed);

    /// <summary>Opens a web page or dials a number.</summary>
    /// <inheritdoc cref="PortalContext.OpenContact"/>
    public void OpenContact(string address, string scheme = "") => portal.OpenContact(address, scheme);

    public void OpenEvent(GAME_CODE game) => portal.Popups.ShowEventPopup(game);
}
