using HoaDang.Games.Slots;
using Xunit;

namespace HoaDang.Games.Tests.Slots;

public sealed class BonusGameTests
{
    [Theory]
    [InlineData(1, 0)]
    [InlineData(4, 3)]
    [InlineData(20, 12)]
    public void BonusEndsWithTheWholeTotalWhateverItsLength(int items, int picks)
    {
        var game = new BonusGame([.. Enumerable.Range(0, items).Select(i => new BonusItem(i, 0, 2, i * 100))], signs: 3, targets: 12);

        var picked = 0;
        while (game.Pick() is not null)
            picked++;

        Assert.Equal(picks, picked);
        Assert.True(game.IsOver);
        Assert.Equal(items * (items - 1) * 50, game.Total);
    }

    [Theory]
    [InlineData(2, 1_500)]
    [InlineData(0, 3_000)]
    public void PickShowsThePrizeBeforeTheMultiplier(float multiplier, long shown)
    {
        var game = new BonusGame([new(1, 0, multiplier, 0), new(2, 0, multiplier, 3_000)], signs: 3, targets: 12);

        Assert.Equal(shown, game.Pick());
    }

    [Theory]
    [InlineData(3, 2, 3, 1)]
    [InlineData(4, 3, 2, 4)]
    [InlineData(5, 5, 4, 3)]
    public void OtherChoicesShowTheOtherMultipliers(int signs, float won, int first, int second) =>
        Assert.Equal([first, second], new BonusGame([new(1, 0, won, 0)], signs, targets: 12).OtherMultipliers);
}
