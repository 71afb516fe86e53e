using System.Text.Json.Serialization;
using HoaDang.Protocol.MiniGames;

namespace HoaDang.PracticeServers.MiniGames;

/// <summary>One game of high-low, played with one pack; it is stored with its player's balance until it is over.</summary>
public sealed class HiLoGame
{
    private const int Pack = 52;

    // The house earns at the first guess; all others are fair, so how long a player goes on changes nothing.
    private const double FirstShare = 0.975;

    // A prize of so many stakes doesn't grow any further.
    private const long LargestPrize = 10_000;

    public required long Id { get; init; }

    public required int Room { get; init; }

    /// <summary>In the order in which they were dealt.</summary>
    public List<int> Cards { get; init; } = [];

    /// <summary>What the player holds: the stake at first, nothing after a wrong guess.</summary>
    public required long Prize { get; set; }

    [JsonIgnore]
    public int Step => Cards.Count;

    [JsonIgnore]
    public bool HasJackpot => Prize > 0 && Cards.Count(HiLoRules.IsAce) == HiLoRules.JackpotAces;

    /// <summary>The factor of a right guess; 0 if no card can make it right.</summary>
    public float OddsOf(bool up)
    {
        if (Prize == 0)
            return 0;
        var last = HiLoRules.RankOf(Cards[^1]);
        var right = Pack / 13 * (up ? 12 - last : last);
        foreach (var card in Cards)
            right -= IsRight(last, card, up) ? 1 : 0;
        if (right == 0)
            return 0;

        var fair = (double)(Pack - Cards.Count) / right * (Step == 1 ? FirstShare : 1);
        var most = Math.Max(1, (double)LargestPrize * HiLoRules.Bets[Room - 1] / Prize);
        return (float)(Math.Floor(Math.Min(fair, most) * 100) / 100);
    }

    /// <summary>A card that isn't dealt yet.</summary>
    public int Draw(Random random)
    {
        int card;
        do
        {
            card = random.Next(Pack);
        }
        while (Cards.Contains(card));
        return card;
    }

    /// <summary>Deals the next card; one of the same rank is neither higher nor lower.</summary>
    public void Guess(bool up, int card)
    {
        Prize = IsRight(HiLoRules.RankOf(Cards[^1]), card, up) ? HiLoRules.PrizeAfter(Prize, OddsOf(up)) : 0;
        Cards.Add(card);
    }

    private static bool IsRight(int last, int card, bool up) => up ? HiLoRules.RankOf(card) > last : HiLoRules.RankOf(card) < last;
}
