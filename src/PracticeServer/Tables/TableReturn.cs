namespace HoaDang.PracticeServers.Tables;

/// <summary>What the card table pays back of each bet, the jackpot included; the dice tables return 99 %.</summary>
public static class TableReturn
{
    public static double OfGodCard(int rounds, Random random)
    {
        var rules = TableRules.AgainstBanker;
        var jackpot = rules.Jackpot!;
        var (wins, hits, bets) = (0L, 0L, 0L);
        for (var i = 0; i < rounds; i++)
        {
            var cards = rules.Draw(random);
            var isHit = false;
            for (var side = 1; side <= rules.Sides; side++)
            {
                wins += rules.Wins(cards, side) ? 1 : 0;
                isHit |= jackpot.Hits(cards, side);
            }

            hits += isHit ? 1 : 0;
            bets += TableCrowd.Bets(rules, new(i, default, random.Next())).Sum(static bet => bet.Amount);
        }

        // What the bets add to the jackpot comes back with it, and what it begins with each time comes on top.
        return ((double)wins / rounds / rules.Sides * rules.Terms.PrizePercent / 100) + (jackpot.Share / 1000.0) + ((double)hits * jackpot.Start / bets);
    }
}
