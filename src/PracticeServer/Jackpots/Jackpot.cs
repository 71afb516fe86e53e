namespace HoaDang.PracticeServers.Jackpots;

/// <summary>The jackpot of one room.</summary>
public sealed class Jackpot(JackpotTerms terms)
{
    // In thousandths of a coin, so that the share of a small bet isn't lost.
    private long fund = terms.Start * 1000;

    public JackpotTerms Terms => terms;

    /// <summary>What a hit would pay now.</summary>
    public long Value => fund / 1000;

    /// <summary>Adds the jackpot's share of a bet.</summary>
    public void Grow(long bet) => fund = checked(fund + (bet * terms.Share));

    /// <summary>Takes a share out of the jackpot for its winner. It never falls below what it begins with.</summary>
    /// <param name="percent">All of it, if nothing else is said.</param>
    public long Take(double percent = 100)
    {
        var value = (long)(Value * percent / 100);
        fund = Math.Max(fund - (value * 1000), (terms.Start * 1000) + (fund % 1000));
        return value;
    }

    internal void Restore(long value) => fund = Math.Max(value, terms.Start) * 1000;
}
