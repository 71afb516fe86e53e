using HoaDang.Portal.Core;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Profile;

/// <summary>The mail that the player reads.</summary>
public sealed class MailReading(Node root) : View(root)
{
    public void Show(MailObject mail)
    {
        Node.Get<Label>("Header").Text = mail.MailHeader;
        Node.Get<Label>("username").Text = mail.SenderNickname;
        Node.Get<Label>("datetime").Text = TextFormat.FormatFullDateTime(mail.SendTime);
        Node.Get<Label>("Content/page/Content").Text = mail.MailContent;
        Node.Get<ScrollView>("Content/page").Position = 0;
        Node.Active = true;
    }
}
