using HoaDang.Portal.Popups;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Text;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Shell;

/// <summary>The event of the fish game: its rules, and who leads in a room.</summary>
public sealed class FishEventPopup(Node root, FishVisit visit) : Popup(root, visit.Portal.Backdrop)
{
    private static readonly Color Gold = Color.Parse("#FFE27A");

    private readonly Tabs<Tab> tabs = new();
    private readonly RecordList<EventTopUserModel> ranking = new(root.Get("Event/BoxRank"), static (row, player) =>
    {
        var place = row.Get<Label>("Element1");
        (place.Text, place.Color) = (player.Position, player.Position is "1" or "2" or "3" ? Gold : Color.White);
        row.Get<Label>("Element2").Text = player.NickName;
        row.Get<Label>("Element3").Text = player.Point;
        var award = row.Get<Label>("Element4");
        (award.Text, award.Color) = (player.Reward, Gold);
    });

    private enum Tab
    {
        Rule,
        Rank,
    }

    /// <summary>In a room its own ranking is shown, elsewhere that of the first one.</summary>
    private FishRoomType Room => visit.Rooms.Play?.Room?.RoomType is { } room and not FishRoomType.NONE ? room : FishRoomType.ROOM_TYPE_1;

    public void Show()
    {
        BaseShow();
        visit.Client.Ask(this, FishRequestCode.MST_CLIENT_GET_EVENT_CONFIG_INFO, (FishEventInfo _) =>
        {
            if (visit.Store.Event.Value is not null)
                tabs.Show(Tab.Rule);
        });
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("btnClose").Clicked += Hide;
        tabs.Add(Tab.Rule, Node.Get<Toggle>("Event/tabs/TabRule"), Node.Get("Event/BoxRule"));
        tabs.Add(Tab.Rank, Node.Get<Toggle>("Event/tabs/TabRank"), ranking.Node, AskForRanking);
        Hear(visit.Portal.Today, _ =>
        {
            if (ranking.Node.Shown)
                AskForRanking();
        });
        Follow(visit.Store.Event, news =>
        {
            Node.Get("Event").Active = news is not null;
            Node.Get("NoEvent").Active = news is null;
            if (news is not null)
            {
                Node.Get<Label>("Event/BoxRule/Description").Markup =
                    $"<color=#FFE27A>{Markup.KeepColors(news.EventName)}</color>\n{Markup.KeepColors(news.Description.Replace("\\n", "\n", StringComparison.Ordinal))}";
            }
        });
    }

    private void AskForRanking()
    {
        Node.Get<Label>("Event/BoxRank/room/TextRoom").Text = visit.Portal.Texts.Get($"ROOM_NAME_{(int)Room}").ToUpperInvariant();
        visit.Client.Ask(this, new GetFishEventTop(Room), (FishEventTop news) =>
        {
            ranking.Show(news.Players);
            Node.Get<Label>("Event/BoxRank/Me/TextPos").Text = news.Me?.Position ?? "-";
            Node.Get<Label>("Event/BoxRank/Me/TextVippoint").Text = news.Me?.Point ?? "0";
        });
    }
}
