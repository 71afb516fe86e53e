using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Popups;

/// <summary>Lets a new player choose the name that others see.</summary>
public sealed class SetNamePopup(Node root, PortalContext portal) : BasePopup(root, portal)
{
    private readonly InputField name = root.Get<InputField>("InputField");
    private readonly Button confirm = root.Get<Button>("btnBack");
    private Action<string>? choose;

    /// <param name="chosen">Gets a valid name. The popup stays until the server has taken it.</param>
    public void Show(Action<string> chosen)
    {
        choose = chosen;
        BaseShow();
        name.Focus();
    }

    public override void Hide()
    {
        choose = null;
        base.Hide();
    }

    protected override void OnCreated()
    {
        confirm.Clicked += Confirm;
        name.Submitted += _ => Confirm();
    }

    private void Confirm()
    {
        if (!Portal.Checks.ValidateName(name.Text))
            return;

        name.Text = name.Text.ToLowerInvariant();
        choose?.Invoke(name.Text);
    }
}
