/*
 * Walks through the client's registered views with short and long contents in three languages and
 * gathers faults in layout, touch, wiring and translation, so that one run reports them together.
 * EveryViewFitsItsTemplate prepares an account and goes through portal.Views; for each, Open
 * builds the template, shows it in the ways Samples finds and checks it after each step.
 * IsTranslated judges a single label by its letters and serves the language test as well. Camera
 * takes pictures alongside and is null when none are wanted.
 */
using System.Text.RegularExpressions;
using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.Portal.Tests.Core;
using HoaDang.Portal.Tests.Lobby;
using HoaDang.Protocol;
using HoaDang.Stages;
using HoaDang.Stages.Driving;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using HoaDang.Stages.Windows;
using Xunit;

namespace HoaDang.Portal.Tests.Screens;

/// <summary>
/// Opens every view of the client on its template, with all its tabs. With a folder in the environment's PICTURES it saves a
/// picture of each, or of those whose template holds the words in VIEWS.
/// </summary>
public sealed partial class ViewTests
{
    /// <summary>Names that are the same in every language, for pictures show them, too.</summary>
    private static readonly string[] Drawn = ["Hoa Đăng", "Chẵn", "Lẻ"];

    [Theory]
    [InlineData(LANGUAGE_TYPE.Vni, false)]
    [InlineData(LANGUAGE_TYPE.Vni, true)]
    [InlineData(LANGUAGE_TYPE.Eng, false)]
    [InlineData(LANGUAGE_TYPE.Eng, true)]
    [InlineData(LANGUAGE_TYPE.Cam, false)]
    [InlineData(LANGUAGE_TYPE.Cam, true)]
    public async Task EveryViewFitsItsTemplate(LANGUAGE_TYPE language, bool withLongContents)
    {
        await using var visit = new LobbyVisit();
        var portal = visit.Portal;
        // The language is chosen before the login and before any view is built, so that both start
        // in it.
        portal.ChooseLanguage(language);
        portal.Hub.SendOperation(HubRequestCode.MSG_CLIENT_GET_EVENTS); // Now they come in this language.
        visit.LogInQuickly();
        var samples = new Samples(withLongContents);
        // Needs the login above, as Players[0] is the account that it brought. The change runs
        // through the hub's own Run.
        visit.Server.Hub.Run(() => samples.Fill(visit.Server.Hub.Players[0].Account));
        visit.Server.Hub.Mishaps.CutLinks(); // The next login brings it.
        visit.Player.Run(5.Seconds());

        var faults = new List<string>();
        var opened = new HashSet<Type>();
        _ = portal.Popups;
        // An empty text is contained in every template, so without VIEWS nothing is skipped.
        var wanted = Environment.GetEnvironmentVariable("VIEWS") ?? "";
        using var camera = Camera.Of(portal.Stage, $"{language}{(withLongContents ? "-long" : "")}");
        var thread = Environment.CurrentManagedThreadId; // Other tests write to the same log.
        Log.Written += Note;
        for (var i = 0; i < portal.Views.Count; i++) // Building one may add others.
        {
            var (template, make) = portal.Views[i];
            if (!template.Contains(wanted, StringComparison.OrdinalIgnoreCase))
                continue;

            camera?.Begin(template);
            faults.AddRange(Open(portal, template, Make, samples, camera).Select(fault => $"{template}: {fault}"));

            // Wraps the view's own factory to note the type it made, which the search for
            // forgotten popups needs afterwards.
            View Make(Node node)
            {
                var view = make(node);
                opened.Add(view.GetType());
                return view;
            }
        }

        Log.Written -= Note;
        // With a filter most popups may stay unopened on purpose, so only a full run can tell
        // which have no way to be opened.
        if (wanted.Length == 0)
        {
            // Finds the concrete popups by reflection, so a new class is missed here until some
            // registered view makes it.
            var popups = typeof(BasePopup).Assembly.GetTypes().Where(static type => type is { IsAbstract: false } && type.IsSubclassOf(typeof(BasePopup)));
            faults.AddRange(popups.Except(opened).Select(static popup => $"{popup.Name} can't be opened: it needs a line in PopupView."));
        }

        // The same fault can turn up on several tabs, so each is listed once.
        Assert.True(faults.Count == 0, string.Join('\n', faults.Distinct()));

        // A game's view asks for its room's jackpot, and stands in none here.
        void Note(LogLine line)
        {
            if (line is { IsWarning: true, Source: "hub" } && Environment.CurrentManagedThreadId == thread && !line.Message.StartsWith($"{HubRequestCode.MST_CLIENT_SLOT_MACHINE_GET_JACKPOT_INFO}", StringComparison.Ordinal))
                faults.Add(line.Message);
        }
    }

