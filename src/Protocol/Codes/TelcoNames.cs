namespace HoaDang.Protocol;

/// <summary>How the lists of card prices name the phone networks.</summary>
public static class TelcoNames
{
    public static string Of(TELCO_TYPE network) => network switch
    {
        TELCO_TYPE.VIETTEL => "VIETTEL",
        TELCO_TYPE.VINAPHONE => "VINAPHONE",
        TELCO_TYPE.MOBIFONE => "MOBIPHONE", // They spell it so.
        _ => "",
    };
}
