using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Popups;

/// <summary>A message that leads nowhere.</summary>
public sealed class NotifyPopup(Node root, PortalContext portal) : MessagePopup(root, portal)
{
    private readonly Button close = root.Get<Button>("btnClose");

    public override void Hide() => Finish(null);

    protected override void OnCreated()
    {
        close.Clicked += Hide;
        _ = new EnterButton(close);
    }
}
