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

/// <summary>The mini slot in the portal: its window, its lists, and the hub's replies to them.</summary>
public sealed class MiniSlot(LobbyGame row)
    : FloatingGame(row, PrefabControl.MiniSlotPrefab, static (node, portal) => new MiniSlotWindow(node, portal))
{
    private MiniSlotWindow? Window => Portal.Windows.IsShown(Code) ? Portal.Windows.Existing(Code) as MiniSlotWindow : null;

    protected override void OnJoined()
    {
        base.OnJoined();
        Portal.Hub.On<MiniSlotJackpots>(jackpots => Window!.Take(jackpots), when: () => Window is not null);
        Portal.Hub.On<MiniSlotSpin>(spin =>
        {
            if (Window is { } window)
                window.Take(spin);
            else
                Portal.Wallet.UpdateWallet(spin.Balance);
        });
        Portal.Hub.On<MiniSlotWinners>(winners =>
        {
            Portal.Covers.HideMiniLoading();
            Portal.Windows.Popup(PrefabControl.RankMiniSlotPopupPrefab, static (node, backdrop) => new ListPopup<MiniSlotTopWinnerData>(node, backdrop, ShowWinner))
                .Show(winners.Wins);
        }, when: () => Window is not null);
        Portal.Hub.Replies.On(HubServerCode.MSG_SERVER_GET_LOG_SLOT_IN_GAME, reply =>
        {
            if ((GAME_CODE)reply.Int(5) != Code)
                return;
            Portal.Covers.HideMiniLoading();
            Portal.Windows.Popup(PrefabControl.HistoryMiniSlotPopupPrefab, (node, backdrop) =>
                new ListPopup<LogGameSlotDetail>(node, backdrop, ShowSpin, page => Portal.AskList(new GetGameHistory(page, 10, Code))))
                .Show(reply.Int(2), reply.Json<List<LogGameSlotDetail>>(1));
        }, when: () => Window is not null);
    }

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
