using System.Globalization;
using HoaDang.Games.Tables;
using HoaDang.Portal.Core;
using HoaDang.Portal.Games;
using HoaDang.Portal.Net;
using HoaDang.Portal.Widgets;
using HoaDang.Protocol.Records;
using HoaDang.Protocol.Tables;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Dice;

/// <summary>One past round: its dice, who won, and all bets.</summary>
internal sealed class DiceRoundPage(Node root, GamePortal portal, DiceProfile profile) : TablePage(root)
{
    private const int RowsPerPage = 8;

    private readonly Image[] dice = [root.Get<Image>("Panel/dice1"), root.Get<Image>("Panel/dice2"), root.Get<Image>("Panel/dice3")];
    private readonly Label sum = root.Get<Label>("Panel/Result");
    private readonly Label number = root.Get<Label>("Panel2/sessionID/txtSessionID");
    private readonly Label day = root.Get<Label>("Panel2/day/txtDay");
    private readonly BetColumn big = new(root.Get("PanelResult/contend/TaiContent"), profile);
    private readonly BetColumn small = new(root.Get("PanelResult/contend/XiuContend"), profile);
    private readonly PageManager pages = new(root.Get("Panel1"));
    private IReadOnlyList<Dice_GameHistory> history = [];
    private long shown;

    // Of the round asked for last, so that it opens at once the next time.
    private (long Round, IReadOnlyList<Dice_BetDetail> Bets) known;

    /// <param name="rounds">The last rounds, the newest first.</param>
    public void Show(long round, IReadOnlyList<Dice_GameHistory> rounds)
    {
        history = rounds;
        Show();
        ShowRound(round);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Node.Get<Button>("Panel2/next").Clicked += () => StepTo(shown + 1);
        Node.Get<Button>("Panel2/back").Clicked += () => StepTo(shown - 1);
        pages.Asked += page =>
        {
            pages.Show(page, pages.TotalPage);
            big.JumpTo((page - 1) * RowsPerPage);
            small.JumpTo((page - 1) * RowsPerPage);
        };
    }

    private void StepTo(long round)
    {
        if (history.Count > 0 && round <= history[0].GameSessionID && round >= history[^1].GameSessionID)
            ShowRound(round);
    }

    private void ShowRound(long round)
    {
        shown = round;
        number.Text = $"#{round}";
        ShowBets([]);
        var played = history.LastOrDefault(past => past.GameSessionID == round);
        ShowDice(played);
        if (played is null)
            return;
        if (known.Round == round)
            ShowBets(known.Bets);
        else
        {
            portal.Hub.Load<DiceRoundBets>(this, profile.Codes.AskRoundBets, new GetDiceRoundBets(round).Write(), profile.Codes.RoundBets, answer =>
            {
                known = (round, answer.Bets);
                if (round == shown)
                    ShowBets(answer.Bets);
            }, Waiting.Usual with
            {
                Ended = how =>
                {
                    if (how == NoAnswer.Refused)
                        Hide(); // The table below it says why.
                },
            });
        }
    }

    private void ShowDice(Dice_GameHistory? played)
    {
        ReadOnlySpan<int> values = played is null ? [0, 0, 0] : [played.Dice1, played.Dice2, played.Dice3];
        for (var i = 0; i < dice.Length; i++)
        {
            dice[i].Node.Active = values[i] is >= 1 and <= 6;
            dice[i].Sprite = Stage.Sprites.Get($"TaiXiu/{Math.Clamp(values[i], 1, 6)}");
        }

        sum.Text = played is null ? "" : $"{(profile.HasParity ? "" : "= ")}{played.DiceSum}";
        ShowWinner("Tai", played?.Winner == DiceRules.Big, played);
        ShowWinner("Xiu", played?.Winner == DiceRules.Small, played);
    }

    /// <summary>The winner's word moves; beside each word stands the parity whose bets are below it.</summary>
    private void ShowWinner(string side, bool won, Dice_GameHistory? played)
    {
        var (moving, still) = (Node.Get($"Panel/{side}Animation"), Node.Get($"Panel/{side}Img"));
        (moving.Active, still.Active) = (won, !won);
        if (won)
            moving.Get<Animator>().Trigger("won");
        if (!profile.HasParity || played is null)
            return;
        var parity = won == (played.ParityLocationIDWin == DiceRules.Odd) ? "Le" : "Chan";
        foreach (var word in (Node[])[moving, still])
            word.Get<Image>("icon").Show($"TaiXiu2/{parity}");
    }

