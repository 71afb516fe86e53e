/*
 * Runs the five reels of a slot game through one spin. The controller's OnStartSpin starts a
 * routine that sets the reels turning, waits until a result is stored, then stops them from left
 * to right and reports back with ReelsStopped. The result arrives through events and is shared
 * with the routine in a field, where null means no answer yet. Each reel has a still node with the
 * symbols and a turning node with a blurred strip, and a spin swaps which of them is active.
 */
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Portal.Slots;

/// <summary>The reels: start and stop them one after the other, and let winning symbols move.</summary>
public sealed class SpinView(Node root, SlotGame game, Func<bool> isX2Speed) : View(root)
{
    private const int Reels = 5;
    private const int Rows = 3;

    private readonly Node[] still = [.. Range(Reels).Select(reel => root.Get($"Container/Column{reel}/PrimaryObj"))];
    private readonly Node[] turning = [.. Range(Reels).Select(reel => root.Get($"Container/Column{reel}/SecondaryObj"))];
    /// <summary>
    /// Row by row, the order in which symbols arrive: index 6 is the second reel of the second row,
    /// as 6 / 5 = 1 and 6 % 5 = 1, both from 0.
    /// </summary>
    private readonly SpinItem[] cells =
        [.. Range(Rows).SelectMany(row => Range(Reels).Select(reel => new SpinItem(root.Get($"Container/Column{reel}/PrimaryObj/{row}"))))];

    /// <summary>
    /// A template may lack these frames; a null entry is then skipped.
    /// </summary>
    private readonly Node?[] waitingFrames = [.. Range(Reels).Select(reel => root.Find($"ColumnEffect{reel}"))];

    private IReadOnlyList<int> idleLayout = [];
    /// <summary>
    /// Set by the controller's events and read by the spin routine; null keeps the reels turning.
    /// </summary>
    private IReadOnlyList<int>? result;
    private Routine? spinning;
    private TimeSpan spinStart;

    private ReelTimes Times => game.Profile.Reels;

    /// <summary>Lets a cell's symbol move for a moment.</summary>
    /// <param name="cell">Counted from 1, row by row from the top.</param>
    public void ShowEffectItem(int cell)
    {
        // Numbers outside 1 to 15 are ignored.
        if (cell >= 1 && cell <= cells.Length)
            Start(cells[cell - 1].Win(Times.CellWin));
    }

    protected override void OnCreated()
    {
        var sprites = Range(game.Profile.Symbols).Select(id => Stage.Sprites.Get($"{game.Profile.Package}:symbols/{id}")).ToArray();
        var blurred = Range(game.Profile.Symbols).Select(id => Stage.Sprites.Get($"{game.Profile.Package}:turning/{id}")).ToArray();
        // The cells need their sprites before Show is called below, because SetItem looks them up
        // by symbol id.
        foreach (var cell in cells)
            cell.Sprites = sprites;
        for (var reel = 0; reel < Reels; reel++)
            turning[reel].Add(new TurningStrip(blurred, reel));

        idleLayout = game.Profile.IdleLayouts[Random.Shared.Next(game.Profile.IdleLayouts.Count)];
        Show(idleLayout);
        game.Controller.OnStartSpin += StartSpin;
        // A result without symbols, like a lost spin, lands on the idle layout, so the routine
        // always gets a full set of cells to show.
        game.Controller.OnResult += spin => result = spin.Symbols.Count > 0 ? spin.Symbols : idleLayout;
        game.Controller.OnSpinLost += () => result = idleLayout;
    }

    private static IEnumerable<int> Range(int count) => Enumerable.Range(1, count);

    private void StartSpin()
    {
        // An earlier routine must end first, or two would move the same reels. The old result is
        // cleared as well, since the new spin would otherwise stop on it.
        spinning?.Stop();
        result = null;
        spinStart = Clock.GameNow;
        foreach (var cell in cells)
            cell.StopAnim();
        TurnOffColumnEffect();
        game.Sounds.PlaySoundSpin();
        spinning = Start(Spin());
    }

