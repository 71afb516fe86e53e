using HoaDang.Portal.Core;
using HoaDang.Protocol.Records;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Slots;

/// <summary>The double-up: red or black, up to four turns.</summary>
public sealed class X2View(Node root, SlotGame game) : View(root)
{
    private static readonly TimeSpan Duel = 1.5.Seconds();

    private readonly Button takePrize = root.Get<Button>("BtnTakePrize");
    private readonly Button red = root.Get<Button>("BtnRed");
    private readonly Button black = root.Get<Button>("BtnBlack");
    private readonly Animator redDuellist = root.Get<Animator>("Red");
    private readonly Animator blackDuellist = root.Get<Animator>("Black");
    private readonly RollingNumber prize = root.Get("ImgPrize/TxtTotalPrize").Add<RollingNumber>();
    private readonly Node end = root.Get("Result");
    private readonly Node won = root.Get("Result/Win");
    private readonly Node lost = root.Get("Result/Lose");
    private readonly Label wonPrize = root.Get<Label>("Result/Win/TxtPrize");
    private readonly Label wonTurns = root.Get<Label>("Result/Win/TxtWinCount");
    private readonly Button close = root.Get<Button>("Result/BtnClose");

    private bool choseRed;
    private int winCount;
    private long total;

    protected override void OnCreated()
    {
        red.Clicked += () => Choose(isRed: true);
        black.Clicked += () => Choose(isRed: false);
        takePrize.Clicked += () =>
        {
            if (winCount < 1)
                Hide();
            else
                TakePrize();
        };
        close.Clicked += Hide;
        game.Controller.OnStartX2 += Show;
        game.DoubleUp.OnRefused += () =>
        {
            game.Controller.StopX2(total);
            Hide();
        };
        game.Model.OnResultX2 += () =>
        {
            if (Live && game.Model.X2Data is { } data)
                CheckResult(data.CurrentStep, data.TotalPrizeValue);
        };
    }

    private void Show(long stake)
    {
        (winCount, total) = (0, stake);
        Node.Active = true;
        Node.MoveToLast();
        end.Active = false;
        SetButtons(on: true);
        game.Sounds.PlaySoundSpinWin();
        prize.IncreaseFromTo(0, stake, 1.Seconds());
    }

    /// <summary>Shows what a turn has brought; a prize of 0 is a loss.</summary>
    private void CheckResult(int wins, long prizeValue)
    {
        (winCount, total) = (wins, prizeValue);
        Start(ShowTurn());
    }

    private void Choose(bool isRed)
    {
        choseRed = isRed;
        SetButtons(on: false);
        game.DoubleUp.Play(isRed ? 1 : 2);
    }

    private IEnumerable<Wait> ShowTurn()
    {
        var wins = total > 0;
        var (winner, loser) = choseRed == wins ? (redDuellist, blackDuellist) : (blackDuellist, redDuellist);
        winner.Play("ShotWin");
        loser.Play("ShotLoose");
        yield return Wait.For(Duel);

        prize.IncreaseTo(total, 1.Seconds());
        game.Portal.Wallet.TakeBalance(game.Profile.WalletKey);
        winner.Play("Laugh");
        loser.Play("Laugh");
        if (wins)
            game.Sounds.PlaySoundX2Win();
        else
            game.Sounds.PlaySoundX2Lose();
        yield return Wait.For(Duel);

        winner.Play("Wearhat");
        loser.Play("Wearhat");
        if (!wins)
            ShowEnd(lost);
        else if (winCount < CowboyX2Data.MostTurns)
            SetButtons(on: true);
        else
            TakePrize();
    }

    private void TakePrize()
    {
        wonPrize.Text = Money.Format(total);
        wonTurns.Text = $"{game.Portal.Texts.Get("Bạn đã thắng ")}{winCount}{game.Portal.Texts.Get(" lượt chơi X2")}";
        ShowEnd(won);
    }

    private void ShowEnd(Node panel)
    {
        end.Active = true;
        won.Active = panel == won;
        lost.Active = panel == lost;
        SetButtons(on: false);
        game.Controller.StopX2(total);
    }

    private void Hide()
    {
        prize.SetTo(0);
        Node.Active = false;
        game.Controller.CloseX2();
    }

    private void SetButtons(bool on) => red.Interactable = black.Interactable = takePrize.Interactable = on;
}
