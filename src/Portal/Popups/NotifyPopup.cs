using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Popups;

/// <summary>A message that leads nowhere.</summary>
public sealed class NotifyPopup(Node root, PortalContext portal) : BasePopup(root, portal)
{
    private readonly MessageText content = new(root);
    private readonly Button close = root.Get<Button>("btnClose");

    public void Show(string text)
    {
        BaseShow();
        Node.MoveToLast();
        content.Show(text);
    }

    protected override void OnCreated()
    {
        close.Clicked += Hide;
        _ = new EnterButton(close);
    }
}
