using HoaDang.Portal.Popups;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Cards;

/// <summary>The last rounds: what each side's hand was worth, and who has won. A press on a hand opens its round.</summary>
/// <param name="open">Opens a round at one of its sides.</param>
internal sealed class CardTrend(Node root, Backdrop backdrop, Action<long, int> open) : Popup(root, backdrop)
{
    private static readonly Color Lost = Color.Parse("#8C98C8");

    // The banker's column leads to the first side.
    private static readonly (string Column, string Button, int Side)[] Columns =
        [("Dealer", "BtnDetail", 0), ("Long", "BtnLong", 1), ("Lan", "BtnLan", 2), ("Quy", "BtnQuy", 3), ("Phung", "BtnPhung", 4)];

    private RecordList<ThreeCardGameHistory> Rounds => field ??= new(Node, ShowRow);

    /// <param name="history">The newest round first.</param>
    public void Show(IReadOnlyList<ThreeCardGameHistory> history)
    {
        BaseShow();
        Rounds.Show(history);
        foreach (var (column, _, side) in Columns.Where(static column => column.Side > 0))
            Node.Get<Label>($"ListVile/{column}/TxtNumberWin").Write(history.Count(round => round.HandOf(side) is { IsWin: 1 }));
    }

    protected override void OnCreated() => Node.Get<Button>("BtnClose").Clicked += Hide;

    private void ShowRow(Node row, ThreeCardGameHistory round)
    {
        row.Get<Label>("Text").Text = $"#{round.Key}";
        foreach (var (column, button, side) in Columns)
        {
            var hand = round.HandOf(side);
            var place = row.Get(column);
            place.Get("Jackpot").Active = hand is { IsJackpot: 1, LocationId: > 0 };
            CardFaces.ShowScore(place.Get<Label>("Score"), hand, side == 0 ? Color.White : Lost);
            place.Get<Button>(button).SetClicked(() => open(round.Key, Math.Max(1, side)));
        }
    }
}
