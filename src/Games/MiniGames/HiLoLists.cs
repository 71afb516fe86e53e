using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Portal.Popups;
using HoaDang.Protocol.MiniGames;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.MiniGames;

/// <summary>The player's own steps in high-low, and who has won its jackpots.</summary>
internal static class HiLoLists
{
    public static ListPopup<LogGameHiLowDetail> History(GamePortal portal) => portal.Windows.Popup(
        "HiLo/History", (node, backdrop) => new ListPopup<LogGameHiLowDetail>(node, backdrop, (row, step) => ShowStep(row, step, portal.Texts)));

    public static ListPopup<HilowTopWinnerData> Winners(GamePortal portal) => portal.Windows.Popup(
        "HiLo/RankHiLoPopup", static (node, backdrop) => new ListPopup<HilowTopWinnerData>(node, backdrop, ShowWinner));

    private static void ShowStep(Node row, LogGameHiLowDetail step, TextLookup texts)
    {
        row.Get<Label>("Time").Text = TextFormat.FormatDateTime(step.CreatedAt);
        row.Get<Label>("Session").Text = step.TurnId.ToString(CultureInfo.InvariantCulture);
        row.Get<Label>("Bet").Markup = Money.Coloured(step.TotalBet);
        row.Get<Label>("Step").Text = step.Step.ToString(CultureInfo.InvariantCulture);
        row.Get<Label>("Card").Text = TextFormat.CardName(step.CardId);
        row.Get<Label>("Guess").Text = step.BetLocation switch { 1 => texts.Get("Cửa trên"), 0 => texts.Get("Cửa dưới"), _ => "" };
        row.Get<Label>("Prize").Markup = Money.Coloured(step.Prize);
    }

    private static void ShowWinner(Node row, HilowTopWinnerData win)
    {
        row.Get<Label>("Time").Text = TextFormat.FormatDateTime(win.CreatedTime);
        row.Get<Label>("Player").Text = win.UserName;
        row.Get<Label>("Session").Text = win.TurnID.ToString(CultureInfo.InvariantCulture);
        row.Get<Label>("Bet").Markup = Money.Coloured(HiLoRules.Bets.ElementAtOrDefault(win.RoomID - 1));
        row.Get<Label>("Prize").Markup = Money.Coloured(win.PrizeValue);
    }
}