    private void ShowBets(IReadOnlyList<Dice_BetDetail> bets)
    {
        day.Text = bets.Count == 0 ? "" : bets[0].CreatedTime.ToString("dd/MM/yyyy", CultureInfo.InvariantCulture);
        var ofBig = bets.Where(IsWithBig).ToList();
        var ofSmall = bets.Where(bet => !IsWithBig(bet)).ToList();
        big.Show(ofBig);
        small.Show(ofSmall);
        pages.Show(1, bets.Count == 0 ? 0 : (Math.Max(ofBig.Count, ofSmall.Count) / RowsPerPage) + 1);
    }

    private bool IsWithBig(Dice_BetDetail bet)
    {
        if (bet.LocationID is DiceRules.Small or DiceRules.Big)
            return bet.LocationID == DiceRules.Big;
        var played = history.LastOrDefault(past => past.GameSessionID == shown);
        return played is not null && played.Winner == DiceRules.Big == (played.ParityLocationIDWin == bet.LocationID);
    }

    /// <summary>The bets of one side with their sums; its heads sort them.</summary>
    private sealed class BetColumn
    {
        private readonly ListView list;
        private readonly Label totalBet;
        private readonly Label totalRefund;
        private readonly DiceProfile profile;
        private List<Dice_BetDetail> bets = [];
        private bool isForward;

        public BetColumn(Node root, DiceProfile profile)
        {
            this.profile = profile;
            list = root.Get<ListView>("Scroller");
            totalBet = root.Get<Label>("txtTotalBet");
            totalRefund = root.Get<Label>("txtTotalRefund");
            list.SetRows(static row => row, Fill);
            root.Get<Button>("sortTime").Clicked += () => Sort(static (one, other) => one.CreatedTime.CompareTo(other.CreatedTime));
            root.Get<Button>("sortName").Clicked += () => Sort(static (one, other) => string.CompareOrdinal(one.Nickname, other.Nickname));
            root.Get<Button>("sortRefund").Clicked += () => Sort(static (one, other) => other.RefundValue.CompareTo(one.RefundValue));
            root.Get<Button>("sortBet").Clicked += () => Sort(static (one, other) => other.BetValue.CompareTo(one.BetValue));
        }

        public void Show(List<Dice_BetDetail> shown)
        {
            bets = shown;
            totalBet.Text = MoneyText.Thousands(bets.Sum(static bet => bet.BetValue));
            totalRefund.Text = MoneyText.Thousands(bets.Sum(static bet => bet.RefundValue));
            list.Reload(bets.Count);
            list.JumpTo(0);
        }

        public void JumpTo(int row) => list.JumpTo(row);

        /// <summary>Names from A, times from the first, sums from the largest; every second press turns that round.</summary>
        private void Sort(Comparison<Dice_BetDetail> order)
        {
            isForward = !isForward;
            bets.Sort(isForward ? order : (one, other) => order(other, one));
            list.Reload(bets.Count);
        }

        private void Fill(Node row, int index)
        {
            var bet = bets[index];
            var time = bet.CreatedTime;
            row.Get("stripe").Active = index % 2 == 1;
            row.Get<Label>("time").Text = profile.HasParity ? $"{time.Hour}:{time.Minute}" : $"{time.Hour}:{time.Minute}:{time.Second}";
            row.Get<Label>("name").Text = bet.Nickname;
            row.Get<Label>("hoan").Write(bet.RefundValue);
            row.Get<Label>("hoan").Color = Color.Parse(bet.RefundValue > 0 ? "#B9C8FF" : "#6F80C4");
            row.Get<Label>("dat").Write(bet.BetValue);
            if (row.Find<Label>("gate") is not { } gate)
                return;
            gate.Text = DiceRules.NameOf(bet.LocationID);
            gate.Color = bet.LocationID switch { DiceRules.Even => DiceProfile.EvenColor, DiceRules.Odd => DiceProfile.OddColor, _ => Color.White };
        }
    }
}
