using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Slots;

/// <summary>Who has won the game's jackpots. The whole list comes at once.</summary>
public sealed class TopJackpotView(Node root, SlotGame game) : View(root)
{
    private readonly Node[] rows = [.. Enumerable.Range(1, game.Profile.ListRows).Select(i => root.Get($"Container/Content/Element{i}"))];
    private readonly Button previous = root.Get<Button>("BtnPrev");
    private readonly Button next = root.Get<Button>("BtnNext");
    private IReadOnlyList<CowBoy_JackpotLog> jackpots = [];
    private int page;

    protected override void OnCreated()
    {
        Node.Get<Button>("BtnClose").Clicked += () => Node.Active = false;
        previous.Clicked += () => MapData(page - 1);
        next.Clicked += () => MapData(page + 1);
        game.Model.OnGetTopJackpot += list =>
        {
            jackpots = list;
            MapData(0);
            Node.Active = true;
            Node.MoveToLast();
        };
    }

    private void MapData(int shown)
    {
        page = shown;
        previous.Node.Active = page > 0;
        next.Node.Active = (page + 1) * rows.Length < jackpots.Count;
        for (var i = 0; i < rows.Length; i++)
        {
            var at = (page * rows.Length) + i;
            rows[i].Active = at < jackpots.Count;
            if (at < jackpots.Count)
                Fill(rows[i], jackpots[at]);
        }
    }

    private void Fill(Node row, CowBoy_JackpotLog jackpot)
    {
        row.Get<Label>("TxtTime").Text = jackpot.CreatedTime.ToString(HistoryView.DateForm, CultureInfo.InvariantCulture);
        row.Get<Label>("TxtRoom").Text =
            Money.Format(jackpot.RoomID >= 1 && jackpot.RoomID <= game.Profile.Rooms ? game.Profile.BetOf(jackpot.RoomID) : 0);
        row.Get<Label>("TxtNickname").Text = jackpot.Nickname;
        row.Get<Label>("TxtNumJackpot").Text = "1";
        row.Get<Label>("TxtJackpotFund").Text = Money.Format(jackpot.PrizeValue);
    }
}
