using System.Numerics;
using HoaDang.Desktop;
using HoaDang.Games;
using HoaDang.Portal;
using HoaDang.Portal.Core;
using HoaDang.PracticeServers;
using HoaDang.PracticeServers.Accounts;
using HoaDang.Protocol;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Input;
using HoaDang.Stages.Sound;
using HoaDang.Stages.Storage;
using HoaDang.Stages.Text;
using HoaDang.Stages.Widgets;
using HoaDang.Stages.Windows;

namespace HoaDang.Journeys;

/// <summary>Somebody with a device of their own, who uses the client through the road of mouse and keyboard.</summary>
/// <param name="pictures">Where the pictures of each step go; without it nothing is drawn.</param>
internal sealed class Player(Place place, string? pictures = null) : IDisposable
{
    /// <summary>Where screens show the player's coins, and what the server has there.</summary>
    private static readonly (string Path, Func<Player, long?> Coins)[] Sums =
    [
        ("UILobby/Avatar/imgBoxMoney/textMoney", static player => player.Account.Gold),
        ("MenuContainer/HeaderContainer/MainInfo/TxtGold", static player => player.Account.Gold),
        ("TGC/Header/TxtGold", static player => player.Account.Gold),
        ("Lobby/Avatar/imgBoxMoneyGame/textMoney", static player => player.Account.Gold),
        ("Lobby/Avatar/imgBoxMoney/textMoney", static player => FishingGame.Of(player).Purse(player).Balance),
        ("Room/Seats/Actor/textMoney", FishingGame.CoinsInRoom),
    ];

    private static readonly TimeSpan WindowOpens = TimeSpan.FromSeconds(0.3);

    private readonly MemoryPreferences preferences = new();
    private readonly SilentSounds sounds = new();
    private ClientApp? client;
    private StageDriver? driver;
    private StageWindow? window;
    private int pictureNumber;

    public Place Place => place;

    public Hub Hub => place.Server.Hub;

    /// <summary>What was done last, for the message of a failure.</summary>
    public string LastStep { get; private set; } = "the start";

    /// <summary>Whether the client has ended its program.</summary>
    public bool HasQuit { get; private set; }

    /// <summary>What the client is started with.</summary>
    public ClientKind Kind { get; set; }

    /// <summary>What the player does without a plan.</summary>
    public Random Random { get; init; } = new(1);

    /// <summary>What the client speaks until the player chooses. The journeys say each text in Vietnamese.</summary>
    public LANGUAGE_TYPE Language { get; init; } = LANGUAGE_TYPE.Vni;

    /// <summary>How long to wait for what isn't there yet.</summary>
    public TimeSpan Patience
    {
        get => Driver.Patience;
        set => Driver.Patience = value;
    }

    public PortalContext Portal => Client.Portal;

    public bool IsLoggedIn => Hub.Players.Any(IsThisOne);

    /// <summary>The account as the server has it.</summary>
    public Account Account => Hub.Players.First(IsThisOne).Account;

    /// <summary>How many paid bets the server has taken from the player.</summary>
    public int BetsPlaced => Account.History.Count(change => change is { Reason: TRANSACTION_TYPE.BET, Amount: < 0 });

    private ClientApp Client => client ?? throw new InvalidOperationException("Open the client first.");

    private StageDriver Driver => driver ?? throw new InvalidOperationException("Open the client first.");

    /// <summary>Somebody else, or the same person with another device, at the same server.</summary>
    public Player OnAnotherDevice() => new(place) { Language = Language };

    /// <summary>Starts the client.</summary>
    public void Open()
    {
        client = new(new() { LookupUrl = place.LookupUrl }, place.MakePlatform(preferences) with { Quit = () => HasQuit = true, OpenChannel = sounds.OpenChannel }, kind: Kind);
        HasQuit = false;
        if (Language != LANGUAGE_TYPE.Vni && Portal.Texts.Language == LANGUAGE_TYPE.Vni)
            Portal.ChooseLanguage(Language);
        Hub.Translate = Language == LANGUAGE_TYPE.Vni ? static text => text : Portal.Texts.Get;
        driver = new(client.Stage, () => place.RunFrame(client.Stage));
        driver.Done += step => LastStep = step;
        if (pictures is not null)
            window = new(client.Stage, GameWindow.Title);
    }

    /// <summary>Closes the client's window. What it stored on the device stays.</summary>
    public void Close()
    {
        client?.DisposeAsync().AsTask().GetAwaiter().GetResult();
        window?.Dispose();
        (client, driver, window) = (null, null, null);
    }

    public void Click(string path) => Driver.Click(path);

    /// <summary>Clicks a point of the canvas.</summary>
    /// <param name="what">What is there, for messages.</param>
    public void Click(Vector2 canvasPoint, string what)
    {
        LastStep = $"click {what}";
        driver?.Click(canvasPoint);
        LastStep = $"click {what}";
    }

    /// <summary>Clicks a point of the canvas twice or more, impatiently. Only what lay there first may hear of it.</summary>
    /// <param name="what">What is there, for messages.</param>
    public void ClickQuickly(Vector2 canvasPoint, string what, int times = 2)
    {
        var clicked = new List<Control>();
        LastStep = $"click {what} {times} times";
        Client.Stage.Clicked += clicked.Add;
        Driver.ClickQuickly(canvasPoint, times);
        Client.Stage.Clicked -= clicked.Add;
        LastStep = $"click {what} {times} times";
        if (clicked.Find(control => control != clicked[0]) is { } other)
            throw new DrivingException($"This has also clicked '{other.Node.Path}'.");
    }

