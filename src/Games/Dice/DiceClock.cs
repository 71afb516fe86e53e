using HoaDang.Portal.Core;
using HoaDang.Portal.Widgets;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Dice;

/// <summary>The ring that runs back while the players bet. It follows the clock, whatever happened to the window meanwhile.</summary>
internal sealed class DiceClock(Node root, DiceProfile profile) : View(root)
{
    private readonly CountTimeUI digits = new(root.Get("CountTimeUI"));
    private readonly Image light = root.Get<Image>("Light");
    private readonly Image lateLight = root.Get<Image>("LateLight");
    private readonly Color lateColor = Color.Parse(profile.LateColor);
    private RoundTime time;
    private TimeSpan whole;
    private int shown = -1;

    /// <summary>Another second has begun.</summary>
    public event Action<int>? Ticked;

    /// <summary>Counts the seconds of a round's bets.</summary>
    /// <param name="usual">How long they usually last: then the ring is full.</param>
    public void Run(RoundTime now, TimeSpan usual)
    {
        time = now;
        var left = now.End - Clock.Now;
        whole = left > usual ? left : usual;
        shown = -1;
        Node.Active = true;
        Show();
    }

    protected override void OnFrame() => Show();

    private void Show()
    {
        var left = time.End - Clock.Now;
        light.Amount = lateLight.Amount = whole > TimeSpan.Zero ? (float)Math.Clamp(left / whole, 0, 1) : 0;
        var seconds = time.SecondsLeft(Clock.Now);
        if (seconds == shown)
            return;

        var isFirst = shown < 0;
        shown = seconds;
        var isLate = seconds <= profile.LastBet;
        (light.Node.Active, lateLight.Node.Active) = (!isLate, isLate);
        digits.ChangeColor(isLate ? lateColor : Color.White);
        digits.Show(seconds, turning: !isFirst);
        if (!isFirst)
            Ticked?.Invoke(seconds);
    }
}
