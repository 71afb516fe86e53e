namespace HoaDang.Protocol;

/// <summary>Whether the server lets players use a feature or a game.</summary>
public enum FEATURE_STATUS
{
    None = 0,
    Open = 1,
    Close = 2,
    CommingSoon = 3,
}
