using System.Globalization;
using HoaDang.Games.Tables;
using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Portal.Popups;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Tables;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Cards;

/// <summary>The lists that the table of "Ba Cây" asks for.</summary>
internal static class CardLists
{
    private const int HistoryRows = 50;

    private static readonly string[] SideNames = ["", "Long", "Lân", "Quy", "Phụng"];

    public static void AskWinners(Component asker, GamePortal portal) => portal.Hub.Load(asker, new GetGodCardWinners(), (GodCardWinners answer) =>
        portal.Windows.Popup("ThreeCard/Container/PopupRank", (node, backdrop) => new DayWinners(node, backdrop, portal.Today, again => AskWinners(again, portal)))
            .Show(answer.Winners.Select(static best => (best.Nickname, best.PrizeValue))));

    /// <param name="isSecret">Whether a round's cards are still to be seen; the list leaves it out.</param>
    public static void AskJackpots(Component asker, GamePortal portal, Func<long, bool> isSecret) => portal.Hub.Load(
        asker, new GetGodCardJackpotWins(), (GodCardJackpotWins answer) =>
            portal.Windows.Popup("ThreeCard/Container/PopupStatistic", static (node, backdrop) => new ListPopup<ThreeCardJackpotWin>(node, backdrop, ShowJackpot))
                .Show([.. answer.Wins.Where(win => !isSecret(win.GameSessionId))]));

    /// <inheritdoc cref="AskJackpots"/>
    public static void AskHistory(Component asker, GamePortal portal, Func<long, bool> isSecret) => portal.Hub.Load(
        asker, new GetGameHistory(1, HistoryRows, GAME_CODE.GOD_CARD), (GodCardLog answer) =>
            portal.Windows.Popup("ThreeCard/Container/PopupHistory", static (node, backdrop) => new CardHistory(node, backdrop))
                .Show([.. answer.Rounds.Where(round => !isSecret(round.TurnId))]));

    private static void ShowJackpot(Node row, ThreeCardJackpotWin win)
    {
        row.Get<Label>("TxtSession").Text = $"#{win.GameSessionId}";
        row.Get<Label>("TxtGate").Text = win.LocationId is > 0 and <= 4 ? SideNames[win.LocationId] : "";
        row.Get<Label>("TxtPeople").Text = win.TotalAccounts.ToString(CultureInfo.InvariantCulture);
        row.Get<Label>("TxtTotalBet").Text = Money.Format(win.TotalBetValue);
        row.Get<Label>("TxtChicken").Text = Money.Format(win.TotalPrizeJackpot);
    }
}
