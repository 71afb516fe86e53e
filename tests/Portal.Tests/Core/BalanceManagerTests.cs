using HoaDang.Portal.Core;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Portal.Tests.Core;

public sealed class BalanceManagerTests
{
    private readonly UserSession session = new(new ManualClock());
    private readonly BalanceManager wallet;
    private readonly List<long> shown = [];

    public BalanceManagerTests()
    {
        session.SetGold(1_000);
        wallet = new(session);
        wallet.ResetFromSession();
        wallet.Shown.Changed += () => shown.Add(wallet.Shown.Value);
    }

    [Fact]
    public void AWinIsShownOnlyAfterTheReelsHaveStopped()
    {
        wallet.PushBalance("Cowboy", bet: 100, gold: 1_200);
        Assert.Equal((1_200, 900), (session.Gold, wallet.Displayed));

        wallet.TakeBalance("Cowboy");
        Assert.Equal(1_200, wallet.Displayed);
        Assert.Equal([900, 1_200], shown);
    }

    [Fact]
    public void ASecondResultOfTheSameGameSettlesTheFirst()
    {
        wallet.PushBalance("Cowboy", bet: 100, gold: 1_200);
        wallet.PushBalance("Cowboy", bet: 100, gold: 6_100);

        Assert.Equal(1_100, wallet.Displayed);
        Assert.Equal([900, 1_200, 1_100], shown);
        wallet.TakeBalance("Cowboy");
        Assert.Equal(6_100, wallet.Displayed);
    }

    [Fact]
    public void GamesHoldTheirWinsBackApart()
    {
        wallet.PushBalance("Cowboy", bet: 100, gold: 1_200);
        wallet.PushBalance("MiniPoker", bet: 10, gold: 1_240);
        wallet.TakeBalance("Cowboy");
        Assert.Equal(1_190, wallet.Displayed);

        wallet.TakeBalance("MiniPoker");
        Assert.Equal(1_240, wallet.Displayed);
    }

    [Fact]
    public void APlainChangeShowsAtOnceWhileAWinIsHeldBack()
    {
        wallet.PushBalance("Cowboy", bet: 100, gold: 1_200);
        wallet.UpdateWallet(700);

        Assert.Equal(400, wallet.Displayed);
    }

    [Fact]
    public void DiceResultsShowTogetherWhenTheRoundIsOver()
    {
        wallet.SetBalance(900);
        wallet.SetBalance(1_500);
        Assert.Equal(1_000, wallet.Displayed);

        wallet.RefreshCache();
        Assert.Equal([1_500], shown);
    }

    [Fact]
    public void ASettledSlotDoesNotBetrayAHiddenDiceResult()
    {
        wallet.SetBalance(5_000);
        wallet.PushBalance("Cowboy", bet: 100, gold: 4_900);
        wallet.TakeBalance("Cowboy");

        Assert.Equal(900, wallet.Displayed);
    }

    [Fact]
    public void ANegativeBalanceIsNeverShownAndMendsItself()
    {
        wallet.PushBalance("Cowboy", bet: 1_500, gold: 400);
        Assert.Empty(shown);

        wallet.TakeBalance("Cowboy");
        Assert.Equal([400], shown);
    }

