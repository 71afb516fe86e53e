namespace HoaDang.Protocol;

/// <summary>What a one-time code is asked for.</summary>
public enum OTP_TYPE
{
    NONE = 0,
    UPDATE_PHONE_NUMBER = 1,
    SAFE = 2,
    FORGOT_PASS = 3,
    CASH_OUT = 4,
    TRANSFER = 5,
}
