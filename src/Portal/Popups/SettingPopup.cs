using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Popups;

/// <summary>Sets the volumes of music and sounds.</summary>
public sealed class SettingPopup(Node root, PortalContext portal) : BasePopup(root, portal)
{
    private readonly Button close = root.Get<Button>("btnClose");

    public void Show() => BaseShow();

    protected override void OnCreated() => close.Clicked += Hide;
}
