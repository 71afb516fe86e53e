using HoaDang.Protocol.Records;
using HoaDang.Protocol.Tables;
using HoaDang.Stages;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Dice;

/// <summary>The last rounds as beads in a row. Each tells of its round and leads to all about it.</summary>
internal sealed class DiceStrip
{
    private readonly Bead[] beads;
    private readonly Node newest;

    /// <param name="newest">Shines behind the first bead.</param>
    public DiceStrip(Node root, Node newest, DiceProfile profile, Action<long> open)
    {
        this.newest = newest;
        beads = [.. root.Children.Select(child => new Bead(child, root.Stage.Sprites, profile, open))];
    }

    public void Show(IReadOnlyList<Dice_GameHistory> rounds)
    {
        newest.Active = rounds.Count > 0;
        for (var i = 0; i < beads.Length; i++)
            beads[i].Show(i < rounds.Count ? rounds[i] : null);
    }

    /// <summary>A round in words, such as "#1234 Tài 12 - (3,4,5)".</summary>
    public static string Describe(Dice_GameHistory round) =>
        $"#{round.GameSessionID} {DiceRules.NameOf(round.Winner)} {round.DiceSum} - ({round.Dice1},{round.Dice2},{round.Dice3})";

    private sealed class Bead
    {
        private const float HoverScale = 1.1f;

        private readonly Node node;
        private readonly Image picture;
        private readonly Label? sum;
        private readonly Node tip;
        private readonly Label tipText;
        private readonly Node tail;
        private readonly Sprite small;
        private readonly Sprite big;
        private Dice_GameHistory? round;

        public Bead(Node node, ISpriteSource sprites, DiceProfile profile, Action<long> open)
        {
            this.node = node;
            picture = node.Get<Image>();
            sum = node.Find<Label>("Text");
            tip = node.Get("mask");
            tipText = tip.Get<Label>("Text");
            tail = tip.Get("tail");
            small = sprites.Get(profile.BeadOf(winner: DiceRules.Small));
            big = sprites.Get(profile.BeadOf(winner: DiceRules.Big));
            var button = node.Get<Button>();
            button.Entered += ShowTip;
            button.Left += HideTip;
            button.Clicked += () =>
            {
                if (round is { } shown)
                    open(shown.GameSessionID);
            };
        }

        public void Show(Dice_GameHistory? shown)
        {
            round = shown;
            node.Active = shown is not null;
            if (shown is null)
                return;
            picture.Sprite = shown.Winner == DiceRules.Small ? small : big;
            sum?.Write(shown.DiceSum);
            sum?.Color = DiceProfile.ColorOf(shown);
        }

        private void ShowTip()
        {
            if (round is null)
                return;
            tipText.Text = Describe(round);
            tip.Active = true;
            node.Scale = new(HoverScale);

            // On the canvas as a whole, with its tail at the bead.
            tip.Position = tip.Position with { X = 0 };
            var scale = tip.ToCanvas.M11;
            var room = (Stage.CanvasSize.X / 2) - (tip.Width / 2 * scale);
            var shift = (Math.Clamp(tip.CanvasPosition.X, -room, room) - tip.CanvasPosition.X) / scale;
            tip.Position = tip.Position with { X = shift * HoverScale };
            tail.Position = tail.Position with { X = -shift };
        }

        private void HideTip()
        {
            tip.Active = false;
            node.Scale = new(1);
        }
    }
}
