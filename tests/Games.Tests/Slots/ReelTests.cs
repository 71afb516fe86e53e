using HoaDang.Games.Slots;
using HoaDang.Protocol.Slots;
using Xunit;

namespace HoaDang.Games.Tests.Slots;

public sealed class ReelTests
{
    [Theory]
    [InlineData("0 1", 2)]
    [InlineData("2 8", 4)]
    [InlineData("0 4", null)]
    [InlineData("1 6", null)]
    [InlineData("1 4 5", null)]
    [InlineData("0 5 11", 1)]
    [InlineData("7", null)]
    public void ReelsWaitFromTheSecondSpecialSymbolOn(string cells, int? reel)
    {
        var symbols = Enumerable.Repeat(9, 15).ToArray();
        foreach (var cell in cells.Split(' '))
            symbols[int.Parse(cell, null)] = 3;

        Assert.Equal(reel, Anticipation.Find(symbols, awaited: 3));
    }

    [Theory]
    [InlineData("0 6 12", "1 2 3 0 0")]
    [InlineData("0 5 9", "2 0 0 0 3")]
    [InlineData("2 4", "0 0 1 0 0")]
    [InlineData("3 4", "0 0 0 0 0")]
    public void SpecialSymbolsAreGreetedWhileTheyCanWin(string cells, string steps)
    {
        var symbols = Enumerable.Repeat(9, 15).ToArray();
        foreach (var cell in cells.Split(' '))
            symbols[int.Parse(cell, null)] = 3;

        Assert.Equal(steps, string.Join(' ', Enumerable.Range(1, 5).Select(reel => Anticipation.Step(symbols, special: 3, reel))));
    }

    [Theory]
    [InlineData(1, "6 7 8 9 10")]
    [InlineData(4, "11 7 3 9 15")]
    [InlineData(8, "1 2 8 14 15")]
    [InlineData(15, "11 7 13 9 15")]
    [InlineData(22, "6 2 13 4 10")]
    public void LineRunsThroughOneCellOfEachReel(int number, string cells) =>
        Assert.Equal(cells, string.Join(' ', Paylines.Cowboy[number - 1].Path));
}
