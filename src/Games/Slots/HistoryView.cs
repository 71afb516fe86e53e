using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Slots;

/// <summary>The player's own spins. Each page is asked for, and the page shown is the one that came.</summary>
public sealed class HistoryView(Node root, SlotGame game) : View(root)
{
    public const string DateForm = "dd/MM/yyyy HH:mm:ss";

    private static readonly Color Won = Color.Parse("#9CF08A");
    private static readonly Color Nothing = Color.Parse("#B9C8FF");

    private readonly RecordList<LogGameSlotDetail> list = new(root, Fill)
    {
        PageSize = game.Profile.ListRows,
    };

    /// <summary>Opens with the newest spins when they have come.</summary>
    public void Open() => Ask(1);

    protected override void OnCreated()
    {
        Node.Get<Button>("BtnClose").Clicked += () => Node.Active = false;
        list.Load = Ask;
    }

    private void Ask(int page) => game.Spinner.AfterReels(() => game.Portal.Hub.Load(
        game.Controller, new GetGameHistory(page, game.Profile.ListRows, game.Profile.Game), (SlotHistory history) =>
        {
            Node.Active = true;
            Node.MoveToLast();
            list.Show(history.Page, history.Spins);
        }));

    private static void Fill(Node row, LogGameSlotDetail spin)
    {
        row.Get<Label>("TxtTime").Text = spin.CreatedAt.ToString(DateForm, CultureInfo.InvariantCulture);
        row.Get<Label>("TxtSpinID").Text = $"#{spin.TurnId}";
        row.Get<Label>("TxtBet").Text = Money.Format(spin.TotalBet);
        var prize = row.Get<Label>("TxtWin");
        prize.Text = spin.Prize > 0 ? $"+{Money.Format(spin.Prize)}" : Money.Format(spin.Prize);
        prize.Color = spin.Prize > 0 ? Won : Nothing;
        row.Get<Label>("TxtNote").Text = Money.Format(spin.AccountBalance);
    }
}
