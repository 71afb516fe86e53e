using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Portal.Popups;
using HoaDang.Protocol.MiniGames;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.MiniGames;

/// <summary>The player's own spins of the mini slot, and who has won its jackpots.</summary>
internal static class MiniSlotLists
{
    /// <param name="load">Asks for a page.</param>
    public static ListPopup<LogGameSlotDetail> History(GamePortal portal, Action<int> load) => portal.Windows.Popup(
        "MiniSlot/HistoryMiniSlotPopup", (node, backdrop) => new ListPopup<LogGameSlotDetail>(node, backdrop, ShowSpin, load));

    public static ListPopup<MiniSlotTopWinnerData> Winners(GamePortal portal) => portal.Windows.Popup(
        "MiniSlot/RankMiniSlotPopup", static (node, backdrop) => new ListPopup<MiniSlotTopWinnerData>(node, backdrop, ShowWinner));

    private static void ShowSpin(Node row, LogGameSlotDetail spin)
    {
        row.Get<Label>("Time").Text = TextFormat.FormatDateTime(spin.CreatedAt);
        row.Get<Label>("Session").Text = spin.TurnId.ToString(CultureInfo.InvariantCulture);
        row.Get<Label>("Bet").Markup = Money.Coloured(spin.TotalBet);
        row.Get<Label>("Prize").Markup = Money.Coloured(spin.Prize);
        row.Get<Label>("Balance").Markup = Money.Coloured(spin.AccountBalance);
    }

    private static void ShowWinner(Node row, MiniSlotTopWinnerData win)
    {
        row.Get<Label>("Time").Text = TextFormat.FormatDateTime(win.CreatedTime);
        row.Get<Label>("Player").Text = win.Nickname;
        row.Get<Label>("Session").Text = win.SpinID.ToString(CultureInfo.InvariantCulture);
        row.Get<Label>("Bet").Markup = Money.Coloured(MiniSlotRules.Bets.ElementAtOrDefault(win.RoomID - 1));
        row.Get<Label>("Prize").Markup = Money.Coloured(win.JackpotPrizeValue);
    }
}
