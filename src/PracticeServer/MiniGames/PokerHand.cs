using System.Numerics;
using HoaDang.Protocol;

namespace HoaDang.PracticeServers.MiniGames;

/// <summary>Five cards of mini poker.</summary>
public static class PokerHand
{
    private const int Jack = 9;
    private const int AceToFive = 0b1_0000_0000_1111;

    /// <param name="cards">Five different cards from 0 to 51.</param>
    public static HAND_TYPE Read(ReadOnlySpan<int> cards)
    {
        Span<int> counts = stackalloc int[13];
        var (ranks, suits, pairs) = (0, 0, 0);
        foreach (var card in cards)
        {
            counts[card % 13]++;
            ranks |= 1 << (card % 13);
            suits |= 1 << (card / 13);
        }

        foreach (var count in counts)
            pairs += count == 2 ? 1 : 0;
        var isFlush = BitOperations.IsPow2(suits);
        var isStraight = ranks == AceToFive || ranks >> BitOperations.TrailingZeroCount(ranks) == 0b1_1111;
        if (isStraight)
            return isFlush ? HAND_TYPE.THUNG_PHA_SANH : HAND_TYPE.SANH;
        if (isFlush)
            return HAND_TYPE.THUNG;
        if (counts.Contains(4))
            return HAND_TYPE.TU_QUY;
        if (counts.Contains(3))
            return pairs == 1 ? HAND_TYPE.CU_LU : HAND_TYPE.SAM_CO;
        if (pairs == 2)
            return HAND_TYPE.HAI_DOI;
        if (pairs == 1)
            return counts.IndexOf(2) >= Jack ? HAND_TYPE.DOI : HAND_TYPE.DOI_BE;
        return HAND_TYPE.BAI_CAO;
    }
}
