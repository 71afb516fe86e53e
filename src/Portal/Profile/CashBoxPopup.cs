using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Profile;

/// <summary>The safe in a window of its own.</summary>
public sealed class CashBoxPopup(Node root, PortalContext portal) : BasePopup(root, portal)
{
    private readonly SafeForm safe = new(root, portal);

    public void Show()
    {
        BaseShow();
        safe.Show();
    }

    protected override void OnCreated() => Node.Get<Button>("btnClose").Clicked += Hide;
}
