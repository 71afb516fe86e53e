using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Slots;

/// <summary>The bonus game on screen: one of three things holds the multiplier, the others give a prize each.</summary>
public sealed class BonusView(Node root, SlotGame game, BonusStyle style) : View(root)
{
    private const int Choices = 3;
    private const int AutoPickSeconds = 15;

    private readonly Node banner = root.Get("BonusStart");
    private readonly Node choices = root.Get("Bonus1");
    private readonly Node prizes = root.Get("Bonus2");
    private readonly Animator? foe = root.Find<Animator>("Bonus2");
    private readonly Node end = root.Get("BonusResult");
    private readonly Choice[] hats = [.. Enumerable.Range(1, Choices).Select(i => new Choice(root.Get($"Bonus1/BtnHat{i}"), game))];
    private readonly Target[] targets = [.. Enumerable.Range(1, game.Profile.PayTable.BonusPlaces).Select(i => new Target(root.Get($"Bonus2/Content/BtnRockBull{i}")))];
    private readonly Node timer = root.Get("ImgTime");
    private readonly Label time = root.Get<Label>("ImgTime/TxtTime");
    private readonly Label? multiplier = root.Find<Label>("Bonus2/Info/TxtMultiplier");
    private readonly RollingNumber shown = root.Get("Bonus2/Info/TxtTotalPrize").Add<RollingNumber>();
    private readonly Label total = root.Get<Label>("BonusResult/TxtPrizeValue");
    private readonly Label working = root.Get<Label>("BonusResult/TxtMultiplier");
    private readonly Button close = root.Get<Button>("BonusResult/BtnClose");
    private readonly Button quickPlay = root.Get<Button>("BtnQuickPlay");

    private BonusGame? bonus;
    private Routine? playing;
    private bool wasAuto;
    private bool canChoose;

    private string Multiplier => bonus!.Multiplier.ToString("0.##", CultureInfo.InvariantCulture);

    protected override void OnCreated()
    {
        for (var i = 0; i < Choices; i++)
        {
            var hat = i;
            hats[i].Button.Clicked += () =>
            {
                if (canChoose)
                    Play(PickHat(hat));
            };
        }

        foreach (var target in targets)
        {
            target.Button.Clicked += () => PickTarget(target);
            target.Animator.On("Broken", () => ShowPrize(target));
        }

        quickPlay.Clicked += () => Play(ShowResult(closes: true));
        close.Clicked += Close;
        game.Controller.OnStartBonus += Show;
    }

    private void Show(SpinResult spin)
    {
        bonus = new(spin.Bonus, game.Model.ListSlot.Count(symbol => symbol == game.Profile.PayTable.BonusSymbol), targets.Length);
        wasAuto = game.Controller.IsAutoSpin;
        Node.Active = true;
        Node.MoveToLast();
        foreach (var hat in hats)
            hat.Animator.Play("Idle");
        foreach (var target in targets)
            target.Reset();
        shown.SetTo(0);
        multiplier?.Text = "";
        end.Active = timer.Active = quickPlay.Node.Active = false;
        choices.Active = prizes.Active = banner.Active = true;
        Sound(style.Sounds.Start);
        Play(Open());
    }

    private IEnumerable<Wait> Open()
    {
        canChoose = false;
        yield return Wait.For(style.Banner);
        banner.Active = false;
        quickPlay.Node.Active = true;
        canChoose = true;
        if (style.EndsWithChoice && bonus!.IsOver)
            prizes.Active = false;
        if (!wasAuto && !style.Hurries)
            yield break;

        // Nobody may be there to pick.
        timer.Active = true;
        for (var left = AutoPickSeconds; left > 0; left--)
        {
            time.Text = $"{left}s";
            yield return Wait.For(1.Seconds());
        }

        yield return Wait.For(ShowResult(closes: true));
    }

