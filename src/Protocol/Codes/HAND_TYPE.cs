namespace HoaDang.Protocol;

/// <summary>The kinds of hand in mini poker; <see cref="THUNG_PHA_SANH"/> wins the jackpot.</summary>
public enum HAND_TYPE
{
    NONE = 0,
    TU_QUY = 3, // four of a kind
    CU_LU = 4, // full house
    THUNG = 5, // flush
    SANH = 6, // straight
    SAM_CO = 7, // three of a kind
    HAI_DOI = 8, // two pairs
    DOI = 9, // a pair that pays
    DOI_BE = 10, // a smaller pair
    BAI_CAO = 11, // high card
    THUNG_PHA_SANH = 12, // straight flush
    THUNG_PHA_SANH_DAI = 13, // straight flush up to the ace
}
