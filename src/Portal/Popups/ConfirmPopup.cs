using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Popups;

/// <summary>The text keys of a question's buttons, where these don't say yes and no.</summary>
public sealed record ConfirmWords(string Accept, string Cancel);

/// <summary>A question with two answers.</summary>
public sealed class ConfirmPopup(Node root, PortalContext portal) : BasePopup(root, portal)
{
    private static readonly TimeSpan OnlineTime = TimeSpan.FromSeconds(10);

    private readonly MessageText content = new(root);
    private readonly Label? balance = root.Find<Label>("balance");
    private readonly Button accept = root.Get<Button>("btnAccept");
    private readonly Button cancel = root.Get<Button>("btnCancel");
    private readonly ConfirmWords usual = new(
        root.Get<Label>("btnAccept/Text").Key ?? "", root.Get<Label>("btnCancel/Text").Key ?? "");

    private Action? acceptAction;
    private Action? cancelAction;
    private Call? onlineCheck;

    public void Show(string text, Action? accepted, Action? cancelled, ConfirmWords? words = null)
    {
        Forget();
        BaseShow();
        Node.MoveToLast();
        content.Show(text);
        balance?.Markup = $"{Portal.Texts.Get("UI_BALANCE")}: <color=#FFE27A>{Money.Format(Portal.Session.Gold)}</color>";
        accept.Node.Get<Label>("Text").Key = (words ?? usual).Accept;
        cancel.Node.Get<Label>("Text").Key = (words ?? usual).Cancel;
        (acceptAction, cancelAction) = (accepted, cancelled);

        // Who doesn't answer the question whether he is there isn't.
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
        _ = new EnterButton(accept);
        cancel.Clicked += () => Answer(cancelAction);
        Node.Find<Button>("btnClose")?.Clicked += Hide;
    }

    private void Answer(Action? action)
    {
        // The action may ask the next question.
        Hide();
        action?.Invoke();
    }

    private void Forget()
    {
        onlineCheck?.Cancel();
        acceptAction = cancelAction = null;
    }
}
