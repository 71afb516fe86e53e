using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Shop;

/// <summary>The portal's tab for coin packs that are paid by text message.</summary>
internal sealed class TabSmsShop(Node root, PortalContext portal) : View(root)
{
    private readonly NetworkChoice network = new(root);

    protected override void OnCreated()
    {
        _ = new SmsPackList(Node, portal, () => network.Network);
        Follow(portal.SmsShop.Packs, _ => network.Open(CardNetwork.All.Where(open => portal.SmsShop.Networks.Contains(open.Type))));
    }
}
