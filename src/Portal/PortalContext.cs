using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Portal.Lobby;
using HoaDang.Portal.Net;
using HoaDang.Portal.Popups;
using HoaDang.Portal.Screens;
using HoaDang.Portal.Shop;
using HoaDang.Protocol;
using HoaDang.Stages;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Templates;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal;

/// <summary>Makes the shared services of the portal, one of each, and carries them to its views.</summary>
public sealed class PortalContext : IDisposable
{
    private const string DeviceKey = "DEVICE_ID";
    private const string LanguageKey = "KeyLanguage";

    public PortalContext(ClientSettings settings, Platform platform, IReadOnlyList<GameModule>? games = null)
    {
        Settings = settings;
        Platform = platform;
        Templates = new(platform.Packages, Assembly.GetExecutingAssembly());
        Prefabs = new(Templates);
        Prefs = new(platform.Preferences, settings.PreferenceSeal);
        BeginSession();
        Audio = new(Prefs, platform.OpenChannel, platform.Random);
        Identity = new(platform.Preferences.Settle(DeviceKey, $"{Guid.NewGuid():N}"), settings.ProviderId, settings.Version);
        Web = new(Identity, platform.Clock, platform.Web) { DomainName = settings.DomainName, CookieName = settings.CookieName };
        Today = new(ServerTime.DayOf(Web.ServerNow));

        GameService = new(Web);

        Texts.Changed += () => Web.Language = Texts.DefaultLanguage;

        MiniGames = new(this);
        UI = new(this);
        Background = new(this);
        Screens = new(this);
        HubHost = new(this);
        Hub = new(new(LinkProfile.Hub, HubHost, platform.MakePeer, platform.Clock), HubHost, () => Session, Identity, platform.Clock);

        ReadLanguage();

        _ = new StoreReplies(this); // First: whoever hears a reply after it finds the stores up to date.
        _ = new ServerNotices(this);
        Lobby = new(this);
        PackSales = platform.MakeStore is { } make ? new(this, make(this)) : null;
        ForGames = new(this);
        Games = new(games ?? []);
        foreach (var game in Games)
            game.Join(ForGames);

        Stage.Sprites = platform.Packages;
        Stage.Texts = Texts;
        Stage.FrameBegan += Service;
        Stage.Clicked += PlayClick;
    }

    public ClientSettings Settings { get; }

    public Platform Platform { get; }

    public Stage Stage => Platform.Stage;

    public PackageStore Packages => Platform.Packages;

    public TimeProvider Clock => Platform.Clock;

    /// <summary>The day by the servers' clock. Rankings, free turns and events go by it, wherever the player is.</summary>
    public State<DateOnly> Today { get; }

    public TemplateStore Templates { get; }

    public TextLookup Texts { get; } = new();

    public CheckedPrefs Prefs { get; }

    /// <summary>The player who is logged in; on the login screen, nobody.</summary>
    public UserSession Session { get; private set; }

    public BalanceManager Wallet { get; private set; }

    public GameConfig Config { get; } = new();

    public GameConfigServer ServerConfig { get; } = new();

    public AudioManager Audio { get; }

    /// <summary>Names the templates and sprites of the packages.</summary>
    public PrefabControl Prefabs { get; }

    public ClientIdentity Identity { get; }

    public MyConnector Web { get; }

    public GameServiceClient GameService { get; }

    /// <summary>Sells the coin packs that are paid by text message.</summary>
    public SmsShop SmsShop => field ??= new(this);

    public HubClient Hub { get; }

    /// <summary>Tells the player what happens to the link to the hub.</summary>
    internal LinkHost HubHost { get; }

    /// <summary>Null until the start has found them.</summary>
    public ServerAddresses? Servers { get; set; }

    public PlayerChecks Checks => field ??= new(Texts, CommandPopup);

    /// <summary>Lists the views of the client.</summary>
    public ViewRegister Views { get; } = new();

    /// <summary>Shows one screen after another.</summary>
    public ScreenManager Screens { get; }

    /// <summary>Holds the portal's panels.</summary>
    public UIManager UI { get; }

    public BackgroundManager Background { get; }

    /// <summary>Holds the floating windows, and the messages and covers above everything.</summary>
    public MiniGameManager MiniGames { get; }

    public LobbyModel Lobby { get; }

    /// <summary>Null where there is no store.</summary>
    public PackSales? PackSales { get; }

    public GameList Games { get; }

    internal GamePortal ForGames { get; }

