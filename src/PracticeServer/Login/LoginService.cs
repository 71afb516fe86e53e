using System.Text.RegularExpressions;
using HoaDang.PracticeServers.Accounts;
using HoaDang.Protocol;
using HoaDang.Protocol.Messages;
using HoaDang.Protocol.Records;

namespace HoaDang.PracticeServers.Login;

/// <summary>Lets players in: with a password, with their device or with a social login.</summary>
internal sealed partial class LoginService(Hub hub) : IHubService
{
    private const int FailuresBeforeCaptcha = 3;

    // Shorter ones are no secrets.
    private const int ShortestOwner = 8;

    // By device; a client that orders something over the web is known by it.
    private readonly Dictionary<string, Account> lastOn = [];

    public void Register(RequestTable requests)
    {
        requests.AddOpen(HubRequestCode.MSG_CLIENT_CHECK_LOGIN_STATE, (session, _) => session.Send(new LoginState(session.NeedsCaptcha)));
        requests.AddOpen<Register>(OpenAccount);
        // Clients that the web service has let in come with its cookie, in a shorter request.
        requests.AddOpen(HubRequestCode.MST_CLIENT_LOGIN, (session, request) =>
        {
            if (request.Has(6))
                LogIn(session, Protocol.Messages.LogIn.Read(request));
            else
                Welcome(session, hub.WebSessions.Find(LogInFromWeb.Read(request).Cookie), isNew: false);
        });
        requests.AddOpen<LogIn>(HubRequestCode.MSG_CLIENT_RECONNECT, LogInAgain);
        requests.AddOpen(HubRequestCode.MSG_CLIENT_WEB_LOGIN, (_, _) =>
            throw new RefusedException(Texts.WebLoginFailed, ConfirmAction.WEB_LOGIN_FAIL));
    }

    [GeneratedRegex(@"^[a-z_]\w{4,18}\z")]
    private static partial Regex AccountNameRule { get; }

    /// <summary>What a password's digest looks like.</summary>
    [GeneratedRegex(@"^[0-9a-f]{32}\z")]
    internal static partial Regex DigestRule { get; }

    /// <summary>Opens an account with a name and a password.</summary>
    /// <exception cref="RefusedException">The captcha, the name or the password is no good; the message says which.</exception>
    internal Account OpenAccount(LogInAttempt wanted)
    {
        hub.Captchas.Check(wanted.Captcha);
        var name = wanted.Name.ToLowerInvariant();
        if (!AccountNameRule.IsMatch(name))
            throw new RefusedException(Texts.BadAccountName);
        if (!DigestRule.IsMatch(wanted.Password))
            throw new RefusedException(Texts.BadRequest);
        var known = hub.Accounts.ByUsername(name);
        // Who has its password has opened the account himself, and never heard of it.
        if (known is not null && known.Password?.Matches(wanted.Password) is not true)
            throw new RefusedException(Texts.AccountNameTaken);
        return known ?? hub.Accounts.Open(name, wanted.Password);
    }

    /// <summary>Finds the account that a name and a password open.</summary>
    /// <exception cref="RefusedException">They open none, or a captcha is needed first.</exception>
    internal Account CheckPassword(LogInAttempt attempt)
    {
        var needsCaptcha = false;
        return CheckPassword(attempt, ref needsCaptcha);
    }

    /// <summary>Finds the account of a device or a social login; the first time opens it.</summary>
    internal Account OwnerOf(string kind, string owner) => OwnerOf(kind, owner, out _);

    /// <summary>Who has logged in from a device last, over the hub; null if nobody has since the start.</summary>
    internal Account? LastOn(string device) => lastOn.GetValueOrDefault(device);

    private void OpenAccount(HubSession session, Register request)
    {
        var account = OpenAccount(new(request.Name, request.Password, new(request.CaptchaAnswer, request.CaptchaToken, request.CaptchaId)));
        lastOn[request.DeviceId] = account;
        Welcome(session, account, isNew: !account.HasChosenName);
    }