    [Fact]
    public async Task NoViewKeepsTheWordsOfTheLastLanguage()
    {
        await using var visit = new LobbyVisit();
        var portal = visit.Portal;
        visit.LogInQuickly();
        visit.Player.Run(5.Seconds());
        Action<PopupView>[] ways =
        [
            static popups => popups.ShowShopPopup(ShopTab.CASH_IN), static popups => popups.ShowShopPopup(ShopTab.AGENT),
            static popups => popups.ShowProfile(), static popups => popups.ShowMail(), static popups => popups.ShowVipPopup(),
        ];
        // Each popup is shown in Vietnamese, closed, and shown again in English. A label that was
        // only filled the first time still has Vietnamese letters and is listed with its path.
        foreach (var show in ways)
        {
            portal.ChooseLanguage(LANGUAGE_TYPE.Vni);
            Open();
            portal.Popups.CheckHidePopup();
            visit.Player.Run(1.Seconds());
            portal.ChooseLanguage(LANGUAGE_TYPE.Eng);
            Open();
            Assert.Equal([], portal.Stage.Root.AllBelow<Label>().Where(label => label.Node.Shown && !IsTranslated(label.Text, portal, new(areLong: false)))
                .Select(static label => $"{label.Text} ({label.Node.Path})"));
            portal.Popups.CheckHidePopup();

            void Open()
            {
                show(portal.Popups);
                visit.Player.Run(1.Seconds());
            }
        }
    }

    /// <summary>
    /// Builds one template, shows its view in all the ways found and returns the faults. It leaves
    /// the stage as it was for the next view: the node is destroyed and messages are closed even
    /// when a node is missing.
    /// </summary>
    private static List<string> Open(PortalContext portal, string template, Func<Node, View> make, Samples samples, Camera? camera)
    {
        var node = portal.Templates.Build(template, portal.MiniGames.Root);
        var faults = new List<string>();
        try
        {
            var view = make(node);
            // A floating window belongs under the windows' panel, so its node is moved there
            // before it is shown.
            if (view is FloatingWindow)
                node.MoveTo(portal.MiniGames.Windows.Panel);
            // Goes by the node's name: a field with "pass" in it must hide what is typed.
            faults.AddRange(node.AllBelow<InputField>()
                .Where(static field => field.Node.Name.Contains("pass", StringComparison.OrdinalIgnoreCase) && field.Kind != InputKind.Password)
                .Select(static field => $"'{field.Node.Path}' shows a password."));
            foreach (var show in samples.WaysToShow(view))
            {
                // The way shown before may have left the node inactive.
                node.Active = true;
                show();
                Check();
                // The tab that is on was checked just above, so only the others are switched. The
                // list is taken beforehand because switching changes the very states it is
                // filtered by.
                foreach (var tab in node.AllBelow<Toggle>().Where(static toggle => toggle is { Group: not null, IsOn: false, Node.Shown: true }).ToList())
                {
                    tab.IsOn = true;
                    Check();
                }
            }

            if (view is FloatingWindow window) // Its buttons bring popups of its own, which come later.
            {
                // A copy, since a click may add or remove buttons while the loop runs.
                foreach (var button in node.AllBelow<Button>().ToList())
                {
                    // The button before may have closed or minimised the window.
                    window.EnsureOpen();
                    portal.Stage.Run(0.3.Seconds()); // It may have been minimised.
                    if (button is { Interactable: true, Node.Shown: true })
                    {
                        button.Click();
                        Check();
                    }

                    CloseMessages();
                }
            }
        }
        catch (MissingNodeException missing)
        {
            // A missing node ends the check of this view only; it is reported like other faults
            // and the next view still gets its turn.
            faults.Add(missing.Message);
        }

        node.DestroyNow();
        CloseMessages();
        return faults;

        void CloseMessages()
        {
            portal.MiniGames.HideLoading();
            portal.MiniGames.HideAllCommand();
            // Each round closes one thing, as the calls after the first success aren't made, and
            // then gives it half a second to go. The loop ends when none of the three has anything
            // left to close.
            while (portal.MiniGames.CheckHidePopup() || portal.Popups.CheckHidePopup() || portal.MiniGames.Windows.HidePage())
                portal.Stage.Run(0.5.Seconds());
        }

        void Check()
        {
            // Lets animations and answers from the server come to rest first, so the picture and
            // the checks see the same settled view.
            portal.Stage.Run(1.Seconds());
            camera?.Take();
            faults.AddRange(TextCheck.Faults(node).Concat(TouchCheck.Faults(node)));
            // A visible button that can be pressed must have a listener.
            faults.AddRange(node.AllBelow<Button>().Where(static button => button is { Interactable: true, IsHeard: false, Node.Shown: true })
                .Select(static button => $"Nobody listens to '{button.Node.Path}'."));
            faults.AddRange(node.AllBelow<Label>().Where(label => label.Node.Shown && !IsTranslated(label.Text, portal, samples))
                .Select(static label => $"\"{label.Text}\" ('{label.Node.Path}') isn't translated."));
        }
    }

