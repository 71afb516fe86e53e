using HoaDang.Stages.Drawing;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Widgets;

/// <summary>Counts seconds with two digits that turn over.</summary>
public sealed class CountTimeUI(Node root) : View(root)
{
    private readonly Digit tens = new(root.Get("textDozen"));
    private readonly Digit units = new(root.Get("textUnit"));

    public void Show(int seconds, bool turning = true)
    {
        seconds = Math.Clamp(seconds, 0, 99);
        tens.Show(seconds / 10, turning && Live);
        units.Show(seconds % 10, turning && Live);
    }

    public void ChangeColor(Color color) => tens.Tint = units.Tint = color;

    private sealed class Digit(Node node)
    {
        // In the middle of the turn, when the digit is seen from its edge.
        private static readonly TimeSpan HalfTurn = TimeSpan.FromSeconds(0.1);

        private readonly Label label = node.Get<Label>();
        private int? shown;
        private Call? turn;

        public Color Tint
        {
            set => label.Tint = value;
        }

        public void Show(int digit, bool turning)
        {
            if (digit == shown)
                return;
            shown = digit;
            turn?.Cancel();
            if (turning)
            {
                node.Find<Animator>()?.Trigger("play");
                turn = node.Stage.After(HalfTurn, () => Write(digit));
            }
            else
            {
                Write(digit);
            }
        }

        private void Write(int digit) => label.Text = ((char)('0' + digit)).ToString();
    }
}
