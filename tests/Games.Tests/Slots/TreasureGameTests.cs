using HoaDang.Games.Slots;
using Xunit;

namespace HoaDang.Games.Tests.Slots;

public sealed class TreasureGameTests
{
    [Fact]
    public void KeysRaiseTheMultiplierAndCostNoPick()
    {
        var game = Game(multiplier: 1, (211, 500), (210, 0), (205, 3_000), (211, 400));

        Assert.Equal((Find.Coins, 500L), (game.Next, game.TakePrize()));
        Assert.Equal(Find.Key, game.Next);
        game.TakeKey();
        Assert.Equal((2, 9), (game.Multiplier, game.PicksLeft));
        Assert.Equal((Find.Chest, 1_500L), (game.Next, game.NextPlain));
        Assert.Equal(3_000, game.TakePrize());
        Assert.Equal((8, 3_500L, 3_900L, false), (game.PicksLeft, game.Shown, game.Total, game.IsOver));
    }

    [Theory]
    [InlineData(0, 1_500, "1500 1000 1000 1500 2000")]
    [InlineData(1, 2_000, "1000 2000 1500 1500 1000")]
    [InlineData(2, 1_500, "1000 1000 1500 1500 2000")]
    [InlineData(3, 1_000, "1000 1500 1500 1000 2000")]
    [InlineData(4, 1_500, "1000 1000 2000 1500 1500")]
    [InlineData(4, 700, "1000 1000 1500 1500 700")]
    public void TheOtherGemsShowWhatElseWasPossible(int chosen, int prize, string gems) =>
        Assert.Equal(gems, string.Join(' ', Game(multiplier: 2, (205, prize * 2)).GemsAround(chosen)));

    [Theory]
    [InlineData("211", 1)]
    [InlineData("211 210", 2)] // A key at the very end opens nothing more.
    [InlineData("211 211 211 211 211 211 211 211 211 211 211", 10)]
    public void TheGameIsOverWhenNothingIsLeft(string finds, int opened)
    {
        var game = Game(multiplier: 0, [.. finds.Split(' ').Select(kind => (int.Parse(kind), 100))]);

        var count = 0;
        for (; !game.IsOver; count++)
        {
            if (game.Next == Find.Key)
                game.TakeKey();
            else
                game.TakePrize();
        }

        Assert.Equal((opened, 1), (count, game.Multiplier));
    }

    private static TreasureGame Game(int multiplier, params (int Kind, int Prize)[] steps) =>
        new([.. steps.Select((step, i) => new BonusItem(i, step.Kind, 1, step.Prize))], multiplier, bet: 2_000);
}
