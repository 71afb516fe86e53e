using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol;
using HoaDang.Protocol.Fish;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Fish.Shell;

/// <summary>Who has won the most jackpots, and the latest of them.</summary>
public sealed class FishRanking(Node root, FishVisit visit) : Popup(root, visit.Portal.Backdrop)
{
    private static readonly Color Green = new(0x1A, 0xFF, 0x1A);

    private readonly Tabs<Tab> tabs = new();
    private readonly RecordList<(int Place, TrackingTopTakeJackpot Winner)> top = new(
        root.Get("Top"), static (row, line) => Fill(row, $"{line.Place}", line.Winner.NickName, line.Winner.TotalMoney));

    private readonly RecordList<TopTakeJackpotModel> latest = new(
        root.Get("Latest"), static (row, win) => Fill(row, TextFormat.FormatDateTime(win.CreateDate), win.NickName, win.RewardMoney));

    private enum Tab
    {
        Top,
        Latest,
    }

    public void Show()
    {
        BaseShow();
        tabs.Show(Tab.Top);
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("btnClose").Clicked += Hide;
        tabs.Add(Tab.Top, Node.Get<Toggle>("tabs/ButtonTabFirst"), top.Node, () => visit.Client.Ask(
            this, FishRequestCode.MST_CLIENT_RANK_TOP_TAKE_JACKPOT, (FishTopWinners news) => top.Show([.. news.Winners.Select(static (winner, at) => (at + 1, winner))])));
        tabs.Add(Tab.Latest, Node.Get<Toggle>("tabs/ButtonTabLeft"), latest.Node, () => visit.Client.Ask(
            this, FishRequestCode.MST_CLIENT_RANK_TAKE_JACKPOT, (FishJackpotWinners news) => latest.Show(news.Winners)));
    }

    private static void Fill(Node row, string first, string name, long sum)
    {
        row.Get<Label>("Element1").Text = first;
        var player = row.Get<Label>("Element2");
        (player.Text, player.Color) = (name, Green);
        row.Get<Label>("Element3").Markup = Money.Coloured(sum);
    }
}
