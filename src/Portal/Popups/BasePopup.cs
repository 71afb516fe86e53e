using System.Numerics;
using HoaDang.Portal.Core;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;

namespace HoaDang.Portal.Popups;

/// <summary>Appears above a backdrop, growing to its size, and shrinks away.</summary>
public abstract class BasePopup(Node root, PortalContext portal) : View(root)
{
    private const float OpeningScale = 0.85f;

    private static readonly TimeSpan ScaleTime = TimeSpan.FromSeconds(0.1);

    private Routine? closing;

    protected PortalContext Portal => portal;

    public void BaseShow()
    {
        closing?.Stop();
        if (!Node.Active)
            Node.Scale = new Vector2(OpeningScale);
        Node.Active = true;
        portal.MiniGames.Backdrop.Show(Node);
        Node.TweenScale(1, ScaleTime).Ease(Ease.OutBack).InRealTime();
    }

    public void BaseHide(bool animated = false)
    {
        if (!Node.Active)
            return;
        if (!animated || !Live)
            Close();
        else if (closing is not { Running: true })
            closing = Start(ShrinkAway());
    }

    public virtual void Hide() => BaseHide(animated: true);

    protected override void OnDestroyed() => portal.MiniGames.Backdrop.Hide(Node);

    private IEnumerable<Wait> ShrinkAway()
    {
        Node.TweenScale(0, ScaleTime).InRealTime();
        yield return Wait.For(ScaleTime);
        Close();
    }

    private void Close()
    {
        Node.StopTweens("scale");
        Node.Active = false;
        portal.MiniGames.Backdrop.Hide(Node);
    }
}
