using System.Text.Json.Serialization;

namespace HoaDang.Protocol.Records;

/// <summary>A player's account as the hub server reports it.</summary>
public sealed record UserProperties
{
    [JsonRequired]
    public int AccountId { get; init; }

    /// <summary>That of the login. Accounts without a password have none, or one that begins with "Fast_" or "FB_".</summary>
    public string Username { get; init; } = "";

    /// <summary>The name that others see.</summary>
    public string NickName { get; init; } = "";

    public int MerchantId { get; init; }
    public string DeviceId { get; init; } = "";
    public string RemoteIp { get; init; } = "";
    public int PlatformId { get; init; }
    public long GoldBalance { get; init; }
    public long DiamondBalance { get; init; }

    /// <summary>The coins held in the safe box.</summary>
    public long Stock { get; init; }

    /// <summary>Whether the phone number is confirmed.</summary>
    public bool IsValidate { get; init; }

    public string PhoneNumber { get; init; } = "";
    public DateTime RegisterDate { get; init; }

#pragma warning disable RS0030 // Without a word from the server, a player has logged in just now; a record is read without a clock.
    public DateTime LastLoginTime { get; init; } = DateTime.Now;
#pragma warning restore RS0030

    public long DifferenceCashOutCashinIn { get; init; }
}

/// <summary>What the social login's program has got for the player.</summary>
public sealed record SocialLoginResult
{
    public string AccessToken { get; init; } = "";
    public string UserId { get; init; } = "";
}

/// <summary>A player's VIP level and points.</summary>
public sealed record VipInfo
{
    public int CurrentVipLevel { get; init; }
    public long CurrentVipPoint { get; init; }
    public long CurrentVSao { get; init; }
}

/// <summary>What one VIP level asks and gives.</summary>
public sealed record VipConfig
{
    public int VipLevel { get; init; }
    public long VipPoint { get; init; }

    /// <summary>The coins for one VSao.</summary>
    public int PercentChangeVSao { get; init; }

    public long BonusGoldMonth { get; init; }
}

/// <summary>One mail of a player's mail box.</summary>
public sealed record MailObject
{
    public long MailId { get; init; }
    public string SenderNickname { get; init; } = "";
    public string MailHeader { get; init; } = "";
    public string MailContent { get; init; } = "";
    public DateTime SendTime { get; init; }

    /// <summary>0 until the player has opened the mail.</summary>
    public int IsReaded { get; init; }
}

/// <summary>One prize field of the lucky wheel.</summary>
public sealed record VongQuay_Item
{
    public long GoldAmount { get; init; }
    public long FreeAmount { get; init; }
}
