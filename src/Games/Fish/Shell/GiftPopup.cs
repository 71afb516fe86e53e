using HoaDang.Portal.Popups;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Shell;

/// <summary>A window that tells what the player was given. It outlives the screen behind it until he has read that.</summary>
public interface IGiftPopup
{
    bool IsRead { get; }
}

/// <summary>Shows gifts that come together one after another.</summary>
public abstract class GiftPopup<T>(Node root, Backdrop backdrop) : Popup(root, backdrop), IGiftPopup
{
    private readonly Queue<T> gifts = [];

    public bool IsRead => gifts.Count == 0;

    public void Show(T gift)
    {
        gifts.Enqueue(gift);
        if (gifts.Count > 1)
            return;
        BaseShow();
        ShowFirst(gift);
    }

    public override void Hide()
    {
        gifts.TryDequeue(out _);
        if (gifts.TryPeek(out var next))
            ShowFirst(next);
        else
            base.Hide();
    }

    protected abstract void ShowFirst(T gift);

    /// <summary>Lets a button lead on. The second half of a double-click doesn't count: the next gift would be gone unread.</summary>
    protected void ReadBy(Button button) => button.Clicked += () =>
    {
        if (!Stage.Pointer.ClicksTwice)
            Hide();
    };
}
