using System.Text.Json.Serialization;

namespace HoaDang.PracticeServers.Tables;

/// <summary>One bet of a round.</summary>
/// <param name="Player">The number of the player's account; 0 if it is one of the crowd.</param>
internal sealed record TableBet(string Name, int Player, int Side, long Amount, DateTimeOffset Time)
{
    /// <summary>The part that nobody on the other side has matched.</summary>
    [JsonIgnore]
    public long Refund { get; set; }

    /// <summary>Its share of the jackpot.</summary>
    [JsonIgnore]
    public long Jackpot { get; set; }
}
