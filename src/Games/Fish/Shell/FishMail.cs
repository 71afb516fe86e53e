using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.Portal.Profile;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol.Fish;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Shell;

/// <summary>The mailbox of the portal. Here it is the fish server that hears what the player does with his mails.</summary>
public sealed class FishMail(Node root, FishVisit visit) : Popup(root, visit.Portal.Backdrop)
{
    private const int LongestHeader = 60;

    private static readonly Color Read = new(0xA5, 0xA5, 0xA5);

    private readonly Node box = root.Get("Box");
    private readonly MailReading reading = new(root.Get("ContentMail"));

    private State<MailBox> Mails => visit.Portal.Session.Mails;

    public void Show()
    {
        BaseShow();
        ShowList();
    }

    public override void OnBack()
    {
        if (reading.Node.Active)
            ShowList();
        else
            Hide();
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("btnClose").Clicked += Hide;
        reading.Node.Get<Button>("btnBack").Clicked += ShowList;
        var mails = new RecordList<MailObject>(box, Fill) { PageSize = 5 };
        Follow(Mails, now => mails.Update(now.Mails));
    }

    private void ShowList() => (reading.Node.Active, box.Active) = (false, true);

    private void Fill(Node row, MailObject mail)
    {
        var isNew = mail.IsReaded == 0;
        var (header, time) = (row.Get<Label>("Content"), row.Get<Label>("timeSend"));
        header.Text = TextFormat.FormatHeaderMail(mail.MailHeader, LongestHeader);
        time.Text = visit.Portal.Texts.Get("MAIL_TIME") + TextFormat.FormatFullDateTime(mail.SendTime);
        header.Color = time.Color = isNew ? Color.White : Read;
        row.Get("icon").Opacity = isNew ? 1 : 0.4f;
        row.Get("iconNew").Active = isNew;
        row.Get<Button>("btnShow").SetClicked(() => Open(mail));
        row.Get<Button>("btnRemoveMail").SetClicked(() => visit.Portal.Ask("DELETE_MAIL", () => Remove(mail)));
    }

    private void Open(MailObject mail)
    {
        reading.Show(mail);
        box.Active = false;
        if (mail.IsReaded != 0)
            return;
        Mails.Value = Mails.Value.WithRead(mail.MailId);
        visit.Client.Send(new ReadFishMail(mail.MailId));
    }

    private void Remove(MailObject mail) =>
        visit.Client.Ask(this, new DeleteFishMail(mail.MailId), (FishMailDeleted news) => Mails.Value = Mails.Value.Without(news.Mail));
}
