using HoaDang.Portal.Core;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Slots;

/// <summary>The choice of room before a game: a gate for each, with its jackpot. Inside, each room has its own look.</summary>
/// <param name="screen">It has a clip for the look of each room.</param>
public sealed class RoomGates(Node root, SlotGame game, Node screen, Node reels) : View(root)
{
    private readonly Button[] gates = [.. Enumerable.Range(1, game.Profile.Rooms).Select(room => root.Get<Button>($"ButtonRoom{room}"))];
    private readonly RollingNumber[] jackpots =
        [.. Enumerable.Range(1, game.Profile.Rooms).Select(room => root.Get($"ButtonRoom{room}/Text").Add<RollingNumber>())];

    /// <summary>The mouse is on the gate of this room.</summary>
    public event Action<int>? Pointed;

    protected override void OnCreated()
    {
        for (var i = 0; i < gates.Length; i++)
        {
            var room = i + 1;
            var glow = gates[i].Node.Get("Glow");
            gates[i].Clicked += () => game.Room.Enter(room);
            gates[i].Entered += () =>
            {
                glow.TweenOpacity(1, 0.15.Seconds());
                Pointed?.Invoke(room);
            };
            gates[i].Left += () => glow.TweenOpacity(0, 0.15.Seconds());
        }

        game.Model.OnShowJackpot += ShowJackpots;
        game.Model.OnJoinGame += Enter;
        Node.Active = true;
        ShowJackpots();
        if (!game.Room.IsAwaited)
            game.Portal.Uncover();
    }

    private void ShowJackpots()
    {
        for (var i = 0; i < jackpots.Length && game.Model.Jackpots[i] > 0; i++)
            jackpots[i].RollTo(game.Model.Jackpots[i], 5.Seconds());
    }

    private void Enter()
    {
        screen.Get<Animator>().Play($"Room{game.Model.RoomId}");
        reels.Opacity = 0;
        reels.TweenOpacity(1, 0.3.Seconds());
        if (!Node.Active)
            return;

        Node.Active = false;
        game.Sounds.Play("StartGame");
    }
}
