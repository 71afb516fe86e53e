namespace HoaDang.Protocol;

/// <summary>The phone network of a prepaid card.</summary>
public enum TELCO_TYPE
{
    NONE = 0,
    VIETTEL = 1,
    VINAPHONE = 2,
    MOBIFONE = 3,
}
