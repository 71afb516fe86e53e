namespace HoaDang.Portal.Popups;

/// <summary>The tabs of the profile and of the history popup.</summary>
public enum ProfileTab
{
    NONE = 0,
    INFO = 1,
    CHANGE_PASS = 2,
    REGIS_PHONE = 3, // the phone number
    HISTORY_PLAY = 4,
    HISTORY_CASH = 5,
    MAIL = 6,
    OTP = 7,
    HISTORY_CARD = 8,
}

/// <summary>The parts of <see cref="Profile.RegisOTPPopup"/>.</summary>
public enum OtpPopupTab
{
    OTP = 1, // phone number and password
    CASHBOX = 2, // the safe
}

/// <summary>The tabs of the shop.</summary>
public enum ShopTab
{
    NONE = 0,
    CASH_IN = 1,
    CASH_OUT = 2,
    AGENT = 3,
    TRANFER = 4, // coins to another player
    GIFT = 5,
    CASH_BOX = 6,
    IAP = 7,
}
