using HoaDang.Protocol.Records;

namespace HoaDang.Protocol.Messages;

/// <summary>Lets a player in. After a lost connection, the same travels as <see cref="HubRequestCode.MSG_CLIENT_RECONNECT"/>.</summary>
/// <param name="Name">The account name in small letters, a social login's token, or empty for a quick login.</param>
/// <param name="Password">The password's digest; empty unless there is an account name.</param>
/// <param name="DeviceId">Quick login finds its account by it.</param>
/// <param name="CaptchaAnswer">There when a captcha was asked for.</param>
[Message(HubRequestCode.MST_CLIENT_LOGIN)]
public sealed partial record LogIn(
    [Key(1)] string Name,
    [Key(2)] string Password,
    [Key(3)] string DeviceId,
    [Key(4)] int Platform,
    [Key(5)] int Provider,
    [Key(6)] LOGIN_TYPE Type,
    [Key(7)] string Version,
    [Key(20)] string? CaptchaAnswer = null,
    [Key(21)] string? CaptchaToken = null,
    [Key(22)] string? CaptchaId = null);

/// <summary>Lets in a player whom the web service knows already. It has the code of <see cref="LogIn"/>, and a number under key 2.</summary>
/// <param name="Cookie">The web session; it opens the account.</param>
[Message(HubRequestCode.MST_CLIENT_LOGIN)]
public sealed partial record LogInFromWeb([Key(1)] string Cookie, [Key(2)] int Provider, [Key(3)] int Platform, [Key(4)] string Version);

[Message(HubServerCode.MST_SERVER_LOGIN)]
public sealed partial record LoggedIn([Key(1)] UserProperties Account, [Key(2)] bool IsNew);

/// <summary>Logs in with an account number and a token that a hosting page knows.</summary>
[Message(HubRequestCode.MSG_CLIENT_WEB_LOGIN)]
public sealed partial record WebLogIn(
    [Key(1)] int Account, [Key(2)] string Token, [Key(3)] string DeviceId, [Key(4)] int Platform, [Key(5)] int Provider, [Key(6)] string Version);

/// <summary>Whether the next login needs a captcha.</summary>
[Message(HubServerCode.MSG_SERVER_CHECK_LOGIN_STATE)]
public sealed partial record LoginState([Key(1)] bool NeedsCaptcha);

/// <param name="Parts">The picture (PNG or JPEG) in Base64, its id and its token, in this order. Requests send both back with the answer.</param>
[Message(HubServerCode.MSG_SERVER_GET_CAPCHA)]
public sealed partial record CaptchaSent([Needed, Key(1)] IReadOnlyList<string> Parts);

/// <summary>Opens an account. Provider and platform stand the other way round than in a login.</summary>
[Message(HubRequestCode.MST_CLIENT_REGISTER)]
public sealed partial record Register(
    [Key(1)] string Name,
    [Key(3)] string Password,
    [Key(4)] int Provider,
    [Key(5)] string DeviceId,
    [Key(6)] int Platform,
    [Key(7)] string Version,
    [Key(20)] string CaptchaAnswer,
    [Key(21)] string CaptchaToken,
    [Key(22)] string CaptchaId);

[Message(HubRequestCode.MSG_CLIENT_SET_NICK_NAME)]
public sealed partial record SetNickName([Key(1)] string Name);

[Message(HubServerCode.MSG_SERVER_SET_NICK_NAME_SUCCESS)]
public sealed partial record NickNameSet([Key(1)] string Name, [Key(2)] bool IsAccepted);

/// <summary>Asks for a code with which a forgotten password can be changed.</summary>
[Message(HubRequestCode.MSG_CLIENT_FORGOT_PASSWORD_UNAUTHENTICATION)]
public sealed partial record ForgotPassword([Key(1)] string Name, [Key(2)] string Phone);

/// <summary>The account was found, and the code is on its way.</summary>
[Message(HubServerCode.MSG_SERVER_UPDATE_NEW_PASSWORD_UNAUTHENTICATION)]
public sealed partial record RecoveryCodeSent;

[Message(HubRequestCode.MSG_CLIENT_GET_OTP_UNAUTHENTICATION)]
public sealed partial record SendRecoveryCodeAgain([Key(1)] string Name);

/// <param name="Password">The new password's digest, and again as it was repeated.</param>
[Message(HubRequestCode.MSG_CLIENT_CHANGE_PASS_UNAUTHENTICATION)]
public sealed partial record RecoverPassword(
    [Key(1)] string Name, [Key(2)] string Phone, [Key(3)] string Password, [Key(4)] string Repeated, [Key(5)] string Code);

[Message(HubServerCode.MSG_SERVER_CHANGE_PASS_SUCCESS_UNAUTHENTICATION)]
public sealed partial record PasswordRecovered;