    private void LogIn(HubSession session, LogIn request)
    {
        switch (request.Type)
        {
            case LOGIN_TYPE.NORMAL: LogIn(session, request, WithPassword(session, request), isNew: false); break;
            case LOGIN_TYPE.QUICK: LogInOwner(session, request, "device", request.DeviceId); break;
            case LOGIN_TYPE.FACEBOOK: LogInOwner(session, request, "social", request.Name); break;
            default: throw new RefusedException(Texts.BadRequest);
        }
    }

    // A client that comes back after a lost link says NORMAL for its device's account too, without a name.
    private void LogInAgain(HubSession session, LogIn request)
    {
        if (request is { Type: LOGIN_TYPE.NORMAL, Name: "" })
            LogInOwner(session, request, "device", request.DeviceId);
        // Wrong guesses by others put nobody out who was in. A device has one such try; then it needs the captcha like all.
        else if (lastOn.Remove(request.DeviceId, out var last) && string.Equals(last.Username, request.Name, StringComparison.OrdinalIgnoreCase)
            && last.Password?.Matches(request.Password) is true)
            LogIn(session, request, last, isNew: false);
        else
            LogIn(session, request);
    }

    private void LogInOwner(HubSession session, LogIn request, string kind, string owner)
    {
        var account = OwnerOf(kind, owner, out var isNew);
        LogIn(session, request, account, isNew);
    }

    private void LogIn(HubSession session, LogIn request, Account account, bool isNew)
    {
        lastOn[request.DeviceId] = account;
        Welcome(session, account, isNew);
    }

    private Account OwnerOf(string kind, string owner, out bool isNew)
    {
        if (owner.Length < ShortestOwner)
            throw new RefusedException(Texts.BadRequest);
        owner = $"{kind} {owner}";
        var known = hub.Accounts.ByOwner(owner);
        isNew = known is null;
        return known ?? hub.Accounts.OpenFor(owner);
    }

    private Account WithPassword(HubSession session, LogIn request)
    {
        var needsCaptcha = session.NeedsCaptcha;
        try
        {
            return CheckPassword(
                new(request.Name, request.Password, request.CaptchaAnswer is { } answer ? new(answer, request.CaptchaToken, request.CaptchaId) : null),
                ref needsCaptcha);
        }
        finally
        {
            session.NeedsCaptcha = needsCaptcha;
        }
    }

    private Account CheckPassword(LogInAttempt attempt, ref bool needsCaptcha)
    {
        var account = hub.Accounts.ByUsername(attempt.Name.ToLowerInvariant());
        needsCaptcha |= account?.FailedLogins >= FailuresBeforeCaptcha;
        if (attempt.Captcha is { } captcha)
            hub.Captchas.Check(captcha);
        else if (needsCaptcha)
            throw new RefusedException(Texts.CaptchaNeeded);

        if (account?.Password?.Matches(attempt.Password) is true)
        {
            needsCaptcha = false;
            account.FailedLogins = 0;
            return account;
        }

        if (account is not null)
            needsCaptcha |= ++account.FailedLogins >= FailuresBeforeCaptcha;
        throw new RefusedException(Texts.WrongLogin);
    }

    private void Welcome(HubSession session, Account account, bool isNew)
    {
        var player = hub.LogIn(session, account);
        account.LastLogin = session.Now;
        player.RefillIfPoor();
        player.Send(new LoggedIn(account.Describe(), isNew));

        // A new player is asked by the client itself.
        if (!isNew && !account.HasChosenName)
            player.Send(HubServerCode.MSG_SERVER_NICK_NAME_REQUIRED, new() { [1] = account.Id });
        hub.Welcome(player);
    }
}

/// <summary>A name and the digest of a password.</summary>
/// <param name="Captcha">There if one was answered.</param>
internal sealed record LogInAttempt(string Name, string Password, AnsweredCaptcha? Captcha);
