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

    public void Show()
    {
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
        Portal.Hub.Ask(this, new SetNickName(input.Text), (NickNameSet answer) =>
        {
            if (answer.IsAccepted)
                Hide();
            else
                Portal.MiniGames.ShowCommandPopup(Portal.Texts.Get("SET_NAME_FAIL"));
        }, Waiting.Large);
    }
}
