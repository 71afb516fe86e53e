using HoaDang.Portal.Core;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Templates;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Cards;

/// <summary>One of the four sides that play against the banker.</summary>
/// <param name="number">From 1 to 4.</param>
internal sealed class CardSide(Node root, int number, ChipHeap heap) : View(root)
{
    private const int ShownRounds = 8;

    private static readonly TimeSpan CountTime = 1.Seconds();
    private static readonly TimeSpan ShineTime = 1.5.Seconds();
    private static readonly TimeSpan JackpotTime = 2.Seconds();

    private readonly Button button = root.Get<Button>("BtnBet");
    private readonly Label total = root.Get<Label>("TxtTotalBet");
    private readonly Label own = root.Get<Label>("TxtPlayerBet");
    private readonly CardHand hand = new(root.Get("PanelCard"));
    private readonly Image result = root.Get<Image>("ImgResult");
    private readonly Node shine = root.Get("WinEff");
    private readonly Animator beast = root.Get<Animator>("Beast");
    private readonly Node jackpot = root.Get("ImgChicken");
    private readonly Animator jackpotWords = root.Get<Animator>("EffectChicken");
    private readonly Sprite won = root.Stage.Sprites.Get("ThreeCard:card_win");
    private readonly Sprite lost = root.Stage.Sprites.Get("ThreeCard:card_lose");
    private readonly List<Image> pearls = [];

    public event Action? Pressed
    {
        add => button.Clicked += value;
        remove => button.Clicked -= value;
    }

    public int Number => number;

    public ChipHeap Heap => heap;

    /// <summary>What all players have on this side.</summary>
    public long Total
    {
        get;
        set
        {
            field = value;
            total.Text = value > 0 ? Money.Format(value) : "";
        }
    }

    /// <summary>What the player has on this side.</summary>
    public long Stake
    {
        get;
        set
        {
            field = value;
            own.Text = value > 0 ? Money.Format(value) : "";
        }
    }

    public bool IsOpen
    {
        set => button.Interactable = value;
    }

    public void Clear()
    {
        StopRoutines();
        hand.Clear();
        heap.Clear();
        Total = Stake = 0;
        result.Node.Active = shine.Active = jackpot.Active = jackpotWords.Node.Active = false;
    }

    /// <summary>Shows who won here in the last rounds.</summary>
    /// <param name="rounds">The newest first.</param>
    public void ShowPast(IEnumerable<ThreeCardGameHistory> rounds)
    {
        CardResult[] last = [.. rounds.Select(round => round.HandOf(number)).OfType<CardResult>().Take(ShownRounds).Reverse()];
        while (pearls.Count < last.Length)
            pearls.Add(Node.Get("PanelCau/ImgCau").Copy(Node.Get("PanelCau")).Get<Image>());
        for (var i = 0; i < pearls.Count; i++)
        {
            var pearl = pearls[i];
            pearl.Node.Active = i < last.Length;
            if (i >= last.Length)
                continue;
            pearl.Color = last[i].IsWin == 1 ? new Color(255, 0, 0) : Color.White;
            pearl.Node.Scale = new(1);
            pearl.Node.Get<Animator>().Enabled = i == last.Length - 1;
        }
    }

    public void Deal(CardResult played) => Start(hand.Deal(played));

    /// <summary>Turns the last card, and says who has won.</summary>
    public IEnumerable<Wait> Reveal(CardResult played)
    {
        Start(hand.Finish(played));
        yield return Wait.For(CountTime);
        if (played.IsWin == 1)
        {
            beast.Play("Hop");
            shine.Active = true;
            yield return Wait.For(ShineTime);
            shine.Active = false;
        }
        else
        {
            yield return Wait.For(CountTime);
        }

        ShowWinner(played);
        jackpot.Active = played.IsJackpot == 1;
        if (!jackpot.Active)
            yield break;
        jackpotWords.Node.Active = true;
        jackpotWords.Trigger("play");
        yield return Wait.For(JackpotTime);
        jackpotWords.Node.Active = false;
    }

    /// <summary>Shows all at once, for who came late.</summary>
    public IEnumerable<Wait> RevealQuickly(CardResult played)
    {
        Start(hand.ShowAll(played));
        yield return Wait.For(CountTime);
        ShowWinner(played);
        jackpot.Active = played.IsJackpot == 1;
    }

    private void ShowWinner(CardResult played)
    {
        result.Sprite = played.IsWin == 1 ? won : lost;
        result.Node.Active = true;
    }
}
