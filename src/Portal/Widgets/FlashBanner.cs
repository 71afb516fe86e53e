using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Widgets;

/// <summary>How a passing message divides its time, as shares of it.</summary>
public sealed record FlashTimes(double FadeIn, double Hold, double FadeOut)
{
    public static FlashTimes Even { get; } = new(0.25, 0.5, 0.25);

    public static FlashTimes Quick { get; } = new(0.125, 1, 0.25);
}

/// <summary>A line over a game's table that comes, stays for a moment and goes. A new one takes the place of the last.</summary>
public sealed class FlashBanner(Node root, FlashTimes? times = null) : View(root)
{
    private readonly Label label = root.Get<Label>("Text");
    private readonly FlashTimes shares = times ?? FlashTimes.Even;
    private Routine? flash;

    /// <param name="time">How long it takes to come and go, with the usual stay.</param>
    /// <param name="hold">How much longer it stays.</param>
    public void ShowMessage(string text, TimeSpan time, TimeSpan hold = default)
    {
        if (Begin(text))
            flash = Start(Flash(time, hold));
    }

    /// <summary>Shows a line that stays until it is hidden or another one comes.</summary>
    public void ShowMessageNotHide(string text)
    {
        if (Begin(text))
            Node.TweenOpacity(1, 1.Seconds()).InRealTime();
    }

    /// <summary>Shows a line without a fade. In place of a message that is passing it goes with that one, else it stays.</summary>
    public void ShowMessageNotEffect(string text)
    {
        Node.Active = true;
        label.Text = text;
        if (flash is not { Running: true })
            Node.Opacity = 1;
    }

    public void Hide() => Node.Active = false;

    private bool Begin(string text)
    {
        if (text.Length == 0)
            return false;
        Node.Active = true;
        StopRoutines();
        Node.StopTweens("opacity");
        Node.Opacity = 0;
        label.Text = text;
        return Live;
    }

    private IEnumerable<Wait> Flash(TimeSpan time, TimeSpan hold)
    {
        yield return Wait.For(Node.TweenOpacity(1, time * shares.FadeIn).InRealTime());
        yield return Wait.For(hold + (time * shares.Hold));
        yield return Wait.For(Node.TweenOpacity(0, time * shares.FadeOut).InRealTime());
        Hide();
    }
}
