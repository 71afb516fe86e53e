using System.Text.Json.Serialization;
using HoaDang.Protocol;

namespace HoaDang.PracticeServers.Accounts;

/// <summary>One line of a player's balance history.</summary>
/// <param name="Amount">What came in, or went out if negative.</param>
/// <param name="Balance">What the player had afterwards.</param>
/// <param name="Note">What it was about, such as a game's round or the other player. Without a reason it names the change itself.</param>
public sealed record BalanceChange(
    long Id, DateTimeOffset Time, GAME_CODE Game, TRANSACTION_TYPE Reason, long Amount, long Balance, string Note = "")
{
    /// <summary>Whether it happened in a game.</summary>
    [JsonIgnore]
    public bool IsPlay => Game != GAME_CODE.NONE;
}
