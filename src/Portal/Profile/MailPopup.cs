using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Profile;

/// <summary>The mailbox in a window of its own, page by page.</summary>
public sealed class MailPopup(Node root, PortalContext portal) : BasePopup(root, portal)
{
    private readonly TabMail mail = new(root, portal, root.Get("Box/MailGame"), "btnBack");

    public void Show()
    {
        BaseShow();
        mail.Show();
    }

    protected override void OnCreated() => Node.Get<Button>("btnClose").Clicked += Hide;
}