    public void Press(KeyCode key) => Driver.Press(key);

    public void Drag(string path, Vector2 way) => Driver.Drag(path, way);

    public void Type(string path, string text) => Driver.Type(path, text);

    public void Wait(TimeSpan time) => Driver.Run(time);

    public void WaitUntilShown(string path) => Driver.WaitUntilShown(path);

    public void WaitUntilHidden(string path) => Driver.WaitUntilHidden(path);

    /// <param name="what">Completes the sentence "Waited in vain until …".</param>
    public void WaitUntil(Func<bool> condition, string what) => Driver.WaitUntil(condition, what);

    /// <summary>Waits until a control can be used.</summary>
    public void WaitUntilOn(string path) => WaitUntil(
        () => Driver.Find(path) is { Shown: true } node && node.Find<Control>() is { Interactable: true }, $"\"{path}\" can be used");

    public bool Sees(string path) => Driver.Find(path) is { Shown: true };

    public string TextOf(string path) => Driver.TextOf(path);

    public Color ColorOf(string path) => Driver.Find(path)!.Get<Label>().Color;

    public void WaitForText(string path, string text) => Driver.WaitForText(path, Translate(text));

    /// <param name="text">It has a place for the coins.</param>
    public void WaitForText(string path, string text, long coins) =>
        Driver.WaitFor(() => FindWrong(path, string.Format(null, Portal.Texts.Get(text), Money.Format(coins))));

    public void Scroll(string path, float steps) => Driver.Scroll(path, steps);

    /// <summary>Reads a message, which must hold one of the given words, and closes it.</summary>
    public void CloseMessage(params string[] words)
    {
        WaitUntilShown("CommandPopup");
        var text = TextOf("CommandPopup/content");
        if (words.Length > 0 && Portal.Texts.Language == LANGUAGE_TYPE.Vni && !words.Any(text.Contains))
            throw new DrivingException($"The player was told: {text}");
        Click("CommandPopup/btnClose");
        WaitUntilHidden("CommandPopup");
    }

    /// <summary>Whatever the screen says of the player's coins is what the server has. Games that play by themselves go on meanwhile.</summary>
    /// <param name="isSecret">What the server has paid last doesn't show yet.</param>
    public void CheckMoney(bool isSecret = false) => Driver.WaitFor(() =>
    {
        if (!IsLoggedIn)
            return "The server knows nothing of the player.";
        var seen = Sums.Where(sum => Sees(sum.Path)).ToList();
        return seen.Count == 0 ? "No coins are shown." : seen.Select(sum => FindWrongSum(sum.Path, sum.Coins(this))).FirstOrDefault(static wrong => wrong is not null);

        string? FindWrongSum(string path, long? coins) =>
            coins - (isSecret ? Account.History[^1].Amount : 0) is { } real ? FindWrong(path, Money.Format(real)) : null;
    });

    /// <summary>A game says what the server has paid since the last bet.</summary>
    /// <param name="reason">What it was paid for, where a bet can bring more than one prize.</param>
    /// <param name="words">How the game says it.</param>
    public void CheckPrize(string path, TRANSACTION_TYPE? reason = null, string words = "{0}") => Driver.WaitFor(() =>
    {
        var prizes = Account.History.AsEnumerable().Reverse().TakeWhile(static change => change.Reason != TRANSACTION_TYPE.BET);
        var paid = string.Format(null, words, Money.Format(prizes.Where(prize => reason is null || prize.Reason == reason).Sum(static prize => prize.Amount)));
        return FindWrong(path, paid);
    });

    /// <summary>A sound is heard, or has been heard before.</summary>
    public void WaitForSound(string name) => WaitUntil(() => sounds.Played.Any(sound => sound.Split(':')[^1] == name), $"\"{name}\" is heard");

    /// <summary>All words on the screen can be read, and all that looks like a button answers wherever it is seen.</summary>
    public void CheckScreen()
    {
        var root = Client.Stage.Root;
        if (TextCheck.Faults(root).Concat(TouchCheck.Faults(root)).FirstOrDefault() is { } fault)
            throw new DrivingException(fault);
    }

    /// <summary>Checks words and buttons on the screen, and saves what the player sees, if the client is drawn.</summary>
    public void Picture(string name)
    {
        CheckScreen();
        if (window is not null)
            Wait(WindowOpens);
        SavePicture(name);
    }

    /// <summary>Saves what the player sees, if the client is drawn.</summary>
    public void SavePicture(string name)
    {
        if (window is null || pictures is null)
            return;
        Directory.CreateDirectory(pictures);
        window.SavePicture(Path.Combine(pictures, $"{++pictureNumber:00}-{name}.png"));
    }

    public void Dispose() => Close();

    /// <summary>What the client says in place of a Vietnamese text.</summary>
    private string Translate(string text)
    {
        if (Portal.Texts.Language == LANGUAGE_TYPE.Vni)
            return text;
        var vietnamese = new TextLookup();
        return Markup.Strip(Portal.Texts.Get(vietnamese.Keys.FirstOrDefault(key => vietnamese.Get(key) == text, text)));
    }

    /// <summary>What a text on the screen says instead of the expected words, whatever its colours; null if it says them.</summary>
    private string? FindWrong(string path, string words) =>
        !Sees(path) ? $"'{path}' isn't shown."
        : Markup.Strip(TextOf(path)) is var text && text != words ? $"'{path}' says \"{text}\", not \"{words}\"."
        : null;

    private bool IsThisOne(PracticeServers.Player player) => player.Account.Id == Portal.Session.AccountId;
}
