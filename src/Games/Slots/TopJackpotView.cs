using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Slots;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Slots;

/// <summary>Who has won the game's jackpots. The whole list comes at once.</summary>
public sealed class TopJackpotView(Node root, SlotGame game) : View(root)
{
    private readonly RecordList<CowBoy_JackpotLog> list = new(root, (row, jackpot) =>
    {
        row.Get<Label>("TxtTime").Text = jackpot.CreatedTime.ToString(HistoryView.DateForm, CultureInfo.InvariantCulture);
        row.Get<Label>("TxtRoom").Text =
            Money.Format(jackpot.RoomID >= 1 && jackpot.RoomID <= game.Profile.Rooms ? game.Profile.BetOf(jackpot.RoomID) : 0);
        row.Get<Label>("TxtNickname").Text = jackpot.Nickname;
        row.Get<Label>("TxtNumJackpot").Text = "1";
        row.Get<Label>("TxtJackpotFund").Text = Money.Format(jackpot.PrizeValue);
    })
    { PageSize = game.Profile.ListRows };

    /// <summary>Opens when the list has come.</summary>
    public void Open() => Ask(game, winners =>
    {
        Node.Active = true;
        Node.MoveToLast();
        list.Show(winners.Jackpots);
    });

    /// <summary>Asks who has won jackpots in the player's room.</summary>
    internal static void Ask(SlotGame game, Action<SlotWinners> show) => game.Spinner.AfterReels(() => game.Portal.Hub.Load(
        game.Controller, GetSlotWinners.Code, new GetSlotWinners(game.Model.RoomId).Write(), game.Profile.Codes.JackpotLog, show));

    protected override void OnCreated() => Node.Get<Button>("BtnClose").Clicked += () => Node.Active = false;
}
