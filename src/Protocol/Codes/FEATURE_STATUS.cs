namespace HoaDang.Protocol;

/// <summary>Whether the server lets players use a feature or a game.</summary>
public enum FEATURE_STATUS
{
    None = 0, // the server says nothing of it, so it isn't open
    Open = 1,
    Close = 2,
    CommingSoon = 3, // shown, but not open yet
}