    [Fact]
    public void WhatTheServerTellsByItselfShowsAtOnceUnlessItMayGiveAResultAway()
    {
        wallet.HearBalance(1_500);
        Assert.Equal(1_500, wallet.Displayed);

        wallet.AwaitResult("Cowboy");
        wallet.HearBalance(4_400);
        wallet.PushBalance("Cowboy", bet: 100, gold: 4_400);
        Assert.Equal(1_400, wallet.Displayed);

        wallet.TakeBalance("Cowboy");
        Assert.Equal([1_500, 1_400, 4_400], shown);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void CoinsForWhoHasLostHisComeWithTheirWordWhenHeHasSeenIt(bool isToldFirst)
    {
        wallet.AwaitResult("Cowboy");
        var words = 0;
        if (isToldFirst)
            Give();
        wallet.PushBalance("Cowboy", bet: 1_000, gold: isToldFirst ? 5_000 : 0);
        if (!isToldFirst)
            Give();
        Assert.Equal((0, 0), (wallet.Displayed, words));

        wallet.TakeBalance("Cowboy");
        Assert.Equal((5_000, 1), (wallet.Displayed, words));
        wallet.TakeBalance("Cowboy");
        Assert.Equal(1, words);

        void Give() => wallet.HearBalance(5_000, () => words++);
    }

    /// <summary>The bar stands where the word may come, and has to. Once all was seen, so was every coin.</summary>
    /// <param name="evening">A game's bet "A?", its result "A=" and its end "A."; a bet in a round "R~"; a new login "L"; the word "!".</param>
    [Theory]
    [InlineData("| !")]
    [InlineData("A? ! A= | A.")]
    [InlineData("A? A= ! | A.")]
    [InlineData("A? ! B? B= B. A= | A.")]
    [InlineData("A? ! B? A= | A. B= B.")]
    [InlineData("A? B? ! A= A. A? B= | B. B? A= A. B= B.")] // Both play by themselves.
    [InlineData("A? B= ! | L")]
    [InlineData("R~ | !")]
    [InlineData("R~ A? ! A= | A. R.")]
    [InlineData("R~ A? L ! A= A. | R.")]
    public void AWordThatMayGiveResultsAwayWaitsForThoseAndNoOthers(string evening)
    {
        var (words, due) = (0, false);
        foreach (var step in evening.Split(' '))
        {
            var game = step[..1];
            switch (step[^1])
            {
                case '|':
                    Assert.Equal(0, words);
                    due = true;
                    continue;
                case '?':
                    wallet.AwaitResult(game);
                    break;
                case '=':
                    wallet.PushBalance(game, bet: 10, session.Gold + 20);
                    break;
                case '.':
                    wallet.TakeBalance(game);
                    break;
                case '~':
                    wallet.AwaitRound(game);
                    break;
                case 'L':
                    wallet.ResetFromSession();
                    break;
                default:
                    wallet.HearBalance(session.Gold + 500, () => words++);
                    break;
            }

            Assert.Equal(due ? 1 : 0, words);
        }

        Assert.Equal(session.Gold, wallet.Displayed);
    }

    [Fact]
    public void ASpinWithoutResultHidesNothingForLong()
    {
        wallet.AwaitResult("Cowboy");
        wallet.HearBalance(1_500);
        wallet.TakeBalance("Cowboy");

        Assert.Equal(1_500, wallet.Displayed);
    }

    [Fact]
    public void WhatChangedWhileAGameWasOpenIsPartOfTheNextBalance()
    {
        session.SetGold(1_500);
        wallet.UpdateWallet(1_400);

        Assert.Equal([1_400], shown);
    }

    [Fact]
    public void ANewLoginShowsTheWholeBalance()
    {
        wallet.PushBalance("Cowboy", bet: 100, gold: 1_200);
        wallet.ResetFromSession();
        wallet.PushBalance("MiniPoker", bet: 0, gold: 1_200);
        wallet.TakeBalance("Cowboy");

        Assert.Equal(1_200, wallet.Displayed);
    }

    [Fact]
    public void WhatComesWhileGamesPlayByThemselvesIsShownWithTheNextResult()
    {
        wallet.AwaitResult("Cowboy");
        wallet.AwaitResult("Oracle");
        wallet.HearBalance(6_000); // A transfer.
        wallet.PushBalance("Cowboy", bet: 100, gold: 5_900);
        wallet.AwaitResult("Cowboy");
        wallet.TakeBalance("Cowboy");
        Assert.Equal(5_900, wallet.Displayed);

        wallet.PushBalance("Oracle", bet: 100, gold: 5_800);
        wallet.TakeBalance("Oracle");
        Assert.Equal((5_800, 5_800), (session.Gold, wallet.Displayed));
    }
}
