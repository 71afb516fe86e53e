using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;

namespace HoaDang.Portal.Popups;

/// <summary>Lets a new player choose the name that others see.</summary>
public sealed class SetNamePopup(Node root, PortalContext portal) : BasePopup(root, portal)
{
    private Action<string>? choose;

    public void Show(Action<string> chosen)
    {
        choose = chosen;
        BaseShow();
    }

    public override void Hide()
    {
        choose = null;
        base.Hide();
    }
}
