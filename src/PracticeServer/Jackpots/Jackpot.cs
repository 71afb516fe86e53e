namespace HoaDang.PracticeServers.Jackpots;

/// <summary>The jackpot of one room.</summary>
public sealed class Jackpot(JackpotTerms terms)
{
    private const long Coin = 1_000_000;

    // In millionths of a coin, so that the share of a small bet isn't lost.
    private long fund = terms.Start * Coin;

    public JackpotTerms Terms => terms;

    /// <summary>What a hit would pay now.</summary>
    public long Value => fund / Coin;

    /// <summary>Adds the jackpot's share of a bet.</summary>
    public void Grow(long bet) => fund = checked(fund + (bet * terms.Growth));

    /// <summary>Takes a share out of the jackpot for its winner. It never falls below what it begins with.</summary>
    /// <param name="percent">All of it, if nothing else is said.</param>
    public long Take(double percent = 100)
    {
        var value = (long)(Value * percent / 100);
        fund = Math.Max(fund - (value * Coin), (terms.Start * Coin) + (fund % Coin));
        return value;
    }

    internal void Restore(long value) => fund = Math.Max(value, terms.Start) * Coin;
}
