using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Slots;

/// <summary>Shows what a spin has won: all winning lines at once, then each with its symbols moving.</summary>
public sealed class NormalView(Node root, SlotGame game, SpinView reels) : View(root)
{
    private static readonly TimeSpan Breath = 0.1.Seconds();

    private readonly Label session = root.Get<Label>("MainBg/TxtSession");
    private readonly DrawLine lines = new(root.Get("DrawLine"), game);
    private Routine? showing;

    private ShowTimes Times => game.Profile.Show;

    /// <summary>Nobody waits for each line to be shown by itself. A jackpot ends automatic play.</summary>
    private bool Hastens(SpinShow show) => (game.Controller.IsAutoSpin && show.Tier != WinTier.Jackpot)
        || (Times.HastensToFeatures && (game.Controller.IsFreeSpining || game.Controller.CanPlayFree || game.Controller.CanPlayBonus));

    protected override void OnCreated()
    {
        session.Text = "";
        game.Spinner.OnStartSpin += () =>
        {
            showing?.Stop();
            lines.HideAllLine();
            session.Text = "#";
        };
        game.Spinner.OnResult += result => session.Text = $"#{result.SpinId}";
        game.Spinner.OnShowWin += show => showing = Start(Show(show));
    }

    private IEnumerable<Wait> Show(SpinShow show)
    {
        var won = show.Result?.PrizeLines ?? [];
        var hastens = Hastens(show);
        if (!hastens && WildView.Grown(game, show).Any())
            yield return Wait.For(WildView.GrowTime);
        foreach (var line in won)
            lines.ShowLine(line.LineID);
        MoveSpecials(show.Result, hastens ? Times.AutoLines : Times.AllLines / reels.ShowPace);
        if (show.Result?.Prize > 0)
            game.Sounds.PlaySoundSpinWin();

        if (hastens)
        {
            foreach (var cell in won.SelectMany(line => line.Items).Distinct())
                reels.ShowEffectItem(cell);
            yield return Wait.For(Times.AutoLines);
            if (!Times.KeepsAutoLines)
            {
                lines.HideAllLine();
                yield return Wait.For(Breath);
            }
        }
        else
        {
            yield return Wait.For(Times.AllLines / reels.ShowPace);
            lines.HideAllLine();
            foreach (var line in won)
            {
                lines.ShowLine(line.LineID);
                reels.StopEffectItems();
                foreach (var cell in line.Items)
                    reels.ShowEffectItem(cell);
                yield return Wait.For(Times.EachLine / reels.ShowPace);
                lines.HideLine(line.LineID);
            }
        }

        // A great win has its own showing, which reports when it is over.
        if (show.Tier > WinTier.Plain)
            yield break;

        MoveSpecials(show.Result, Times.BeforeFeature ?? Times.AfterPlain);
        yield return Wait.For(Times.AfterPlain);
        if (Times.KeepsAutoLines)
            lines.HideAllLine();
        game.Spinner.ShowEffectDone(show.Spin);
    }

    /// <summary>Lets the signs move that have opened a bonus game or free spins.</summary>
    private void MoveSpecials(SpinResult? result, TimeSpan time)
    {
        var rules = game.Profile.PayTable;
        for (var cell = 1; cell <= result?.Symbols.Count; cell++)
        {
            var symbol = result.Symbols[cell - 1];
            if ((symbol == rules.BonusSymbol && result.Bonus.Count > 0) || (symbol == rules.FreeSymbol && result.IsFreespin))
                reels.ShowEffectItem(cell, time);
        }
    }
}
