namespace HoaDang.Protocol;

/// <summary>How a player logs in.</summary>
public enum LOGIN_TYPE
{
    /// <summary>By account name and password.</summary>
    NORMAL = 0,

    /// <summary>By the account that belongs to the device.</summary>
    QUICK = 1,

    FACEBOOK = 2,
}
