using System.Globalization;
using System.Numerics;
using HoaDang.Portal.Core;
using HoaDang.Portal.Lobby;
using HoaDang.Protocol;
using HoaDang.Stages;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Popups;

/// <summary>The floating button that unfolds into a flower with a petal for each mini game.</summary>
public sealed class MiniGameView(Node root, PortalContext portal) : View(root)
{
    private static readonly (GAME_CODE Game, string Name)[] Petals =
    [
        (GAME_CODE.TAI_XIU, "ButtonTx"), (GAME_CODE.TAI_XIU_2, "ButtonTx2"), (GAME_CODE.GOD_CARD, "ButtonThreeCard"),
        (GAME_CODE.MINI_POKER, "ButtonMiniPoker"), (GAME_CODE.MINI_SLOT, "ButtonMiniSlot"), (GAME_CODE.HIGH_LOW, "ButtonHiLo"),
    ];

    private const float DraggedScale = 1.1f;

    private static readonly Vector2 RestingPlace = new(575, 155);

    private static readonly TimeSpan GlideTime = TimeSpan.FromSeconds(0.2);
    private static readonly TimeSpan DiceDelay = TimeSpan.FromSeconds(0.5);
    private static readonly TimeSpan NoticeTime = TimeSpan.FromSeconds(1);

    private readonly Button button = root.Get<Button>();
    private readonly Draggable drag = root.Get<Draggable>();
    private readonly Animator animator = root.Get<Animator>();
    private readonly Node flower = root.Get("BG");
    private readonly Label notice = root.Get<Label>("TextWin");
    private readonly RoundClock[] clocks = [new(root.Get("BG/ButtonTx/Image"), GAME_CODE.TAI_XIU), new(root.Get("BG/ButtonTx2/Image"), GAME_CODE.TAI_XIU_2)];

    private Call? hidingNotice;
    private Vector2? foldedPlace;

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

    /// <summary>Takes over how long the round of a dice game still lasts.</summary>
    public void UpdateSessionInfo(GAME_CODE game, RoundStatus status, long seconds)
    {
        // The last second counts to its end.
        portal.Session.RoundEnds[game] = Clock.Now + TimeSpan.FromSeconds(seconds + 1);
        clocks.First(clock => clock.Game == game).Tint = status == RoundStatus.RACING ? new Color(255, 235, 4) : Color.White;
    }

    /// <summary>Tells what a minimised window has won.</summary>
    /// <param name="markup">A text of our own, with tags.</param>
    public void ShowValueWinMiniGameHide(string markup)
    {
        hidingNotice?.Cancel();
        notice.Markup = markup;
        notice.Node.Active = true;
        notice.Node.Position = Vector2.Zero;
        // Above the button, and on the screen wherever that stands.
        var above = Clamp(Node.Position + new Vector2(0, 95), (Stage.CanvasSize - notice.WrittenSize) / 2);
        notice.Node.TweenPosition(above - Node.Position, TimeSpan.FromSeconds(0.3)).Ease(Ease.OutBack).InRealTime();
        hidingNotice = Stage.After(NoticeTime, () => notice.Node.Active = false);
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
        foreach (var (code, name) in Petals)
        {
            var game = LobbyGame.Of(code);
            var petal = flower.Get<Button>(name);
            var launcher = new ButtonSlotAssetBundle(petal.Node.Get("BoxDownLoad"), portal, game.Package);
            petal.Clicked += () =>
            {
                if (portal.Checks.CheckFunction(game.Switch(portal.Config.GameSwitches)))
                    launcher.Click(() => portal.MiniGames.Windows.Toggle(code));
            };
        }

        Stage.After(DiceDelay, OpenDice);
    }

    protected override void OnFrame()
    {
        foreach (var clock in clocks)
            clock.Show(portal.Session.RoundEnds, Clock.Now);
    }

    private static Vector2 Clamp(Vector2 position, Vector2 farthest) => Vector2.Clamp(position, -farthest, farthest);

    /// <summary>Games that the server has closed aren't there.</summary>
    private void ShowOpenGames()
    {
        foreach (var (code, name) in Petals)
            flower.Get(name).Active = LobbyGame.Of(code).Switch(portal.Config.GameSwitches) is FEATURE_STATUS.Open or FEATURE_STATUS.CommingSoon;
    }

    /// <summary>The dice game greets every player who comes in.</summary>
    private void OpenDice()
    {
        if (!Destroyed && portal.MiniGames.Windows.Has(GAME_CODE.TAI_XIU) && portal.Packages.IsLoaded("TaiXiu")
            && portal.Config.GameSwitches.GameTxFeature == FEATURE_STATUS.Open)
            portal.MiniGames.Windows.EnsureOpen(GAME_CODE.TAI_XIU);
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

    /// <summary>Counts the seconds of a dice game's round on its petal.</summary>
    private sealed class RoundClock(Node badge, GAME_CODE game)
    {
        private readonly Label label = badge.Get<Label>("Text");
        private int shown = -1;

        public GAME_CODE Game => game;

        public Color Tint
        {
            set => label.Tint = value;
        }

        public void Show(Dictionary<GAME_CODE, TimeSpan> ends, TimeSpan now)
        {
            badge.Active = ends.TryGetValue(game, out var end);
            var seconds = Math.Max(0, (int)(end - now).TotalSeconds);
            if (seconds == shown)
                return;
            shown = seconds;
            label.Text = seconds.ToString(CultureInfo.InvariantCulture);
        }
    }
}
