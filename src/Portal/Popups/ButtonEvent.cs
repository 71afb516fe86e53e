using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Popups;

/// <summary>The floating lantern of the event that spans all games, with the player's points.</summary>
public sealed class ButtonEvent(Node root, PortalContext portal) : View(root)
{
    private static readonly TimeSpan NoticeDelay = TimeSpan.FromSeconds(0.5);

    private readonly Button button = root.Get<Button>();
    private readonly Label points = root.Get<Label>("Text");

    public void Show()
    {
        Node.Active = true;
        Node.MoveToFirst();
    }

    public void Hide() => Node.Active = false;

    protected override void OnCreated()
    {
        button.Clicked += ShowEventNotice;
        Follow(portal.Session.EventPoints, value => points.Text = Money.Format(value));
        portal.Hub.SendOperation(HubRequestCode.MSG_CLIENT_UPDATE_VIPPOINT);
        Stage.After(NoticeDelay, ShowNoticeOnce);
    }

    /// <summary>Tells of the event once after each login, when nothing else is open any more.</summary>
    private void ShowNoticeOnce()
    {
        if (!Node.Shown || portal.Session.Counters.EventNoticeShown)
            return;
        if (portal.MiniGames.Backdrop.Shown)
            Stage.After(NoticeDelay, ShowNoticeOnce);
        else
            ShowEventNotice();
    }

    private void ShowEventNotice()
    {
        if (portal.Config.EventSpecial is { } special)
            portal.Popups.ShowNotyfyEventPopup(special);
    }
}
