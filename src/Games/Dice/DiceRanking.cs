using HoaDang.Portal.Popups;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Dice;

/// <summary>The players who have won most today.</summary>
internal sealed class DiceRanking(Node root, Backdrop backdrop) : Popup(root, backdrop)
{
    private readonly IReadOnlyList<Node> rows = root.Get("Rows").Children;

    public void Show(IReadOnlyList<Dice_TopDailyWinner> winners)
    {
        for (var i = 0; i < rows.Count; i++)
        {
            rows[i].Active = i < winners.Count;
            if (i >= winners.Count)
                continue;
            rows[i].Get<Label>("nameAccount").Text = winners[i].Username;
            rows[i].Get<Label>("money").Write(winners[i].PrizeValue);
        }

        BaseShow();
        Node.MoveToLast();
    }

    protected override void OnCreated() => Node.Get<Button>("btnClose").Clicked += Hide;
}
