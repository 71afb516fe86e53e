namespace HoaDang.Protocol.MiniGames;

/// <summary>What mini poker costs and pays: the server pays by it, the client's help shows it.</summary>
public static class MiniPokerRules
{
    /// <summary>The stakes of rooms 1, 2 and 3.</summary>
    public static IReadOnlyList<long> Bets { get; } = [100, 1_000, 10_000];

    /// <summary>What the rooms' jackpots come to until the server has told them.</summary>
    public static IReadOnlyList<long> FirstJackpots { get; } = [10_000, 100_000, 1_000_000];

    /// <summary>A straight flush; it wins the room's jackpot.</summary>
    public const HAND_TYPE JackpotHand = HAND_TYPE.THUNG_PHA_SANH;

    /// <summary>What a hand pays, in stakes.</summary>
    public static int PrizeOf(HAND_TYPE hand) => hand switch
    {
        HAND_TYPE.TU_QUY => 150,
        HAND_TYPE.CU_LU => 50,
        HAND_TYPE.THUNG => 25,
        HAND_TYPE.SANH => 15,
        HAND_TYPE.SAM_CO => 8,
        HAND_TYPE.HAI_DOI => 5,
        HAND_TYPE.DOI => 2,
        _ => 0,
    };
}