    /// <summary>Other languages have a few Vietnamese names; whatever else has such letters, or is a key, was forgotten.</summary>
    private static bool IsTranslated(string text, PortalContext portal, Samples samples)
    {
        var texts = portal.Texts;
        // A key on screen is a fault in every language, Vietnamese included.
        if (TextKey().IsMatch(text))
            return false;
        // A shortened label no longer contains the whole sentence, so it is compared with its
        // beginning: "Máy chủ..." passes because the sample starts with "Máy chủ".
        var isCut = text.EndsWith("...", StringComparison.Ordinal) && samples.Sentence.StartsWith(text[..^3], StringComparison.Ordinal);
        var isBot = text.StartsWith("Bot ", StringComparison.Ordinal); // They have Vietnamese names.
        // Vietnamese letters are expected in Vietnamese, so there only the test for keys above
        // counts.
        if (texts.Language == LANGUAGE_TYPE.Vni || isCut || isBot || !ForeignLetter().IsMatch(text))
            return true;
        var agents = portal.ServerConfig.Agents.Value?.First.SelectMany(static agent => new[] { agent.AgentName, agent.Address }) ?? [];
        // The names allowed are the current language's own texts that have such letters, the
        // agents' data, the sample sentence and the drawn names. The filter also drops empty
        // texts, on which Replace would throw.
        var names = texts.Keys.Select(texts.Get).Concat(agents).Where(static name => ForeignLetter().IsMatch(name)).Concat([samples.Sentence, .. Drawn]);
        // Removes the allowed names and looks for letters left over: "Chẵn: 5" becomes ": 5" and
        // passes. Longer names go first, as removing a short one inside a longer one would break
        // it up and leave its other letters behind.
        return !ForeignLetter().IsMatch(names.OrderByDescending(static name => name.Length).Aggregate(text, static (rest, name) => rest.Replace(name, "", StringComparison.Ordinal)));
    }

    /// <summary>
    /// Needs at least one underscore: NEED_LOGIN is a key, while VIP is an ordinary word.
    /// </summary>
    [GeneratedRegex("^[A-Z][A-Z0-9]*(_[A-Z0-9]+)+$")]
    private static partial Regex TextKey();

    /// <summary>
    /// The double negation means any letter except the plain Latin ones and those of the Khmer
    /// block: "ă" matches, while "a", "5" and Khmer letters don't.
    /// </summary>
    [GeneratedRegex(@"[^\P{L}a-zA-Z\u1780-\u17FF]")]
    private static partial Regex ForeignLetter();

    /// <summary>Saves what a window shows of the stage.</summary>
    private sealed class Camera(StageWindow window, string folder, string name) : IDisposable
    {
        private string view = "";
        private int count;

        /// <summary>
        /// Gives null when PICTURES is unset or empty, which is why callers use "?.". A relative
        /// folder is taken from the root; an absolute one replaces it, as Path.Combine does.
        /// </summary>
        public static Camera? Of(Stage stage, string name) => Environment.GetEnvironmentVariable("PICTURES") is { Length: > 0 } folder
            ? new(new(stage, "Views"), Directory.CreateDirectory(Path.Combine(TextKeyTests.Root(), folder)).FullName, name)
            : null;

        /// <summary>
        /// Slashes would lead into subfolders, so they become dashes, and the count starts anew for
        /// each template.
        /// </summary>
        public void Begin(string template) => (view, count) = (template.Replace('/', '-'), 0);

        public void Take()
        {
            // The window must draw the stage's present state before it is saved. The third picture
            // of "A/B" with long Vietnamese contents is "A-B-3-Vni-long.png".
            window.Step();
            window.SavePicture(Path.Combine(folder, $"{view}-{++count}-{name}.png"));
        }

        public void Dispose() => window.Dispose();
    }
}
