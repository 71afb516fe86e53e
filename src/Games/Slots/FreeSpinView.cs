using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Slots;

/// <summary>Free spins: their start with a countdown, how many are left, and what they have won.</summary>
public sealed class FreeSpinView(Node root, SlotGame game) : View(root)
{
    private readonly Node start = root.Get("FreeStart");
    private readonly Node play = root.Get("FreePlay");
    private readonly Node end = root.Get("FreeResult");
    private readonly Label count = root.Get<Label>("FreeStart/TxtFreeCount");
    private readonly Label? time = root.Find<Label>("FreeStart/TxtTime");
    private readonly Button? startNow = root.Find<Button>("FreeStart/BtnStart");
    private readonly Label remain = root.Get<Label>("FreePlay/TxtFreeRemain");
    private readonly Label? sum = root.Find<Label>("FreePlay/RectPrize/TxtPrize");
    private readonly Label total = root.Get<Label>("FreeResult/TxtPrizeValue");
    private readonly Label? played = root.Find<Label>("FreeResult/TxtFreeNum");
    private readonly Button close = root.Get<Button>("FreeResult/BtnClose");
    private Routine? waiting;

    protected override void OnCreated()
    {
        startNow?.Clicked += StartFreePlay;
        close.Clicked += CloseFreeSpin;
        game.Controller.OnFreeSpinsWon += ShowStart;
        game.Controller.OnFreeSpinSent += left =>
        {
            Open(play);
            remain.Text = Money.Format(left);
            sum?.Text = Money.Format(game.Controller.TotalFreeSpinValue);
        };
        game.Controller.OnFreeSpinsEnded += ShowResult;
    }

    private void ShowStart(int spins)
    {
        Open(start);
        remain.Text = Money.Format(spins);
        sum?.Text = Money.Format(0);
        count.Text = startNow is null ? $"+{remain.Text}" : remain.Text;
        game.Sounds.PlaySoundFreeWon();
        waiting = Start(AutoPlayCountdown());
    }

    private IEnumerable<Wait> AutoPlayCountdown()
    {
        for (var left = game.Profile.Show.FreeCountdown; left > 0; left--)
        {
            time?.Text = $"{game.Portal.Texts.Get("Tự động chơi sau: ")}{left}s";
            yield return Wait.For(1.Seconds());
        }

        StartFreePlay();
    }

    private void StartFreePlay()
    {
        Open(play);
        game.Sounds.PlaySoundFreeStart();
        game.Controller.PlayFreeSpins();
    }

    private void ShowResult(int spins, long won)
    {
        played?.Text = game.Portal.Texts.Get("SLOT_FREE_PLAYED", Money.Format(spins));
        Open(end);
        total.Text = Money.Format(won);
        if (won > 0)
            game.Sounds.PlaySoundMoneyIncrease();
        waiting = Start(CloseLater());
    }

    private IEnumerable<Wait> CloseLater()
    {
        yield return Wait.For(game.Profile.Show.FreeResult);
        CloseFreeSpin();
    }

    private void CloseFreeSpin()
    {
        waiting?.Stop();
        Node.Active = false;
        game.Controller.CloseFreeSpins();
    }

    private void Open(Node panel)
    {
        waiting?.Stop();
        Node.Active = true;
        if (panel == play)
            Node.MoveToIndex(Node.Parent!.Get("MenuContainer").SiblingIndex + 1); // A window that is open stays before the running count.
        else
            Node.MoveToLast();
        foreach (var other in (Node[])[start, play, end])
            other.Active = other == panel;
    }
}
