using System.Numerics;
using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Protocol;
using HoaDang.Stages;
using HoaDang.Stages.Input;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Popups;

/// <summary>The window of a mini game: it floats over all screens, can be dragged, and shrinks into the mini-game button.</summary>
public abstract class FloatingWindow(Node root, GamePortal portal, GAME_CODE game) : View(root)
{
    private const float RestoredScale = 0.8f;

    private static readonly TimeSpan MoveTime = TimeSpan.FromSeconds(0.2);

    private Vector2 place;
    private TimeSpan? toggledAt;

    public GAME_CODE Game => game;

    /// <summary>It goes on playing, but only the mini-game button tells of it.</summary>
    public bool IsMinimised { get; private set; }

    protected GamePortal Portal => portal;

    /// <summary>Where the window opens.</summary>
    protected abstract Vector2 OpeningPlace { get; }

    /// <summary>What the player has to be able to reach, wherever the window was dragged.</summary>
    protected internal virtual Node Body => Node;

    /// <summary>What a click on the game's button does: it closes the window that the player sees, and shows him any other.</summary>
    public void Toggle()
    {
        // Each half of a double-click comes here, unless the first one was still bringing the game.
        var isSecond = Clock.Now - toggledAt < Pointer.DoubleClick;
        toggledAt = Clock.Now;
        if (isSecond)
            return;
        if (!Node.Active || IsMinimised)
            EnsureOpen();
        else if (portal.Windows.IsHidden(this))
            BringToFront();
        else
            Close();
    }

    public void EnsureOpen()
    {
        if (IsMinimised)
        {
            IsMinimised = false;
            portal.Windows.Uncover(Node);
            MoveTo(place, RestoredScale);
        }
        else if (!Node.Active)
        {
            Node.Position = OpeningPlace;
            Node.Active = true;
            portal.Windows.NoteOpen(game, isOpen: true);
            BringToFront();
            OnOpened();
        }
    }

    public void Minimise()
    {
        if (IsMinimised || !Node.Active)
            return;
        place = Node.Position;
        IsMinimised = true;
        MoveTo(portal.Windows.ButtonPlace, scale: 0);
    }

    public void Close()
    {
        if (!Node.Active)
            return;
        OnClosing();
        IsMinimised = false;
        Node.StopTweens();
        Node.Active = false;
        portal.Windows.NoteOpen(game, isOpen: false);
    }

    /// <summary>Tells a player who has minimised the window what it has won.</summary>
    protected void TellWin(long prize, bool isJackpot = false) =>
        TellMinimised($"<color=#4cc4ef>{GameNames.Of(game)}</color>{(isJackpot ? "<color=#ff0000ff>\n JACKPOT</color>" : "")}<color=#ffff00ff>\n +{Money.Format(prize)}</color>");

    /// <summary>Tells something to a player who has minimised the window.</summary>
    /// <param name="markup">A text of our own, with tags.</param>
    protected void TellMinimised(string markup)
    {
        if (IsMinimised)
            portal.Windows.Tell(markup);
    }

    protected override void OnCreated()
    {
        var drag = Node.GetOrAdd<Draggable>();
        drag.Began += BringToFront;
        drag.Clicked += BringToFront;
        drag.Ended += KeepInside;
    }

    /// <summary>The window has just been opened, not only restored: time to ask the server for its state.</summary>
    protected virtual void OnOpened()
    {
    }

    /// <summary>The game went on without this window, as after a lost link: time to ask for its state again.</summary>
    protected internal virtual void OnResumed()
    {
    }

    /// <summary>Closes for the back key what the window has opened within itself; false if there is nothing.</summary>
    protected internal virtual bool HidePage() => false;

    /// <summary>The window closes: what an animation has held back is released here.</summary>
    protected virtual void OnClosing()
    {
    }

    /// <summary>A window that was dragged over the edge glides back until all of it can be reached.</summary>
    private void KeepInside()
    {
        if (IsMinimised)
            return;
        var (body, edge) = (Body, Stage.CanvasSize / 2);
        var lowest = Vector2.Transform(body.LowerLeft, body.ToCanvas);
        var highest = Vector2.Transform(body.LowerLeft + body.Size, body.ToCanvas);
        var way = Vector2.Max(-edge - lowest, Vector2.Min(edge - highest, Vector2.Zero));
        if (way != Vector2.Zero)
            Node.TweenPosition(Node.Position + way, MoveTime).InRealTime();
    }

    private void BringToFront() => portal.Windows.Sort(Node);

    private void MoveTo(Vector2 position, float scale)
    {
        Node.TweenPosition(position, MoveTime).Ease(Ease.Linear).InRealTime();
        Node.TweenScale(scale, MoveTime).Ease(Ease.Linear).InRealTime();
    }
}
