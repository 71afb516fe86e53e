/*
 * Checks the rules of the mini games by themselves, with no server, clock or client. Cards are
 * written by name and turned into numbers by the Cards helper, then handed to the hand reader or
 * to a game of high-low. The remaining tests look at the share that the games pay back and at the
 * lines of the mini slot.
 */
using HoaDang.PracticeServers.MiniGames;
using HoaDang.Protocol;
using HoaDang.Protocol.MiniGames;
using Xunit;

namespace HoaDang.PracticeServers.Tests.MiniGames;

public sealed class MiniGameRuleTests
{
    /// <summary>
    /// An ace may end a straight or begin one. A pair of jacks is DOI and a pair of tens DOI_BE, so
    /// the border lies between these two ranks.
    /// </summary>
    [Theory]
    [InlineData("5♠ 6♠ 7♠ 8♠ 9♠", HAND_TYPE.THUNG_PHA_SANH)]
    [InlineData("10♥ J♥ Q♥ K♥ A♥", HAND_TYPE.THUNG_PHA_SANH)]
    [InlineData("A♣ 2♣ 3♣ 4♣ 5♣", HAND_TYPE.THUNG_PHA_SANH)]
    [InlineData("J♠ J♣ J♦ J♥ 3♠", HAND_TYPE.TU_QUY)]
    [InlineData("K♠ 5♠ K♦ 5♣ K♥", HAND_TYPE.CU_LU)]
    [InlineData("3♥ 5♥ 8♥ J♥ K♥", HAND_TYPE.THUNG)]
    [InlineData("J♥ 7♠ 9♦ 8♣ 10♠", HAND_TYPE.SANH)]
    [InlineData("5♦ A♣ 3♣ 2♣ 4♣", HAND_TYPE.SANH)]
    [InlineData("K♦ A♣ 3♣ 2♣ Q♣", HAND_TYPE.BAI_CAO)] // An ace doesn't join both ends.
    [InlineData("8♠ 8♣ 8♥ K♥ 3♣", HAND_TYPE.SAM_CO)]
    [InlineData("J♠ J♦ 4♠ 4♥ A♣", HAND_TYPE.HAI_DOI)]
    [InlineData("J♠ J♥ 6♠ 3♦ 2♣", HAND_TYPE.DOI)]
    [InlineData("10♠ 10♥ 6♠ 3♦ A♣", HAND_TYPE.DOI_BE)]
    public void AHandIsTheBestThatItsCardsMake(string cards, HAND_TYPE expected) =>
        Assert.Equal(expected, PokerHand.Read([.. cards.Split(' ').Select(Cards.Number)]));

    [Fact]
    public void TheHousePaysBackWhatItShould()
    {
        // The share of the stakes that comes back, which leaves the house 2 to 5 percent. The
        // wheel below costs no stake, so its average is checked in coins.
        Assert.InRange(MiniGameReturns.OfMiniPoker(), 0.95, 0.98);
        Assert.InRange(MiniGameReturns.OfMiniSlot(2_000_000, new(1)), 0.95, 0.98);
        Assert.All([1, 2, 4, 7], guesses => Assert.InRange(MiniGameReturns.OfHiLo(guesses, 400_000, new(1)), 0.95, 0.98));
        Assert.InRange(WheelRules.AveragePrize, 40_000, 50_000);
    }

    /// <summary>
    /// With 2♠ and 8♠ dealt, 50 cards remain: 24 are higher, 50 / 24 = 2.08, and 23 are lower, 50 /
    /// 23 = 2.17. Where no card can win, as below a 2 or above an ace, the odds are 0.
    /// </summary>
    [Theory]
    [InlineData("8♠", 2.07f, 2.07f)] // 24 of 51 cards are higher, as many lower; the house keeps its share.
    [InlineData("2♠", 1.03f, 0)]
    [InlineData("A♠", 0, 1.03f)]
    [InlineData("2♠ 8♠", 2.08f, 2.17f)] // One lower card is gone, and from here on the odds are fair.
    public void HighLowQuotesWhatTheRestOfThePackAllows(string dealt, float up, float down)
    {
        var game = new HiLoGame { Id = 1, Room = 1, Prize = 1_000, Cards = [.. dealt.Split(' ').Select(Cards.Number)] };

        Assert.Equal((up, down), (game.OddsOf(up: true), game.OddsOf(up: false)));
    }

    [Fact]
    public void ACardOfTheSameRankIsNeitherHigherNorLower()
    {
        foreach (var up in new[] { true, false })
        {
            var game = new HiLoGame { Id = 1, Room = 1, Prize = 1_000, Cards = [Cards.Number("8♠")] };
            // Both guesses lose on the other 8, so the prize is gone either way.
            game.Guess(up, Cards.Number("8♥"));
            Assert.Equal(0, game.Prize);
        }
    }

    [Fact]
    public void EachLineOfTheMiniSlotIsItsOwn()
    {
        Assert.Equal(20, MiniSlotRules.Lines.Select(static line => string.Join(',', line)).Distinct().Count());
        int[] symbols = [4, 7, 4, 5, 4, 6, 5, 5, 5];
        Assert.Equal(
            ["3:5", "6:4", "17:5"],
            Enumerable.Range(1, 20).Where(line => MiniSlotReels.Read(symbols, line) > 0).Select(line => $"{line}:{MiniSlotReels.Read(symbols, line)}"));
    }
}
