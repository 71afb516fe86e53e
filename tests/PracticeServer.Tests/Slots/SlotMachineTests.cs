using HoaDang.PracticeServers.Slots;
using HoaDang.Protocol;
using HoaDang.Protocol.Slots;
using Xunit;

namespace HoaDang.PracticeServers.Tests.Slots;

public sealed class SlotMachineTests
{
    private static readonly SlotMachine Machine = new(SlotRulebook.Cowboy, new Random(1));

    public static TheoryData<GAME_CODE> Games => [.. SlotRulebook.All.Select(rules => rules.PayTable.Game)];

    [Theory]
    [InlineData("7 8 9 10 11  4 4 4 5 4  11 10 9 8 7", 1, "1:4x3")]
    [InlineData("7 8 9 10 11  4 4 4 4 5  11 10 9 8 7", 1, "1:4x4")]
    [InlineData("7 8 9 10 11  5 4 4 4 4  11 10 9 8 7", 25, "")] // Not from the left.
    [InlineData("7 7 7 10 11  4 4 4 4 4  11 10 9 8 7", 2, "1:4x5 2:7x3")]
    [InlineData("7 7 7 10 11  4 4 4 4 4  11 10 9 8 7", 1, "1:4x5")]
    [InlineData("9 8 6 8 9  10 6 7 6 10  6 11 4 11 6", 25, "4:6x5")] // Drawn from the right, paid from the left.
    [InlineData("7 8 9 10 11  2 2 2 4 5  11 10 9 8 7", 25, "")] // The free sign pays no line.
    public void LinesPayEqualSymbolsFromTheLeft(string symbols, int lines, string expected)
    {
        var outcome = Read(symbols, lines);

        Assert.Equal(expected, string.Join(' ', outcome.Wins.Select(win => $"{win.Line.Number}:{win.Symbol}x{win.Count}")));
        Assert.False(outcome.IsJackpot);
    }

    [Theory]
    [InlineData("7 6 7 6 7  4 1 4 6 5  6 7 6 7 6", "4x3")]
    [InlineData("7 6 7 6 7  1 4 1 4 1  6 7 6 7 6", "4x5")]
    [InlineData("7 6 7 6 7  1 1 1 7 5  6 7 6 7 6", "1x3")] // Three mermaids pay more than four shells.
    [InlineData("7 6 7 6 7  1 1 1 7 7  6 7 6 7 6", "7x5")]
    [InlineData("7 6 7 6 7  1 1 2 4 5  6 7 6 7 6", "")] // They don't stand for signs.
    [InlineData("7 6 7 6 7  1 1 1 1 1  6 7 6 7 6", "1x5")]
    public void WildsStandForWhatPaysBest(string symbols, string expected)
    {
        var machine = new SlotMachine(SlotRulebook.Cowboy with { PayTable = SlotPayTables.Star }, new Random(1));

        var outcome = machine.Read(Cells(symbols), [1]);

        Assert.Equal(expected, string.Join(' ', outcome.Wins.Select(win => $"{win.Symbol}x{win.Count}")));
        Assert.Equal(expected == "1x5", outcome.IsJackpot);
    }

    [Theory]
    [InlineData("7 8 9 10 5  4 6 4 4 8  9 1 10 6 7", false, "4x4")]
    [InlineData("7 8 9 10 5  4 6 4 4 8  9 1 10 6 7", true, "")] // In free spins it stays instead.
    [InlineData("1 8 9 10 5  4 4 7 4 8  9 6 10 6 7", false, "")] // Not on the first reel.
    [InlineData("7 1 9 10 5  1 6 1 4 1  9 8 10 1 7", false, "1x5")]
    public void WildsGrowOverTheMiddleReels(string symbols, bool isFree, string expected)
    {
        var machine = new SlotMachine(SlotRulebook.Farm, new Random(1));

        var outcome = machine.Read(Cells(symbols), [1], isFree);

        Assert.Equal(expected, string.Join(' ', outcome.Wins.Select(win => $"{win.Symbol}x{win.Count}")));
        Assert.Equal(Cells(symbols), outcome.Symbols);
    }

    [Fact]
    public void FiveGeniesOnAPlayedLineWinTheJackpot()
    {
        const string genies = "7 8 9 10 11  11 10 9 8 7  1 1 1 1 1";

        Assert.True(Read(genies, 3).IsJackpot);
        Assert.False(Read(genies, 2).IsJackpot);
    }

    [Theory]
    [InlineData("2 3 4 5 6  7 2 3 8 9  10 11 4 5 6", 0, false)]
    [InlineData("2 4 4 5 6  7 2 8 8 9  10 11 2 5 6", 8, false)]
    [InlineData("2 4 4 5 2  7 2 8 2 9  10 11 2 5 6", 20, false)]
    [InlineData("2 2 2 4 2  7 2 2 8 9  10 11 4 5 6", 20, false)]
    [InlineData("3 4 4 5 6  7 3 8 8 9  10 11 3 5 6", 0, true)]
    public void ThreeSignsAnywhereOpenAFeature(string symbols, int freeSpins, bool opensBonus)
    {
        var outcome = Read(symbols, lines: 1);

        Assert.Equal(freeSpins, outcome.FreeSpins);
        Assert.Equal(opensBonus, outcome.Bonus is not null);
    }

    // Whoever changes the rules sees the new figures with slot-return of the benchmark program.
    [Theory]
    [MemberData(nameof(Games))]
    public void EachGamePaysBackItsShareAndOftenHasSomethingToGive(GAME_CODE game)
    {
        var rules = SlotRulebook.All.Single(rules => rules.PayTable.Game == game);
        var simulation = new SlotSimulation(rules, seed: 2);

        simulation.Run(5_000_000);

        Assert.InRange(simulation.Return, 0.95, 0.96);
        Assert.InRange(simulation.HitRate, 0.30, 0.55);
        Assert.InRange(simulation.SpinsPerFreeSeries, 90, 150);
        Assert.InRange(simulation.SpinsPerBonus, 90, 150);
        if (rules.Meter is not null)
            Assert.InRange(simulation.SpinsPerFullMeter, 150, 300);
    }

    private static SpinOutcome Read(string symbols, int lines) => Machine.Read(Cells(symbols), [.. Enumerable.Range(1, lines)]);

    private static int[] Cells(string symbols) => [.. symbols.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)];
}