    /// <summary>Where game rules send their messages.</summary>
    public ICommandPopup CommandPopup
    {
        get => field ?? MiniGames;
        set;
    }

    /// <summary>Holds the account popups.</summary>
    public PopupView Popups => UI.PopupView;

    /// <summary>Opens a web page or dials a number that a server names. Any other address could start a program.</summary>
    /// <returns>False when the address is neither, or nothing on this machine opens it.</returns>
    public bool OpenLink(string address)
    {
        if (Uri.TryCreate(address, UriKind.Absolute, out var link) && link.Scheme is "http" or "https" or "tel")
            return Platform.OpenAddress(link);
        Log.Warn("link", "The server named an address that is neither a page nor a phone number; it isn't opened.");
        return false;
    }

    /// <summary>Opens a way to the operators. Where that doesn't go, the player can copy it; where there is none, he reads that.</summary>
    /// <param name="address">Empty if the server knows none.</param>
    /// <param name="scheme">What stands before the address, as in "tel://".</param>
    public void OpenContact(string address, string scheme)
    {
        if (address.Length == 0)
            CommandPopup.ShowCommandPopup(Texts.Get("NO_CONTACT"));
        else if (!OpenLink(scheme + (scheme.Length > 0 ? address.Replace(" ", "", StringComparison.Ordinal) : address)))
            MiniGames.ShowConfirmPopup(Texts.Get("CONTACT_TO_COPY", address), () => Stage.Clipboard.Text = address, null, new("UI_COPY", "UI_CLOSE"));
    }

    /// <summary>Tells of a newer client, and leads to it.</summary>
    /// <param name="isRequired">Whether there is no other way to go on.</param>
    public void OfferUpdate(string text, string link, bool isRequired)
    {
        if (isRequired)
            MiniGames.ShowCommandPopup(text, () => Update(link));
        else
            MiniGames.ShowConfirmPopup(text, () => Update(link), null, new("UI_UPDATE", "UI_LATER"));
    }

    /// <summary>Opens the page of a newer client, and ends this one.</summary>
    public void Update(string link)
    {
        if (OpenLink(link))
            Platform.Quit();
        else
            CommandPopup.ShowCommandPopup(Texts.Get("UPDATE_PAGE_FAIL"));
    }

    /// <summary>Follows preferences that have been read anew.</summary>
    public void FollowPreferences()
    {
        Audio.ReadVolumes();
        ReadLanguage();
    }

    /// <summary>Switches the language, now and for later starts.</summary>
    public void ChooseLanguage(LANGUAGE_TYPE language)
    {
        Platform.Preferences.SetString(LanguageKey, TextLookup.NameOf(language));
        Texts.SetupLanguage(language);

        // Some of their words were written in the other language.
        UI.ExistingPopups?.ForgetClosed();
        MiniGames.Windows.ForgetClosedPopups();

        // What the server has told so far is in the other language.
        Lobby.News.Clear();
        Lobby.News.End();
        Hub.Send(Identity.GetConfiguration()); // Banners have words, too.
        Hub.SendOperation(HubRequestCode.MSG_CLIENT_GET_NOTIFICATION);
        Hub.SendOperation(HubRequestCode.MSG_CLIENT_GET_EVENTS);
        if (Screens.CurrentScreen == SCREEN_TYPE.LOBBY)
            Hub.SendOperation(HubRequestCode.MST_CLIENT_GET_ACCOUNT_MAIL);
        if (GameService.Config.Value is not null)
            GameService.RequestConfig(static _ => { }, static _ => { });
    }

    /// <summary>Forgets who was logged in, with all that was his. Only views that are built afterwards know the next one.</summary>
    [MemberNotNull(nameof(Session), nameof(Wallet))]
    internal void BeginSession()
    {
        Session = new(Clock);
        Wallet = new(Session);
    }

    public void Dispose()
    {
        Stage.FrameBegan -= Service;
        Stage.Clicked -= PlayClick;
        UI.Clear(); // A game with a connection of its own ends it.
        Hub.Dispose();
        Web.Dispose();
    }

    private void Service()
    {
        Packages.Step();
        Web.Service();
        Today.Value = ServerTime.DayOf(Web.ServerNow);
        Hub.Service();
    }

    private void PlayClick(Control control)
    {
        if (control.Sound is null)
            Audio.ClickButton();
    }

    private void ReadLanguage()
    {
        if (Platform.Preferences.GetString(LanguageKey) is { Length: > 0 } language)
            Texts.SetupLanguage(TextLookup.GetLanguage(language));
    }
}
