using System.Numerics;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Popups;

/// <summary>Appears above a backdrop, growing to its size, and shrinks away.</summary>
public abstract class Popup(Node root, Backdrop backdrop) : View(root)
{
    private const float OpeningScale = 0.85f;

    private static readonly TimeSpan ScaleTime = TimeSpan.FromSeconds(0.1);

    private Routine? closing;

    public void BaseShow()
    {
        closing?.Stop();
        if (!Node.Active)
            Node.Scale = new Vector2(OpeningScale);
        Node.Active = true;
        Node.MoveToLast(); // What leads here may have been built later.
        backdrop.Show(Node);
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

    /// <summary>Answers the back key: closes what is open within the popup, or else the popup.</summary>
    public virtual void OnBack()
    {
        if (!DropDown.CloseIn(Node))
            Hide();
    }

    protected override void OnDestroyed() => backdrop.Hide(Node);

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
        backdrop.Hide(Node);
    }
}
