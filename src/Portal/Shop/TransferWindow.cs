using HoaDang.Portal.Core;
using HoaDang.Portal.Net;
using HoaDang.Portal.Profile;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Shop;

/// <summary>The second step of a transfer: sends exactly what the server has checked, with the code that the player got for it.</summary>
/// <remarks>
/// No answer names a transfer, so the balance tells whether the coins have left, also after a lost connection. A code is good for
/// one transfer: whoever presses again sends nothing twice.
/// </remarks>
internal sealed class TransferWindow(Node root, PortalContext portal) : View(root)
{
    /// <summary>As much of the note as its line holds.</summary>
    private const int SeenOfNote = 30;

    private readonly InputField code = root.Get<InputField>("OTPIF");
    private TransferCheck? transfer;
    private long? goldWithout;
    private bool isCut;

    /// <summary>The coins have left.</summary>
    public event Action? Sent;

    /// <summary>The window has closed, whether they have left or not.</summary>
    public event Action? Closed;

    public void Show(TransferCheck checkedTransfer, bool codeSent)
    {
        (transfer, goldWithout) = (checkedTransfer, null);
        if (codeSent)
            portal.Session.CodeRequested();

        var (receiver, amount) = (transfer.Receiver, transfer.Amount);
        var fee = portal.ServerConfig.Agents.Value?.FeeOf(portal.Session.NickName, receiver, amount) ?? 0;
        Node.Get<Label>("nickname").Text = receiver;
        Node.Get<Label>("content").Text = TextFormat.FormatHeaderMail(transfer.Note, SeenOfNote);
        Node.Get<Label>("moneysend").Text = Money.Format(amount);
        Node.Get<Label>("moneyReceive").Text = Money.Format(amount - fee);
        code.Text = "";
        Node.Active = true;
        code.Focus();
    }

    public void Hide()
    {
        Node.Active = false;
        Closed?.Invoke();
    }

    protected override void OnCreated()
    {
        _ = new CodeButton(Node.Get("ReSend"), portal, OTP_TYPE.TRANSFER);
        Node.Get<Button>("btnAccept").Clicked += Send;
        Node.Get<Button>("btnClose").Clicked += Hide;
        code.Submitted += _ => Send();
        portal.Hub.Replies.On(this, (BalanceChanged _) => Settle());
        portal.Hub.Replies.On(this, (LoggedIn _) => TellAfterCut());
    }

    private void Send()
    {
        if (transfer is null || !portal.Checks.CheckSpace(code.Text))
            return;
        goldWithout = portal.Session.Gold - transfer.Amount;
        portal.Hub.Ask(
            this,
            new Transfer(transfer.Receiver, transfer.Amount, transfer.Note, code.Text),
            (ServerMessage _) => Settle(),
            Waiting.Usual with { Failure = "TRANSFER_UNSURE", Ended = _ => isCut = !Settle() && !portal.Hub.IsConnecting });
    }

    private bool Settle()
    {
        if (portal.Session.Gold != goldWithout)
            return false;
        goldWithout = null;
        Sent?.Invoke();
        Hide();
        return true;
    }

    private void TellAfterCut()
    {
        if (!isCut)
            return;
        isCut = false;
        var had = goldWithout + transfer?.Amount;
        portal.CommandPopup.ShowCommandPopup(portal.Texts.Get(
            Settle() ? "TRANSFER_DONE" : portal.Session.Gold == had ? "TRANSFER_NOT_DONE" : "TRANSFER_UNSURE"));
    }
}
