using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Slots;

/// <summary>The bonus game on screen: one of three things holds the multiplier, then the others give a prize each.</summary>
public sealed class BonusView(Node root, SlotGame game) : View(root)
{
    private const int Hats = 3;
    private const int Targets = 12;
    private const int AutoPickSeconds = 15;

    private readonly Node banner = root.Get("BonusStart");
    private readonly Node first = root.Get("Bonus1");
    private readonly Node second = root.Get("Bonus2");
    private readonly Node end = root.Get("BonusResult");
    private readonly Button[] hats = [.. Enumerable.Range(1, Hats).Select(i => root.Get<Button>($"Bonus1/BtnHat{i}"))];
    private readonly Button[] targets = [.. Enumerable.Range(1, Targets).Select(i => root.Get<Button>($"Bonus2/Content/BtnRockBull{i}"))];
    private readonly Node timer = root.Get("Bonus1/ImgTime");
    private readonly Label time = root.Get<Label>("Bonus1/ImgTime/TxtTime");
    private readonly Label multiplier = root.Get<Label>("Bonus2/Info/TxtMultiplier");
    private readonly RollingNumber shown = root.Get("Bonus2/Info/TxtTotalPrize").Add<RollingNumber>();
    private readonly Label total = root.Get<Label>("BonusResult/TxtPrizeValue");
    private readonly Label working = root.Get<Label>("BonusResult/TxtMultiplier");
    private readonly Button close = root.Get<Button>("BonusResult/BtnClose");
    private readonly Button quickPlay = root.Get<Button>("BtnQuickPlay");

    private readonly HashSet<Button> broken = [];
    private BonusGame? bonus;
    private Routine? playing;
    private bool wasAuto;
    private bool canChoose;

    private string Multiplier => bonus!.Multiplier.ToString("0.##", CultureInfo.InvariantCulture);

    protected override void OnCreated()
    {
        for (var i = 0; i < Hats; i++)
        {
            var hat = i;
            hats[i].Clicked += () =>
            {
                if (canChoose)
                    Play(PickHat(hat));
            };
        }

        foreach (var target in targets)
        {
            var number = target.Node.Get<Label>("TxtPrize");
            target.Clicked += () => PickTarget(target);
            target.Node.Get<Animator>().On("Broken", () =>
            {
                number.Node.Active = number.Text.Length > 0;
                game.Sounds.PlaySoundBonusShoot();
                game.Sounds.PlaySoundBonusDied();
                shown.IncreaseTo(bonus?.Shown ?? 0, 0.4.Seconds());
            });
        }

        quickPlay.Clicked += () => Play(ShowResult(closes: true));
        close.Clicked += Close;
        game.Controller.OnStartBonus += Show;
    }

    private void Show(SpinResult spin)
    {
        bonus = new(spin.Bonus, game.Model.ListSlot.Count(symbol => symbol == game.Profile.PayTable.BonusSymbol), Targets);
        wasAuto = game.Controller.IsAutoSpin;
        Node.Active = true;
        Node.MoveToLast();
        foreach (var hat in hats)
            hat.Node.Get<Animator>().Play("Idle");
        foreach (var target in targets)
        {
            target.Node.Get<Label>("TxtPrize").Node.Active = false;
            target.Node.Get<Animator>().Play("Idle");
        }

        broken.Clear();
        shown.SetTo(0);
        multiplier.Text = "";
        end.Active = timer.Active = quickPlay.Node.Active = false;
        first.Active = banner.Active = true;
        game.Sounds.PlaySoundBonusStart();
        Play(Open());
    }

    private IEnumerable<Wait> Open()
    {
        canChoose = false;
        yield return Wait.For(3.Seconds());
        banner.Active = false;
        quickPlay.Node.Active = true;
        canChoose = true;
        if (!wasAuto)
            yield break;

        // While the game plays by itself, nobody may be there to pick.
        timer.Active = true;
        for (var left = AutoPickSeconds; left > 0; left--)
        {
            time.Text = $"{left}s";
            yield return Wait.For(1.Seconds());
        }

        foreach (var wait in ShowResult(closes: true))
            yield return wait;
    }

    private IEnumerable<Wait> PickHat(int chosen)
    {
        canChoose = false;
        timer.Active = false;
        var others = bonus!.OtherMultipliers.GetEnumerator();
        for (var i = 0; i < Hats; i++)
        {
            var label = hats[i].Node.Get<Label>("TxtMultiplier");
            label.Text = i == chosen ? $"X{Multiplier}" : others.MoveNext() ? $"X{others.Current}" : "";
            hats[i].Node.Get<Animator>().Play(i == chosen ? "Choose" : "Open");
        }

        game.Sounds.PlaySoundBonusHat();
        yield return Wait.For(2.5.Seconds());
        first.Active = false;
        multiplier.Text = $"X{Multiplier}";
        if (bonus.IsOver)
        {
            foreach (var wait in ShowResult(closes: false))
                yield return wait;
        }
    }

    private void PickTarget(Button target)
    {
        if (broken.Contains(target) || bonus?.Pick() is not { } prize)
            return;

        broken.Add(target);
        target.Node.Get<Label>("TxtPrize").Text = prize > 0 ? Money.Format(prize) : "";
        target.Node.Get<Animator>().Play("Die");
        game.Sounds.PlaySoundBonusGun();
        if (bonus.IsOver)
            Play(FinishLater());
    }

    private IEnumerable<Wait> FinishLater()
    {
        quickPlay.Node.Active = false;
        game.Controller.ClaimBonus();
        yield return Wait.For(2.Seconds());
        foreach (var wait in ShowResult(closes: false))
            yield return wait;
    }

    private IEnumerable<Wait> ShowResult(bool closes)
    {
        game.Controller.ClaimBonus();
        timer.Active = quickPlay.Node.Active = false;
        total.Text = Money.Format(bonus!.Total);
        working.Text = $"({Money.Format(bonus.Plain)} x {Multiplier})";
        end.Active = true;
        game.Sounds.PlaySoundBonusHat();
        if (!closes)
            yield break;

        yield return Wait.For(3.Seconds());
        Close();
    }

    private void Close()
    {
        playing?.Stop();
        Node.Active = false;
        game.Controller.StopBonusGame(bonus?.Total ?? 0);
    }

    private void Play(IEnumerable<Wait> steps)
    {
        playing?.Stop();
        playing = Start(steps);
    }
}
