using System.Globalization;
using HoaDang.Games.Tables;
using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Portal.Popups;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Tables;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Dice;

/// <summary>The lists that a dice table asks for: the player's own rounds, and the day's best players.</summary>
internal static class DiceLists
{
    private static readonly Color Yellow = Color.Parse("#FFFF1A");

    public static void AskWinners(Component asker, GamePortal portal, DiceProfile profile) => portal.Hub.Load<DiceWinners>(
        asker, profile.Codes.AskWinners, [], profile.Codes.Winners, answer =>
            portal.Windows.Popup($"{profile.Folder}/XepHang", (node, backdrop) => new DayWinners(node, backdrop, portal.Today, again => AskWinners(again, portal, profile)))
                .Show(answer.Winners.Select(static best => (best.Username, best.PrizeValue))));

    /// <param name="isSecret">Whether a round's dice are still to be seen; the list leaves it out.</param>
    public static void AskHistory(Component asker, GamePortal portal, DiceProfile profile, Func<long, bool> isSecret)
    {
        var question = new GetGameHistory(1, profile.HistoryRows, profile.Game);
        if (profile.HasParity)
            portal.Hub.Load(asker, question, (TaiXiu2Log answer) =>
                List<LogGameTaiXiu2Detail>(portal, profile, ShowRound).Show([.. answer.Rounds.Where(round => !isSecret(round.TurnId))]));
        else
            portal.Hub.Load(asker, question, (TaiXiuLog answer) =>
                List<LogGameTaiXiuDetail>(portal, profile, ShowRound).Show([.. answer.Rounds.Where(round => !isSecret(round.TurnId))]));
    }

    private static ListPopup<T> List<T>(GamePortal portal, DiceProfile profile, Action<Node, T> fill) =>
        portal.Windows.Popup($"{profile.Folder}/History", (node, backdrop) => new ListPopup<T>(node, backdrop, fill));

    private static void ShowRound(Node row, LogGameTaiXiuDetail round)
    {
        ShowRound(row, round.TurnId, round.CreatedAt, round.Result);
        row.Get<Label>("gateBet").Text = DiceRules.NameOf(round.BetLocation);
        row.Get<Label>("bet").Write(round.TotalBet);
        MoneyText.Write(row.Get<Label>("refund"), round.Refund, Color.White);
        MoneyText.Write(row.Get<Label>("prize"), round.Prize, MoneyText.Won);
    }

    private static void ShowRound(Node row, LogGameTaiXiu2Detail round)
    {
        ShowRound(row, round.TurnId, round.CreatedAt, round.Result);
        var size = round.SicboBet < 0 ? Side(round.SicboBetLocation, round.SicboBet) : "";
        var parity = round.ParityBet < 0 ? $" \n{Side(round.ParityBetLocation, round.ParityBet)}" : "";
        row.Get<Label>("gateBet").Markup = size + parity;
        MoneyText.Write(row.Get<Label>("refund"), round.Refund, Yellow);
        MoneyText.Write(row.Get<Label>("prize"), round.Prize, Yellow);

        static string Side(int side, long amount) =>
            (side switch { 1 => "Xỉu: ", 2 => "Tài: ", 3 => "Lẻ: ", 4 => "Chẵn: ", _ => "" }) + Money.Coloured(amount);
    }

    private static void ShowRound(Node row, long id, DateTime time, string result)
    {
        row.Get<Label>("gameSession").Text = id.ToString(CultureInfo.InvariantCulture);
        row.Get<Label>("time").Text = TextFormat.FormatDateTime(time);
        row.Get<Label>("result").Text = result;
    }

}
