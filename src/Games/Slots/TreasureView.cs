using HoaDang.Portal.Core;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Slots;

/// <summary>The bonus game with keys on screen: closed places to open, and five gems to choose from in each chest.</summary>
/// <param name="times">What the games do at different times.</param>
public sealed class TreasureView(Node root, SlotGame game, TreasureTimes times) : View(root)
{
    private const int Gems = 5;

    private readonly Node banner = root.Get("BonusStart");
    private readonly Label firstMultiplier = root.Get<Label>("BonusStart/TxtMultiStart");
    private readonly HiddenPlace[] places = [.. root.Get("Bonus1/Content").Children.Select(place => new HiddenPlace(place))];
    private readonly Label turns = root.Get<Label>("Bonus1/TxtTurns");
    private readonly Label multiplier = root.Get<Label>("Bonus1/TxtMultiplier");
    private readonly RollingNumber shown = root.Get("Bonus1/TxtTotalPrize").Add<RollingNumber>();
    private readonly Node timer = root.Get("Bonus1/Timer");
    private readonly Label time = root.Get<Label>("Bonus1/Timer/TxtTime");
    private readonly Node? flyingKey = root.Find("Bonus1/ImgFlyKey");
    private readonly Button quickPlay = root.Get<Button>("BtnQuickPlay");
    private readonly Node chest = root.Get("Bonus2");
    private readonly Button[] gems = [.. Enumerable.Range(1, Gems).Select(i => root.Get<Button>($"Bonus2/BtnDiamon{i}"))];
    private readonly Node end = root.Get("BonusResult");
    private readonly Label total = root.Get<Label>("BonusResult/TxtPrizeValue");
    private readonly Button close = root.Get<Button>("BonusResult/BtnClose");

    private TreasureGame? treasure;
    private HiddenPlace? opened;
    private bool wasAuto;
    private bool canOpen;
    private bool canChoose;
    private Routine? playing;
    private Routine? countdown;

    protected override void OnCreated()
    {
        foreach (var place in places)
        {
            place.Button.Clicked += () =>
            {
                if (canOpen && !place.IsOpen)
                    Open(place);
            };
        }

        for (var i = 0; i < Gems; i++)
        {
            var gem = i;
            gems[i].Clicked += () =>
            {
                if (canChoose)
                    Choose(gem);
            };
            gems[i].Node.Get<Animator>().On("Chosen", () => Play(ShowGems(gem)));
        }

        quickPlay.Clicked += () => Play(ShowResult(closes: true));
        close.Clicked += Close;
        game.Controller.OnStartBonus += Show;
    }

    private void Show(SpinResult spin)
    {
        treasure = new(spin.Bonus, spin.StartBonus, game.Model.BetValue * game.Profile.AllLines.Count);
        wasAuto = game.Controller.IsAutoSpin;
        Node.Active = true;
        Node.MoveToLast();
        foreach (var place in places)
            place.Reset();
        chest.Active = end.Active = timer.Active = quickPlay.Node.Active = false;
        flyingKey?.Active = false;
        banner.Active = true;
        firstMultiplier.Text = $"X{treasure.Multiplier}";
        shown.SetTo(0);
        ShowState();
        game.Sounds.PlaySoundBonusStart();
        Play(Begin());
    }

    private IEnumerable<Wait> Begin()
    {
        canOpen = false;
        yield return Wait.For(3.Seconds());
        banner.Active = false;
        quickPlay.Node.Active = true;
        canOpen = true;
        countdown?.Stop();
        if (wasAuto)
            countdown = Start(CountDown());
    }

    /// <summary>While the game plays by itself, nobody may be there to open anything.</summary>
    private IEnumerable<Wait> CountDown()
    {
        time.Text = "";
        timer.Active = true;
        for (var left = times.AutoSeconds - 1; left >= 0; left--)
        {
            yield return Wait.For(1.Seconds());
            time.Text = $"{game.Portal.Texts.Get("sl29")}{left} s";
        }

        Play(ShowResult(closes: true));
    }

    private void Open(HiddenPlace place)
    {
        canOpen = false;
        opened = place;
        switch (treasure!.Next)
        {
            case Find.Coins:
                game.Sounds.Play("BonusGold");
                place.Open("Fish");
                TakePrize();
                break;
            case Find.Chest:
                game.Sounds.Play("BonusCoffer");
                place.Open("Diamon");
                Play(OpenChest());
                break;
            case Find.Key:
                game.Sounds.Play("BonusKey");
                place.Open("Key");
                treasure.TakeKey();
                Start(BringKey(place));
                GoOn();
                break;
        }
    }

