using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Portal.Popups;
using HoaDang.Protocol;
using HoaDang.Protocol.MiniGames;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.MiniGames;

/// <summary>Mini poker in the portal: its window, its lists, and the hub's replies to them.</summary>
public sealed class MiniPoker(LobbyGame row)
    : FloatingGame(row, PrefabControl.MiniPokerPrefab, static (node, portal) => new MiniPokerWindow(node, portal))
{
    private MiniPokerWindow? Window => Portal.Windows.IsShown(Code) ? Portal.Windows.Existing(Code) as MiniPokerWindow : null;

    protected override void OnJoined()
    {
        base.OnJoined();
        Portal.Hub.On<MiniPokerJackpots>(jackpots => Window!.Take(jackpots), when: () => Window is not null);
        Portal.Hub.On<MiniPokerSpin>(spin =>
        {
            if (Window is { } window)
                window.Take(spin);
            else
                Portal.Wallet.UpdateWallet(spin.Balance);
        });
        Portal.Hub.On<MiniPokerWinners>(winners =>
        {
            Portal.Covers.HideMiniLoading();
            List<MiniPokerTopWinnerData>(PrefabControl.RankMiniPoker, ShowWinner).Show(winners.Wins);
        }, when: () => Window is not null);
        Portal.Hub.On<MiniPokerHistory>(history =>
        {
            Portal.Covers.HideMiniLoading();
            List<LogGameMiniPokerDetail>(PrefabControl.HistoryMiniPoker, ShowHand).Show(history.Hands);
        }, when: () => Window is not null);
    }

    private static void ShowHand(Node row, LogGameMiniPokerDetail hand)
    {
        var cards = ServerJson.Read<MiniPokerResult>(hand.ResultData);
        row.Get<Label>("Time").Text = TextFormat.FormatDateTime(hand.CreatedAt);
        row.Get<Label>("Session").Text = hand.TurnId.ToString(CultureInfo.InvariantCulture);
        row.Get<Label>("Bet").Markup = Money.Coloured(hand.TotalBet);
        row.Get<Label>("Prize").Markup = Money.Coloured(hand.Prize);
        row.Get<Label>("Cards").Text = string.Join(
            ',', new[] { cards.CardID1, cards.CardID2, cards.CardID3, cards.CardID4, cards.CardID5 }.Select(TextFormat.CardName));
    }

    private void ShowWinner(Node row, MiniPokerTopWinnerData win)
    {
        row.Get<Label>("Time").Text = TextFormat.FormatDateTime(win.CreatedTime);
        row.Get<Label>("Player").Text = win.Nickname;
        row.Get<Label>("Bet").Markup = Money.Coloured(win.BetValue);
        row.Get<Label>("Prize").Markup = Money.Coloured(win.PrizeValue);
        row.Get<Label>("Hand").Text = win.CardTypeID is HAND_TYPE.NONE ? "" : Portal.Texts.Get(win.CardTypeID.ToString());
    }

    private ListPopup<T> List<T>(string template, Action<Node, T> fill) =>
        Portal.Windows.Popup(template, (node, backdrop) => new ListPopup<T>(node, backdrop, fill));
}
