using HoaDang.Portal.Core;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Profile;

/// <summary>The player's mailbox, and the mail that is read.</summary>
/// <param name="list">Where the mails are listed.</param>
/// <param name="back">The name of the button that leads from a mail to the list.</param>
public sealed class TabMail(Node root, PortalContext portal, Node list, string back) : View(root)
{
    private static readonly Color Unread = new(255, 0, 0);

    private readonly MailReading reading = new(root.Get("ContentMail"));
    private readonly Node nothing = root.Get("TextNullMaill");
    private RecordList<MailObject>? mails;
    private long opened;

    public bool IsReading => reading.Node.Shown;

    /// <summary>Shows the list, whatever was read last.</summary>
    public void Show()
    {
        reading.Node.Active = false;
        list.Active = true;
        nothing.Active = portal.Session.Mails.Value.Mails.Count == 0;
    }

    protected override void OnCreated()
    {
        mails = new(list, Fill) { PageSize = 5 };
        Node.Get<Button>($"ContentMail/{back}").Clicked += Show;
        Node.Find<Button>("ContentMail/btnRemoveMail")?.Clicked += () =>
            portal.MiniGames.ShowConfirmPopup(portal.Texts.Get("DELETE_MAIL"), Remove);
        Follow(portal.Session.Mails, box =>
        {
            mails.Update(box.Mails);
            nothing.Active = box.Mails.Count == 0 && !reading.Node.Active;
        });
    }

    private void Fill(Node row, MailObject mail)
    {
        var title = row.Get<Label>("Content");
        title.Text = TextFormat.FormatHeaderMail(mail.MailHeader);
        title.Color = mail.IsReaded == 0 ? Unread : Color.White;
        row.Get("iconNew").Active = mail.IsReaded == 0;
        row.Get("iconRead").Active = mail.IsReaded != 0;
        row.Get<Label>("timeSend").Text = $"{portal.Texts.Get("TEXT_TIME")}: {TextFormat.FormatFullDateTime(mail.SendTime)}";
        row.Get<Button>("btnShow").SetClicked(() => Read(mail));
    }

    private void Read(MailObject mail)
    {
        opened = mail.MailId;
        reading.Show(mail);
        list.Active = nothing.Active = false;
        if (mail.IsReaded != 0)
            return;

        portal.Session.Mails.Value = portal.Session.Mails.Value.WithRead(mail.MailId);
        portal.Hub.Send(new OpenMail(mail.MailId));
    }

    private void Remove() => portal.Hub.Ask(this, new RemoveMail(opened), (MailRemoved _) => Show());
}
