using HoaDang.Protocol;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Shop;

/// <summary>The phone cards of a player; stored with the balance.</summary>
internal sealed class CardShelf
{
    private const int Longest = 200;

    /// <summary>Newest first.</summary>
    public List<PhoneCard> Cards { get; set; } = [];

    public bool HasSent(string serial) => Cards.Exists(card => !card.WasBought && card.State != CardTask.FAIL && card.Serial == serial);

    public void Add(PhoneCard card)
    {
        Cards.AddNewest(card, Longest);
    }
}

/// <summary>A phone card that a player has sent or bought. Its number isn't kept.</summary>
internal sealed record PhoneCard(TELCO_TYPE Network, string Serial, int Value, DateTimeOffset Time)
{
    public CardTask State { get; set; }

    /// <summary>When a card that is being checked turns out good.</summary>
    public DateTimeOffset? CheckedAt { get; set; }

    /// <summary>What it brings.</summary>
    public long Coins { get; init; }

    public bool WasBought { get; init; }
}
