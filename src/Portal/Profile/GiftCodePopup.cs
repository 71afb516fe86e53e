using HoaDang.Portal.Core;
using HoaDang.Portal.Lobby;
using HoaDang.Portal.Net;
using HoaDang.Portal.Popups;
using HoaDang.Protocol.Messages;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Profile;

/// <summary>Takes a gift code.</summary>
public sealed class GiftCodePopup(Node root, PortalContext portal) : BasePopup(root, portal)
{
    private readonly InputField code = root.Get<InputField>("InputField");
    private readonly CaptchaBox captcha = new(root, portal);

    public void Show()
    {
        BaseShow();
        captcha.Ask();
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("btnClose").Clicked += Hide;
        Node.Get<Button>("btnAccept").Clicked += Submit;
        code.Submitted += _ => captcha.Focus();
        captcha.Submitted += _ => Submit();
    }

    private void Submit()
    {
        if (string.IsNullOrWhiteSpace(code.Text))
        {
            Portal.MiniGames.ShowCommandPopup(Portal.Texts.Get("GIFTCODE_NULL"));
            return;
        }

        if (!captcha.CheckAnswer())
            return;
        // The answer is a message, whether the code was right or not. A captcha serves once.
        Portal.Hub.Ask(
            this,
            new GiftCodeEntry(code.Text, captcha.Answer, captcha.SecondToken, captcha.FirstToken),
            (ServerMessage _) => { },
            Waiting.Usual with { Ended = captcha.Ask });
        code.Text = "";
    }
}
