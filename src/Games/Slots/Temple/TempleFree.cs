using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Slots.Temple;

/// <summary>Free spins that the player spins as any others: a ribbon counts them down, and at their end stands what they have won.</summary>
public sealed class TempleFree(Node root, SlotGame game) : View(root)
{
    private static readonly TimeSpan ShowTime = 2.5.Seconds();

    private readonly Node ribbon = root.Get("FreeLeft");
    private readonly Label left = root.Get<Label>("FreeLeft/TxtCount");
    private readonly Node panel = root.Get("FreeSpinContainer");
    private readonly Node start = root.Get("FreeSpinContainer/FreeStart");
    private readonly Label count = root.Get<Label>("FreeSpinContainer/FreeStart/TxtFreeCount");
    private readonly Node end = root.Get("FreeSpinContainer/FreeResult");
    private readonly Label total = root.Get<Label>("FreeSpinContainer/FreeResult/TxtPrizeValue");
    private readonly Label spins = root.Get<Label>("FreeSpinContainer/FreeResult/TxtFreeNum");

    private bool isFree;
    private int played;
    private long won;
    private Routine? closing;
    private Action? news;

    protected override void OnCreated()
    {
        Node.Get<Button>("FreeSpinContainer/FreeStart/BtnStart").Clicked += Close;
        Node.Get<Button>("FreeSpinContainer/FreeResult/BtnClose").Clicked += Close;
        game.Spinner.OnStartSpin += () =>
        {
            isFree = game.Model.TotalFreeSpin > 0;
            if (!isFree)
                (played, won) = (0, 0);
            news = null;
        };
        game.Spinner.OnShowWin += Count;
        game.Spinner.OnShown += Tell;
        game.Controller.OnNews += () =>
        {
            ribbon.Active = game.Model.TotalFreeSpin > 0;
            left.Text = Money.Format(game.Model.TotalFreeSpin);
        };
        game.Model.OnJoinGame += () =>
        {
            if (game.Model.LostPrize is { } lost)
                Add(lost);
            game.Spinner.AfterReels(() =>
            {
                if (game.Model.TotalFreeSpin > 0)
                    Greet();
                else if (played > 0)
                    ShowEnd();
            });
        };
    }

    private void Add(long prize)
    {
        played++;
        won += prize;
    }

    private void Count(SpinShow show)
    {
        if (show.Result is not { } spin)
            return; // The room tells how things stand.

        if (isFree)
            Add(spin.Prize);
        if (spin.IsFreespin)
            news = Greet;
        else if (isFree && game.Model.TotalFreeSpin < 1)
            news = ShowEnd;
        if (show.Tier <= WinTier.Plain)
            Tell(); // A great win is celebrated first.
    }

    private void Tell()
    {
        news?.Invoke();
        news = null;
    }

    private void Greet()
    {
        Open(start);
        count.Text = Money.Format(game.Model.TotalFreeSpin);
        game.Sounds.PlaySoundFreeWon();
        closing = Start(CloseLater());
    }

    private IEnumerable<Wait> CloseLater()
    {
        yield return Wait.For(ShowTime);
        Close();
    }

    private void ShowEnd()
    {
        Open(end);
        total.Text = Money.Format(won);
        spins.Text = game.Portal.Texts.Get("TEMPLE_FREE_PLAYED", Money.Format(played));
        if (won > 0)
            game.Sounds.PlaySoundMoneyIncrease();
        (played, won) = (0, 0);
        if (game.Controller.IsAutoSpin)
            closing = Start(CloseLater());
    }

    private void Open(Node shown)
    {
        closing?.Stop();
        panel.Active = true;
        start.Active = shown == start;
        end.Active = shown == end;
    }

    private void Close()
    {
        closing?.Stop();
        panel.Active = false;
    }
}
