using HoaDang.Portal.Popups;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Profile;

/// <summary>Takes a gift code in a window of its own.</summary>
public sealed class GiftCodePopup(Node root, PortalContext portal) : BasePopup(root, portal)
{
    private readonly GiftCodeForm form = new(root, portal);

    public void Show()
    {
        BaseShow();
        form.Begin();
    }

    protected override void OnCreated() => Node.Get<Button>("btnClose").Clicked += Hide;
}
