namespace HoaDang.Protocol.Records;

/// <summary>What the game's web service says of itself: whether it is open, which client it wants, and where its other calls go.</summary>
public sealed record ConfigUrlModel
{
    /// <summary>Three numbers with points between them.</summary>
    public string LastestClientVersion { get; init; } = "";

    public bool IsForceUpdate { get; init; }
    public string LoginUrl { get; init; } = "";
    public string LoginFbUrl { get; init; } = "";

    /// <summary>Takes the name that others see.</summary>
    public string UpdateInfoUrl { get; init; } = "";

    public string RegisterUrl { get; init; } = "";

    /// <summary>Gives a <see cref="GameDataConfig"/>.</summary>
    public string GameConfigUrl { get; init; } = "";

    public string UpdateNewestAndroid { get; init; } = "";
    public string UpdateNewestIos { get; init; } = "";
    public string UpdateNewestPc { get; init; } = "";
    public EServerStatus ServerLogicStatus { get; init; }

    /// <summary>1 while accounts can be opened.</summary>
    public int RegisterFeature { get; init; }

    public string HotLine { get; init; } = "";
    public string Localization { get; init; } = "";
    public string GetListProductIap { get; init; } = "";
    public string CreateIapOrder { get; init; } = "";
    public string ConfirmIapOrder { get; init; } = "";

    /// <summary>1 Vietnamese, 2 English, 3 Khmer. The player's own choice counts.</summary>
    public int DefaultLanguage { get; init; }

    public string FastLoginUrl { get; init; } = "";

    /// <summary>Where players send the text messages that pay for coin packs.</summary>
    public string SmsNumber { get; init; } = "";

    public string HotSmsFanpage { get; init; } = "";
    public string AuthenGetCaptchaUrl { get; init; } = "";

    /// <summary>One of them is asked before a player takes coins back.</summary>
    public IReadOnlyList<ConfirmQuestion> ListQuestionConfirm { get; init; } = [];
}

public enum EServerStatus
{
    None = 0,
    Ready = 1,
    Busy = 2,
    Maintain = 3,
}

/// <summary>A question that shows that a person is there.</summary>
public sealed record ConfirmQuestion
{
    public int QuestionId { get; init; }
    public string Question { get; init; } = "";
    public string Answer { get; init; } = "";
}

/// <summary>The account that a web login has opened.</summary>
public sealed record AccountModel
{
    public int AccountId { get; init; }
    public string UserName { get; init; } = "";
    public string NickName { get; init; } = "";
    public int AvatarId { get; init; }
    public int SpecialStatus { get; init; }
    public long IngameBalance { get; init; }
    public DateTime BirthDay { get; init; }
    public string AccountLinker { get; init; } = "";
    public int MerchantId { get; init; }
    public string PhoneNumber { get; init; } = "";
    public int IsValidate { get; init; }
}

/// <summary>What the codes of a web login's reply mean; any other one refuses it.</summary>
public static class AccountReply
{
    public const long Accepted = 0;

    /// <summary>A captcha has to be answered first.</summary>
    public const long NeedsCaptcha = -101;

    /// <summary>The player is let in as soon as he has a name for others to see.</summary>
    public const long NeedsNickName = -54;
}