    private IEnumerable<Wait> OpenChest()
    {
        yield return Wait.For(1.Seconds());
        foreach (var gem in gems)
            gem.Node.Get<Animator>().Play("Closed");
        chest.Active = canChoose = true;
    }

    private void Choose(int chosen)
    {
        canChoose = false;
        gems[chosen].Node.MoveToLast();
        gems[chosen].Node.Get<Animator>().Play("Choose");
    }

    private IEnumerable<Wait> ShowGems(int chosen)
    {
        var values = treasure!.GemsAround(chosen);
        for (var i = 0; i < Gems; i++)
        {
            gems[i].Node.Get<Label>("ImgPrize/TxtValue").Text = values[i] < 10_000 ? Money.Format(values[i]) : Money.Compact(values[i]);
            gems[i].Node.Get<Animator>().Play(i == chosen ? "OpenChoose" : "Open");
        }

        game.Sounds.Play("BonusGold");
        yield return Wait.For(2.Seconds());
        chest.Active = false;
        TakePrize();
    }

    private void TakePrize()
    {
        var prize = treasure!.TakePrize();
        Start(ShowPrize(opened!, prize, treasure.Multiplier, treasure.Shown));
        ShowState();
        GoOn();
    }

    private void GoOn()
    {
        if (treasure!.IsOver)
            Play(Finish());
        else
            canOpen = true;
    }

    private IEnumerable<Wait> BringKey(HiddenPlace place)
    {
        var text = $"X{treasure!.Multiplier}";
        yield return Wait.For(times.BeforeMultiplier);
        multiplier.Text = text;
        if (flyingKey is null)
            yield break;

        flyingKey.Position = place.Button.Node.Position;
        flyingKey.Scale = new(1);
        flyingKey.Active = true;
        flyingKey.TweenPosition(multiplier.Node.Position, 1.Seconds());
        yield return Wait.For(flyingKey.TweenScale(0.4f, 1.Seconds()));
        flyingKey.Active = false;
    }

    private IEnumerable<Wait> Finish()
    {
        quickPlay.Node.Active = false;
        game.Controller.ClaimBonus();
        yield return Wait.For(2.Seconds());
        foreach (var wait in ShowResult(closes: wasAuto))
            yield return wait;
    }

    private IEnumerable<Wait> ShowResult(bool closes)
    {
        countdown?.Stop();
        game.Controller.ClaimBonus();
        canOpen = chest.Active = timer.Active = quickPlay.Node.Active = false;
        total.Text = Money.Format(treasure!.Total);
        end.Active = true;
        game.Sounds.Play("BonusKey");
        if (!closes)
            yield break;

        yield return Wait.For(2.Seconds());
        Close();
    }

    private void Close()
    {
        playing?.Stop();
        countdown?.Stop();
        Node.Active = false;
        game.Controller.StopBonusGame(treasure?.Total ?? 0);
    }

    private void ShowState()
    {
        turns.Text = Money.Format(treasure!.PicksLeft);
        multiplier.Text = $"X{treasure.Multiplier}";
    }

    private void Play(IEnumerable<Wait> steps)
    {
        playing?.Stop();
        playing = Start(steps);
    }

    /// <summary>Shows a prize as it was found, then multiplied, and only then the new sum, which would give it away.</summary>
    private IEnumerable<Wait> ShowPrize(HiddenPlace place, long prize, int multiplier, long sum)
    {
        yield return Wait.For(times.BeforePrize);
        place.ShowPrize(Money.Format(prize / multiplier));
        yield return Wait.For(0.25.Seconds());
        place.ShowPrize(Money.Format(prize));
        shown.IncreaseTo(sum, 0.4.Seconds());
    }
}

/// <summary>What the bonus games with keys do at different times.</summary>
/// <param name="AutoSeconds">In automatic play the game ends by itself after so long.</param>
/// <param name="BeforePrize">From the opening of a place until its prize appears.</param>
/// <param name="BeforeMultiplier">From the finding of a key until the multiplier grows.</param>
public sealed record TreasureTimes(int AutoSeconds, TimeSpan BeforePrize, TimeSpan BeforeMultiplier);