    private IEnumerable<Wait> Spin()
    {
        // Read once, so a change of speed during a spin counts from the next one.
        var speed = isX2Speed() ? 2 : 1;
        var begin = Clock.Now;
        for (var reel = 0; reel < Reels; reel++)
        {
            still[reel].Get<Animator>().Play("Start");
            yield return Wait.For(Times.StartGap / speed);
            still[reel].Active = false;
            turning[reel].Active = true;
            turning[reel].Get<TurningStrip>().Speed = speed;
        }

        // The reels look for the result at fixed times, so that a quick answer doesn't cut their turning short.
        var check = begin + (Times.StopCheck / speed);
        // With checks 2 seconds apart at normal speed, a result after 0.5 seconds is used at 2,
        // and one after 2.5 seconds at 4. At double speed the checks are 1 second apart.
        while (result is null || Clock.Now < check)
        {
            if (Clock.Now >= check)
                check += Times.StopCheck / speed;
            // Patience is measured on GameNow, as spinStart is, while the checks use Now; the two
            // readings must not be mixed. The loop goes on after the timeout until some event has
            // stored a result.
            if (result is null && Clock.GameNow - spinStart > Times.Patience)
                game.Controller.SpinTimedOut();
            yield return Wait.For(check - Clock.Now);
        }

        foreach (var wait in Stop(result))
            yield return wait;
        game.Sounds.StopSoundSpin();
        game.Controller.ReelsStopped();
    }

    /// <summary>
    /// Stops the reels in order and slows down from the first reel at which an awaited symbol is
    /// found. If that is reel 3, reels 1 and 2 are followed by the short gap, and from reel 3 on
    /// the next reel is framed, the landed symbols move and the longer gap is used.
    /// </summary>
    private IEnumerable<Wait> Stop(IReadOnlyList<int> symbols)
    {
        // The symbols are set while the still nodes are hidden, so each reel shows its new ones
        // only when it lands.
        Show(symbols);
        var awaited = game.Profile.AwaitedSymbols.Select(symbol => (Symbol: symbol, Reel: Anticipation.Find(symbols, symbol)))
            .Where(found => found.Reel is not null).ToList();
        // The smallest of no reels is null, which gives 6, a number that no reel reaches.
        var from = awaited.Min(found => found.Reel) ?? Reels + 1;
        for (var reel = 1; reel <= Reels; reel++)
        {
            game.Sounds.PlaySoundSpinStop();
            turning[reel - 1].Active = false;
            still[reel - 1].Active = true;
            still[reel - 1].Get<Animator>().Play("Stop");
            if (reel >= from)
            {
                // After the last reel this asks for reel 6, which only turns the old frame off.
                TurnOnColumnEffect(reel + 1);
                if (reel < Reels)
                    MoveLanded(symbols, awaited.Where(found => found.Reel <= reel).Select(found => found.Symbol), reel);
            }

            // These gaps aren't divided by the speed, unlike those at the start.
            yield return Wait.For(reel >= from ? Times.AwaitedStopGap : Times.StopGap);
        }

        TurnOffColumnEffect();
    }

    private void MoveLanded(IReadOnlyList<int> symbols, IEnumerable<int> awaited, int lastReel)
    {
        var kinds = awaited.ToList();
        for (var cell = 0; cell < cells.Length; cell++)
        {
            // The remainder is the reel counted from 0. With three reels landed, index 7
            // (remainder 2) may move and index 8 (remainder 3) may not.
            if (cell % Reels < lastReel && kinds.Contains(symbols[cell]))
                ShowEffectItem(cell + 1);
        }
    }

    private void Show(IReadOnlyList<int> symbols)
    {
        for (var i = 0; i < cells.Length; i++)
            cells[i].SetItem(symbols[i]);
    }

    /// <summary>Frames the reel that may bring one more special symbol.</summary>
    private void TurnOnColumnEffect(int reel)
    {
        TurnOffColumnEffect();
        if (reel > Reels || waitingFrames[reel - 1] is not { } frame)
            return;

        frame.Active = true;
        game.Sounds.PlaySoundColumnEffect();
    }

    private void TurnOffColumnEffect()
    {
        foreach (var frame in waitingFrames)
        {
            if (frame is not null)
                frame.Active = false;
        }
    }

    /// <summary>One symbol on the reels.</summary>
    private sealed class SpinItem(Node root)
    {
        private readonly Image symbol = root.Get<Image>("Symbol");
        private readonly Animator animator = root.Get<Animator>();
        /// <summary>
        /// Stamp of the latest win or stop. A win that wakes to find another number leaves the
        /// animation alone.
        /// </summary>
        private int wins;

        public Sprite[] Sprites { get; set; } = [];

        /// <summary>
        /// Symbol ids count from 1 and the sprites from 0.
        /// </summary>
        public void SetItem(int id) => symbol.Sprite = Sprites[id - 1];

        /// <summary>Moves the symbol; a later win takes over from an earlier one.</summary>
        public IEnumerable<Wait> Win(TimeSpan time)
        {
            // If a second win starts while the first waits, the first holds 1 and finds 2, so only
            // the second goes back to idle.
            var own = ++wins;
            animator.Play("Win");
            yield return Wait.For(time);
            if (own == wins)
                StopAnim();
        }

        public void StopAnim()
        {
            // Makes a win that is still waiting out of date, so it can't cut into a later
            // animation.
            wins++;
            animator.Play("Idle");
        }
    }
}
