using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;

namespace HoaDang.Portal.Popups;

/// <summary>Covers the screen while the server is asked, for a limited time.</summary>
public sealed class LoadingPopup(Node root) : View(root)
{
    private static readonly TimeSpan LongestWait = TimeSpan.FromSeconds(15);

    private Call? timeout;

    public void Show(Action? timedOut)
    {
        timeout?.Cancel();
        Node.Active = true;
        Node.MoveToLast();
        timeout = Stage.After(LongestWait, () =>
        {
            // The action may show this cover again.
            Hide();
            timedOut?.Invoke();
        });
    }

    public void Hide()
    {
        timeout?.Cancel();
        Node.Active = false;
    }

    protected override void OnDestroyed() => timeout?.Cancel();
}
