using System.Numerics;
using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Portal.Screens;
using HoaDang.Protocol;
using HoaDang.Stages;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Popups;

/// <summary>The windows of the mini games: at most one a game, each built on first use, in an order that the player changes.</summary>
public sealed class FloatingWindows
{
    /// <summary>The window in front is larger than the others.</summary>
    private const float FrontScale = 1.2f;

    private readonly PortalContext portal;
    private readonly Node home;

    private readonly OrderedDictionary<GAME_CODE, Panel<FloatingWindow>> windows = [];
    private readonly Dictionary<string, Popup> popups = [];

    /// <summary>Which windows come back on an account's next screen, also after another login.</summary>
    private readonly HashSet<(long Account, GAME_CODE Game)> open = [];

    private Node? panel;

    public FloatingWindows(PortalContext portal, Node home)
    {
        this.portal = portal;
        this.home = home;
        portal.Stage.Clicked += BringClickedToFront;
        portal.Stage.Resumed += () =>
        {
            // Without a link, the windows ask when it is back.
            if (portal.Hub.IsConnecting)
                Resume();
        };
    }

    /// <summary>The parent of all floating windows. It moves with the screens.</summary>
    public Node Panel => panel is { Destroyed: false } ? panel : panel = AddPanel();

    /// <summary>Where the mini-game button stands, into which windows shrink.</summary>
    internal Vector2 ButtonPlace => portal.MiniGames.ButtonMiniGame.Node.Position;

    /// <summary>Tells at the mini-game button what a minimised window has won.</summary>
    /// <param name="markup">A text of our own, with tags.</param>
    internal void Tell(string markup) => portal.MiniGames.ButtonMiniGame.ShowValueWinMiniGameHide(markup);

    /// <summary>Says how a game's window is made. Windows come back on a new screen in the order in which they were added.</summary>
    public void Add(GAME_CODE game, string template, Func<Node, GamePortal, FloatingWindow> make) =>
        windows.Add(game, new(portal, template, () => Panel, (node, portal) => make(node, portal.ForGames)) { StartsHidden = true });

    /// <summary>Whether the game has a window.</summary>
    public bool Has(GAME_CODE game) => windows.ContainsKey(game);

    /// <summary>Opens a game's window, or closes it if it is open; a game without a window is still to come.</summary>
    public void Toggle(GAME_CODE game) => Find(game, static window => window.Toggle());

    public void EnsureOpen(GAME_CODE game) => Find(game, static window => window.EnsureOpen());

    public void Close(GAME_CODE game) => Existing(game)?.Close();

    /// <summary>The window if it was ever opened; asking builds nothing.</summary>
    public FloatingWindow? Existing(GAME_CODE game) => windows.GetValueOrDefault(game)?.Existing;

    /// <summary>Whether the window is open, minimised or not.</summary>
    public bool IsShown(GAME_CODE game) => windows.GetValueOrDefault(game)?.Shown == true;

    /// <summary>Whether the player has a window in front of him.</summary>
    public bool IsAnyOpen => windows.Values.Any(static window => window.Shown && !window.View.IsMinimised);

    /// <summary>A popup that belongs to a window, among those of the portal; it is built when it is first asked for.</summary>
    public T Popup<T>(string template, Func<Node, Backdrop, T> make)
        where T : Popup
    {
        if (popups.GetValueOrDefault(template) is T { Destroyed: false } there)
            return there;
        var build = portal.Views.Add(template, node => make(node, portal.MiniGames.Backdrop));
        var node = portal.Templates.Build(template, portal.Popups.Node);
        node.Active = false;
        var popup = build(node);
        popups[template] = popup;
        return popup;
    }

    /// <summary>Lets the windows' popups that are closed be built anew when they are next opened.</summary>
    public void ForgetClosedPopups()
    {
        foreach (var popup in popups.Values.Where(static popup => popup is { Destroyed: false, Node.Shown: false }))
            popup.Node.DestroyNow();
    }

    /// <summary>Closes for the back key what a window has opened within itself, that of the foremost first; false if there is nothing.</summary>
    public bool HidePage() => Panel.Children.Reverse().Any(
        static child => child.Shown && child.Find<FloatingWindow>() is { IsMinimised: false } window && window.HidePage());

    /// <summary>Lets the open windows ask for what they have missed, after a sleep or a lost link.</summary>
    public void Resume()
    {
        foreach (var window in windows.Values.Where(static window => window.Shown))
            window.View.OnResumed();
    }

    /// <summary>Makes the next screen's windows those that were open on the last one.</summary>
    public void Reopen()
    {
        foreach (var game in windows.Keys)
        {
            if (open.Contains((portal.Session.AccountId, game)) && !IsShown(game))
                EnsureOpen(game);
        }
    }

    /// <summary>Puts a window, or the mini-game button, in front of the others.</summary>
    public void Sort(Node front)
    {
        foreach (var window in windows.Values.Select(static window => window.Existing).OfType<FloatingWindow>())
        {
            if (window.Node.Active && !window.IsMinimised)
                window.Node.Scale = new Vector2(window.Node == front ? FrontScale : 1);
        }

        front.MoveToLast();
    }

    internal void NoteOpen(GAME_CODE game, bool isOpen)
    {
        if (isOpen)
            open.Add((portal.Session.AccountId, game));
        else
            open.Remove((portal.Session.AccountId, game));
    }

    /// <summary>Puts a window that comes back in front of those that stand in its place now, but not of the button that it comes from.</summary>
    internal void Uncover(Node window)
    {
        window.MoveToLast();
        portal.MiniGames.ButtonMiniGame.Node.MoveToLast();
    }

    /// <summary>Hangs the windows under a screen's popups, or keeps them at home while scenes change.</summary>
    public void MoveTo(Node? parent)
    {
        Panel.MoveTo(parent ?? home);
        Panel.MoveToFirst();
        Panel.Scale = Vector2.One;
        Panel.Position = Vector2.Zero;
    }

    /// <summary>Hangs the windows just behind a part of a screen, until <see cref="MoveTo"/> brings them back before it.</summary>
    public void MoveBehind(Node front)
    {
        MoveTo(front.Parent);
        Panel.MoveToIndex(front.SiblingIndex - 1);
    }

    /// <summary>Whether another window hides the middle of this one.</summary>
    internal bool IsHidden(FloatingWindow window) => Panel.Children.Skip(window.Node.SiblingIndex + 1).Any(
        other => other.Shown && other.Find<FloatingWindow>() is { IsMinimised: false } cover && cover.Body.Covers(window.Body.CanvasMiddle));

    private void Find(GAME_CODE game, Action<FloatingWindow> use)
    {
        if (windows.TryGetValue(game, out var window))
            use(window.View);
        else
            portal.MiniGames.ShowCommandPopup(portal.Texts.Get("COMMING_SOON"));
    }

    private void BringClickedToFront(Control control)
    {
        for (var node = control.Node; node?.Parent is { } parent; node = parent)
        {
            if (parent != panel)
                continue;
            Sort(node);
            return;
        }
    }

    private Node AddPanel()
    {
        var added = home.AddChild("PanelMinigame");
        added.Size = Stage.CanvasSize;
        added.MoveToFirst();
        return added;
    }
}