    private IEnumerable<Wait> PickHat(int chosen)
    {
        canChoose = false;
        timer.Active = false;
        var others = bonus!.OtherMultipliers.GetEnumerator();
        for (var i = 0; i < Choices; i++)
        {
            if (i == chosen)
                hats[i].Show(Multiplier, "Choose");
            else
                hats[i].Show(others.MoveNext() ? $"{others.Current}" : "", "Open");
        }

        Sound(style.Sounds.Choice);
        if (style.EndsWithChoice)
            game.Controller.ClaimBonus();
        yield return Wait.For(style.Reveal);
        if (!style.EndsWithChoice)
        {
            choices.Active = false;
            multiplier?.Text = $"X{Multiplier}";
            foe?.Play("JumpUp");
        }

        if (bonus.IsOver)
            yield return Wait.For(ShowResult(closes: false));
    }

    private void PickTarget(Target target)
    {
        if (target.IsOpen || bonus?.Pick() is not { } prize)
            return;

        if (timer.Active)
        {
            playing?.Stop();
            timer.Active = false;
        }

        target.Open(prize, game.Model.TotalBet, style.Sign);
        foe?.Play("Hitted");
        Sound(style.Sounds.Pick);
        if (bonus.IsOver)
            Play(FinishPrizes());
    }

    /// <summary>What was picked has opened.</summary>
    private void ShowPrize(Target target)
    {
        target.ShowPrize();
        foreach (var sound in target.Prize > 0 ? style.Sounds.Won : style.Sounds.Lost)
            Sound(sound);
        shown.IncreaseTo(style.EndsWithChoice ? bonus!.ShownPlain : bonus!.Shown, 0.4.Seconds());
    }

    private IEnumerable<Wait> FinishPrizes()
    {
        quickPlay.Node.Active = false;
        if (!style.EndsWithChoice)
        {
            game.Controller.ClaimBonus();
            yield return Wait.For(1.Seconds());
            foe?.Play("Attack");
            yield return Wait.For(1.Seconds());
            yield return Wait.For(ShowResult(closes: false));
            yield break;
        }

        yield return Wait.For(2.Seconds());
        prizes.Active = false;
    }

    private IEnumerable<Wait> ShowResult(bool closes)
    {
        game.Controller.ClaimBonus();
        timer.Active = quickPlay.Node.Active = false;
        total.Text = Money.Format(bonus!.Total);
        working.Text = $"({Money.Format(bonus.Plain)} x {Multiplier})";
        end.Active = true;
        Sound(style.Sounds.End);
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

    private void Sound(string name) => game.Sounds.Play(name);

    /// <summary>One of the things that may hold the multiplier.</summary>
    private sealed class Choice(Node root, SlotGame game)
    {
        private readonly Label? number = root.Find<Label>("TxtMultiplier");
        private readonly Image? picture = root.Find<Image>("TxtMultiplier"); // Some games have drawn the numbers.

        public Button Button { get; } = root.Get<Button>();

        public Animator Animator { get; } = root.Get<Animator>();

        public void Show(string multiplier, string clip)
        {
            number?.Text = multiplier.Length > 0 ? $"X{multiplier}" : "";
            picture?.Sprite = multiplier.Length > 0 ? game.Portal.Packages.Get($"{game.Profile.Package}:Txt_X{multiplier}") : null;
            Animator.Play(clip);
        }
    }

    /// <summary>One of the things with a prize.</summary>
    private sealed class Target(Node root)
    {
        private readonly Label? number = root.Find<Label>("TxtPrize");
        private string text = "";

        public Button Button { get; } = root.Get<Button>();

        public Animator Animator { get; } = root.Get<Animator>();

        public long Prize { get; private set; }

        public bool IsOpen { get; private set; }

        public void Reset()
        {
            IsOpen = false;
            number?.Node.Active = false;
            Animator.Play("Idle");
        }

        /// <summary>Opens it; the greater the prize is beside the bet, the finer it may look.</summary>
        public void Open(long prize, long bet, string sign)
        {
            (IsOpen, Prize) = (true, prize);
            text = prize > 0 ? $"{sign}{Money.Format(prize)}" : "";
            var clip = prize <= 0 ? "Lose" : prize >= 2 * bet ? "Win3" : prize >= bet ? "Win2" : "Win";
            Animator.Play(Animator.Has(clip) ? clip : "Win");
        }

        public void ShowPrize()
        {
            number?.Text = text;
            number?.Node.Active = text.Length > 0;
        }
    }
}
