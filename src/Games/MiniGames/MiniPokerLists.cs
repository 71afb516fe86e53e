using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Portal.Popups;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.MiniGames;

/// <summary>The player's own hands of mini poker, and the greatest ones of all.</summary>
internal static class MiniPokerLists
{
    public static ListPopup<LogGameMiniPokerDetail> History(GamePortal portal) => portal.Windows.Popup(
        "MiniGame/HistoryMinipokerPopup", static (node, backdrop) => new ListPopup<LogGameMiniPokerDetail>(node, backdrop, ShowHand));

    public static ListPopup<MiniPokerTopWinnerData> Winners(GamePortal portal) => portal.Windows.Popup(
        "MiniGame/RankMinipokerPopup", (node, backdrop) => new ListPopup<MiniPokerTopWinnerData>(node, backdrop, (row, win) => ShowWinner(row, win, portal.Texts)));

    private static void ShowHand(Node row, LogGameMiniPokerDetail hand)
    {
        var cards = ServerJson.ReadOrNull<MiniPokerResult>(hand.ResultData);
        row.Get<Label>("Time").Text = TextFormat.FormatDateTime(hand.CreatedAt);
        row.Get<Label>("Session").Text = hand.TurnId.ToString(CultureInfo.InvariantCulture);
        row.Get<Label>("Bet").Markup = Money.Coloured(hand.TotalBet);
        row.Get<Label>("Prize").Markup = Money.Coloured(hand.Prize);
        row.Get<Label>("Cards").Text = cards is null ? "" : string.Join(
            ',', new[] { cards.CardID1, cards.CardID2, cards.CardID3, cards.CardID4, cards.CardID5 }.Select(TextFormat.CardName));
    }

    private static void ShowWinner(Node row, MiniPokerTopWinnerData win, TextLookup texts)
    {
        row.Get<Label>("Time").Text = TextFormat.FormatDateTime(win.CreatedTime);
        row.Get<Label>("Player").Text = win.Nickname;
        row.Get<Label>("Bet").Markup = Money.Coloured(win.BetValue);
        row.Get<Label>("Prize").Markup = Money.Coloured(win.PrizeValue);
        row.Get<Label>("Hand").Text = texts.Get(CodeNames.HandKey(win.CardTypeID));
    }
}
