using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;

namespace HoaDang.Games.Slots;

/// <summary>The reels: start and stop them one after the other, and let winning symbols move.</summary>
public sealed class SpinView(Node root, SlotGame game, Func<bool> isX2Speed) : View(root)
{
    private const int Reels = 5;
    private const int Rows = 3;

    private readonly Reel[] reels = [.. Range(Reels).Select(reel => new Reel(root.Get($"Container/Column{reel}"), reel - 1))];
    private readonly SpinItem[] cells =
        [.. Range(Rows).SelectMany(row => Range(Reels).Select(reel => new SpinItem(root.Get($"Container/Column{reel}/PrimaryObj/{row}"))))];

    private readonly Node?[] waitingFrames = [.. Range(Reels).Select(reel => root.Find($"ColumnEffect{reel}"))];

    private Sprite[] symbols = [];
    private int dressedFor;
    private IReadOnlyList<int> idleLayout = [];
    private IReadOnlyList<int>? result;
    private Routine? spinning;

    /// <summary>How many times as quickly wins are shown now.</summary>
    public int ShowPace => game.Profile.Show.FollowsSpeed && isX2Speed() ? 2 : 1;

    private ReelTimes Times => game.Profile.Reels;

    /// <summary>Lets a cell's symbol move for a moment.</summary>
    /// <param name="cell">Counted from 1, row by row from the top.</param>
    /// <param name="least">For that long, if it isn't shorter than usual.</param>
    public void ShowEffectItem(int cell, TimeSpan least = default)
    {
        var usual = Times.CellWin / ShowPace;
        if (cell >= 1 && cell <= cells.Length)
            Start(cells[cell - 1].Win(least > usual ? least : usual));
    }

    public void StopEffectItems()
    {
        foreach (var cell in cells)
            cell.StopAnim();
    }

    /// <summary>Puts a symbol into a cell.</summary>
    /// <param name="cell">Counted from 1, row by row from the top.</param>
    public void SetItem(int cell, int symbol) => cells[cell - 1].Sprite = symbols[symbol - 1];

    protected override void OnCreated()
    {
        idleLayout = game.Profile.IdleLayouts[Random.Shared.Next(game.Profile.IdleLayouts.Count)];
        DressForRoom();
        game.Model.OnJoinGame += DressForRoom;
        game.Spinner.OnStartSpin += StartSpin;
        game.Spinner.OnResult += spin => result = spin.Symbols.Count > 0 ? spin.Symbols : idleLayout;
        game.Spinner.OnSpinLost += () => result = idleLayout;
    }

    private static IEnumerable<int> Range(int count) => Enumerable.Range(1, count);

    /// <summary>Takes the pictures of the symbols, which a game may have for each room.</summary>
    private void DressForRoom()
    {
        var room = game.Model.RoomId;
        if (room == dressedFor)
            return;

        dressedFor = room;
        var last = symbols;
        symbols = Load("symbols");
        if (!symbols.SequenceEqual(last))
            Show(idleLayout);
        var running = Load("turning");
        foreach (var reel in reels)
            reel.Symbols = running;

        Sprite[] Load(string kind) => [.. Range(game.Profile.Symbols)
            .Select(id => Stage.Sprites.Get($"{game.Profile.Package}:{kind}/{game.Profile.SymbolPicture(room, id)}"))];
    }

    private void StartSpin()
    {
        spinning?.Stop();
        result = null;
        StopEffectItems();
        TurnOffColumnEffect();
        game.Sounds.PlaySoundSpin();
        spinning = Start(Spin());
    }

    private IEnumerable<Wait> Spin()
    {
        var speed = isX2Speed() ? 2 : 1;
        var begin = Clock.Now;
        foreach (var reel in reels)
        {
            reel.Start(speed);
            yield return Wait.For(Times.StartGap / (Times.StartsSteadily ? 1 : speed));
        }

        // The reels look for the result at fixed times, so that a quick answer doesn't cut their turning short.
        var check = begin + (Times.StopCheck / speed);
        while (result is null || Clock.Now < check)
        {
            if (Clock.Now >= check)
                check += (Times.NextCheck ?? Times.StopCheck) / speed;
            yield return Wait.For(check - Clock.Now);
        }

        foreach (var wait in Stop(result))
            yield return wait;
        game.Sounds.StopSoundSpin();
        game.Spinner.ReelsStopped();
    }

    private IEnumerable<Wait> Stop(IReadOnlyList<int> layout)
    {
        Show(layout);
        var awaited = game.Profile.AwaitedSymbols.Select(symbol => (Symbol: symbol, Reel: Anticipation.Find(layout, symbol)))
            .Where(found => found.Reel is not null).ToList();
        var from = awaited.Min(found => found.Reel) ?? Reels + 1;
        for (var reel = 1; reel <= Reels; reel++)
        {
            game.Sounds.PlaySoundSpinStop();
            reels[reel - 1].Stop();
            GreetSpecials(layout, reel);
            if (reel >= from && reel < Reels)
                TurnOnColumnEffect(reel + 1);
            else
                TurnOffColumnEffect();
            MoveLanded(layout, awaited.Where(found => found.Reel <= reel).Select(found => found.Symbol), reel);

            yield return Wait.For(reel >= from ? Times.AwaitedStopGap : Times.StopGap);
        }

        yield return Wait.Until(() => reels[^1].IsStill);
    }

    /// <summary>Each special symbol that can still win sounds higher than the one before.</summary>
    private void GreetSpecials(IReadOnlyList<int> layout, int reel)
    {
        var rules = game.Profile.PayTable;
        var step = Math.Max(Anticipation.Step(layout, rules.FreeSymbol, reel), Anticipation.Step(layout, rules.BonusSymbol, reel));
        if (step > 0)
            game.Sounds.Play($"Get{step}SpecialItem");
    }

    private void MoveLanded(IReadOnlyList<int> layout, IEnumerable<int> awaited, int lastReel)
    {
        var kinds = awaited.Where(kind => lastReel < Reels || Anticipation.Wins(layout, kind)).ToList();
        for (var cell = 0; cell < cells.Length; cell++)
        {
            if (cell % Reels < lastReel && kinds.Contains(layout[cell]))
                ShowEffectItem(cell + 1, Times.AwaitedStopGap);
        }
    }

    private void Show(IReadOnlyList<int> layout)
    {
        for (var i = 0; i < cells.Length; i++)
            SetItem(i + 1, layout[i]);
    }

    /// <summary>Frames the reel that may bring one more special symbol.</summary>
    private void TurnOnColumnEffect(int reel)
    {
        TurnOffColumnEffect();
        waitingFrames[reel - 1]?.Active = true;
        game.Sounds.PlaySoundColumnEffect();
    }

    private void TurnOffColumnEffect()
    {
        foreach (var frame in waitingFrames)
            frame?.Active = false;
    }

    /// <summary>One symbol on the reels.</summary>
    private sealed class SpinItem(Node root)
    {
        private readonly Image symbol = root.Get<Image>("Symbol");
        private readonly Animator animator = root.Get<Animator>();
        private int wins;

        public Sprite Sprite
        {
            set => symbol.Sprite = value;
        }

        /// <summary>Moves the symbol; a later win takes over from an earlier one.</summary>
        public IEnumerable<Wait> Win(TimeSpan time)
        {
            var own = ++wins;
            animator.Play("Win");
            yield return Wait.For(time);
            if (own == wins)
                StopAnim();
        }

        public void StopAnim()
        {
            wins++;
            animator.Play("Idle");
        }
    }
}
