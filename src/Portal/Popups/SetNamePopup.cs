using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Popups;

/// <summary>Lets a new player choose the name that others see.</summary>
public sealed class SetNamePopup(Node root, PortalContext portal) : BasePopup(root, portal)
{
    private readonly InputField input = root.Get<InputField>("InputField");
    private Action<string>? choose;

    /// <param name="chosen">Gets the name; the popup stays open until the server has taken it.</param>
    public void Show(Action<string> chosen)
    {
        choose = chosen;
        BaseShow();
        input.Focus();
    }

    public override void Hide()
    {
        choose = null;
        base.Hide();
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("btnBack").Clicked += Confirm;
        Node.Get<Button>("btnClose").Clicked += Hide;
        input.Submitted += _ => Confirm();
    }

    private void Confirm()
    {
        if (!Portal.Checks.ValidateName(input.Text))
            return;
        input.Text = input.Text.ToLowerInvariant();
        choose?.Invoke(input.Text);
    }
}
