using HoaDang.Portal.Lobby;
using HoaDang.Portal.Net;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol.Messages;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Profile;

/// <summary>Takes a gift code and the answer to a captcha.</summary>
public sealed class GiftCodeForm(Node root, PortalContext portal) : View(root)
{
    private readonly InputField code = root.Get<InputField>("InputField");
    private readonly CaptchaBox captcha = new(root, portal);

    /// <summary>Waits for a code, and brings a captcha.</summary>
    public void Begin()
    {
        code.Focus();
        captcha.Ask();
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("btnAccept").Clicked += Submit;
        FormKeys.LeadThrough(Submit, code, captcha.Field);
    }

    private void Submit()
    {
        if (string.IsNullOrWhiteSpace(code.Text))
        {
            portal.MiniGames.ShowCommandPopup(portal.Texts.Get("GIFTCODE_NULL"));
            return;
        }

        if (!captcha.CheckAnswer())
            return;
        portal.Hub.Ask(
            this,
            new GiftCodeEntry(code.Text, captcha.Answer, captcha.SecondToken, captcha.FirstToken),
            (ServerMessage _) => code.Text = "",
            Waiting.ForCoins);
        captcha.Ask(); // Each one serves once.
    }
}
