using HoaDang.Protocol.Slots;

namespace HoaDang.PracticeServers.Slots;

/// <summary>Turns the reels of one game and reads what they show.</summary>
public sealed class SlotMachine(SlotRules rules, Random random)
{
    private const int Rows = Payline.Cells / Payline.Reels;
    private const int LongestSearch = 20_000_000;

    // Plain arrays: a simulation turns the reels many million times.
    private readonly int[][] reels = [.. rules.Reels.Select(reel => reel.ToArray())];
    private readonly int[][] freeReels = [.. rules.FreeReels.Select(reel => reel.ToArray())];
    private readonly int[][] paths = [.. rules.PayTable.Lines.Select(line => line.Path.ToArray())];
    private readonly SymbolPrize?[] prizes = PrizesBySymbol(rules.PayTable);

    /// <param name="lines">The numbers of the played lines.</param>
    /// <param name="wilds">The cells on which wilds have stayed since earlier free spins.</param>
    public SpinOutcome Spin(int[] lines, bool isFree = false, params ReadOnlySpan<int> wilds)
    {
        var symbols = new int[Payline.Cells];
        for (var reel = 0; reel < Payline.Reels; reel++)
        {
            var strip = (isFree ? freeReels : reels)[reel];
            var stop = random.Next(strip.Length);
            for (var row = 0; row < Rows; row++)
                symbols[(row * Payline.Reels) + reel] = strip[(stop + row) % strip.Length];
        }

        foreach (var cell in wilds)
            symbols[cell - 1] = rules.PayTable.WildSymbol!.Value;
        return Read(symbols, lines, isFree);
    }

    /// <summary>Turns the reels until they show what is wanted, so that it is a result of the rules like any other.</summary>
    /// <exception cref="InvalidOperationException">These reels and lines can't show it.</exception>
    public SpinOutcome SpinUntil(Predicate<SpinOutcome> isWanted, int[] lines, bool isFree = false, params ReadOnlySpan<int> wilds)
    {
        for (var i = 0; i < LongestSearch; i++)
        {
            var outcome = Spin(lines, isFree, wilds);
            if (isWanted(outcome))
                return outcome;
        }

        throw new InvalidOperationException("The reels never show the wanted result; ask for another or play more lines.");
    }

    /// <summary>Tells what 15 cells pay on the played lines.</summary>
    public SpinOutcome Read(int[] symbols, int[] lines, bool isFree = false)
    {
        var table = rules.PayTable;
        var grown = isFree ? symbols : Grow(symbols);
        List<LineWin>? wins = null;
        var isJackpot = false;
        foreach (var line in lines)
        {
            if (Best(grown, paths[line - 1]) is not var (symbol, count, multiple))
                continue;

            isJackpot |= count == Payline.Reels && symbol == table.JackpotSymbol;
            (wins ??= []).Add(new(table.Lines[line - 1], symbol, count, multiple));
        }

        // A reel can show a sign twice; more than five count as five.
        var freeSigns = Math.Min(5, symbols.AsSpan().Count(table.FreeSymbol));
        var bonusSigns = Math.Min(5, symbols.AsSpan().Count(table.BonusSymbol));
        return new(
            symbols,
            lines,
            wins ?? (IReadOnlyList<LineWin>)[],
            isJackpot,
            freeSigns < 3 ? 0 : table.FreeSpins[freeSigns - 3],
            bonusSigns < 3 ? null : rules.Bonus.Draw(table.BonusMultipliers[bonusSigns - 3], table.BonusPlaces, random));
    }

    /// <summary>The symbols by which the lines pay.</summary>
    private int[] Grow(int[] symbols)
    {
        var grown = symbols;
        foreach (var reel in rules.PayTable.GrowingReels)
        {
            if (!rules.PayTable.HasWild(symbols, reel))
                continue;

            if (grown == symbols)
                grown = [.. symbols];
            for (var cell = reel - 1; cell < Payline.Cells; cell += Payline.Reels)
                grown[cell] = rules.PayTable.WildSymbol!.Value;
        }

        return grown;
    }

    /// <summary>The best row of equal symbols from the left. Wilds count as the others, or pay by themselves.</summary>
    private (int Symbol, int Count, int Multiple)? Best(int[] symbols, int[] path)
    {
        var wild = rules.PayTable.WildSymbol;
        var wilds = 0;
        while (wilds < Payline.Reels && symbols[path[wilds] - 1] == wild)
            wilds++;
        var own = Row(wild ?? 0, wilds);
        if (wilds == Payline.Reels)
            return own;

        var symbol = symbols[path[wilds] - 1];
        var count = wilds + 1;
        while (count < Payline.Reels && (symbols[path[count] - 1] == symbol || symbols[path[count] - 1] == wild))
            count++;
        var row = Row(symbol, count);
        return own?.Multiple > row?.Multiple ? own : row ?? own;
    }

    private (int Symbol, int Count, int Multiple)? Row(int symbol, int count) =>
        count >= 3 && prizes[symbol] is { } prize ? (symbol, count, prize.For(count)) : null;

    private static SymbolPrize?[] PrizesBySymbol(SlotPayTable table)
    {
        var symbols = table.Prizes.Select(prize => prize.Symbol).Append(table.FreeSymbol).Append(table.BonusSymbol);
        var prizes = new SymbolPrize?[symbols.Max() + 1];
        foreach (var prize in table.Prizes)
            prizes[prize.Symbol] = prize;
        return prizes;
    }
}
