using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Slots;

/// <summary>A place in the bonus game with keys that hides something; the clips of its template show what.</summary>
internal sealed class HiddenPlace(Node root)
{
    private readonly Animator animator = root.Get<Animator>();
    private readonly Node tag = root.Get("ImgPrize");
    private readonly Label value = root.Get<Label>("ImgPrize/TxtValue");

    public Button Button { get; } = root.Get<Button>();

    public bool IsOpen { get; private set; }

    public void Reset()
    {
        IsOpen = false;
        HidePrize();
        animator.Play("Closed");
    }

    public void Open(string clip)
    {
        IsOpen = true;
        animator.Play(clip);
    }

    public void ShowPrize(string amount)
    {
        value.Text = amount;
        tag.Active = true;
    }

    public void HidePrize() => tag.Active = false;
}
