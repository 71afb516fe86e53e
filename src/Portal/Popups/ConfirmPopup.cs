using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Popups;

/// <summary>The buttons' own words, as text keys, for a question that isn't answered by yes or no.</summary>
/// <param name="CancelIsMain">Whether the second button is the one that players are led to.</param>
public sealed record ConfirmWords(string Accept, string Cancel, bool CancelIsMain = false)
{
    public static ConfirmWords Usual { get; } = new("UI_ACCEPT", "UI_CANCEL");
}

/// <summary>A question with two answers.</summary>
public sealed class ConfirmPopup(Node root, PortalContext portal) : BasePopup(root, portal)
{
    private static readonly TimeSpan OnlineTime = TimeSpan.FromSeconds(10);

    private readonly Label content = root.Get<Label>("content");
    private readonly Button accept = root.Get<Button>("btnAccept");
    private readonly Button cancel = root.Get<Button>("btnCancel");
    private Action? acceptAction;
    private Action? cancelAction;
    private Call? onlineCheck;

    public void Show(string text, Action? accepted, Action? cancelled, ConfirmWords words)
    {
        Forget();
        BaseShow();
        Node.MoveToLast();
        content.Text = text;
        (acceptAction, cancelAction) = (accepted, cancelled);
        // Whoever doesn't answer whether he is still there isn't.
        if (text == Portal.Texts.Get("ONLINE_CONFIRM"))
            onlineCheck = Stage.After(OnlineTime, () => Answer(cancelAction));
    }

    /// <summary>Closes the question without an answer.</summary>
    public override void Hide()
    {
        Forget();
        BaseHide();
    }

    protected override void OnCreated()
    {
        accept.Clicked += () => Answer(acceptAction);
        cancel.Clicked += () => Answer(cancelAction);
    }

    private void Answer(Action? action)
    {
        Hide();
        action?.Invoke();
    }

    private void Forget()
    {
        onlineCheck?.Cancel();
        acceptAction = cancelAction = null;
    }
}
