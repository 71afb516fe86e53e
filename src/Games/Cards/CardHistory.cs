using System.Globalization;
using HoaDang.Games.Tables;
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
    private readonly Node detail = root.Get("PanelSessionDetail");

    private RecordList<LogGameGodCardDetail> Rounds => field ??= new(Node.Get("List"), ShowRow);

    public void Show(IReadOnlyList<LogGameGodCardDetail> log)
    {
        detail.Active = false;
        BaseShow();
        Rounds.Show(log);
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("List/BtnClose").Clicked += Hide;
        detail.Get<Button>("BtnBack").Clicked += () => detail.Active = false;
    }

    // An old round may lack it.
    private static List<T> Read<T>(string json) => ServerJson.ReadOrNull<List<T>>(json) ?? [];

    private void ShowRow(Node row, LogGameGodCardDetail round)
    {
        row.Get<Button>("Open").SetClicked(() => ShowRound(round));
        row.Get<Label>("TxtSession").Text = $"#{round.TurnId}";
        row.Get<Label>("TxtTime").Text = round.CreatedAt.ToString("dd/MM/yyyy HH:mm", CultureInfo.InvariantCulture);
        row.Get<Label>("TxtZonBet").Write(round.TotalBet);
        MoneyText.Write(row.Get<Label>("TxtZonWin"), round.Prize, MoneyText.Won);
        MoneyText.Write(row.Get<Label>("TxtChicken"), round.JackpotValue, MoneyText.Gold);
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
            MoneyText.Write(place.Get<Label>("TxtZonBet"), own.LastOrDefault()?.BetValue ?? 0, Color.White);
            MoneyText.Write(place.Get<Label>("TxtZonWin"), own.Aggregate(0L, static (sum, bet) => sum + bet.PrizeValue), MoneyText.Won);
            MoneyText.Write(place.Get<Label>("TxtChicken"), own.LastOrDefault()?.JackpotPrizeValue ?? 0, MoneyText.Gold);
        }
    }
}
