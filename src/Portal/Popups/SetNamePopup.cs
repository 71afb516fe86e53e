using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Protocol.Messages;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Popups;

/// <summary>Lets a new player choose the name that others see.</summary>
public sealed class SetNamePopup(Node root, PortalContext portal) : BasePopup(root, portal)
{
    private readonly InputField input = root.Get<InputField>("InputField");

    private Action<string>? chosen;

    /// <param name="suggested">Stands there already.</param>
    /// <param name="chosen">Takes the name, if it isn't for the hub.</param>
    public void Show(string suggested = "", Action<string>? chosen = null)
    {
        this.chosen = chosen;
        if (suggested.Length > 0)
            input.Text = suggested;
        BaseShow();
        input.Focus();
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
        if (chosen is not null)
        {
            chosen(input.Text);
            return;
        }

        Portal.Hub.Ask(this, new SetNickName(input.Text), (NickNameSet answer) =>
        {
            if (answer.IsAccepted)
                Hide();
            else
                Portal.MiniGames.ShowCommandPopup(Portal.Texts.Get("SET_NAME_FAIL"));
        }, Waiting.Large);
    }
}
