namespace HoaDang.Protocol;

/// <summary>The kinds of hand in mini poker; <see cref="THUNG_PHA_SANH"/> wins the jackpot.</summary>
public enum HAND_TYPE
{
    NONE = 0,
    TU_QUY = 3,
    CU_LU = 4,
    THUNG = 5,
    SANH = 6,
    SAM_CO = 7,
    HAI_DOI = 8,
    DOI = 9,
    DOI_BE = 10,
    BAI_CAO = 11,
    THUNG_PHA_SANH = 12,
    THUNG_PHA_SANH_DAI = 13,
}
