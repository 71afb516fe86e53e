using HoaDang.Portal.Core;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Shell;

/// <summary>Counts down to the next hours of the event. In a room it shows the player's place while they last.</summary>
public sealed class FishEventButton(Node root, FishVisit visit) : View(root.Parent!)
{
    private readonly Label time = root.Get<Label>("BoxTime/Text");
    private long shown = -1;
    private bool hasAsked;

    private FishRoomType? Room => visit.Rooms.Play?.Room?.RoomType;

    protected override void OnCreated()
    {
        root.Active = false;
        root.Get<Button>().Clicked += visit.Windows.ShowEvent;
        visit.Client.Replies.On<FishEventPlace>(this, news => ShowPlace(news.Me));
        visit.Client.Replies.On<FishEventTop>(this, news =>
        {
            if (news.Me is { } me && IsOn(out _))
                ShowPlace(me);
        });
        visit.Client.SendOperation(FishRequestCode.MST_CLIENT_GET_EVENT_CONFIG_INFO);
    }

    protected override void OnFrame()
    {
        var isOn = IsOn(out var wait);
        if (isOn && Room is { } room)
        {
            // What it shows comes from the server: at first as an answer, then with each catch.
            if (!hasAsked)
                visit.Client.Send(new GetFishEventTop(room));
            hasAsked = true;
            return;
        }

        hasAsked = false;
        var seconds = isOn ? 0 : (long)wait.TotalSeconds;
        if (seconds == shown)
            return;
        shown = seconds;
        root.Active = seconds > 0;
        root.Get("BoxTime").Active = true;
        root.Get("BoxRank").Active = false;
        time.Text = TextFormat.SecondToDateTime(seconds);
    }

    private bool IsOn(out TimeSpan wait)
    {
        wait = TimeSpan.Zero;
        return visit.Store.Event.Value?.IsOn(Room ?? FishRoomType.ROOM_TYPE_1, visit.Portal.ServerNow.TimeOfDay, out wait) == true;
    }

    private void ShowPlace(EventTopUserModel me)
    {
        if (Room is null)
            return;
        shown = -1; // When the hours are over, it has to change again.
        root.Active = root.Get("BoxRank").Active = true;
        root.Get("BoxTime").Active = false;
        root.Get<Label>("BoxRank/Rank").Text = me.Position;
        root.Get<Label>("BoxRank/Score").Text = me.Point;
    }
}
