using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;

namespace HoaDang.Portal.Popups;

/// <summary>Covers the screen while the server is asked, for a limited time.</summary>
public sealed class LoadingPopup(Node root) : View(root)
{
    private static readonly TimeSpan LongestWait = TimeSpan.FromSeconds(15);

    private Call? timeout;
    private Action? whenLate;

    public void Show(Action? timedOut)
    {
        timeout?.Cancel();
        whenLate = timedOut;
        Node.Active = true;
        Node.MoveToLast();
        timeout = Stage.After(LongestWait, GiveUp);
    }

    /// <summary>Does at once what would happen when the time is up.</summary>
    public void GiveUp()
    {
        if (!Node.Active)
            return;
        Hide();
        whenLate?.Invoke(); // It may show this cover again.
    }

    public void Hide()
    {
        timeout?.Cancel();
        Node.Active = false;
    }

    protected override void OnDestroyed() => timeout?.Cancel();
}
