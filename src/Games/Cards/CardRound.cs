using HoaDang.Games.Tables;
using HoaDang.Portal.Core;
using HoaDang.Portal.Popups;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Cards;

/// <summary>One past round, seen from one of its sides: its cards, and who has bet there.</summary>
internal sealed class CardRound(Node root, Backdrop backdrop) : Popup(root, backdrop)
{
    private readonly Node panel = root.Get("Panel");
    private readonly Toggle[] tabs =
        [.. ((string[])["Long", "Lan", "Quy", "Phung"]).Select(side => root.Get<Toggle>($"Panel/ListBtn/Toggle{side}"))];

    private readonly List<SortHead> heads = [];
    private ThreeCardGameHistory played = new();
    private ThreeCardGameResultModel bets = new();
    private List<ThreeCardAccountResult> shown = [];

    private RecordList<ThreeCardAccountResult> Players => field ??= new(panel.Get("Table"), ShowRow);

    /// <param name="side">Which side is shown first.</param>
    public void Show(ThreeCardGameHistory round, ThreeCardGameResultModel all, int side)
    {
        (played, bets) = (round, all);
        BaseShow();
        tabs[side - 1].IsOn = true;
        ShowSide(side);
    }

    protected override void OnCreated()
    {
        Node.Get<Button>("BtnClose").Clicked += Hide;
        for (var i = 0; i < tabs.Length; i++)
        {
            var side = i + 1;
            tabs[i].Changed += on =>
            {
                if (on)
                    ShowSide(side);
            };
        }

        AddHead("BtnSortName", static (one, other) => string.CompareOrdinal(one.Nickname, other.Nickname));
        AddHead("BtnSortBet", static (one, other) => one.BetValue.CompareTo(other.BetValue));
        AddHead("BtnSortPrize", static (one, other) => one.PrizeValue.CompareTo(other.PrizeValue));
        AddHead("BtnSortChicken", static (one, other) => one.JackpotPrizeValue.CompareTo(other.JackpotPrizeValue));
    }

    private static void ShowRow(Node row, ThreeCardAccountResult bet)
    {
        row.Get<Label>("TxtNickname").Text = bet.Nickname;
        row.Get<Label>("TxtBet").Write(bet.BetValue);
        MoneyText.Write(row.Get<Label>("TxtZon"), bet.ZonAmount, MoneyText.Won);
        MoneyText.Write(row.Get<Label>("TxtChicken"), bet.JackpotPrizeValue, MoneyText.Gold);
    }

    private void ShowSide(int side)
    {
        foreach (var head in heads)
            head.Reset();
        shown = [.. bets.ResultPrize.Where(bet => bet.LocationId == side)];
        CardFaces.ShowCounted(panel.Get("DealerCard"), played.HandOf(0));
        CardFaces.ShowCounted(panel.Get("PlayerCard"), played.HandOf(side));
        panel.Get<Label>("TxtSession").Text = $"#{played.Key}";
        panel.Get<Label>("TxtNumPlayer/TxtNumPlayerValue").Write(shown.Count);
        panel.Get<Label>("TxtTotalBet/TxtTotalBetValue").Write(shown.Aggregate(0L, static (sum, bet) => sum + bet.BetValue));
        panel.Get<Label>("Chicken/TxtChickenValue").Write(shown.Aggregate(0L, static (sum, bet) => sum + bet.JackpotPrizeValue));
        Players.Show(shown);
    }

    private void AddHead(string name, Comparison<ThreeCardAccountResult> order)
    {
        var head = new SortHead(panel.Get<Button>($"Table/Header/{name}"));
        heads.Add(head);
        head.Turned += way =>
        {
            var sorted = shown.ToList();
            if (way != 0)
                sorted.Sort((one, other) => way * order(one, other));
            Players.Show(sorted);
        };
    }

    /// <summary>A column's head: the first press sorts upwards, the second downwards, the third not at all.</summary>
    private sealed class SortHead
    {
        private readonly Node arrow;
        private int presses;

        public SortHead(Button button)
        {
            arrow = button.Node.Get("Arrow");
            button.Clicked += () =>
            {
                presses = (presses + 1) % 3;
                ShowWay();
                Turned?.Invoke(Way);
            };
        }

        public event Action<int>? Turned;

        private int Way => presses switch { 1 => 1, 2 => -1, _ => 0 };

        public void Reset()
        {
            presses = 0;
            ShowWay();
        }

        private void ShowWay()
        {
            arrow.Opacity = Way == 0 ? 0.6f : 1;
            arrow.Scale = new(1, Way == 1 ? -1 : 1);
        }
    }
}
