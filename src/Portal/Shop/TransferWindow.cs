using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Portal.Profile;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Shop;

/// <summary>The second step of a transfer: sends exactly what the server has checked, with the code that the player got for it.</summary>
internal sealed class TransferWindow(Node root, PortalContext portal) : View(root)
{
    /// <summary>As much of the note as its line holds.</summary>
    private const int SeenOfNote = 30;

    private readonly InputField code = root.Get<InputField>("OTPIF");
    private TransferCheck? transfer;

    /// <summary>The coins have left.</summary>
    public event Action? Sent;

    /// <param name="costs">What the server keeps of the coins.</param>
    public void Show(TransferCheck checkedTransfer, long costs, bool codeSent)
    {
        transfer = checkedTransfer;
        if (codeSent)
            portal.Session.CodeRequested();

        Node.Get<Label>("nickname").Text = transfer.Receiver;
        Node.Get<Label>("content").Text = TextFormat.FormatHeaderMail(transfer.Note, SeenOfNote);
        Node.Get<Label>("moneysend").Text = Money.Format(transfer.Amount);
        Node.Get<Label>("moneyReceive").Text = Money.Format(transfer.Amount - costs);
        code.Text = "";
        Node.Active = true;
        code.Focus();
    }

    public void Hide() => Node.Active = false;

    protected override void OnCreated()
    {
        _ = new CodeButton(Node.Get("ReSend"), portal, OTP_TYPE.TRANSFER);
        Node.Get<Button>("btnAccept").Clicked += Send;
        Node.Get<Button>("btnClose").Clicked += Hide;
        code.Submitted += _ => Send();
    }

    private void Send()
    {
        if (transfer is null || !portal.Checks.CheckSpace(code.Text))
            return;
        portal.Hub.Ask(
            this,
            new Transfer(transfer.Receiver, transfer.Amount, transfer.Note, code.Text),
            (ServerMessage _) =>
            {
                Hide();
                Sent?.Invoke();
            },
            (Waiting.ForCoins with { Failure = "TRANSFER_UNSURE" }).WhenUnknown(Hide)); // After a refusal the player may type another code.
    }
}
