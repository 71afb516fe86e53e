using System.Globalization;
using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Slots.Temple;

/// <summary>The bonus game of the second client: thirty tombs hide what the server has decided, and chests one of five gems.</summary>
public sealed class TempleBonus(Node root, SlotGame game) : View(root)
{
    /// <summary>From the showing of the spin until the tombs are seen.</summary>
    public static readonly TimeSpan Opening = 2.Seconds();

    private static readonly TimeSpan LongestWait = 13.Seconds();

    private readonly Node intro = root.Get("BonusStart");
    private readonly HiddenPlace[] graves = [.. root.Get("Graves").Children.Select(grave => new HiddenPlace(grave))];
    private readonly Node chest = root.Get("Chest");
    private readonly Button[] gems = [.. Enumerable.Range(0, 5).Select(i => root.Get<Button>($"Chest/{i}"))];
    private readonly Label turns = root.Get<Label>("TxtTurns");
    private readonly Label multiplier = root.Get<Label>("TxtMultiplier");
    private readonly Node end = root.Get("BonusResult");
    private readonly Label total = root.Get<Label>("BonusResult/TxtPrizeValue");

    private TreasureGame? treasure;
    private HiddenPlace? opened;
    private bool canOpen;
    private bool canChoose;
    private Routine? playing;

    protected override void OnCreated()
    {
        Node.Get<Button>("BonusStart/BtnStart").Clicked += Begin;
        Node.Get<Button>("BonusResult/BtnClose").Clicked += Close;
        foreach (var grave in graves)
        {
            grave.Button.Clicked += () =>
            {
                if (canOpen && !grave.IsOpen)
                    Open(grave);
            };
        }

        for (var i = 0; i < gems.Length; i++)
        {
            var gem = i;
            gems[i].Clicked += () =>
            {
                if (canChoose)
                    Play(Choose(gem));
            };
        }

        game.Controller.OnStartBonus += Show;
    }

    /// <summary>A short amount, to a thousandth: 12345 is "12.345K".</summary>
    private static string Short(long amount) => amount switch
    {
        >= 1_000_000 => string.Create(CultureInfo.InvariantCulture, $"{amount / 1_000_000m:0.###}M"),
        >= 10_000 => string.Create(CultureInfo.InvariantCulture, $"{amount / 1_000m:0.###}K"),
        _ => Money.Format(amount),
    };

    private void Show(SpinResult spin)
    {
        treasure = new(spin.Bonus, spin.StartBonus, game.Model.BetValue * game.Profile.AllLines.Count);
        foreach (var grave in graves)
            grave.Reset();
        ShowState();
        canOpen = canChoose = chest.Active = end.Active = false;
        Play(Intro());
    }

    /// <summary>Whoever doesn't begin in time gets the whole prize at once.</summary>
    private IEnumerable<Wait> Intro()
    {
        yield return Wait.For(Opening);
        intro.Active = Node.Active = true;
        Node.MoveToLast();
        game.Sounds.Play("start_bonus");
        yield return Wait.For(LongestWait);
        intro.Active = false;
        ShowResult();
        yield return Wait.For(3.Seconds());
        Close();
    }

    private void Begin()
    {
        playing?.Stop();
        intro.Active = false;
        canOpen = true;
    }

    private void Open(HiddenPlace grave)
    {
        canOpen = false;
        opened = grave;
        grave.Open($"{treasure!.Next}");
        switch (treasure.Next)
        {
            case Find.Coins:
                game.Sounds.Play("btn_click");
                TakePrize();
                break;
            case Find.Chest:
                game.Sounds.Play("bonus_bonus");
                Play(OpenChest());
                break;
            case Find.Key:
                game.Sounds.Play("bonus_lose");
                treasure.TakeKey();
                GoOn();
                break;
        }
    }

    private IEnumerable<Wait> OpenChest()
    {
        yield return Wait.For(1.Seconds());
        foreach (var gem in gems)
            gem.Node.Get("Glow").Active = gem.Node.Get("ImgPrize").Active = false;
        chest.Active = canChoose = true;
    }

    private IEnumerable<Wait> Choose(int chosen)
    {
        canChoose = false;
        var values = treasure!.GemsAround(chosen);
        for (var i = 0; i < gems.Length; i++)
        {
            gems[i].Node.Get<Label>("ImgPrize/TxtValue").Text = Short(values[i]);
            gems[i].Node.Get("ImgPrize").Active = true;
        }

        gems[chosen].Node.Get("Glow").Active = true;
        game.Sounds.Play("bonus_bonus");
        yield return Wait.For(1.Seconds());
        chest.Active = false;
        TakePrize();
    }

    private void TakePrize()
    {
        Start(ShowPrize(opened!, treasure!.TakePrize(), treasure.Multiplier));
        GoOn();
    }

    private void GoOn()
    {
        ShowState();
        if (treasure!.IsOver)
            Play(Finish());
        else
            canOpen = true;
    }

    private IEnumerable<Wait> Finish()
    {
        yield return Wait.For(2.Seconds());
        ShowResult();
    }

    private void ShowResult()
    {
        game.Controller.ClaimBonus();
        total.Text = Money.Format(treasure!.Total);
        end.Active = true;
        game.Sounds.Play("bonus_bonus");
    }

    private void Close()
    {
        playing?.Stop();
        Node.Active = false;
        game.Controller.StopBonusGame(treasure?.Total ?? 0);
    }

    private void ShowState()
    {
        turns.Text = Money.Format(treasure!.PicksLeft);
        multiplier.Text = $"{treasure.Multiplier}X";
    }

    private void Play(IEnumerable<Wait> steps)
    {
        playing?.Stop();
        playing = game.Controller.Start(steps); // This view is still hidden when the game is about to open.
    }

    /// <summary>Shows a prize as it was found, then multiplied.</summary>
    private static IEnumerable<Wait> ShowPrize(HiddenPlace grave, long prize, int multiplier)
    {
        grave.ShowPrize(Short(prize / multiplier));
        yield return Wait.For(0.8.Seconds());
        if (multiplier < 2)
            yield break;

        grave.HidePrize();
        yield return Wait.For(0.1.Seconds());
        grave.ShowPrize(Short(prize));
    }
}
