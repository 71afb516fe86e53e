/*
 * Numbers a card as suit times 13 plus rank, counted from the 2: "10♥" is 3 * 13 + 8 = 47.
 */
namespace HoaDang.PracticeServers.Tests.MiniGames;

/// <summary>Cards by the names that players read.</summary>
internal static class Cards
{
    private static readonly string[] Ranks = ["2", "3", "4", "5", "6", "7", "8", "9", "10", "J", "Q", "K", "A"];

    public static int Number(string name) => ("♠♣♦♥".IndexOf(name[^1], StringComparison.Ordinal) * 13) + Array.IndexOf(Ranks, name[..^1]);
}
