using HoaDang.Portal.Core;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Slots;

/// <summary>Celebrates great wins and jackpots, each tier in its own way.</summary>
public sealed class EffectView(Node root, SlotGame game) : View(root)
{
    private readonly GreatWin bigWin = new(root.Get("EffectSuper_Bigwin"), "TxtBigWin");
    private readonly GreatWin jackpot = new(root.Get("EffectJackpot"), "TxtJackpot");
    private Routine? showing;

    private ShowTimes Times => game.Profile.Show;

    protected override void OnCreated()
    {
        game.Spinner.OnStartSpin += HideAllEffect;
        game.Spinner.OnShowWin += show =>
        {
            if (show.Tier > WinTier.Plain)
                showing = Start(Show(show));
        };
    }

    private void HideAllEffect()
    {
        showing?.Stop();
        bigWin.Hide();
        jackpot.Hide();
    }

    private IEnumerable<Wait> Show(SpinShow show)
    {
        if (WildView.Grown(game, show).Any())
            yield return Wait.For(WildView.GrowTime); // It would be hidden.
        var effect = show.Tier == WinTier.Jackpot ? jackpot : bigWin;
        effect.Open(show.Tier);
        switch (show.Tier)
        {
            case WinTier.Jackpot:
                game.Sounds.PlaySoundJackpot();
                break;
            case WinTier.Big:
                game.Sounds.PlaySoundBigwin();
                break;
            default:
                game.Sounds.PlaySoundSuperwin();
                break;
        }

        yield return Wait.For(Times.GreatOpening);
        var prize = show.Result?.Prize ?? 0;
        effect.Count(Times.CountFrom(prize), prize, Times.CountUp);
        if (Times.CountUp > TimeSpan.Zero)
            game.Sounds.PlaySoundMoneyIncrease();
        yield return Wait.For(show.Tier switch
        {
            WinTier.Jackpot => Times.AfterJackpot,
            WinTier.Big => Times.AfterBig,
            _ => Times.AfterSuper,
        });
        effect.Hide();
        game.Spinner.ShowEffectDone(show.Spin);
    }

    private sealed class GreatWin(Node root, string sum)
    {
        private readonly RollingNumber amount = root.Get($"MoneyBg/{sum}").Add<RollingNumber>();

        public void Open(WinTier tier)
        {
            amount.SetToNull();
            foreach (var other in (WinTier[])[WinTier.Big, WinTier.Super, WinTier.Mega])
            {
                if (root.Find($"{other}") is { } part)
                    part.Active = tier == other;
            }

            root.Active = true;
        }

        public void Count(long from, long prize, TimeSpan time) => amount.IncreaseFromTo(from, prize, time);

        public void Hide() => root.Active = false;
    }
}
