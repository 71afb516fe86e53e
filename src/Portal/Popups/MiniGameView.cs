using System.Globalization;
using System.Numerics;
using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Portal.Lobby;
using HoaDang.Protocol;
using HoaDang.Stages;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Input;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Popups;

/// <summary>The floating button that unfolds into a flower with a petal for each mini game.</summary>
public sealed class MiniGameView(Node root, PortalContext portal) : View(root)
{
    private const float DraggedScale = 1.1f;

    private static readonly Vector2 RestingPlace = new(575, 155);

    /// <summary>What the plate behind the news is larger than its words.</summary>
    private static readonly Vector2 PlateEdge = new(24, 12);

    private static readonly TimeSpan GlideTime = TimeSpan.FromSeconds(0.2);

    /// <summary>A little longer than that of the event's notice, so that no frame has to build both.</summary>
    private static readonly TimeSpan GreetingDelay = TimeSpan.FromSeconds(0.6);

    private static readonly TimeSpan NoticeTime = TimeSpan.FromSeconds(1);

    private readonly Button button = root.Get<Button>();
    private readonly Draggable drag = root.Get<Draggable>();
    private readonly Animator animator = root.Get<Animator>();
    private readonly Node flower = root.Get("BG");
    private readonly Label notice = root.Get<Label>("TextWin");
    private readonly List<RoundClock> clocks = [];

    private Call? hidingNotice;
    private Vector2? foldedPlace;

    private IEnumerable<GameModule> Games => portal.Games.Where(static game => game.Row.Petal is not null);

    /// <summary>Whether the flower is open.</summary>
    public bool IsUnfolded { get; private set; }

    public void ClickButtonMiniGame()
    {
        IsUnfolded = !IsUnfolded;
        animator.Trigger(IsUnfolded ? "show" : "hide");
        if (IsUnfolded)
        {
            ShowOpenGames();
            // The whole flower has to fit; its button goes back afterwards.
            foldedPlace = Node.Position;
            GlideTo(Clamp(Node.Position, (Stage.CanvasSize - flower.Size) / 2));
        }
        else if (foldedPlace is { } place)
        {
            GlideTo(place);
        }
        else
        {
            GlideToEdge();
        }
    }

    /// <summary>Folds the flower and puts the button where it rests on a new screen.</summary>
    public void Rest()
    {
        if (IsUnfolded)
            ClickButtonMiniGame();
        foldedPlace = null;
        Node.StopTweens("position");
        Node.Position = RestingPlace;
    }

    /// <summary>Tells what a minimised window has won.</summary>
    /// <param name="markup">A text of our own, with tags.</param>
    public void ShowValueWinMiniGameHide(string markup)
    {
        hidingNotice?.Cancel();
        notice.Markup = markup;
        var plate = notice.Node;
        plate.Size = notice.WrittenSize + PlateEdge;
        plate.Active = true;
        plate.Position = Vector2.Zero;
        // Above the button, and on the screen wherever that stands.
        var above = Clamp(Node.Position + new Vector2(0, 95), (Stage.CanvasSize - plate.Size) / 2);
        plate.TweenPosition(above - Node.Position, TimeSpan.FromSeconds(0.3)).Ease(Ease.OutBack).InRealTime();
        hidingNotice = Stage.After(NoticeTime, () => plate.Active = false);
    }

    protected override void OnCreated()
    {
        button.Clicked += ClickButtonMiniGame;
        drag.Began += () => Node.Scale = new(DraggedScale);
        drag.Ended += () =>
        {
            Node.Scale = Vector2.One;
            GlideToEdge();
        };
        foreach (var game in Games)
        {
            var petal = flower.Get<Button>(game.Row.Petal!);
            petal.Node.Add(new Outline(flower.Get<Image>($"{game.Row.Petal}Petal")));
            var launcher = new ButtonSlotAssetBundle(petal.Node.Get("BoxDownLoad"), portal, game.Row.Package);
            petal.Clicked += () =>
            {
                if (portal.Checks.CheckFunction(game.Row.Switch(portal.Config.GameSwitches)))
                    launcher.Click(game.Open);
            };
            if (petal.Node.Find("Image") is { } badge)
                clocks.Add(new(badge, game.Code));
        }

        Stage.After(GreetingDelay, Greet);
    }

    protected override void OnFrame()
    {
        foreach (var clock in clocks)
            clock.Show(portal.Session.Rounds, Clock.Now);
    }

    private static Vector2 Clamp(Vector2 position, Vector2 farthest) => Vector2.Clamp(position, -farthest, farthest);

    /// <summary>Games that the server has closed aren't there.</summary>
    private void ShowOpenGames()
    {
        foreach (var game in Games)
            flower.Get(game.Row.Petal!).Active = game.Row.Switch(portal.Config.GameSwitches) is FEATURE_STATUS.Open or FEATURE_STATUS.CommingSoon;
    }

    private void Greet()
    {
        if (Destroyed || portal.Screens.Alone is not null)
            return;
        foreach (var game in portal.Games.Where(static game => game.Row.Greets))
        {
            if (portal.MiniGames.Windows.Has(game.Code) && portal.Packages.IsLoaded(game.Row.Package)
                && game.Row.Switch(portal.Config.GameSwitches) == FEATURE_STATUS.Open)
                portal.MiniGames.Windows.EnsureOpen(game.Code);
        }
    }

    /// <summary>The folded button rests at the nearest edge.</summary>
    private void GlideToEdge()
    {
        foldedPlace = null;
        if (IsUnfolded)
            return;
        var limit = (Stage.CanvasSize - Node.Size) / 2;
        var place = Clamp(Node.Position, limit);
        var room = limit - Vector2.Abs(place);
        GlideTo(room.X < room.Y
            ? place with { X = place.X < 0 ? -limit.X : limit.X }
            : place with { Y = place.Y < 0 ? -limit.Y : limit.Y });
    }

    private void GlideTo(Vector2 position) => Node.TweenPosition(position, GlideTime).InRealTime();

    /// <summary>Lets a button be touched only where a picture is seen: the corners around a petal belong to what lies below.</summary>
    private sealed class Outline(Image picture) : Component, IClip
    {
        public bool Lets(Vector2 canvasPoint) => picture.IsSeenAt(canvasPoint);
    }

    /// <summary>Counts the seconds of a dice game's round on its petal.</summary>
    private sealed class RoundClock(Node badge, GAME_CODE game)
    {
        private static readonly Color Racing = new(255, 235, 4);

        private readonly Label label = badge.Get<Label>("Text");
        private int shown = -1;

        public void Show(Dictionary<GAME_CODE, RoundTime> rounds, TimeSpan now)
        {
            badge.Active = rounds.TryGetValue(game, out var round);
            label.Tint = round.Status == RoundStatus.RACING ? Racing : Color.White;
            var seconds = round.SecondsLeft(now);
            if (seconds == shown)
                return;
            shown = seconds;
            label.Text = seconds.ToString(CultureInfo.InvariantCulture);
        }
    }
}
