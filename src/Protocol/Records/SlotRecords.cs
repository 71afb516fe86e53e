namespace HoaDang.Protocol.Records;

/// <summary>The account that a slot game's join reply carries; the games read the balance.</summary>
public sealed record SlotAccountModel
{
    public int AccountId { get; init; }
    public string Username { get; init; } = "";
    public string NickName { get; init; } = "";
    public int MerchantId { get; init; }
    public string DeviceId { get; init; } = "";
    public string RemoteIp { get; init; } = "";
    public int PlatformId { get; init; }
    public long GoldBalance { get; init; }
    public string PhoneNumber { get; init; } = "";
    public DateTime RegisterDate { get; init; }
    public DateTime LastLoginTime { get; init; }
    public long DifferenceCashOutCashinIn { get; init; }
}

/// <summary>The state of a slot game's collection meter.</summary>
public sealed record CowboyAccumulateModel
{
    /// <summary>Names the period in which the things are collected.</summary>
    public long GameSessionID { get; init; }

    /// <summary>What the meter has saved up; the reward is this times the rate.</summary>
    public long Revenue { get; init; }

    public int AccumulateRate { get; init; }

    /// <summary>The seconds left to collect the rest.</summary>
    public long TimeRemain { get; init; }

    /// <summary>How many of the nine things are there.</summary>
    public int Items { get; init; }

    /// <summary>The share of the reward that this player gets.</summary>
    public float Percent { get; init; } = 1;
}

/// <summary>How a double-up stands.</summary>
public sealed record CowboyX2Data
{
    public const int MostTurns = 4;

    /// <summary>The spin whose win is doubled.</summary>
    public long Spinid { get; init; }

    /// <summary>What the next turn stakes, and the player has so far; 0 after a loss.</summary>
    public long TotalPrizeValue { get; init; }

    public long Balance { get; init; }

    /// <summary>The turns won so far.</summary>
    public int CurrentStep { get; init; }

    /// <summary>No turn can follow.</summary>
    public bool IsStop { get; init; }

    /// <summary>What the spin has won.</summary>
    public long StartBetValue { get; init; }
}

/// <summary>One jackpot in the list of a slot game's winners.</summary>
public sealed record CowBoy_JackpotLog
{
    public long SpinID { get; init; }
    public int AccountID { get; init; }
    public string Nickname { get; init; } = "";
    public int RoomID { get; init; }
    public long PrizeValue { get; init; }
    public DateTime CreatedTime { get; init; }

    /// <summary>The numbers of the played lines as a text; some games send their count.</summary>
    public object? LineData { get; init; }

    public string SlotData { get; init; } = "";
    public string PrizeData { get; init; } = "";
}

/// <summary>One spin in a player's own history.</summary>
public sealed record LogGameSlotDetail
{
    public int UserId { get; init; }
    public long TurnId { get; init; }
    public GAME_CODE GameCode { get; init; }
    public long TotalBet { get; init; }
    public long Prize { get; init; }
    public string Line { get; init; } = "";
    public string ResultData { get; init; } = "";
    public string PrizeData { get; init; } = "";

    /// <summary>The balance after the spin.</summary>
    public long AccountBalance { get; init; }

    public DateTime CreatedAt { get; init; }
}
