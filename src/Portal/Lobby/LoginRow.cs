using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Lobby;

/// <summary>Ways to log in that stand side by side. Those that are shown share the whole row.</summary>
public sealed class LoginRow
{
    private readonly Node[] buttons;
    private readonly float[] widths;
    private readonly float left;
    private readonly float width;
    private readonly float gap;

    /// <param name="buttons">From left to right, as they stand when all are shown.</param>
    public LoginRow(params Node[] buttons)
    {
        this.buttons = buttons;
        widths = [.. buttons.Select(static button => button.Width)];
        left = LeftOf(buttons[0]);
        width = LeftOf(buttons[^1]) + widths[^1] - left;
        gap = (width - widths.Sum()) / (buttons.Length - 1);
    }

    /// <summary>Gives each button its part of the row.</summary>
    public void Fill()
    {
        var shown = buttons.Zip(widths).Where(static button => button.First.Active).ToArray();
        var scale = (width - (gap * (shown.Length - 1))) / shown.Sum(static button => button.Second);
        var next = left;
        foreach (var (button, own) in shown)
        {
            button.Width = own * scale;
            button.Position = button.Position with { X = next + (button.Width / 2) };
            next += button.Width + gap;
        }
    }

    private static float LeftOf(Node button) => button.Position.X - (button.Width / 2);
}
