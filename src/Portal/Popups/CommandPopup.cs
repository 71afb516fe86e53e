using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Popups;

/// <summary>A message with one button.</summary>
public sealed class CommandPopup(Node root, PortalContext portal) : BasePopup(root, portal)
{
    private readonly MessageText content = new(root);
    private readonly Button close = root.Get<Button>("btnClose");
    private Action? action;

    public void Show(string text, Action? whenClosed)
    {
        BaseShow();
        Node.MoveToLast();
        content.Show(text);
        action = whenClosed;
    }

    /// <summary>Closes the message, however that comes about, and runs its action once.</summary>
    public override void Hide()
    {
        BaseHide();
        // The action may lead to another screen, which hides all messages.
        var last = action;
        action = null;
        last?.Invoke();
    }

    /// <summary>Takes a message back that no longer holds. Nothing follows from it.</summary>
    public void Withdraw(string text)
    {
        if (content.Text != text || !Node.Active)
            return;
        action = null;
        BaseHide();
    }

    protected override void OnCreated()
    {
        close.Clicked += Hide;
        _ = new EnterButton(close);
    }
}
