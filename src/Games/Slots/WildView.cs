using HoaDang.Protocol.Slots;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Timing;

namespace HoaDang.Games.Slots;

/// <summary>Lets wilds grow over their reels, and keeps them on their cells through free spins.</summary>
public sealed class WildView(Node root, SlotGame game, SpinView reels) : View(root)
{
    /// <summary>Before the lines are shown.</summary>
    public static readonly TimeSpan GrowTime = 1.Seconds();

    private static readonly TimeSpan UntilCovered = 0.3.Seconds();
    private static readonly TimeSpan ShownTime = 1.2.Seconds();

    private readonly Dictionary<int, Node> tall = game.Profile.PayTable.GrowingReels.ToDictionary(reel => reel, reel => root.Get($"ExpandWild/ExpandWild{reel}"));
    private readonly Node[] staying = [.. root.Get("StickyWild").Children];
    private Routine? growing;

    /// <summary>The reels over which a wild of this spin grows.</summary>
    public static IEnumerable<int> Grown(SlotGame game, SpinShow show)
    {
        var rules = game.Profile.PayTable;
        return show.Result is { } result && !game.Controller.IsFreeSpining
            ? rules.GrowingReels.Where(reel => rules.HasWild(result.Symbols, reel))
            : [];
    }

    protected override void OnCreated()
    {
        game.Spinner.OnStartSpin += HideTall;
        game.Spinner.OnShowWin += Show;
        game.Controller.OnFreeSpinsEnded += (_, _) => Stay(_ => false);
    }

    private void Show(SpinShow show)
    {
        var wild = game.Profile.PayTable.WildSymbol;
        if (game.Controller.IsFreeSpining && show.Result is { Symbols: { Count: > 0 } symbols })
            Stay(cell => staying[cell].Active || symbols[cell] == wild);

        int[] grown = [.. Grown(game, show)];
        if (grown.Length > 0)
            growing = Start(Grow(grown, show.Result!.Symbols));
    }

    private IEnumerable<Wait> Grow(int[] grown, IReadOnlyList<int> symbols)
    {
        var rules = game.Profile.PayTable;
        game.Sounds.PlaySoundSpinWin();
        var cells = Enumerable.Range(1, symbols.Count).Where(cell => grown.Contains(Payline.ReelOf(cell) + 1)).ToList();
        foreach (var reel in cells.GroupBy(Payline.ReelOf))
        {
            var wild = tall[reel.Key + 1];
            var row = Payline.RowOf(reel.First(cell => symbols[cell - 1] == rules.WildSymbol));
            wild.Active = true;
            wild.Get<Animator>().Play($"Grow{row + 1}");
        }

        yield return Wait.For(UntilCovered);
        foreach (var cell in cells)
            reels.SetItem(cell, rules.WildSymbol!.Value);
        yield return Wait.For(ShownTime);
        HideTall();
    }

    private void HideTall()
    {
        growing?.Stop();
        foreach (var wild in tall.Values)
            wild.Active = false;
    }

    private void Stay(Func<int, bool> stays)
    {
        for (var cell = 0; cell < staying.Length; cell++)
            staying[cell].Active = stays(cell);
    }
}
