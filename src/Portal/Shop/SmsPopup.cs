using HoaDang.Portal.Popups;
using HoaDang.Protocol;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Shop;

/// <summary>Tells which text message pays for a pack, and copies it for the player.</summary>
public sealed class SmsPopup(Node root, PortalContext portal) : BasePopup(root, portal)
{
    private static readonly TimeSpan CopiedTime = 1.5.Seconds();

    public void Show(TELCO_TYPE network, string content, string number)
    {
        BaseShow();
        Node.Get<Label>("words").Text = Portal.Texts.Get("UI_SMS_WRITE", Portal.Texts.Get($"{network}"));
        Node.Get<Label>("Content/Text").Text = content;
        Node.Get<Label>("Number/Text").Text = number;
        Node.Get("Content/copied").Active = Node.Get("Number/copied").Active = false;
    }

    protected override void OnCreated()
    {
        var close = Node.Get<Button>("btnClose");
        close.Clicked += Hide;
        _ = new EnterButton(close);
        BindCopy("Content");
        BindCopy("Number");
    }

    private void BindCopy(string field)
    {
        Call? over = null;
        Node.Get<Button>($"{field}/btnCopy").Clicked += () =>
        {
            Stage.Clipboard.Text = Node.Get<Label>($"{field}/Text").Text;
            Node.Get($"{field}/copied").Active = true;
            over?.Cancel();
            over = Stage.After(CopiedTime, () =>
            {
                if (!Destroyed)
                    Node.Get($"{field}/copied").Active = false;
            });
        };
    }
}
