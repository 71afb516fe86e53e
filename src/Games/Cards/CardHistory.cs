using System.Globalization;
using System.Text.Json;
using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Tables;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Cards;

/// <summary>The player's own rounds; a press on one shows its cards.</summary>
internal sealed class CardHistory(Node root, Backdrop backdrop) : Popup(root, backdrop)
{
    private static readonly Color Won = Color.Parse("#9CF08A");
    private static readonly Color Jackpot = Color.Parse("#FFE27A");
    private static readonly Color Nothing = Color.Parse("#8296DA");

    private readonly Node detail = root.Get("PanelSessionDetail");

    private RecordList<LogGameGodCardDetail> Rounds => field ??= new(Node.Get("List"), ShowRow);

    public void Show(GodCardLog log)
    {
        detail.Active = false;
        BaseShow();
        Node.MoveToLast();
        Rounds.Show(log.Rounds);
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("List/BtnClose").Clicked += Hide;
        detail.Get<Button>("BtnBack").Clicked += () => detail.Active = false;
    }

    private static IReadOnlyList<T> Read<T>(string json)
    {
        try
        {
            return ServerJson.Read<List<T>>(json);
        }
        catch (JsonException)
        {
            return []; // An old round may lack it.
        }
    }

    private static void Write(Label label, long amount, Color color)
    {
        label.Write(amount);
        label.Color = amount > 0 ? color : Nothing;
    }

    private void ShowRow(Node row, LogGameGodCardDetail round)
    {
        row.Get<Button>("Open").SetClicked(() => ShowRound(round));
        row.Get<Label>("TxtSession").Text = $"#{round.TurnId}";
        row.Get<Label>("TxtTime").Text = round.CreatedAt.ToString("dd/MM/yyyy HH:mm", CultureInfo.InvariantCulture);
        row.Get<Label>("TxtZonBet").Write(round.TotalBet);
        Write(row.Get<Label>("TxtZonWin"), round.Prize, Won);
        Write(row.Get<Label>("TxtChicken"), round.JackpotValue, Jackpot);
    }

    private void ShowRound(LogGameGodCardDetail round)
    {
        detail.Active = true;
        detail.Get<Label>("TxtSession").Text = $"#{round.TurnId}";
        var played = new ThreeCardGameHistory { Key = round.TurnId, Value = Read<CardResult>(round.Result) };
        var bets = Read<ThreeCardAccountResult>(round.BetData);
        CardFaces.ShowCounted(detail.Get("Dealer"), played.HandOf(0));
        foreach (var (name, side) in ((string[])["Long", "Lan", "Quy", "Phung"]).Zip(Enumerable.Range(1, 4)))
        {
            var place = detail.Get($"ListGate/Gate_{name}/TxtResult");
            CardFaces.ShowCounted(place, played.HandOf(side));
            var own = bets.Where(bet => bet.LocationId == side).ToList();
            Write(place.Get<Label>("TxtZonBet"), own.LastOrDefault()?.BetValue ?? 0, Color.White);
            Write(place.Get<Label>("TxtZonWin"), own.Aggregate(0L, static (sum, bet) => sum + bet.PrizeValue), Won);
            Write(place.Get<Label>("TxtChicken"), own.LastOrDefault()?.JackpotPrizeValue ?? 0, Jackpot);
        }
    }
}
